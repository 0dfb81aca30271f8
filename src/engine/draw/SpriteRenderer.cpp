/*
 * Draws one sprite as a single quad around its pivot and asks for a redraw when the picture or its
 * mirroring changes. The quad covers only the filled part of the piece.
 */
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
    // A flip makes the size negative, which mirrors the corners at the pivot, as they are measured
    // from there.
    vec2 size = sprite_->size() / pixelsOfUnit * flip_;
    uint32_t color = packed({});
    Vertex* corner = list.addQuads(piece, 1);
    const Rect& filled = piece.filled;
    const vec2 least(filled.x, filled.y), most(filled.right(), filled.top());
    for (vec2 share : {least, vec2(least.x, most.y), most, vec2(most.x, least.y)})
        *corner++ = cornerOf(piece, share, place.toWorld((share - sprite_->pivot()) * size), color);
}
