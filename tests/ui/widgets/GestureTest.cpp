/*
 * Puts a ZT_MouseEvent and a ZT_MouseEvent_Avatar on the same area, so that every press reaches
 * both, and compares what they make of it. Their handlers append words to two strings, which
 * heard() returns and empties after running a frame. The tests send presses, moves and releases
 * and then read those words.
 */
#include "../../engine/input/TouchTest.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/widgets/ZT_MouseEvent_Avatar.h"

namespace {
/// A large area with both kinds of gestures on it, which note what they hear.
class GestureTest : public TouchTest {
protected:
    void SetUp() override {
        TouchTest::SetUp();
        list = box("List", screen, {0, 0}, {6200, 6200});
        area = box("Content", list, {0, 0}, {6000, 6000});
        auto unit = area->add<ZT_MouseEvent>();
        unit->onShortTap = bind(unit.get(), [this](const Ref<Object>&) { buttons += "tap "; });
        unit->onLongTap = bind(unit.get(), [this](const Ref<Object>&) { buttons += "hold "; });
        unit->onSwipe = bind(unit.get(), [this](const Ref<Object>&, ZT_MouseEvent::E_DIR way) { buttons += ways[way]; });
        auto figure = area->add<ZT_MouseEvent_Avatar>();
        figure->onShortTap = bind(figure.get(), [this](const Ref<Object>&) { figures += "tap "; });
        // The avatar reports a long tap twice, when it begins and when the finger leaves; the
        // plain unit reports it once.
        figure->onLongTap = bind(figure.get(), [this](const Ref<Object>&, bool begins) { figures += begins ? "hold " : "end "; });
        figure->onSwipe = bind(figure.get(), [this](const Ref<Object>&, ZT_MouseEvent::E_DIR way) { figures += ways[way]; });
    }
    std::string heard() {
        // The frame lets pending input arrive first. Words left of the bar come from the unit,
        // those right of it from the avatar; emptying both means that each call tells only what is
        // new.
        Frame::step(frame);
        return std::exchange(buttons, "") + "| " + std::exchange(figures, "");
    }

    Ref<Object> list, area;
    std::string buttons, figures;
    // Indexed by E_DIR, so the order must follow that enum: up, down, left, right.
    static constexpr const char* ways[] = {"up ", "down ", "left ", "right "};
};

TEST_F(GestureTest, TapsAndSwipesAreToldApartByTheirWay) {
    // Along one axis 39 pixels are still a tap and 40 a swipe. The way (30, 30) is about 42 long
    // with only 30 on each axis: the avatar takes it as a swipe, the unit as a tap.
    for (auto [way, expected] : {std::pair{vec2(39, 0), "tap | tap "},
                                 {vec2(40, 0), "right | right "},
                                 {vec2(30, 30), "tap | right "},
                                 {vec2(0, 41), "up | up "},
                                 {vec2(0, -41), "down | down "},
                                 {vec2(-41, 0), "left | left "}}) {
        // Rounded to a whole pixel, so that the distances at the limit stay exact.
        const vec2 middle = glm::round(pixel({0, 0}));
        InputFeed::press(middle);
        InputFeed::release(middle + way);
        Frame::step(frame), Frame::step(frame);
        EXPECT_EQ(heard(), expected) << way.x << " " << way.y;
    }
    // The longer axis decides, so (96, 100) is up; at equal lengths the horizontal one wins.
    for (auto [way, expected] : {std::pair{vec2(96, 100), ZT_MouseEvent::UP}, {vec2(100, 100), ZT_MouseEvent::RIGHT},
                                 {vec2(100, -100), ZT_MouseEvent::RIGHT}, {vec2(99, -102), ZT_MouseEvent::DOWN},
                                 {vec2(-100, -100), ZT_MouseEvent::LEFT}, {vec2(-100, 100), ZT_MouseEvent::LEFT}})
        EXPECT_EQ(ZT_MouseEvent::directionOf(way), expected) << way.x << " " << way.y;
}

TEST_F(GestureTest, TheSecondHalfOfADoublePressIsNoTapButMaySwipe) {
    tap({0, 0});
    EXPECT_EQ(heard(), "tap | tap ");
    // After the tap above, a press that ends where it began says nothing to either. A way of 60 is
    // still a swipe for the avatar, but not for the unit.
    for (auto [end, expected] : {std::pair{vec2(0, 0), "| "}, {vec2(0, 60), "| up "}}) {
        Pointer::ignoreRepeats();
        press({0, 0});
        release(end);
        EXPECT_EQ(heard(), expected);
    }
}

TEST_F(GestureTest, AHoldIsReportedOnceAndOnlyWhileSomethingIsHeld) {
    press({0, 0});
    wait(0.9f);
    EXPECT_EQ(heard(), "| ");
    wait(0.3f);
    EXPECT_EQ(heard(), "hold | hold ");
    release({0, 0});
    EXPECT_EQ(heard(), "| end ");

    // Three seconds pass here, well over the hold time, but hiding the area has ended the press.
    press({0, 0});
    area->setActive(false);
    wait(2);
    area->setActive(true);
    wait(1);
    EXPECT_EQ(heard(), "| ") << "a page that was left while it was pressed";
    // Nothing may come of this release either: its words would turn up in the next heard().
    release({0, 0});

    list->add<ScrollView>();
    press({0, 0});
    // 30 is below the swipe limit, so the avatar still hears a tap, while the list's drag takes
    // the tap from the unit.
    move({0, 30});
    release({0, 30});
    EXPECT_EQ(heard(), "| tap ") << "buttons are no buttons while their list is drawn";
}
}  // namespace
