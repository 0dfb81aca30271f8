#pragma once
#include <optional>

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

/// Collects the triangles of all widgets of a root canvas, in world units, into its list and into those of the canvases in it.
/// What lies out of view or outside a mask is left out, whole branches of the tree at once where possible.
class CanvasPainter {
public:
    /// `pixels`: of a world unit, and where the world's origin lies on the screen.
    CanvasPainter(Canvas& root, vec3 pixels);
    void paint();

    /// The nearest of a few scales, so that letters are not drawn anew for every size of a motion.
    static float inSteps(float scale);

private:
    /// Of what is visible: points for which it is below 0 are cut off.
    struct Edge {
        vec2 direction;
        float offset;
        float at(vec2 point) const { return direction.x * point.x + direction.y * point.y + offset; }
    };
    using Edges = std::vector<Edge>;
    enum class Fit { outside, across, inside };

    /// A mask in the shape of a picture.
    struct Shape {
        const Shape* outer;
        Graphic* picture;
        const Edges* edges;
        int depth;
    };
    /// What a widget has from those above it.
    struct Surroundings {
        DrawList* list;
        const Edges* edges;  // none: all of it is visible
        const Shape* shape;
        float alpha;
    };

    void visit(Object& object, Surroundings around);
    void visitChildren(Object& object, const Surroundings& around, Extent& extent);
    Extent draw(Graphic& graphic, const Surroundings& around);
    const Graphic::Mesh& meshOf(Graphic& graphic, const FlatPlace& place) const;
    void beginShapes(const Shape* shape, DrawList& list);
    void endShapes(const Shape* shape, DrawList& list);
    void beginShape(const Shape& shape, DrawList& list);
    void endShape(const Shape& shape, DrawList& list);

    static Fit fit(const Extent& extent, const FlatPlace& place, const Edges& edges);
    static void addEdges(const Object& object, Edges& edges);
    static void cut(const Vertex* quad, const Edges& edges, uint32_t texture, DrawList& list);

    Canvas& root_;
    vec3 pixels_;
    float canvasScale_;
    float pixelsPerUnit_;  // of the canvas
};
