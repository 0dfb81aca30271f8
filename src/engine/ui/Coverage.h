#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

/// How much of each pixel a shape covers, in rows from the top.
struct Coverage {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    /// What lies between `inner` and `outer` pixels beyond the shape's edge, on a picture with a margin for it. Being hollow, it
    /// doesn't darken a shape that fades.
    Coverage rim(vec2 inner, vec2 outer) const;

private:
    Coverage widened(vec2 reach, int marginX, int marginY) const;
};
