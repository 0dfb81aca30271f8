/*
 * Plain value types for colours and rectangles, beside the vectors taken from glm.
 */
#pragma once
#include <cstdint>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

using glm::vec2;
using glm::vec3;
using glm::vec4;

/// Red, green, blue and opacity from 0 to 1.
struct Color {
    // Opaque white by default, which leaves another colour unchanged when multiplied.
    float r = 1, g = 1, b = 1, a = 1;

    static Color bytes(int r, int g, int b, int a = 255) { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }
    Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
    bool operator==(const Color&) const = default;
};
inline Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float right() const { return x + width; }
    // The upper edge is y plus height, so y grows upwards.
    float top() const { return y + height; }
    vec2 center() const { return {x + width / 2, y + height / 2}; }
    // Left and lower edges belong to the rectangle, right and upper ones don't, so a point on a
    // shared edge lies in one neighbour only.
    bool contains(vec2 p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
    bool operator==(const Rect&) const = default;
};
