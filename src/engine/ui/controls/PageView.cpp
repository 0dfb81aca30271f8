/*
 * Builds paging on top of the scroll view: slot_ names the target, and the content is moved until
 * displacement() is 0. A drag or a turn ends in glideTo, update then carries the content there
 * frame by frame, and settle puts it exactly in place and tells the listeners. Slots lie width()
 * apart; with loop they run on past the pages, and the pages are moved to the slots in sight.
 */
#include "engine/ui/controls/PageView.h"

#include <cmath>

#include "engine/object/Time.h"

REGISTER(PageView)

namespace {
constexpr double fastSwipeTime = 0.3;  // seconds
constexpr float anywhere = 1e9f;

// Brings a slot beyond the pages back to a page: with 3 pages, slot -1 gives (-1 + 3) % 3 = 2 and
// slot 3 gives 0.
int wrapped(int slot, int count) { return count > 0 ? (slot % count + count) % count : 0; }
}  // namespace

// --- pages -------------------------------------------------------------------------------------------------------------------

int PageView::page() const { return wrapped(slot(), pageCount()); }

float PageView::width() const {
    Object* content = this->content();
    if (pageWidth > 0 || !content || !content->parent()) return pageWidth;
    return content->parent()->size().x;
}

/// Offset 0 has the first page in the middle of the view.
ScrollView::Way PageView::way(int axis) const {
    Object* content = axis ? nullptr : this->content().get();
    if (!content || !content->parent()) return ScrollView::way(axis);
    Way way{.offset = content->position().x - content->parent()->area().center().x, .seen = width()};
    way.least = -way.seen * std::max(pageCount() - 1, 0);
    // With ends this far out, beyond() gives 0 in practice, so the drag of a loop isn't softened.
    if (loop && pageCount() > 1) way.least = -anywhere, way.most = anywhere;
    return way;
}

void PageView::layOutPages() {
    pages_.clear();
    Object* content = this->content();
    if (!content) return;
    for (Object* child : content->children())
        if (child->active() && !child->destroyed()) pages_.push_back(child);
    laidOutFor_ = width();
    if (pages_.empty()) return;
    if (!loop) slot_ = std::clamp(slot(), 0, pageCount() - 1);
    // While it moves or is held the content stays where it is, so a new layout doesn't pull it
    // from the finger.
    if (!moving_) shift(0, -slot() * width() - way(0).offset);
    placePages();
    showPage();
}

void PageView::placePages() {
    float width = this->width(), count = float(pageCount());
    if (width <= 0) return;
    float middle = -way(0).offset / width;
    for (int i = 0; i < pageCount(); ++i) {
        Object* page = pages_[i];
        if (!page) continue;
        // Takes the round that brings page i nearest to the middle: with 3 pages and slot 3 in the
        // middle, page 0 goes to 3, page 1 to 4 and page 2 stays at 2.
        float slot = i + (loop ? count * std::nearbyint((middle - i) / count) : 0);
        vec3 position = page->position();
        position.x = slot * width - page->area().center().x * page->scale().x;
        page->setPosition(position);
    }
}

void PageView::showPage() {
    int page = this->page();
    bool goesRound = loop && pageCount() > 1;
    if (nextButton) nextButton->setActive(goesRound || page < pageCount() - 1);
    if (previousButton) previousButton->setActive(goesRound || page > 0);
    if (!dots || !dots->childCount()) return;
    while (dots->childCount() < pageCount()) dots->child(0)->copy(dots);
    for (int i = 0; i < dots->childCount(); ++i) {
        Ref<Object> dot = dots->child(i);
        dot->setActive(i < pageCount());
        if (Ref<Object> lit = dot->child("On")) lit->setActive(i == page);
    }
}

// --- going there -------------------------------------------------------------------------------------------------------------

void PageView::start() { layOutPages(); }

void PageView::goTo(int page) {
    layOutPages();
    if (pages_.empty()) return;
    slot_ = std::clamp(page, 0, pageCount() - 1);
    settle();
    onTurn(this->page() + 1);
}

void PageView::settle() {
    // A loop of 3 pages may arrive at slot 3, which becomes 0 here. Content and pages then move
    // back together, so nothing is seen to jump; the content goes first, as placePages reads its
    // offset.
    slot_ = page();
    moving_ = false;
    stop();
    shift(0, -slot() * width() - way(0).offset);
    placePages();
    showPage();
    report();
    onSettle(page() + 1);
}

void PageView::turn(int by) {
    // With loop the step from the last page goes on to the slot after it instead of running back
    // over the others.
    int target = loop ? slot() + by : std::clamp(slot() + by, 0, std::max(pageCount() - 1, 0));
    if (pageCount() > 1 && target != slot() && !dragging()) glideTo(target);
}

void PageView::glideTo(int slot) {
    slot_ = slot;
    moving_ = true;
    showPage();
    onTurn(page() + 1);
}

void PageView::update() {
    if (dragging()) return ScrollView::update();
    float seconds = std::min(Time::realDelta(), 0.1f), width = this->width();
    if (!moving_ || width <= 0) return;
    float distance = displacement(), left = distance;
    if (evenTime > 0) {
        const float step = width * seconds / evenTime;
        left -= std::clamp(left, -step, step);
        velocity_.x = 0;
    } else {
        spring(left, velocity_.x, speed, seconds);
    }
    shift(0, left - distance);
    // The speed counts as well, so that it doesn't settle while it is passing the target fast.
    if (std::abs(left) < width * 0.002f && std::abs(velocity_.x) < width * 0.1f) return settle();
    if (loop) placePages();
}

void PageView::lateUpdate() {
    if (laidOutFor_ != width()) layOutPages();
    ScrollView::lateUpdate();
}

void PageView::onDragBegin(const PointerEvent& event) {
    ScrollView::onDragBegin(event);
    moving_ = true;
    dragStart_ = Time::real();
}

void PageView::onDrag(const PointerEvent& event) {
    ScrollView::onDrag(event);
    if (loop) placePages();
}

void PageView::onDragEnd(const PointerEvent& event) {
    ScrollView::onDragEnd(event);
    if (pages_.empty() || width() <= 0) return;
    int target = int(std::nearbyint(-way(0).offset / width()));
    float swiped = (event.position.x - event.pressPosition.x) / Pointer::pixelsPerUnit();
    bool isFast = fastSwipe && Time::real() - dragStart_ < fastSwipeTime && std::abs(swiped) >= fastSwipeThreshold;
    // On pages 400 wide, a quick swipe of 30 units leaves the nearest slot unchanged, so the
    // target is moved one on. A drag that has already reached another slot gets no second step.
    if (isFast && target == slot()) target += swiped < 0 ? 1 : -1;
    glideTo(loop ? target : std::clamp(target, 0, pageCount() - 1));
}
