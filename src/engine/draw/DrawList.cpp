/*
 * Gathers triangles as vertices, list-wide indices and batches. Adding quads or a mesh first calls
 * use(), which lengthens the last batch or begins a new one, and then grows the buffers; the
 * caller fills in the vertices through the pointer it gets. A new batch starts at the current
 * length of the index buffer, so use() has to come before that buffer grows.
 */
#include "engine/draw/DrawList.h"

// Red goes into the lowest byte, opacity into the highest. Half opaque red gives 1 * 0.5 * 255 +
// 0.5 = 128 for both, so 0x80000080, or 0x00000080 if additive.
uint32_t packColor(Color color, bool additive) {
    auto part = [](float share) { return std::min(std::max(share, 0.f), 1.f); };
    float opacity = part(color.a);
    auto byte = [opacity](float share) { return uint32_t(share * opacity * 255 + 0.5f); };
    return byte(part(color.r)) | byte(part(color.g)) << 8 | byte(part(color.b)) << 16 | (additive ? 0 : byte(1)) << 24;
}

std::optional<vec2> FlatPlace::toLocal(vec2 world) const {
    float area = right.x * up.y - right.y * up.x;
    // Without area the axes are parallel or zero, and the division below has no answer.
    if (std::abs(area) < 1e-12f) return {};
    vec2 from = world - origin;
    return vec2(from.x * up.y - from.y * up.x, from.y * right.x - from.x * right.y) / area;
}

void DrawList::clear() {
    vertices_.clear();
    indices_.clear();
    batches_.clear();
    setStencil(0);
}

void DrawList::setStencil(uint8_t depth, int8_t maskStep) {
    stencil_ = depth;
    maskStep_ = maskStep;
}

void DrawList::use(uint32_t texture, uint8_t stencil, int8_t maskStep, size_t indexCount) {
    // The flag counts for one call only and is taken back even if there is no batch yet.
    if (!std::exchange(apart_, false) && !batches_.empty()) {
        Batch& last = batches_.back();
        if (last.texture == texture && last.stencil == stencil && last.maskStep == maskStep) {
            last.indexCount += uint32_t(indexCount);
            return;
        }
    }
    batches_.push_back({texture, uint32_t(indices_.size()), uint32_t(indexCount), stencil, maskStep});
}

Vertex* DrawList::addQuads(const Placement& placement, int count) {
    use(placement.texture, stencil_, maskStep_, size_t(count) * 6);
    size_t first = vertices_.size(), at = indices_.size();
    vertices_.resize(first + size_t(count) * 4);
    indices_.resize(at + size_t(count) * 6);
    uint32_t corner = uint32_t(first);
    for (uint32_t* index = &indices_[at]; count-- > 0; index += 6, corner += 4) {
        index[0] = corner, index[1] = corner + 1, index[2] = corner + 2;
        index[3] = corner, index[4] = corner + 2, index[5] = corner + 3;
    }
    return &vertices_[first];
}

Vertex* DrawList::addMesh(const Placement& placement, int vertexCount, const uint16_t* indices, int indexCount) {
    use(placement.texture, stencil_, maskStep_, size_t(indexCount));
    size_t first = vertices_.size();
    vertices_.resize(first + size_t(vertexCount));
    for (int i = 0; i < indexCount; ++i) indices_.push_back(uint32_t(first) + indices[i]);
    return &vertices_[first];
}

void DrawList::append(const DrawList& other) {
    // Read before any vertices are added: it moves the other list's indices behind the vertices
    // that are already here.
    uint32_t offset = uint32_t(vertices_.size());
    for (const Batch& batch : other.batches_) {
        // With the stencil state that the batch was recorded with, not the current one of this
        // list.
        use(batch.texture, batch.stencil, batch.maskStep, batch.indexCount);
        size_t at = indices_.size();
        indices_.resize(at + batch.indexCount);
        const uint32_t* from = &other.indices_[batch.firstIndex];
        for (uint32_t i = 0; i < batch.indexCount; ++i) indices_[at + i] = from[i] + offset;
    }
    vertices_.insert(vertices_.end(), other.vertices_.begin(), other.vertices_.end());
}
