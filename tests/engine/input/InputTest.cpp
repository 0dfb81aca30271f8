/*
 * Checks how presses, moves and releases that arrive between frames become the state Input reports
 * during a frame. A test feeds events in, lets Frame::step take them up and only then asks Input.
 * Feed and state are shared by the whole program, so the fixture clears them around each test.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/Screen.h"
#include "engine/input/InputFeed.h"
#include "engine/object/Frame.h"

namespace {
class InputTest : public testing::Test {
protected:
    void SetUp() override { InputFeed::clear(); }
    void TearDown() override { InputFeed::clear(); }
};

TEST_F(InputTest, AFastTapIsSeenAsPressAndRelease) {
    using Phase = Input::Touch::Phase;
    InputFeed::press({10, 20}, 0);
    InputFeed::move({30, 20}, 0);
    InputFeed::release({40, 20}, 0);
    InputFeed::press({90, 90}, 0);

    struct Expected {
        bool pressed, held, released;
        float x;
        Phase phase;
    };
    // All four events are fed before the first frame, yet they are given out over three: the press
    // at 10, then the move and the release together at 40, then the next press at 90. So a tap
    // shorter than a frame still shows its beginning.
    for (auto [pressed, held, released, x, phase] :
         {Expected{true, true, false, 10, Phase::began}, {false, false, true, 40, Phase::ended}, {true, true, false, 90, Phase::began}}) {
        Frame::step(0.03);
        EXPECT_EQ(Input::pressed(), pressed) << x;
        EXPECT_EQ(Input::held(), held) << x;
        EXPECT_EQ(Input::released(), released) << x;
        EXPECT_EQ(Input::position().x, x);
        ASSERT_EQ(Input::touches().size(), 1u);
        EXPECT_EQ(Input::touches()[0].phase, phase) << x;
    }
}

TEST_F(InputTest, OnlyTheFirstFingerIsThePointer) {
    InputFeed::press({10, 10}, 0);
    InputFeed::press({200, 10}, 1);
    Frame::step(0.03);
    InputFeed::move({220, 10}, 1);
    InputFeed::release({10, 10}, 0);
    Frame::step(0.03);
    // A finger that has just been lifted still counts in the frame that ends it.
    EXPECT_EQ(Input::touches().size(), 2u);
    EXPECT_TRUE(Input::released());
    EXPECT_EQ(Input::position(), vec2(10, 10));

    // The one that stays does not take over, nor does a third beside it.
    InputFeed::press({50, 50}, 2);
    Frame::step(0.03);
    EXPECT_FALSE(Input::held());
    EXPECT_EQ(Input::touches().size(), 2u);
}

TEST_F(InputTest, TheSystemCountsFromAbove) {
    float width = float(Screen::width()), height = float(Screen::height());
    auto mouse = [](uint32_t device, int x, int y) {
        SDL_Event event{};
        event.button = {.type = SDL_MOUSEBUTTONDOWN, .which = device, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED, .x = x, .y = y};
        return event;
    };
    auto finger = [](float x, float y) {
        SDL_Event event{};
        event.tfinger.type = SDL_FINGERDOWN;
        event.tfinger.x = x, event.tfinger.y = y;
        return event;
    };
    struct Case {
        SDL_Event event;
        vec2 position;
    };
    // A mouse pixel counts by its middle, so row 0 from above is height - 0.5 from below. A finger
    // comes as a share of the screen: 0.75 down leaves height / 4.
    for (auto& [event, position] : {Case{mouse(0, 20, 0), {20.5f, height - 0.5f}}, {finger(0, 0), {0.5f, height - 0.5f}},
                                    {finger(0.5f, 0.75f), {width / 2, height / 4}}}) {
        InputFeed::clear();
        EXPECT_TRUE(InputFeed::take(event));
        EXPECT_TRUE(InputFeed::take(mouse(SDL_TOUCH_MOUSEID, 1, 1)));  // the same once more, made from a touch
        Frame::step(0.03);
        EXPECT_TRUE(Input::pressed());
        EXPECT_EQ(Input::position(), position);
    }
}

TEST_F(InputTest, TheBackKeyEndsTypingAndNothingElse) {
    Input::startTyping({});
    InputFeed::key(Input::Key::back);
    Frame::step(0.03);
    // Stopped before the checks, so that backPressed is false because typing took the key and not
    // because typing still goes on.
    Input::stopTyping();
    EXPECT_FALSE(Input::backPressed());
    EXPECT_EQ(Input::strokes().size(), 1u);

    InputFeed::key(Input::Key::back);
    Frame::step(0.03);
    EXPECT_TRUE(Input::backPressed());
    Frame::step(0.03);
    EXPECT_FALSE(Input::backPressed());
}
}  // namespace
