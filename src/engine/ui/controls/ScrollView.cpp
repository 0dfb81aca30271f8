/*
 * Moves the content along two axes, each described by way(): an offset between least and most,
 * with what lies past them measured by beyond(). Drags, the wheel, the running on in update and
 * positions set by code all end in shift, and report then passes the result to the bars and
 * onScroll. Positions set by code are also noted in set_ and beingSet, so that holdPositions can
 * apply them again in the scroll phase of the frame. Index 0 is horizontal, 1 vertical.
 */
#include "engine/ui/controls/ScrollView.h"

#include <cmath>

#include "engine/object/Frame.h"
#include "engine/object/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/ScrollBar.h"

REGISTER(ScrollView)

namespace {
constexpr float keptSpeed = 0.135f;  // share of its speed that a running list still has after a second
constexpr float springSpeed = 14;
constexpr float softness = 0.55f;

std::vector<Ref<ScrollView>> beingSet;
[[maybe_unused]] const bool scrollViewHooked = (Frame::on(Frame::Phase::scroll, ScrollView::holdPositions), true);

/// How far the content follows a finger that draws it beyond its end, and back.
float soften(float beyond, float seen) { return beyond * softness * seen / (std::abs(beyond) * softness + seen); }
// Undoes soften: in a view of 400, a finger 100 beyond the end shows the content about 48 beyond,
// and 48 gives about 100 again. The floor in the divisor covers content that lies a whole view or
// more beyond.
float harden(float beyond, float seen) { return beyond * seen / (softness * std::max(seen - std::abs(beyond), seen * 0.01f)); }
}  // namespace

// --- parts -------------------------------------------------------------------------------------------------------------------

Ref<Object> ScrollView::content() const {
    if (content_) return content_;
    Ref<Object> found = child("Viewport/Content");
    return found ? found : child("Content");
}

void ScrollView::setContent(Ref<Object> content) { content_ = content; }

void ScrollView::setVerticalBar(Ref<ScrollBar> bar) {
    bars_[1] = bar;
    if (bar) bar->view_ = this;
}

void ScrollView::setHorizontalBar(Ref<ScrollBar> bar) {
    bars_[0] = bar;
    if (bar) bar->view_ = this;
}

void ScrollView::wake() {
    // The gaps between the things on a list can be touched too.
    if (!object().peek<Graphic>()) object().add<Image>()->setAlpha(0);
}

void ScrollView::onEnable() {
    dragging_ = false;
    // holdPositions has dropped a hidden view from the list but left its set_, so the view enters
    // the list again here.
    if (set_[0] || set_[1]) beingSet.push_back(this);
}

void ScrollView::onDisable() {
    dragging_ = false;
    stop();
}

// --- position ----------------------------------------------------------------------------------------------------------------

ScrollView::Way ScrollView::way(int axis) const {
    Object* content = this->content();
    Object* view = content ? content->parent().get() : nullptr;
    if (!view) return {};
    Rect seen = view->area(), area = content->area();
    float scale = std::abs(content->scale()[axis]);
    float start = axis ? area.y : area.x, length = (axis ? area.height : area.width) * scale;
    Way way{.seen = axis ? seen.height : seen.width};
    way.offset = content->position()[axis] + start * scale - (axis ? seen.y : seen.x);
    // A content of 1000 in a view of 400 goes from offset 0 to -600; one that fits has both ends
    // at 0.
    way.least = std::min(way.seen - length, 0.f);
    // What is smaller than the view rests where its pivot lies.
    if (length < way.seen) way.offset -= (way.seen - length) * content->rect().pivot[axis];
    return way;
}

void ScrollView::shift(int axis, float distance) {
    Object* content = this->content();
    if (!content || distance == 0) return;
    vec3 position = content->position();
    position[axis] += distance;
    content->setPosition(position);
}

float ScrollView::position(int axis) const {
    Way way = this->way(axis);
    if (way.most > way.least) {
        // Offset 0 gives 0 and least gives 1: vertically the lower ends meet at 0, and the top is
        // in sight at least.
        float share = (way.most - way.offset) / (way.most - way.least);
        return share < 1e-5f ? 0 : share > 1 - 1e-5f ? 1 : share;  // its ends exactly, for those who compare
    }
    // What is hidden may not have its size yet.
    return !running() && set_[axis] ? *set_[axis] : float(axis);
}

void ScrollView::setPosition(int axis, float position) {
    if (!set_[0] && !set_[1]) beingSet.push_back(this);
    set_[axis] = std::clamp(position, 0.f, 1.f);
    stop();
    hold();
}

void ScrollView::hold() {
    for (int axis : {0, 1}) {
        if (!set_[axis]) continue;
        Way way = this->way(axis);
        shift(axis, way.most - *set_[axis] * (way.most - way.least) - way.offset);
    }
    report();
}

void ScrollView::holdPositions() {
    // The list is emptied before the loop, since a listener called by hold may set the position of
    // another view and so add to it.
    for (auto& view : std::exchange(beingSet, {})) {
        if (!view || !view->running()) continue;  // comes back when it is shown
        view->hold();
        view->set_[0].reset(), view->set_[1].reset();
    }
}

