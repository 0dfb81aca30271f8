/*
 * Stands a handle at its share of the track and turns presses and drags into new shares. A derived
 * class supplies share() and handleSize() and receives the wanted share in moveTo(); the handle
 * itself follows when place() runs. onDragBegin must come before onDrag, since it notes the grip
 * that onDrag subtracts.
 */
#include "engine/ui/controls/Track.h"

REGISTER(Track)

void Track::setDirection(Direction direction) {
    direction_ = direction;
    place();
}

void Track::setHandle(Ref<Object> handle) {
    handle_ = handle;
    place();
}

Ref<Graphic> Track::picture() const { return !shownBy && handle_ ? handle_->get<Graphic>() : Control::picture(); }

void Track::spread(Object& part, float from, float to) const {
    // Mirrors the span for tracks that grow backwards: 0.2 to 0.5 becomes 0.5 to 0.8.
    if (direction_ == Direction::left || direction_ == Direction::down) from = 1 - std::exchange(to, 1 - from);
    RectPlace place = part.rect();
    place.anchorMin[vertical()] = from;
    place.anchorMax[vertical()] = to;
    part.setRect(place);
}

void Track::place() {
    if (!handle_) return;
    float size = handleSize(), start = share() * (1 - size);
    spread(*handle_, start, start + size);
}

/// Where the finger is on the handle's way, beyond its ends too.
float Track::shareAt(const PointerEvent& event) const {
    Ref<Object> track = handle_->parent();
    if (!track) return 0;
    Rect area = track->area();
    vec2 point = vec2(track->toLocal(event.world)) - vec2(area.x, area.y);
    float length = vertical() ? area.height : area.width, size = handleSize();
    if (length <= 0) return 0;
    float along = point[vertical()] / length;
    if (direction_ == Direction::left || direction_ == Direction::down) along = 1 - along;
    // The middle of the handle travels only 1 - size of the track: with size 0.2, a finger at 0.3
    // gives (0.3 - 0.1) / 0.8 = 0.25.
    return size < 1 ? (along - size / 2) / (1 - size) : 0;
}

void Track::onPointerDown(const PointerEvent& event) {
    Control::onPointerDown(event);
    // A press on the handle itself must not make it jump.
    if (!handle_ || !interactable() || (event.pressed && event.pressed->isBelow(handle_))) return;
    moveTo(std::clamp(shareAt(event), 0.f, 1.f));
}

bool Track::takesDrag(const PointerEvent& event) const {
    return handle_ && interactable() && std::abs(event.moved[vertical()]) >= std::abs(event.moved[!vertical()]);
}

void Track::onDragBegin(const PointerEvent& event) {
    if (handle_) grip_ = shareAt(event) - share();
}

void Track::onDrag(const PointerEvent& event) {
    if (handle_ && interactable()) moveTo(std::clamp(shareAt(event) - grip_, 0.f, 1.f));
}
