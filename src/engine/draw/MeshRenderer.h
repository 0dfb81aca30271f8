#pragma once
#include "engine/draw/Mesh.h"
#include "engine/draw/Painted.h"
#include "engine/draw/Sprite.h"

/// Triangles of any form in the world. Without a picture they have their colours alone.
///
///     area->setMesh(make<Mesh>(points, triangles));
class MeshRenderer : public Painted {
    COMPONENT(MeshRenderer)
public:
    MeshRenderer() : Painted(shaderMesh) {}
    const Ref<Mesh>& mesh() const { return mesh_; }
    void setMesh(Ref<Mesh> mesh);
    ATTRIBUTE("mesh", setMesh);
    const Ref<Sprite>& sprite() const { return sprite_; }
    void setSprite(Ref<Sprite> sprite);
    ATTRIBUTE("image", setSprite);

    void draw(DrawList& list) override;

private:
    Ref<Mesh> mesh_;
    Ref<Sprite> sprite_;
};
