/*
 * Turns a sprite, or a plain white piece, into quads for the canvas. Setters store a value and
 * call rebuild(); draft then works out the rectangle and hands it to the sliced, tiled or filled
 * variant, or adds a single quad itself. Positions and texture shares are computed side by side,
 * so that a cut quad shows the matching part of the picture.
 */
#include "engine/ui/Image.h"

#include "engine/draw/Pages.h"

REGISTER(Image)

void Image::setSprite(Ref<Sprite> sprite) {
    if (sprite_.get() == sprite.get()) return;
    sprite_ = std::move(sprite);
    rebuild();
    resized();
}

void Image::setKind(Kind kind) {
    kind_ = kind;
    rebuild();
}

void Image::setSlice(Edges border) {
    slice_ = border;
    setKind(Kind::sliced);
}

void Image::setKeepsAspect(bool keeps) {
    keepsAspect_ = keeps;
    rebuild();
}

void Image::setFill(float share) {
    share = std::clamp(share, 0.f, 1.f);
    // The kind is compared too, because setting a share also switches to filled: setFill(1) on a
    // simple picture must still get through.
    if (kind_ == Kind::filled && fill_ == share) return;
    fill_ = share;
    setKind(Kind::filled);
}

void Image::setFillKind(Fill fill) {
    fillKind_ = fill;
    rebuild();
}

void Image::setFillReversed(bool reversed) {
    fillReversed_ = reversed;
    rebuild();
}

void Image::setNativeSize() {
    if (sprite_) object().setSize(sprite_->size());
}

vec2 Image::preferredSize() { return sprite_ ? sprite_->size() : vec2(0); }

void Image::draft(Draft& draft) {
    Rect area = object().area();
    if (area.width == 0 || area.height == 0 || (color_.a <= 0 && !draft.hooked)) return;
    draft.pieces.push_back(sprite_ ? sprite_->place() : Pages::white());
    vec2 least(area.x, area.y), most(area.right(), area.top());
    vec2 native = sprite_ ? sprite_->size() : vec2(0);
    if (keepsAspect_ && native.x > 0 && native.y > 0) {
        // The smaller ratio wins: a 200 x 100 sprite in a 100 x 100 area is scaled by 0.5 to 100 x
        // 50 and centred.
        vec2 size = native * std::min(area.width / native.x, area.height / native.y);
        least = area.center() - size / 2.f;
        most = least + size;
    }
    // A full picture needs no cutting and goes on to the single quad below.
    if (kind_ == Kind::filled && fill_ < 1) return draftFilled(draft, least, most);
    if (kind_ == Kind::tiled && sprite_) return draftTiled(draft, least, most);
    bool hasCorners = kind_ == Kind::simple && !keepsAspect_ && sprite_ && sprite_->border() != vec4(0);
    if (hasCorners || (kind_ == Kind::sliced && sprite_)) return draftSliced(draft, least, most);
    // Only the filled part of the piece is covered: if it starts at 0.25 and is 0.5 wide, an area
    // 100 wide is drawn from 25 to 75. A hook gets the whole rectangle.
    const Rect filled = draft.hooked ? Rect{0, 0, 1, 1} : draft.pieces[0].filled;
    const vec2 from(filled.x, filled.y), to(filled.right(), filled.top());
    draft.add(glm::mix(least, most, from), glm::mix(least, most, to), from, to, color_, 0);
}

/// Corners keep their size, edges are stretched one way, the middle both ways.
void Image::draftSliced(Draft& draft, vec2 least, vec2 most) const {
    Edges border = slice_.value_or(sprite_->border());
    vec2 room = most - least;
    vec2 space = room / glm::max(border.sum(), vec2(0.001f));
    // One factor serves both axes. Borders of 20 + 20 in a width of 30 give 0.75, so these corners
    // become 15 wide.
    float fit = std::min({space.x, space.y, 1.f});  // no room for the corners: they shrink, but stay round
    vec2 native = glm::max(sprite_->size(), vec2(0.001f));
    vec2 low(border.left, border.bottom), high(border.right, border.top);
    vec2 places[4] = {least, least + low * fit, most - high * fit, most};
    // The cuts use the borders without `fit`: shrunken corners still show their whole part of the
    // sprite.
    vec2 cuts[4] = {{0, 0}, low / native, vec2(1) - high / native, {1, 1}};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x) {
            vec2 from(places[x].x, places[y].y), to(places[x + 1].x, places[y + 1].y);
            if (to.x - from.x < 0.001f || to.y - from.y < 0.001f) continue;
            draft.add(from, to, {cuts[x].x, cuts[y].y}, {cuts[x + 1].x, cuts[y + 1].y}, color_, 0);
        }
}

/// In its native size from the lower left corner on; the last ones are cut.
void Image::draftTiled(Draft& draft, vec2 least, vec2 most) const {
    // The lower limit also keeps the steps of both loops above zero for a sprite without size.
    vec2 tile = glm::max(sprite_->size(), (most - least) / 100.f);  // never more than 100 x 100
    for (float y = least.y; y < most.y - 0.001f; y += tile.y)
        for (float x = least.x; x < most.x - 0.001f; x += tile.x) {
            // In a width of 250 with tiles of 100 the third column gets share 0.5, and half the
            // texture with it.
            vec2 share = glm::min((most - vec2(x, y)) / tile, vec2(1));
            draft.add({x, y}, vec2(x, y) + tile * share, {0, 0}, share, color_, 0);
        }
}

void Image::draftFilled(Draft& draft, vec2 least, vec2 most) const {
    if (fill_ <= 0) return;
    if (fillKind_ != Fill::radial) {
        vec2 from(0), to(1);
        // Horizontal is 0 and vertical 1, which serves as the index into the vectors.
        int axis = int(fillKind_);
        (fillReversed_ ? from : to)[axis] = fillReversed_ ? 1 - fill_ : fill_;
        draft.add(glm::mix(least, most, from), glm::mix(least, most, to), from, to, color_, 0);
        return;
    }
    // A fan around the middle: from the top to each corner that it passes, and to its end.
    auto corner = [&](float turn) {
        float angle = turn * 6.2831853f * (fillReversed_ ? -1 : 1), x = std::sin(angle), y = std::cos(angle);
        // Dividing by the larger part moves the point from the circle to the edge of the square:
        // turn 0.125 gives share (1, 1), the upper right corner.
        vec2 share = vec2(x, y) / std::max(std::abs(x), std::abs(y)) * 0.5f + 0.5f;
        return Corner{glm::mix(least, most, share), share, color_, 0};
    };
    Corner middle{(least + most) / 2.f, vec2(0.5f), color_, 0};
    float turn = 0;
    // With fill_ 0.5 the fan ends at 0.125, 0.375 and 0.5; the next step is clamped to 0.5 again
    // and breaks off.
    for (float next : {0.125f, 0.375f, 0.625f, 0.875f, 1.f}) {
        next = std::min(next, fill_);
        if (next <= turn) break;
        Corner end = corner(next);
        // Corners go in by fours, so a triangle repeats its last one.
        draft.corners.insert(draft.corners.end(), {middle, corner(turn), end, end});
        turn = next;
    }
}
