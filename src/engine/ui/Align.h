#pragma once
#include "engine/object/ClassInfo.h"

/// One of nine places in a rectangle, row by row. Templates give it by name or by number.
enum class Align { upperLeft, upperCenter, upperRight, middleLeft, middleCenter, middleRight, lowerLeft, lowerCenter, lowerRight };
bool readField(const FieldSource& source, Align& field);

/// How far from the left and from the top: 0, 0.5 or 1.
inline vec2 shareOf(Align align) { return vec2(int(align) % 3, int(align) / 3) * 0.5f; }

/// Widths at the left, bottom, right and top of a rectangle. In templates one number counts for all, two for the sides and for
/// bottom and top.
struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;

    Edges() = default;
    Edges(float all) : left(all), bottom(all), right(all), top(all) {}
    Edges(vec4 edges) : left(edges.x), bottom(edges.y), right(edges.z), top(edges.w) {}
    vec2 sum() const { return {left + right, bottom + top}; }
    bool operator==(const Edges&) const = default;
};
bool readField(const FieldSource& source, Edges& field);
