#pragma once
#include "engine/object/Component.h"

/// Makes something that is carried along by a camera's companion look far away: it falls behind by a share of the way that its
/// parent has gone, and keeps the height in the world that its template gave it.
class Parallax : public Component {
    COMPONENT(Parallax)
public:
    float share = 0;  // 0 stays with the parent, 1 with the world
    FIELD(share);
    float drift = 0;  // units a second
    FIELD(drift);
    float span = 0;  // what leaves this width on one side comes back on the other
    FIELD(span);

    void wake() override;
    void lateUpdate() override;

private:
    vec3 home_{0};
};
