/*
 * Sets the size of an object from what its own components prefer, one axis after the other, and
 * leaves an axis alone whose flag is off.
 */
#include "engine/ui/SizeFitter.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

REGISTER(SizeFitter)

namespace {
// A size of 0 or more from an enabled layout element wins at once, whatever was found before it; a
// negative one counts as not stated. Otherwise the largest wish of graphics and layouts is taken,
// or 0.
float preferred(const Object& object, int axis) {
    float size = 0;
    for (Component* component : object.components()) {
        if (!component->enabled()) continue;
        if (component->role() == Component::Role::element) {
            float stated = static_cast<LayoutElement*>(component)->preferredSize()[axis];
            if (stated >= 0) return stated;
        }
        if (component->role() == Component::Role::graphic)
            size = std::max(size, static_cast<Graphic*>(component)->preferredSize()[axis]);
        if (auto* layout = as<Layout>(component)) size = std::max(size, layout->preferredSize()[axis]);
    }
    return size;
}
}  // namespace

void SizeFitter::setFitsWidth(bool fits) {
    fitsWidth_ = fits;
    changed();
}

void SizeFitter::setFitsHeight(bool fits) {
    fitsHeight_ = fits;
    changed();
}

void SizeFitter::arrange() {
    // The height of a text depends on its width.
    if (fitsWidth_) object().setSize({preferred(object(), 0), object().size().y});
    if (fitsHeight_) object().setSize({object().size().x, preferred(object(), 1)});
}