void ScrollView::report() {
    vec2 position(this->position(0), this->position(1));
    // The bars come before the comparison below, as their size can change while the position
    // doesn't. With 400 seen of 1000 it is 0.4.
    for (int axis : {0, 1}) {
        if (!bars_[axis]) continue;
        Way way = this->way(axis);
        float length = way.seen + way.most - way.least;
        bars_[axis]->follow(position[axis], length > 0 ? way.seen / length : 1);
    }
    if (position == reported_) return;
    reported_ = position;
    onScroll(object());
}

// --- movement ----------------------------------------------------------------------------------------------------------------

void ScrollView::spring(float& distance, float& velocity, float speed, float seconds) {
    // The exact course of a critically damped spring, so the result doesn't depend on how a span
    // of time is cut into frames.
    float rush = velocity + speed * distance, fading = std::exp(-speed * seconds);
    distance = (distance + rush * seconds) * fading;
    velocity = (velocity - speed * rush * seconds) * fading;
}

void ScrollView::update() {
    float seconds = std::min(Time::realDelta(), 0.1f);
    Object* content = this->content();
    if (!content || seconds <= 0) return;
    if (dragging_) {
        // Its speed over the last few frames is what it runs on with.
        vec2 position = content->position();
        // A frame of 0.01 s counts for 0.2, one of 0.05 s or more replaces the old speed. A finger
        // that rests before it lifts lets the speed fade.
        velocity_ = glm::mix(velocity_, (position - measured_) / seconds, std::min(seconds / 0.05f, 1.f));
        measured_ = position;
    } else {
        for (int axis : {0, 1})
            if (axis ? vertical : horizontal) run(axis, seconds);
    }
}

void ScrollView::run(int axis, float seconds) {
    Way way = this->way(axis);
    float& velocity = velocity_[axis];
    float beyond = way.beyond(way.offset);
    if (beyond != 0 && !clamped) {
        float left = beyond;
        spring(left, velocity, springSpeed, seconds);
        if (std::abs(left) < way.seen * 0.001f) left = velocity = 0;
        return shift(axis, left - beyond);
    }
    // The power makes the fading independent of the frame rate: two steps of 0.5 s keep about
    // 0.367 each, together 0.135.
    velocity = inertia ? velocity * std::pow(keptSpeed, seconds) : 0;
    if (std::abs(velocity) < way.seen * 0.005f) velocity = 0;
    float distance = velocity * seconds;
    // Soft content may run past its end, and the spring draws it back from the next frame on.
    // Clamped content that is 10 from its end with 25 to go moves 10 and stops.
    float over = clamped ? way.beyond(way.offset + distance) : 0;
    if (over != 0) velocity = 0;
    shift(axis, distance - over);
}

void ScrollView::lateUpdate() { report(); }

bool ScrollView::takesDrag(const PointerEvent& event) const {
    float x = std::abs(event.moved.x), y = std::abs(event.moved.y);
    return !(x > y && !horizontal) && !(x < y && !vertical);
}

void ScrollView::onDragMayFollow(const PointerEvent&) { stop(); }

void ScrollView::onDragBegin(const PointerEvent& event) {
    Object* content = this->content();
    if (!content || !content->parent()) return;
    dragging_ = true;
    finger_ = content->parent()->toLocal(event.world);
    measured_ = placed_ = content->position();
    grab(0), grab(1);
}

// Works out where the finger alone would have drawn the content, so that taking hold of it while
// it springs back doesn't make it jump.
void ScrollView::grab(int axis) {
    Way way = this->way(axis);
    float beyond = way.beyond(way.offset);
    wanted_[axis] = content()->position()[axis] - beyond + harden(beyond, way.seen);
}

void ScrollView::onDrag(const PointerEvent& event) {
    Object* content = this->content();
    if (!dragging_ || !content || !content->parent()) return;
    vec2 finger = content->parent()->toLocal(event.world), moved = finger - finger_, position = content->position();
    finger_ = finger;
    for (int axis : {0, 1}) {
        if (!(axis ? vertical : horizontal)) continue;
        if (position[axis] != placed_[axis]) grab(axis);  // the game has moved the content since
        wanted_[axis] += moved[axis];
        Way way = this->way(axis);
        float over = way.beyond(way.offset + wanted_[axis] - position[axis]);
        shift(axis, wanted_[axis] - over + (clamped ? 0 : soften(over, way.seen)) - position[axis]);
    }
    placed_ = content->position();
    report();
}

void ScrollView::onDragEnd(const PointerEvent&) { dragging_ = false; }

void ScrollView::onWheel(const PointerEvent& event) {
    stop();
    Way way = this->way(1);
    // A wheel value of 1 at the default of 20 makes 60 units towards the top. What goes past an
    // end is cut off even where the ends are soft.
    float distance = -3 * wheelSensitivity * event.wheel;
    shift(1, distance - way.beyond(way.offset + distance));
    report();
}
