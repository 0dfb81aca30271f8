#pragma once
#include "engine/object/Component.h"

class Camera;

/// A flat rectangle around an object of the world, for rays to hit.
class Collider : public Component {
    COMPONENT(Collider)
public:
    vec2 extent{1, 1};  // width and height, in the object's units
    FIELD(extent);

    /// Whether the camera's ray through this pixel of the screen meets it within so many units.
    bool isHit(const Camera& camera, vec2 screen, float distance) const;
};
