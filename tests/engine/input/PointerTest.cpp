/*
 * Checks which object lies under a finger and which events its components then hear, in what
 * order. The components here write each event, with the name of their object, into one shared
 * string. A test moves the finger with the helpers of TouchTest, which run frames, and compares
 * the string with what taken() hands over; since that empties it, a check sees just what came
 * after the last one.
 */
#include "TouchTest.h"
#include "engine/ui/Mask.h"
#include "engine/ui/OpacityGroup.h"

namespace {
std::string told;

void tell(const Component& who, const char* event, bool dragged = false) {
    told += (told.empty() ? "" : " ") + who.object().name() + "." + event + (dragged ? "(dragged)" : "");
}
std::string taken() { return std::exchange(told, ""); }

class Presses : public Component,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerClickHandler,
                public PointerEnterHandler,
                public PointerLeaveHandler {
    COMPONENT(Presses)
public:
    std::function<void()> onDown;
    void onPointerDown(const PointerEvent&) override {
        tell(*this, "down");
        // Runs after the event is written, so a test can hide or destroy the object in the midst
        // of its own press.
        if (onDown) onDown();
    }
    void onPointerUp(const PointerEvent& event) override { tell(*this, "up", event.dragging); }
    void onPointerClick(const PointerEvent&) override { tell(*this, "click"); }
    void onPointerEnter(const PointerEvent&) override { tell(*this, "enter"); }
    void onPointerLeave(const PointerEvent&) override { tell(*this, "leave"); }
};
REGISTER(Presses)

class Drags : public Component, public DragHandler {
    COMPONENT(Drags)
public:
    void onDragBegin(const PointerEvent&) override { tell(*this, "begin"); }
    void onDrag(const PointerEvent& event) override {
        tell(*this, "drag");
        moved += event.moved;
    }
    void onDragEnd(const PointerEvent&) override { tell(*this, "end"); }
    vec2 moved{0, 0};
};
REGISTER(Drags)

class PointerTest : public TouchTest {
protected:
    void SetUp() override {
        TouchTest::SetUp();
        taken();
    }
    std::string touched(vec2 point) const {
        Ref<Object> object = Pointer::topmostAt(pixel(point)).object;
        return object ? object->name() : "";
    }
};

TEST_F(PointerTest, TheLastDrawnThingIsTouched) {
    Ref<Object> floor = box("floor", screen, {0, 0}, {600, 600});
    Ref<Object> masked = box("masked", screen, {-200, 0}, {100, 100});
    masked->add<Mask>();
    box("wide", masked, {0, 0}, {300, 50});
    // Alpha 0 does not let touches through. The three pictures after it lie on the same spot and
    // later in the order, but are disabled, deaf or destroyed, so "clear" is still the one that is
    // hit.
    box("clear", screen, {0, 200}, {100, 100})->get<Image>()->setAlpha(0);
    box("off", screen, {0, 200}, {100, 100})->get<Image>()->setEnabled(false);
    box("deaf", screen, {0, 200}, {100, 100})->get<Image>()->setTakesTouches(false);
    box("gone", screen, {0, 200}, {100, 100})->destroy();
    Ref<Object> faded = box("faded", screen, {200, 0}, {100, 100});
    faded->add<OpacityGroup>()->setAlpha(0);
    Ref<Object> mirrored = box("mirrored", screen, {0, -200}, {100, 100});
    mirrored->setPivot({0, 0.5f});
    // Pivot on the left edge at x = 0 and scale -1: the picture reaches from -100 to 0, so -50
    // hits it and 50 meets the floor.
    mirrored->setScale({-1, 1, 1});
    box("flat", screen, {-200, -200}, {100, 100})->setScale(0);
    Ref<Object> raised = box("raised", floor, {200, 200}, {100, 100});
    // As a child of floor it would lie below "beside", which comes later; order 1 of its own
    // canvas lifts it, and order -1 further down lets "beside" win.
    raised->add<Canvas>()->setOverridesOrder(true);
    raised->get<Canvas>()->setOrder(1);
    box("beside", screen, {200, 200}, {100, 100});
    makeCamera("Front", 5);
    box("window", makeCanvas("Windows", "Front"), {0, 0}, {50, 50});

    struct Case {
        vec2 point;
        std::string name;
    };
    auto check = [&](std::initializer_list<Case> cases) {
        Frame::step(0.1);
        for (auto& [point, name] : cases) EXPECT_EQ(touched(point), name) << point.x << " " << point.y;
    };
    // The mask cuts "wide" (-350 to -50) down to -250 to -150, so -120 falls on the floor. At
    // height 40 "wide", which reaches 25, is missed, but the masked picture reaches 50.
    check({{{-200, 0}, "wide"}, {{-200, 40}, "masked"}, {{-120, 0}, "floor"},  {{0, 200}, "clear"},  {{200, 0}, "faded"}, {{-50, -200}, "mirrored"},
           {{50, -200}, "floor"}, {{-200, -200}, "floor"}, {{200, 200}, "raised"}, {{0, 0}, "window"}, {{0, 400}, ""}});
    faded->get<OpacityGroup>()->setBlocksTouches(false);
    raised->get<Canvas>()->setOrder(-1);
    check({{{200, 0}, "floor"}, {{200, 200}, "beside"}});
}

TEST_F(PointerTest, PressesAndClicks) {
    box("card", screen, {0, 0}, {100, 100})->add<Presses>();
    box("text", Object::find("card"), {0, 0}, {50, 50});

    tap({0, 0});
    EXPECT_EQ(taken(), "card.enter card.down card.up card.click card.leave");
    drag({0, 0}, {40, 0}, 2);  // nobody drags: still a press
    EXPECT_EQ(taken(), "card.enter card.down card.up card.click card.leave");
    drag({0, 0}, {100, 0}, 1);
    EXPECT_EQ(taken(), "card.enter card.down card.leave card.up");
    InputFeed::press(pixel({0, 0}));
    InputFeed::cancel();
    wait(0.1f);
    EXPECT_EQ(taken(), "card.enter card.down card.up(dragged) card.leave");
}

TEST_F(PointerTest, ADragTakesThePressOver) {
    Ref<Drags> list = box("list", screen, {0, 0}, {400, 400})->add<Drags>();
    box("row", &list->object(), {0, 0}, {100, 100})->add<Presses>();

    drag({0, 0}, {0, 9}, 1);
    EXPECT_EQ(taken(), "row.enter row.down row.up row.click row.leave");
    // Only 20 of the 30 units are counted as dragging; the first 10 go by before the drag begins,
    // which is why 9 above is still a click.
    drag({0, 0}, {0, 30}, 1);
    EXPECT_EQ(taken(), "row.enter row.down row.up(dragged) row.leave list.begin list.drag list.end");
    EXPECT_NEAR(list->moved.y / Pointer::pixelsPerUnit(), 20, 0.1);  // counted from where the drag began

    list->object().add<Presses>();  // its own press lasts as long as the drag
    drag({150, 0}, {150, 30}, 1);
    EXPECT_EQ(taken(), "list.enter list.down list.begin list.drag list.up(dragged) list.end list.leave");
}

TEST_F(PointerTest, WhatGoesWhilePressedHearsNothingMore) {
    Ref<Object> list = box("list", screen, {0, 0}, {400, 400});
    list->add<Drags>();
    for (bool destroys : {false, true}) {
        Ref<Object> row = box("row", list, {0, 0}, {100, 100});
        row->add<Presses>()->onDown = [row, destroys] { destroys ? row->destroy() : row->setActive(false); };
        press({0, 0});
        EXPECT_EQ(taken(), "row.enter row.down");
        // Shown again before the finger moves, the row still hears nothing: hiding has ended its
        // press for good, and the list gets the drag.
        if (!destroys) row->setActive(true);
        move({0, 50});
        release({0, 50});
        EXPECT_EQ(taken(), "list.begin list.drag list.end") << destroys;
        if (row) row->destroy();
    }
}

TEST_F(PointerTest, ADoublePressAnswersNothingThatHasJustCome) {
    box("card", screen, {0, 0}, {300, 300})->add<Presses>();
    auto clicks = [this](vec2 point) {
        tap(point);
        const std::string events = taken();
        const bool isClick = events.find("click") != events.npos;
        EXPECT_NE(isClick, events.find("up(dragged)") != events.npos) << "who takes the release as a click is told, too";
        return isClick;
    };
    EXPECT_TRUE(clicks({0, 0}));
    EXPECT_TRUE(clicks({0, 0}));  // nothing has come
    Pointer::ignoreRepeats();
    wait(0.3f);
    // This tap lies 30 units from the last press before the news and is ignored; 50 units from it
    // counts as elsewhere.
    EXPECT_FALSE(clicks({30, 0}));
    EXPECT_TRUE(clicks({50, 0}));  // the finger has moved

    // Whoever goes on pressing is heard half a second after the press before it came.
    Pointer::ignoreRepeats();
    int ignored = 0;
    while (!clicks({50, 0})) ++ignored, wait(0.1f);
    // By this reckoning a round costs 0.1 plus two frames, about 0.167 seconds, so two to four
    // ignored rounds pass.
    EXPECT_NEAR(float(ignored) * (0.1f + 2 * frame), 0.5, 0.2);

    // Nor does a second press that comes later, if it comes with the news.
    for (auto [sincePress, sinceNews, isHeard] : {std::tuple{0.45f, 0.2f, false}, {0.45f, 0.5f, true}, {2.f, 0.2f, false}}) {
        wait(1);
        clicks({50, 0});
        wait(sincePress);
        Pointer::ignoreRepeats();
        wait(sinceNews);
        EXPECT_EQ(clicks({50, 0}), isHeard) << sincePress << " " << sinceNews;
    }

    // What was pressed while long frames ran was pressed before anybody saw what they brought.
    Pointer::ignoreRepeats();
    // Ten seconds go by, but in just two frames, and the tap on the old spot is still ignored.
    for (int i = 0; i < 2; ++i) Frame::step(5, true);
    EXPECT_FALSE(clicks({50, 0}));
}
}  // namespace
