#pragma once
#include "engine/draw/Painted.h"
#include "engine/draw/Sprite.h"

/// A picture in the world, 100 pixels a unit.
class SpriteRenderer : public Painted {
    COMPONENT(SpriteRenderer)
public:
    const Ref<Sprite>& sprite() const { return sprite_; }
    void setSprite(Ref<Sprite> sprite);
    ATTRIBUTE("image", setSprite);
    /// Mirrored at its pivot.
    void setFlipX(bool flip);
    ATTRIBUTE("flip-x", setFlipX);
    void setFlipY(bool flip);
    ATTRIBUTE("flip-y", setFlipY);

    void draw(DrawList& list) override;

private:
    Ref<Sprite> sprite_;
    vec2 flip_{1};  // or -1
};
