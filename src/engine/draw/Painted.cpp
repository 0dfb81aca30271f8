/*
 * Keeps the tint and material of things in the world, and asks for a redraw when they are set.
 */
#include "engine/draw/Painted.h"

REGISTER(Painted)

namespace {
// In the order of the enum Material, whose values serve as indices here.
const Text materialNames[] = {"SpriteDefault", "ShaderMesh", "ShaderParticle"};
}

void Painted::setColor(Color color) {
    if (std::exchange(color_, color) != color) object().redraw();
}

void Painted::setMaterial(const Text& name) {
    auto found = std::find(std::begin(materialNames), std::end(materialNames), name);
    if (found == std::end(materialNames)) return;
    material_ = int(found - std::begin(materialNames));
    object().redraw();
}

const Text& Painted::material() const { return materialNames[material_]; }

void Painted::useStandardMaterial() {
    if (standard_ != shaderParticle) setMaterial(materialNames[standard_]);
}
