/*
 * Grows a coverage picture by an oval reach and makes a hollow rim from two such pictures. rim()
 * widens the shape once by the outer and once by the inner reach, both with the same margins so
 * that their pixels share an index, and takes the second out of the first.
 */
#include "engine/ui/Coverage.h"

#include <algorithm>
#include <cmath>

namespace {
/// How much of a pixel at this offset an oval covers, of 256.
int shareOfOval(vec2 offset, vec2 reach) {
    // The share falls from 256 to 0 over one pixel beyond the oval: with a reach of 2 by 2, offset
    // (2, 1) lies 0.24 pixels outside and gets 195.
    float ovals = glm::length(offset / glm::max(reach, vec2(0.001f)));
    float beyond = ovals <= 1 ? 0 : glm::length(offset) * (1 - 1 / ovals);
    return int(std::max(1 - beyond, 0.f) * 256);
}
}  // namespace

Coverage Coverage::widened(vec2 reach, int marginX, int marginY) const {
    Coverage wide{width + 2 * marginX, height + 2 * marginY};
    wide.pixels.resize(size_t(wide.width) * wide.height);
    // Lays a dimmed copy of the shape at each offset; the larger value stays, so overlaps don't
    // add up.
    for (int down = -marginY; down <= marginY; ++down)
        for (int right = -marginX; right <= marginX; ++right) {
            const int share = shareOfOval(vec2(right, down), reach);
            for (int y = 0; share > 0 && y < height; ++y) {
                const uint8_t* from = &pixels[size_t(y) * width];
                uint8_t* to = &wide.pixels[size_t(y + marginY + down) * wide.width + marginX + right];
                for (const uint8_t* end = from + width; from != end; ++from, ++to)
                    if (uint8_t covered = uint8_t(*from * share >> 8); covered > *to) *to = covered;
            }
        }
    return wide;
}

Coverage Coverage::rim(vec2 inner, vec2 outer) const {
    const int marginX = int(std::ceil(outer.x)), marginY = int(std::ceil(outer.y));
    Coverage rim = widened(outer, marginX, marginY);
    const Coverage hole = widened(inner, marginX, marginY);
    for (size_t i = 0; i < rim.pixels.size(); ++i) {
        // It stays below the soft edge of what it surrounds, or the background would shine through between both.
        const float inside = hole.pixels[i] / 255.f;
        rim.pixels[i] = uint8_t(rim.pixels[i] * (1 - inside * inside * inside * inside));
    }
    return rim;
}
