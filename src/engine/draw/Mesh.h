#pragma once
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "engine/object/Ref.h"

/// Flat triangles, each corner with its place in a picture. Those of a figure may be bent by its bones. Made by code, or read
/// from a file `NAME.mesh` (see docs/figures.md).
class Mesh : public Asset {
public:
    struct Point {
        vec2 position;
        vec2 share;  // of the picture's width and height, from the lower left
        Color color = {};
    };
    /// Where it stands while the mesh is as it was drawn, measured from the figure; not turned then.
    struct Bone {
        Text name;
        vec2 position;
    };
    /// How much each bone pulls a point, together 1.
    struct Pull {
        uint8_t bones[4] = {};
        float weights[4] = {};
    };

    /// Three numbers of points a triangle; triangles that name others are left out.
    Mesh(std::vector<Point> points, const std::vector<int>& triangles);
    /// One log line and none for a text that is no sound mesh. May be called on any thread.
    static Ref<Mesh> read(std::string_view text, std::string_view path);

    const std::vector<Point>& points() const { return points_; }
    const std::vector<uint16_t>& corners() const { return corners_; }
    const std::vector<Bone>& bones() const { return bones_; }  // none: it is not bent
    const std::vector<Pull>& pulls() const { return pulls_; }  // of each point, if there are bones

private:
    friend class MeshReader;
    std::vector<Point> points_;
    std::vector<uint16_t> corners_;
    std::vector<Bone> bones_;
    std::vector<Pull> pulls_;
};
