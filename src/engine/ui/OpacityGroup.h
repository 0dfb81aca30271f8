#pragma once
#include "engine/object/Component.h"
#include "engine/object/Tween.h"

/// Fades all widgets below its object together. An invisible group still takes touches until `blocksTouches` is off.
class OpacityGroup : public Component, public Tinted {
    COMPONENT(OpacityGroup)
public:
    OpacityGroup() { role_ = Role::opacity; }
    float alpha() const { return alpha_; }
    void setAlpha(float alpha);
    ATTRIBUTE("alpha", setAlpha);
    bool blocksTouches() const { return blocksTouches_; }
    void setBlocksTouches(bool blocks) { blocksTouches_ = blocks; }
    ATTRIBUTE("blocks-touches", setBlocksTouches);

    // For alpha tweens.
    Color color() const override { return {1, 1, 1, alpha_}; }
    void setColor(Color color) override { setAlpha(color.a); }

private:
    float alpha_ = 1;
    bool blocksTouches_ = true;
};
