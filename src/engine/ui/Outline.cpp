/*
 * Puts recoloured copies of a graphic's triangles before the originals in the list, so that the
 * originals are drawn over them. A shadow is one copy moved by `distance_`. An outline of a
 * picture is eight copies around it, while that of a label is written into the corners as a range
 * of rim widths. The setters call `rebuild()` when a value really changes.
 */
#include "engine/ui/Outline.h"

#include "engine/ui/Label.h"

REGISTER(Shadow)
REGISTER(Outline)

void Shadow::setColor(Color color) {
    if (color_ == color) return;
    color_ = color;
    rebuild();
}

void Shadow::setDistance(vec2 distance) {
    if (distance_ == distance) return;
    distance_ = distance;
    rebuild();
}

void Shadow::setFollowsAlpha(bool follows) {
    if (followsAlpha_ == follows) return;
    followsAlpha_ = follows;
    rebuild();
}

void Shadow::modify(std::vector<Corner>& triangles) { addBehind(triangles, &distance_, 1); }

void Shadow::addBehind(std::vector<Corner>& triangles, const vec2* offsets, int count) const {
    std::vector<Corner> all;
    all.reserve(triangles.size() * (count + 1));
    for (int i = 0; i < count; ++i)
        for (size_t at = 0; at + 3 <= triangles.size(); at += 3) {
            const Corner* from = &triangles[at];
            // A triangle whose corners coincide covers nothing, so it gets no copy; the original
            // stays in the list.
            if (from[0].position == from[1].position && from[1].position == from[2].position) continue;
            for (int k = 0; k < 3; ++k) {
                Corner corner = from[k];
                corner.position += offsets[i];
                corner.color = colorBehind(corner);
                all.push_back(corner);
            }
        }
    all.insert(all.end(), triangles.begin(), triangles.end());
    triangles = std::move(all);
}

void Outline::modify(std::vector<Corner>& triangles) {
    if (object().peek<Label>()) return addRims(triangles);
    // On an oval, so that the line is equally thick everywhere.
    constexpr float side = 0.7071f;
    vec2 offsets[8];
    vec2 directions[8] = {{1, 0}, {side, side}, {0, 1}, {-side, side}, {-1, 0}, {-side, -side}, {0, -1}, {side, -side}};
    for (int i = 0; i < 8; ++i) offsets[i] = directions[i] * distance_;
    addBehind(triangles, offsets, 8);
}

void Outline::addRims(std::vector<Corner>& triangles) const {
    const vec2 width = glm::abs(distance_);
    if (width == vec2(0)) return;
    std::vector<Corner> rims;
    rims.reserve(triangles.size() * 2);
    for (Corner& corner : triangles) {
        if (corner.hasRim) continue;
        // Alpha is left out of the comparison. With widths 2 and 1, `rimTo` grows from 2 to 3.
        if (corner.rimTo != vec2(0) && corner.color.withAlpha(1) == color_.withAlpha(1)) {  // two of one colour are one wider rim
            corner.rimTo += width;
            continue;
        }
        // A new rim begins where the last one ends: widths 2 and 1 in different colours give rims
        // from 0 to 2 and from 2 to 3. `hasRim` makes a later outline pass over this corner and go
        // on from its rim.
        rims.push_back({corner.position, corner.uv, colorBehind(corner), corner.piece, corner.rimTo, corner.rimTo + width});
        corner.hasRim = true;
    }
    rims.insert(rims.end(), triangles.begin(), triangles.end());
    triangles = std::move(rims);
}
