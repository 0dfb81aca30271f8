/*
 * Draws a mesh at its object's place, each point in its own colour, over plain white if there is
 * no picture. Bones of the mesh play no part here.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/draw/Pages.h"

REGISTER(MeshRenderer)

void MeshRenderer::setMesh(Ref<Mesh> mesh) {
    mesh_ = std::move(mesh);
    object().redraw();
}

void MeshRenderer::setSprite(Ref<Sprite> sprite) {
    sprite_ = std::move(sprite);
    object().redraw();
}

void MeshRenderer::draw(DrawList& list) {
    if (!mesh_ || mesh_->corners().empty()) return;
    const Placement& piece = sprite_ ? sprite_->place() : Pages::white();
    FlatPlace place(object().world());
    // The pointer holds only until the list is added to again, so the vertices are filled in right
    // away.
    Vertex* vertex = list.addMesh(piece, int(mesh_->points().size()), mesh_->corners().data(), int(mesh_->corners().size()));
    for (const Mesh::Point& point : mesh_->points())
        *vertex++ = cornerOf(piece, point.share, place.toWorld(point.position), packed(point.color));
}
