#pragma once
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/object/Component.h"
#include "engine/object/Tween.h"

class DrawList;
class Figure;

/// A piece of a figure: one or more meshes, of which one is shown, and a picture of its own. A mesh with bones bends with those
/// of the figure; any other hangs on the part's object. Whoever dresses a figure changes the picture, the meshes are shared.
class FigurePart : public Component, public Tinted {
    COMPONENT(FigurePart)
public:
    const std::vector<Ref<Mesh>>& meshes() const { return meshes_; }
    void setMeshes(std::vector<Ref<Mesh>> meshes);
    ATTRIBUTE("mesh", setMeshes);
    /// Which of the meshes is shown, from 0: the kinds of eyes, brows, mouths.
    int frame() const { return frame_; }
    void setFrame(int frame);
    ATTRIBUTE("frame", setFrame);
    const Ref<Sprite>& sprite() const { return sprite_; }
    void setSprite(Ref<Sprite> sprite);
    ATTRIBUTE("image", setSprite);
    /// Among the parts of the figure; higher ones lie in front.
    int order() const { return order_; }
    void setOrder(int order);
    ATTRIBUTE("order", setOrder);
    Color color() const override { return color_; }
    void setColor(Color color) override;
    ATTRIBUTE("color", setColor);

    void draw(DrawList& list, const Figure& figure);

private:
    const Object& bone(const Object& figure, const Mesh& mesh, size_t number);

    std::vector<Ref<Mesh>> meshes_;
    Ref<Sprite> sprite_;
    int frame_ = 0;
    int order_ = 0;
    Color color_;
    std::vector<Ref<Object>> bones_;  // of the mesh that was last shown
    Ref<Mesh> bonesOf_;
};
