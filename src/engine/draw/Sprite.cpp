/*
 * Cuts named rectangles out of textures and finds them by name. A sprite that covers its whole
 * texture uses the texture's own placement; a smaller one keeps a placement for its part, made
 * when first asked for and released with the sprite.
 */
#include "engine/draw/Sprite.h"

#include "engine/base/Log.h"
#include "engine/draw/Pages.h"

namespace {
/// In small letters and without ending.
std::string plainName(std::string_view name) {
    // Without a dot `rfind` gives `npos`, and the whole name stays. "Icon.PNG" becomes "icon".
    std::string plain(name.substr(0, name.rfind('.')));
    for (char& letter : plain)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return plain;
}
}  // namespace

Sprite::Sprite(Text name, Ref<Texture> texture, Rect pixels, vec4 border, vec2 pivot, float scale)
    : name_(std::move(name)), texture_(std::move(texture)), border_(border), pivot_(pivot), scale_(scale > 0 ? scale : 1) {
    if (!texture_) return;
    // Whatever a table says, a sprite is a part of its texture.
    vec2 all(texture_->width(), texture_->height());
    vec2 least = glm::clamp(glm::round(vec2(pixels.x, pixels.y)), vec2(0), all);
    // With `least` as lower limit the size can't get negative. On a texture 100 wide, a rectangle
    // from 90 to 110 ends at 100 and keeps a width of 10.
    vec2 most = glm::clamp(glm::round(vec2(pixels.right(), pixels.top())), least, all);
    pixels_ = {least.x, least.y, most.x - least.x, most.y - least.y};
}

Sprite::~Sprite() {
    if (placement_.texture) Pages::release(placement_);
}

Ref<Sprite> Sprite::whole(Ref<Texture> texture, Text name) {
    if (!texture) return {};
    Rect all{0, 0, float(texture->width()), float(texture->height())};
    return make<Sprite>(name.empty() ? texture->name() : std::move(name), texture, all);
}

const Placement& Sprite::place() {
    static const Placement nothing;
    if (!texture_) return nothing;
    if (isWhole()) return texture_->place();
    // Pages may no longer hold an earlier placement; then the part is placed anew.
    if (Pages::holds(placement_)) return placement_;
    return placement_ = texture_->placePart(int(pixels_.x), int(pixels_.y), int(pixels_.width), int(pixels_.height));
}

Ref<Sprite> Atlas::find(std::string_view name) const {
    for (const Ref<Sprite>& sprite : sprites_)
        if (sprite->name() == name) return sprite;
    std::string plain = plainName(name);
    for (const Ref<Sprite>& sprite : sprites_)
        if (plainName(sprite->name()) == plain) return sprite;
    return {};
}
