#pragma once
#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"

/// A picture on a canvas; without a sprite a plain rectangle of its colour.
class Image : public Graphic {
    COMPONENT(Image)
public:
    enum class Kind { simple, sliced, tiled, filled };
    enum class Fill { horizontal, vertical, radial };

    const Ref<Sprite>& sprite() const { return sprite_; }
    void setSprite(Ref<Sprite> sprite);
    Kind kind() const { return kind_; }
    void setKind(Kind kind);
    bool keepsAspect() const { return keepsAspect_; }
    void setKeepsAspect(bool keeps);
    /// The shown share of a filled picture, 0 to 1, from the left, the bottom, or the top clockwise (`reversed`: the other way).
    float fill() const { return fill_; }
    void setFill(float share);
    void setFillKind(Fill fill);
    void setFillReversed(bool reversed);
    /// One pixel of the sprite becomes one unit.
    void setNativeSize();

    vec2 preferredSize() override;

private:
    Ref<Sprite> sprite_;
    Kind kind_ = Kind::simple;
    Fill fillKind_ = Fill::horizontal;
    float fill_ = 1;
    bool fillReversed_ = false;
    bool keepsAspect_ = false;
};
