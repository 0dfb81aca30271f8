#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/Vector.h"

/// The pixels of a picture, with equal neighbours in a row stored once. Drawn art takes a sixth of its memory so, and any
/// part of it is unpacked about as fast as it would be copied.
class PackedPicture {
public:
    /// `row` gives the pixels of each row, from the top and as in Texture.
    PackedPicture(int width, int height, const std::function<const uint8_t*(int)>& row);

    int width() const { return width_; }
    int height() const { return int(rows_.size()); }
    size_t bytes() const;
    /// Of a rectangle within it.
    std::vector<uint8_t> unpack(int x, int y, int width, int height) const;
    bool isOpaque() const { return isOpaque_; }
    /// The shares around which it is empty, from its lower left, with a margin for its blurred smaller versions.
    Rect filledPart() const;

private:
    static constexpr int rowsOfStrip = 32;  // one growing block for all rows would for a while take three times its size

    void addRow(const uint8_t* pixels, std::vector<uint32_t>& strip);
    void noteOpacity(const uint8_t* pixels);

    /// Each stretch is twice its length, then its pixels; or that plus one, then the pixel that is repeated.
    std::vector<std::vector<uint32_t>> strips_;
    std::vector<uint32_t> rows_;  // where each begins in its strip
    int width_;
    int left_, right_ = 0, top_ = 0, bottom_ = 0;
    bool isOpaque_ = true;
};
