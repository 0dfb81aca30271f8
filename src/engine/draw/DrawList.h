#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "engine/draw/Texture.h"

/// A corner in world units. Colours are multiplied with their opacity; additive ones have opacity 0 then.
struct Vertex {
    float x, y;
    uint16_t u, v;
    uint32_t color;
};

uint32_t packColor(Color color, bool additive = false);

/// Triangles in drawing order. Those that follow each other with the same texture and stencil are drawn in one go.
class DrawList {
public:
    struct Batch {
        uint32_t texture;
        uint32_t firstIndex, indexCount;
        uint8_t stencil;     // nesting depth of shaped masks that it is cut by
        int8_t maskStep;     // 0: draws; 1: adds its shape to the mask; -1: takes it away again
    };

    void clear();
    bool empty() const { return indices_.empty(); }
    /// All that is added from now on is cut by this many shaped masks, or belongs to a mask's shape itself.
    void setStencil(uint8_t depth, int8_t maskStep = 0);

    /// Room for `count` quads, four corners each: lower left, upper left, upper right, lower right.
    /// The pointer holds until the next call.
    Vertex* addQuads(const Placement& placement, int count);
    /// Room for a mesh; the indices count from its own first vertex.
    Vertex* addMesh(const Placement& placement, int vertexCount, const uint16_t* indices, int indexCount);
    void append(const DrawList& other);

    const std::vector<Vertex>& vertices() const { return vertices_; }
    const std::vector<uint32_t>& indices() const { return indices_; }
    const std::vector<Batch>& batches() const { return batches_; }

private:
    void use(uint32_t texture, int indexCount);

    std::vector<Vertex> vertices_;
    std::vector<uint32_t> indices_;
    std::vector<Batch> batches_;
    uint8_t stencil_ = 0;
    int8_t maskStep_ = 0;
};
