#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"

class Graphic;

/// Draws the widgets below it, in tree order. A root canvas fills the view of its camera and holds at least 640 x 1136 units;
/// without a camera it stands in the world with its own place and scale. A nested one belongs to the outer, with an order of
/// its own if it asks for one.
class Canvas : public Drawable {
    COMPONENT(Canvas)
public:
    static constexpr vec2 referenceSize{640, 1136};

    Canvas() { role_ = Role::canvas; }
    /// The name of the camera object that draws it; found whenever it is needed.
    const Text& cameraName() const { return cameraName_; }
    void setCameraName(const Text& name);
    ATTRIBUTE("camera", setCameraName);
    Ref<Camera> camera() const;
    /// How far before its camera it stands: with the camera at z -10 and a distance of 10 its centre is the world's.
    float planeDistance() const { return planeDistance_; }
    void setPlaneDistance(float distance);
    ATTRIBUTE("distance", setPlaneDistance);
    /// Keeps its own place, size and scale although a named camera draws it.
    bool inWorld() const { return inWorld_ || cameraName_.empty(); }
    void setInWorld(bool inWorld);
    ATTRIBUTE("in-world", setInWorld);
    /// Only for nested canvases: their own order counts, -1 lies behind the surroundings. Unless they name a sorting layer they
    /// stay on that of the outer one.
    bool overridesOrder() const { return overridesOrder_; }
    void setOverridesOrder(bool overrides);
    ATTRIBUTE("own-order", setOverridesOrder);

    /// The uppermost widget that takes touches at a point of the world, of this canvas without the nested ones that override
    /// their order. Masks and opacity groups are respected.
    Ref<Graphic> touchedAt(vec2 world) const;

    /// Brings those with a camera to its present view. Part of the frame step.
    static void fitAll();

    int layerNumber() const override;
    bool drawnBy(const Camera& camera) const override;
    void draw(DrawList& list) override;
    void onEnable() override;

private:
    friend class CanvasPainter;
    Canvas* outer() const;
    Canvas& root() const;
    Ref<Camera> anyCamera() const;
    void fit();      // to its camera
    void refresh();  // of a root: collects everything anew if something has changed

    Text cameraName_;
    float planeDistance_ = 10;
    bool inWorld_ = false;
    bool overridesOrder_ = false;

    // What was drawn last; stays as long as nothing below has changed.
    DrawList drawn_;
    std::vector<Ref<Canvas>> nested_;  // those that were drawn apart from this root
    glm::mat4 drawnAt_{0};
    vec3 drawnPixels_{0};  // pixels a world unit, and the pixel of the world's origin
    int generation_ = -1;  // see Pages
};
