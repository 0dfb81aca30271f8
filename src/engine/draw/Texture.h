#pragma once
#include <memory>
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "engine/draw/PackedPicture.h"
#include "engine/object/Ref.h"

/// Where a piece of picture lies on the graphics side: a texture (see Pages) and the piece's corners in it.
struct Placement {
    uint32_t texture = 0;
    float left = 0, bottom = 0, right = 0, top = 0;  // 0 to 1
    Rect filled{0, 0, 1, 1};  // shares of the piece, from its lower left: around this it is empty and need not be drawn
};

/// A decoded picture: rows from the top, four bytes a pixel, colours already multiplied with their opacity.
/// Small pieces that are drawn are gathered on shared pages, so that a whole screen needs few draw calls.
class Texture : public Asset {
public:
    static constexpr int largestSide = 4096;  // every phone can show that much

    Texture(int width, int height, std::vector<uint8_t> pixels, Text name = "");
    ~Texture() override;

    /// PNG or JPEG bytes; none for anything else or an absurd size, which is logged as a fault of the content if it has a name.
    /// May be called on any thread.
    static Ref<Texture> decode(std::string_view bytes, std::string_view name = "");

    int width() const { return width_; }
    int height() const { return height_; }
    const Text& name() const { return name_; }
    size_t bytes() const { return size_t(width_) * height_ * 4; }
    size_t packedBytes() const { return packed_ ? packed_->bytes() : bytes(); }
    /// A picture that was decoded keeps them packed.
    const std::vector<uint8_t>& pixels() const;
    /// As PNG. May be called on any thread for a picture that isn't shown.
    std::string encode() const;

    /// The whole picture, for meshes that use their texture as one.
    const Placement& place();
    /// A new place for a rectangle within it.
    Placement placePart(int x, int y, int width, int height) const;
    /// Whether showing all of it now would hold up the frame. Once it is placed, that ends within some frames.
    bool takesLongToShow() const;

private:
    int width_, height_;
    mutable std::vector<uint8_t> pixels_;
    std::shared_ptr<const PackedPicture> packed_;
    Text name_;
    Placement placement_;
};
