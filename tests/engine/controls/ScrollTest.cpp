/*
 * Drives scroll views, a strip nested in a list, and page views with simulated touches, and checks
 * where their content comes to rest. ScrollTest pins the content by its upper left corner, so the
 * scrolled distance can be read straight from the content's anchored position. PageTest builds on
 * it with a pager whose settle callback gathers page numbers as text, which a test compares and
 * empties in one go. Within a test the steps build on each other: the position, page or motion
 * left by one is the start of the next, so their order matters.
 */
#include "../input/TouchTest.h"
#include "engine/base/Format.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PageView.h"
#include "engine/ui/controls/ScrollBar.h"

namespace {
class ScrollTest : public TouchTest {
protected:
    /// A view of 400 x 400 onto a content that hangs at its top.
    Ref<ScrollView> list(Object* parent, vec2 size, vec2 contentSize) {
        Ref<Object> view = box("list", parent, {0, 0}, size);
        Ref<Object> content = box("Content", view, {0, 0}, contentSize);
        // Anchors and pivot are all at (0, 1), the upper left corner, so extra height grows
        // downwards and scrolling by n gives y = n. Content of 2000 in a view of 400 runs from y 0
        // (vertical position 1) to 1600 (vertical position 0).
        content->setRect({{0, 1}, {0, 1}, {0, 1}, {0, 0}, contentSize});
        return view->add<ScrollView>();
    }
    static float top(const Ref<ScrollView>& view) { return view->content()->anchoredPosition().y; }
};

TEST_F(ScrollTest, TheContentFollowsTheFingerAndRunsOn) {
    Ref<ScrollView> view = list(screen, {400, 400}, {400, 2000});
    press({0, 0});
    move({0, 10});
    // The first 10 units only turn the touch into a drag; movement counts from there, so the
    // finger at 70 gives 60 and at 130 gives 120.
    EXPECT_NEAR(top(view), 0, 0.01f);  // no jump at the start
    move({0, 70});
    EXPECT_NEAR(top(view), 60, 0.01f);
    move({0, 130});
    release({0, 130});
    float last = top(view), step = 60;
    EXPECT_GT(last, 120);  // it has run on in this very frame
    for (int i = 0; i < 20; ++i) {
        wait(frame / 2);
        EXPECT_LT(top(view) - last, step) << "slows down";
        EXPECT_GT(top(view), last);
        // Each half frame must add less than the one before but still something, which pins a
        // steady slowing without fixing its exact curve.
        step = top(view) - last;
        last = top(view);
    }
    press({0, 0});
    EXPECT_EQ(top(view), last) << "a touch stops it";
    release({0, 0});

    view->setVerticalPosition(1);
    drag({0, 0}, {0, -200}, 1);
    EXPECT_LT(top(view), -20) << "gives way softly at its end";
    // The finger went 200 past the end but the content follows by less than 120, and within a
    // second it springs back to 0.
    EXPECT_GT(top(view), -120);
    wait(1);
    EXPECT_NEAR(top(view), 0, 0.01f);
    EXPECT_EQ(view->verticalPosition(), 1);
    view->clamped = true;
    press({0, 0});
    move({0, -200});
    EXPECT_NEAR(top(view), 0, 0.01f);
    // The next move goes on from wherever the content is now: 10 more units of the finger turn 300
    // into 290. A drag reckoned from the place of the press would throw the new position away.
    view->content()->setAnchoredPosition({0, 300});  // the game may move it during a drag
    move({0, -210});
    EXPECT_NEAR(top(view), 290, 0.01f);
}

TEST_F(ScrollTest, AnEmptiedAndRefilledListKeepsItsSetPosition) {
    Ref<ScrollView> view = list(screen, {400, 400}, {400, 0});
    Ref<ScrollBar> bar = box("bar", screen, {300, 0}, {20, 400})->add<ScrollBar>();
    view->setVerticalBar(bar);
    Ref<Object> content = view->content();
    content->add<ColumnLayout>();
    // The height alone is fitted, so it follows the rows at 100 each while the width stays 400.
    content->add<SizeFitter>()->setFitsWidth(false);
    std::string told;
    bar->onChange.add(bind(bar.get(), [&told](float value) { told += toText(value) + " "; }));
    auto fill = [&](int rows) {
        for (Object* row : content->children()) row->destroy();
        for (int i = 0; i < rows; ++i) box("row", content, {0, 0}, {400, 100});
    };

    fill(3);
    // Three rows are 300 high in a view of 400, so there is nothing to scroll and the bar stays at
    // 1 whatever is asked for.
    view->setVerticalPosition(0.25f);
    EXPECT_EQ(bar->value(), 1) << "everything fits";
    for (bool hidden : {false, true}) {
        view->object().setActive(!hidden);
        fill(14);
        bar->setValue(0.25f);
        // 14 rows leave 1400 - 400 = 1000 to scroll, and 0.25 lies three quarters of the way down,
        // at 750. No frame has passed since the refill, so the new height has to count within the
        // call, even while the view is hidden.
        EXPECT_NEAR(top(view), 750, 0.01f);
        // With 24 rows there are 2000 to scroll. The share 0.25 has to survive, giving 1500;
        // keeping the offset of 750 instead would turn the share into 0.625.
        fill(24);  // after the position was set, but before the layout
        view->object().setActive(true);
        Frame::step(frame);
        EXPECT_NEAR(view->verticalPosition(), 0.25f, 1e-4f) << hidden;
        EXPECT_NEAR(top(view), 1500, 0.1f) << hidden;
        wait(0.5f);
        EXPECT_NEAR(top(view), 1500, 0.1f) << hidden;
        bar->setValue(1);
    }
    EXPECT_EQ(top(view), 0);
}

TEST_F(ScrollTest, AStripHandsDragsAlongTheOtherAxisOn) {
    Ref<ScrollView> outer = list(screen, {400, 400}, {400, 2000});
    outer->horizontal = false;
    Ref<ScrollView> strip = list(outer->content(), {400, 100}, {900, 100});
    // Hangs the strip 100 below the top of the outer content, where the touches at y 50 land on
    // it.
    strip->object().setRect({{0, 1}, {0, 1}, {0, 1}, {0, -100}, {400, 100}});
    strip->vertical = false;
    Ref<Button> button = box("card", strip->content(), {0, 0}, {900, 100})->add<Button>();
    int clicks = 0;
    button->onClick.add(bind(button.get(), [&clicks] { ++clicks; }));

    // 10 across and 50 up is mainly vertical, so the strip passes the drag to the outer list and
    // doesn't move itself. The second drag, 100 across and 10 up, stays with the strip.
    drag({0, 50}, {10, 100}, 2);
    EXPECT_GT(top(outer), 30);
    EXPECT_EQ(strip->horizontalPosition(), 0);
    outer->setVerticalPosition(1);
    drag({0, 50}, {-100, 60}, 2);
    EXPECT_EQ(outer->verticalPosition(), 1);
    EXPECT_GT(strip->horizontalPosition(), 0.1f);
    // Both drags began on the button that fills the strip, and neither may end as a click.
    EXPECT_EQ(clicks, 0);
}

class PageTest : public ScrollTest {
protected:
    Ref<PageView> pages(int count) {
        Ref<Object> object = box("pages", screen, {0, 0}, {400, 400});
        Ref<Object> content = box("Content", object, {0, 0}, {400, 400});
        // Names count from 1 like the numbers given to onSettle, while goTo() and page() count
        // from 0.
        for (int i = 0; i < count; ++i) box("page", content, {0, 0}, {400, 400})->setName(toText(i + 1));
        Ref<PageView> view = object->add<PageView>();
        view->onSettle = bind(view.get(), [this](int page) { told += toText(page) + " "; });
        Frame::step(frame);
        return view;
    }
    // Empties the record while handing it out, so each comparison sees just the reports since the
    // last one.
    std::string taken() { return std::exchange(told, ""); }
    std::string seen() const {
        Ref<Object> object = Pointer::topmostAt(pixel({0, 0})).object;
        return object ? object->name() : "";
    }
    std::string told;
};

TEST_F(PageTest, EveryGoToReportsInsideTheCall) {
    Ref<PageView> view = pages(3);
    // Going to the page already shown reports again, and 9 is cut down to the last of the three
    // pages.
    for (int page : {0, 2, 2, 1, 9}) view->goTo(page);
    EXPECT_EQ(taken(), "1 3 3 2 3 ");
    EXPECT_EQ(seen(), "3");
    view->onSettle = bind(view.get(), [&](int page) {  // one go-to may lead to the next
        told += toText(page) + " ";
        // The number is noted before the inner call, so the reports read "1 2 ". Page 2 asks for
        // nothing further, which ends the chain.
        if (page == 1) view->goTo(1);
    });
    view->goTo(0);
    EXPECT_EQ(taken(), "1 2 ");
    view->object().setActive(false);
    view->goTo(2);
    EXPECT_EQ(taken(), "3 ");
}

TEST_F(PageTest, PagesAreTurnedByButtonAndFinger) {
    Ref<PageView> view = pages(3);
    view->previousButton = Object::make("previous");
    view->nextButton = Object::make("next");
    view->dots = Object::make("dots");
    // One dot with an "On" child serves as the pattern; the pager makes as many dots as there are
    // pages.
    Object::make("On", Object::make("dot", view->dots));
    view->goTo(0);
    EXPECT_FALSE(view->previousButton->active());
    // Drops the report of the goTo(0) above, which would otherwise spoil the first case.
    taken();

    struct Case {
        const char* what;
        std::function<void()> act;
        bool loop;
        const char* reports;
    };
    // The cases run in sequence, each from the page where the last one ended: 1, 1, 2, 3, 3, 2, 2,
    // 3, 1, 3. A swipe that springs back still reports its page, and a slow one turns the page
    // only past half its width, 230 of 400 but not 60.
    for (auto& [what, act, loop, reports] : std::initializer_list<Case>{
             {"no way back", [&] { view->previous(); }, false, ""},
             {"next", [&] { view->next(); }, false, "2 "},
             {"two at once", [&] { view->next(), view->next(); }, false, "3 "},
             {"swipe beyond the end", [&] { drag({0, 0}, {-150, 0}); }, false, "3 "},
             {"quick short swipe", [&] { drag({0, 0}, {60, 0}, 2); }, false, "2 "},
             {"slow short swipe", [&] { drag({0, 0}, {60, 0}, 30); }, false, "2 "},
             {"half a page", [&] { drag({0, 0}, {-230, 0}, 30); }, false, "3 "},
             {"round to the first", [&] { view->next(); }, true, "1 "},
             {"and back", [&] { drag({0, 0}, {60, 0}, 2); }, true, "3 "},
         }) {
        view->loop = loop;
        act();
        // Unlike goTo(), buttons and swipes report when the page has come to rest, so the motion
        // needs time to finish.
        wait(1.5f);
        EXPECT_EQ(taken(), reports) << what;
        EXPECT_EQ(seen(), toText(view->page() + 1)) << what;
    }
    EXPECT_TRUE(view->nextButton->active()) << "round it goes";
    EXPECT_EQ(view->dots->childCount(), 3);
    EXPECT_TRUE(view->dots->child(2)->child("On")->active());
    EXPECT_FALSE(view->dots->child(0)->child("On")->active());

    view->loop = false;
    view->content()->child("3")->destroy();
    // The destroyed page must be left out at once, without a frame between; the pager then falls
    // back to the new last page.
    view->layOutPages();
    EXPECT_EQ(view->page(), 1);
    EXPECT_EQ(seen(), "2");
}
}  // namespace
