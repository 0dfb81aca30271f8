#pragma once
#include "engine/object/Callback.h"
#include "engine/object/Component.h"

/// Fits its object anew whenever the canvas around it has another size, since a window can be resized at any time.
class CanvasFit : public Component {
    COMPONENT(CanvasFit)
public:
    void setup(Callback<void(const Object& goCanvas)> fit);
    void onEnable() override { update(); }
    void update() override;

private:
    const Object* canvas() const;  // the outermost one

    Callback<void(const Object& goCanvas)> fit_;
    vec2 size_{0, 0};
};
