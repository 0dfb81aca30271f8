#include "engine/draw/SpriteRenderer.h"

REGISTER(SpriteRenderer)

void SpriteRenderer::setSprite(Ref<Sprite> sprite) {
    if (sprite_ == sprite) return;
    sprite_ = std::move(sprite);
    object().redraw();
}

void SpriteRenderer::setFlipX(bool flip) {
    flip_.x = flip ? -1 : 1;
    object().redraw();
}

void SpriteRenderer::setFlipY(bool flip) {
    flip_.y = flip ? -1 : 1;
    object().redraw();
}

void SpriteRenderer::draw(DrawList& list) {
    if (!sprite_ || color_.a <= 0) return;
    const Placement& piece = sprite_->place();
    FlatPlace place(object().world());
    vec2 size = sprite_->size() / pixelsOfUnit * flip_;
    uint32_t color = packed({});
    Vertex* corner = list.addQuads(piece, 1);
    for (vec2 share : {vec2(0, 0), vec2(0, 1), vec2(1, 1), vec2(1, 0)})
        *corner++ = cornerOf(piece, share, place.toWorld((share - sprite_->pivot()) * size), color);
}
