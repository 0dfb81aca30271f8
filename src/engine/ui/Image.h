#pragma once
#include <optional>

#include "engine/draw/Sprite.h"
#include "engine/ui/Align.h"
#include "engine/ui/Graphic.h"

/// A picture on a canvas; without a sprite a plain rectangle of its colour.
class Image : public Graphic {
    COMPONENT(Image)
public:
    /// A simple picture whose sprite has borders is drawn sliced all the same.
    enum class Kind { simple, sliced, tiled, filled };
    enum class Fill { horizontal, vertical, radial };

    const Ref<Sprite>& sprite() const { return sprite_; }
    void setSprite(Ref<Sprite> sprite);
    ATTRIBUTE("image", setSprite);
    Kind kind() const { return kind_; }
    void setKind(Kind kind);
    ATTRIBUTE("kind", setKind);
    /// Sliced with these widths left, bottom, right and top instead of the sprite's own.
    void setSlice(Edges border);
    ATTRIBUTE("slice", setSlice);
    bool keepsAspect() const { return keepsAspect_; }
    void setKeepsAspect(bool keeps);
    ATTRIBUTE("keep-aspect", setKeepsAspect);
    /// The shown share of a filled picture, 0 to 1, from the left, the bottom, or the top clockwise (`reversed`: the other way).
    float fill() const { return fill_; }
    void setFill(float share);
    ATTRIBUTE("fill", setFill);
    void setFillKind(Fill fill);
    ATTRIBUTE("fill-kind", setFillKind);
    void setFillReversed(bool reversed);
    ATTRIBUTE("fill-reversed", setFillReversed);
    /// One pixel of the sprite becomes one unit, or as many as make one in finer pictures.
    void setNativeSize();

    vec2 preferredSize() override;

protected:
    void draft(Draft& draft) override;

private:
    void draftSliced(Draft& draft, vec2 least, vec2 most) const;
    void draftTiled(Draft& draft, vec2 least, vec2 most) const;
    void draftFilled(Draft& draft, vec2 least, vec2 most) const;

    Ref<Sprite> sprite_;
    Kind kind_ = Kind::simple;
    Fill fillKind_ = Fill::horizontal;
    float fill_ = 1;
    bool fillReversed_ = false;
    bool keepsAspect_ = false;
    std::optional<Edges> slice_;
};
