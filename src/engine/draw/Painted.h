#pragma once
#include "engine/draw/Drawable.h"
#include "engine/object/Tween.h"

constexpr float pixelsOfUnit = 100;  // that make one unit of the world

/// Base of what stands in the world by itself, apart from any canvas: sprites, meshes, figures, particles, trails.
class Painted : public Drawable, public Tinted {
    COMPONENT(Painted)
public:
    Color color() const override { return color_; }
    void setColor(Color color) override;
    ATTRIBUTE("color", setColor);
    void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }
    ATTRIBUTE("alpha", setAlpha);

    /// How it lies on what is behind it: "SpriteDefault" and "ShaderMesh" cover that, "ShaderParticle" adds its light. An unknown
    /// name changes nothing.
    void setMaterial(const Text& name);
    ATTRIBUTE("material", setMaterial);
    const Text& material() const;
    /// That of its kind again, whatever a template has given it. Particles and trails keep theirs: smoke has to cover, sparks to shine.
    void useStandardMaterial();

protected:
    enum Material { spriteDefault, shaderMesh, shaderParticle };
    explicit Painted(Material standard = spriteDefault) : standard_(standard), material_(standard) {}
    bool additive() const { return material_ == shaderParticle; }
    uint32_t packed(Color color) const { return packColor(color_ * color, additive()); }

    Color color_;

private:
    int standard_, material_;
};

/// One of the materials of `Painted`, for those who keep it among their assets.
struct NamedMaterial : Asset {
    explicit NamedMaterial(Text name) : name(std::move(name)) {}
    const Text name;
};
