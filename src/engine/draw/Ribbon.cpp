/*
 * Turns a row of points into a strip of quads, two for each stretch between neighbours, one on
 * either side of the middle line. Stretches that meet at a point share its edge offset, so the
 * band stays closed at bends.
 */
#include "engine/draw/Ribbon.h"

#include <glm/geometric.hpp>

#include "engine/draw/Pages.h"

namespace Ribbon {
void draw(DrawList& list, const Placement* picture, std::span<const Point> points) {
    if (points.size() < 2) return;
    const Placement& piece = picture ? *picture : Pages::white();
    Vertex* corner = list.addQuads(piece, int(points.size() - 1) * 2);
    vec2 side(0);
    auto sideAt = [&](size_t i) {
        vec2 way = points[std::min(i + 1, points.size() - 1)].position - points[i ? i - 1 : 0].position;
        float length = glm::length(way);
        // If the first points coincide, the side is still zero, so the band has no breadth until
        // they part.
        if (length > 1e-6f) side = vec2(-way.y, way.x) / length;  // else it goes on as before
        return side * points[i].width / 2.f;
    };
    vec2 edge = sideAt(0);
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        const Point &from = points[i], &to = points[i + 1];
        vec2 nextEdge = sideAt(i + 1);
        // Shares go by index, not by distance: with 5 points the stretches begin at 0, 0.25, 0.5
        // and 0.75.
        float share = float(i) / float(points.size() - 1), nextShare = float(i + 1) / float(points.size() - 1);
        for (float half : {-1.f, 1.f}) {
            float v = 0.5f + half / 2;
            *corner++ = cornerOf(piece, {share, 0.5f}, from.position, from.color);
            *corner++ = cornerOf(piece, {share, v}, from.position + edge * half, picture ? from.color : 0);
            *corner++ = cornerOf(piece, {nextShare, v}, to.position + nextEdge * half, picture ? to.color : 0);
            *corner++ = cornerOf(piece, {nextShare, 0.5f}, to.position, to.color);
        }
        edge = nextEdge;
    }
}
}  // namespace Ribbon
