#pragma once
#include <span>

#include "engine/draw/DrawList.h"

/// A band of light along a way, as trails and the tails of particles show it.
namespace Ribbon {
struct Point {
    vec2 position;
    float width;
    uint32_t color;
};

/// With a picture it runs along the band from its left; without one the band fades toward its edges.
void draw(DrawList& list, const Placement* picture, std::span<const Point> points);
}  // namespace Ribbon
