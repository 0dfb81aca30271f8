#pragma once
#include "engine/draw/Texture.h"

/// A named rectangle of a texture. `border` holds the widths left, bottom, right, top that keep their size when it is drawn
/// sliced. Pictures are drawn finer than the reference screen: `scale` is the number of pixels that make one unit.
class Sprite : public Asset {
public:
    Sprite() = default;  // shows nothing
    ~Sprite() override;
    Sprite(Text name, Ref<Texture> texture, Rect pixels, vec4 border = vec4(0), vec2 pivot = vec2(0.5f), float scale = 1);
    static Ref<Sprite> whole(Ref<Texture> texture, Text name = "");

    const Text& name() const { return name_; }  // inside an atlas it ends in ".png", else it is bare
    vec2 size() const { return vec2(pixels_.width, pixels_.height) / scale_; }  // in units
    vec4 border() const { return border_ / scale_; }                            // in units; the constructor takes pixels
    vec2 pivot() const { return pivot_; }
    const Ref<Texture>& texture() const { return texture_; }
    const Rect& pixels() const { return pixels_; }  // from the texture's upper left
    bool isWhole() const { return texture_ && pixels_.width == float(texture_->width()) && pixels_.height == float(texture_->height()); }

    /// Where it lies on the graphics side; puts it there if need be.
    const Placement& place();

private:
    Text name_;
    Ref<Texture> texture_;
    Rect pixels_;
    vec4 border_{0};
    vec2 pivot_{0.5f};
    float scale_ = 1;
    Placement placement_;  // of a part of the texture
};

/// Named sprites that share one picture.
class Atlas : public Asset {
public:
    explicit Atlas(std::vector<Ref<Sprite>> sprites) : sprites_(std::move(sprites)) {}

    const std::vector<Ref<Sprite>>& sprites() const { return sprites_; }
    /// An exact match first, else without regard to case and ending.
    Ref<Sprite> find(std::string_view name) const;

private:
    std::vector<Ref<Sprite>> sprites_;
};
