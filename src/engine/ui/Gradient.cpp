/*
 * Recolours the corners of a graphic by their place between two colours, and asks for a new mesh
 * only when a setting really changes.
 */
#include "engine/ui/Gradient.h"

REGISTER(Gradient)

void Gradient::setColors(Color from, Color to) {
    if (from_ == from && to_ == to) return;
    from_ = from;
    to_ = to;
    rebuild();
}

void Gradient::setDirection(Direction direction) {
    if (direction_ == direction) return;
    direction_ = direction;
    rebuild();
}

void Gradient::modify(std::vector<Corner>& triangles) {
    Extent extent;
    // With the pivot counted in, corners from y 10 to 30 span 0 to 30, so the lowest get a t of
    // 0.67, not 1.
    extent.add({0, 0});
    for (const Corner& corner : triangles) extent.add(corner.position);
    vec2 size = glm::max(extent.most - extent.least, vec2(0.001f));
    for (Corner& corner : triangles) {
        float t = direction_ == Direction::vertical ? (extent.most.y - corner.position.y) / size.y
                                                    : (corner.position.x - extent.least.x) / size.x;
        corner.color = {from_.r + (to_.r - from_.r) * t, from_.g + (to_.g - from_.g) * t, from_.b + (to_.b - from_.b) * t,
                        corner.color.a};
    }
}
