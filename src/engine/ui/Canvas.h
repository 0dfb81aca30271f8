#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"

/// Draws the widgets below it, in tree order. A root canvas fills the view of its camera and holds at least 640 x 1136 units;
/// without a camera it stands in the world with its own place and scale. A nested one belongs to the outer, with an order of
/// its own if it asks for one.
class Canvas : public Drawable {
    COMPONENT(Canvas)
public:
    static constexpr vec2 referenceSize{640, 1136};

    /// The name of the camera object that draws it; found whenever it is needed.
    const Text& cameraName() const { return cameraName_; }
    void setCameraName(const Text& name);
    Ref<Camera> camera() const;
    float planeDistance() const { return planeDistance_; }
    void setPlaneDistance(float distance) { planeDistance_ = distance; }
    /// Only for nested canvases: their own layer and order count; -1 lies behind the surroundings.
    bool overridesOrder() const { return overridesOrder_; }
    void setOverridesOrder(bool overrides);

    bool drawnBy(const Camera& camera) const override;
    float distance() const override;
    void draw(DrawList& list) override;

private:
    Text cameraName_;
    float planeDistance_ = 10;
    bool overridesOrder_ = false;
};
