/*
 * Draws the chosen mesh of a part with its picture, or with plain white. A mesh without bones is
 * placed by the part's own object; in one with bones, each point is blended from the places of up
 * to four bones. Bones are looked up by name and then kept until another mesh is drawn.
 */
#include "engine/draw/FigurePart.h"

#include "engine/base/Log.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Pages.h"

REGISTER(FigurePart)

void FigurePart::setMeshes(std::vector<Ref<Mesh>> meshes) {
    meshes_ = std::move(meshes);
    object().redraw();
}

void FigurePart::setFrame(int frame) {
    if (std::exchange(frame_, frame) != frame) object().redraw();
}

void FigurePart::setSprite(Ref<Sprite> sprite) {
    sprite_ = std::move(sprite);
    object().redraw();
}

void FigurePart::setOrder(int order) {
    order_ = order;
    object().redraw();
}

void FigurePart::setColor(Color color) {
    if (std::exchange(color_, color) != color) object().redraw();
}

/// By its path in the figure, or at any depth; the figure itself stands in for one that it does not have.
const Object& FigurePart::bone(const Object& figure, const Mesh& mesh, size_t number) {
    Ref<Object>& bone = bones_[number];
    if (bone) return *bone;
    const Text& name = mesh.bones()[number].name;
    // Once a bone is found the test fails early, so no later match replaces the first.
    figure.walk([&](Object& below) { return !bone && !(bone = below.child(name)); });
    if (!bone) {
        logContent(figure.name(), 0, "has no bone " + name);
        // Kept like a found bone, so that the log line does not come again with each drawing.
        bone = const_cast<Object*>(&figure);
    }
    return *bone;
}

void FigurePart::draw(DrawList& list, const Figure& figure) {
    if (frame_ < 0 || size_t(frame_) >= meshes_.size() || !meshes_[frame_]) return;
    const Ref<Mesh>& mesh = meshes_[frame_];
    uint32_t color = figure.packed(color_);
    if (mesh->corners().empty() || !color) return;
    const Placement& piece = sprite_ ? sprite_->place() : Pages::white();
    Vertex* vertex = list.addMesh(piece, int(mesh->points().size()), mesh->corners().data(), int(mesh->corners().size()));

    if (mesh->bones().empty()) {
        FlatPlace place(object().world());
        for (const Mesh::Point& point : mesh->points()) *vertex++ = cornerOf(piece, point.share, place.toWorld(point.position), color);
        return;
    }
    if (bonesOf_ != mesh) {
        bonesOf_ = mesh;
        bones_.assign(mesh->bones().size(), {});
    }
    // As many as mostBones in Mesh.cpp, beyond which the reader refuses a mesh; the two have to
    // change together.
    FlatPlace places[64];
    for (size_t i = 0; i < mesh->bones().size(); ++i) {
        places[i] = FlatPlace(bone(figure.object(), *mesh, i).world());
        // Puts the bone's place in the mesh onto its place in the world. For a bone drawn at (2,
        // 0) that now stands unturned at (10, 0), the origin becomes (8, 0), and a point at (3, 0)
        // lands at (11, 0).
        places[i].origin = places[i].toWorld(-mesh->bones()[i].position);
    }
    const Mesh::Pull* pull = mesh->pulls().data();
    for (const Mesh::Point& point : mesh->points()) {
        vec2 position(0);
        // The reader puts weights above zero first, so the first zero ends them.
        for (int i = 0; i < 4 && pull->weights[i] > 0; ++i) position += places[pull->bones[i]].toWorld(point.position) * pull->weights[i];
        *vertex++ = cornerOf(piece, point.share, position, color);
        ++pull;
    }
}
