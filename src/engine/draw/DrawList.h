#pragma once
#include <optional>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/draw/Texture.h"

/// A corner in world units. Colours are multiplied with their opacity; additive ones have opacity 0 then.
struct Vertex {
    float x, y;
    uint16_t u, v;  // see packShare
    uint32_t color;
};

uint32_t packColor(Color color, bool additive = false);

/// A share of a texture's width or height. The unit is a power of two, so that the borders of pixels are met exactly.
constexpr int shareUnit = 32768;
inline uint16_t packShare(float share) { return uint16_t(std::min(std::max(share, 0.f), 1.f) * shareUnit + 0.5f); }

/// A corner at a share of a piece of picture, from its lower left.
inline Vertex cornerOf(const Placement& piece, vec2 share, vec2 position, uint32_t color) {
    float u = piece.left + (piece.right - piece.left) * share.x, v = piece.bottom + (piece.top - piece.bottom) * share.y;
    return {position.x, position.y, packShare(u), packShare(v), color};
}

/// Where a flat thing lies in the world: the part of its matrix that counts for drawing.
struct FlatPlace {
    vec2 right{1, 0}, up{0, 1}, origin{0};

    FlatPlace() = default;
    explicit FlatPlace(const glm::mat4& world) : right(world[0]), up(world[1]), origin(world[3]) {}
    vec2 toWorld(vec2 local) const { return right * local.x + up * local.y + origin; }
    /// None where it is seen from the side.
    std::optional<vec2> toLocal(vec2 world) const;
};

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
    /// What follows is not drawn in one go with what is there.
    void beginBatch() { apart_ = true; }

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
    void use(uint32_t texture, uint8_t stencil, int8_t maskStep, size_t indexCount);

    std::vector<Vertex> vertices_;
    std::vector<uint32_t> indices_;
    std::vector<Batch> batches_;
    uint8_t stencil_ = 0;
    int8_t maskStep_ = 0;
    bool apart_ = false;
};
