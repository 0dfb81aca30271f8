#pragma once
#include "engine/ui/controls/ScrollView.h"

/// Shows one child of its content at a time, side by side, and comes to rest on whole pages. It lays them out itself.
class PageView : public ScrollView {
    COMPONENT(PageView)
public:
    PageView() { vertical = false; }

    bool loop = false;  // the last page is followed by the first
    ATTRIBUTE("loop", loop);
    float speed = 15;  // the time for a page is about 7 / speed seconds
    ATTRIBUTE("speed", speed);
    float evenTime = 0;  // above 0 it glides at one pace instead: a page in so many seconds
    bool fastSwipe = true;  // a quick short swipe turns the page too
    ATTRIBUTE("fast-swipe", fastSwipe);
    float fastSwipeThreshold = 20;  // its least length, in units of the screen's canvas
    ATTRIBUTE("fast-swipe-threshold", fastSwipeThreshold);
    int firstPage = 0;
    ATTRIBUTE("first-page", firstPage);
    float pageWidth = 0;  // 0: that of the view
    ATTRIBUTE("page-width", pageWidth);
    /// Its children are dots, each with a child "On" that shows on the dot of the current page. Their number follows the pages.
    Ref<Object> dots;
    ATTRIBUTE("dots", dots);
    /// Shown as long as they lead somewhere.
    Ref<Object> nextButton;
    ATTRIBUTE("next-button", nextButton);
    Ref<Object> previousButton;
    ATTRIBUTE("previous-button", previousButton);

    /// Gets the number of the page, from 1, each time the view has come to rest, and inside every `goTo`.
    Callback<void(int)> onSettle;
    /// The same as soon as the view is sent to a page, for what must not act on the one that is leaving.
    Callback<void(int)> onTurn;

    int page() const;  // from 0; where it is going while it moves
    int pageCount() const { return int(pages_.size()); }
    /// Jumps; the first page is 0.
    void goTo(int page);
    OPERATION(goTo);
    void next() { turn(1); }
    OPERATION(next);
    void previous() { turn(-1); }
    OPERATION(previous);
    /// After pages have been added, removed, shown or hidden.
    void layOutPages();
    OPERATION(layOutPages);

    void start() override;
    void update() override;
    void lateUpdate() override;
    void onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onDragEnd(const PointerEvent& event) override;

protected:
    Way way(int axis) const override;
    int slot() const { return slot_.value_or(firstPage); }
    void glideTo(int slot);
    bool moving() const { return moving_; }
    /// How far the content lies to the right of where it is to rest.
    float displacement() const { return way(0).offset + slot() * width(); }

private:
    float width() const;
    void turn(int by);
    void settle();
    void placePages();
    void showPage();

    std::vector<Ref<Object>> pages_;
    /// The place where it rests or is going to. With `loop` it may lie beyond the pages, which come round to it.
    std::optional<int> slot_;
    bool moving_ = false;   // or held by the finger
    float laidOutFor_ = 0;  // the width
    double dragStart_ = 0;
};
