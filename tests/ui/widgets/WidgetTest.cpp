/*
 * Checks four small widgets: the clock's hands, a slider and a text built in code, and the effect
 * of a pressed button. The clock is set directly; the slider and the button are driven through
 * touches and frames, as the result depends on time or on the finger's way.
 */
#include "../../engine/input/TouchTest.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/Button.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/PressEffect.h"
#include "ui/widgets/ZT_Watch.h"

namespace {
TEST(Watch, ItsHandsStandAsOnAClock) {
    Frame::clear();
    for (auto [ticks, expected] : {std::pair{"false", -183.f}, {"true", -180.f}}) {
        Text xml =
            Text("<object component='ZT_Watch' seconds='true' ticks='") + ticks +
            "' hour-hand='H' minute-hand='M' second-hand='S'><object name='H'/><object name='M'/><object name='S'/></object>";
        Ref<Object> watch = Template::read(xml, Resources::source(), "Watch")->instantiate();
        // The hour hand turns by 15 * 30 + 20 / 2 = 460 degrees, not reduced to one turn, and the
        // minute hand by 20 * 6. The second hand stands at 180 when it ticks; otherwise the 500
        // milliseconds add 3.
        watch->get<ZT_Watch>()->Setup(15, 20, 30, 500);
        EXPECT_FLOAT_EQ(watch->child("H")->rotation().z, -460);
        EXPECT_FLOAT_EQ(watch->child("M")->rotation().z, -120);
        EXPECT_FLOAT_EQ(watch->child("S")->rotation().z, expected);
    }
    Frame::clear();
}

using BuiltTest = TouchTest;

TEST_F(BuiltTest, ASliderBuiltInCodeKeepsItsMarginsAndReports) {
    Ref<Object> knob = box("Knob", screen, {0, 0}, {40, 40}), fill = box("Fill", screen, {0, 0}, {10, 10});
    // Outside the slider's range, so a missing report would be noticed.
    float heard = -1;
    Ref<Object> slider =
        GX_wxUtility::createSlider("Slider", screen, {.goFill = fill, .goSlide = knob, .nW = 323, .nMarginS = 13, .nMarginE = 10},
                                   bind(screen.get(), [&](const Ref<Object>&, float value) { heard = value; }));
    // The margins leave 323 - 13 - 10 = 300. Half their difference, 1.5, moves the area to the
    // right and comes out as 1.
    EXPECT_EQ(slider->child("Area")->size().x, 300);
    EXPECT_EQ(slider->child("Area")->anchoredPosition().x, 1);
    Frame::step(frame);
    // From the left end of the area, 1 - 150, to its middle, hence a value of about a half.
    drag({-149, 0}, {1, 0});
    EXPECT_NEAR(heard, 0.5f, 0.05f);
    EXPECT_NEAR(fill->size().x, heard * 300, 0.1f);
}

TEST_F(BuiltTest, ATextBuiltInCodeHasItsLineSpacing) {
    auto step = [this](float fLineSpace) {
        auto height = [&](const char* text) {
            return GX_wxUtility::createText("Text", screen, text, {.fLineSpace = fLineSpace})->get<Label>()->preferredHeight();
        };
        // The height of two lines less that of one leaves the distance between lines.
        return height("あ\nい") - height("あ");
    };
    EXPECT_GT(step(0.5f), 0);
    EXPECT_NEAR(step(1), 2 * step(0.5f), 2);
}

TEST_F(BuiltTest, APressedButtonShrinksButIsNeverLostByTheFinger) {
    Ref<Object> button = box("Button", screen, {0, 0}, {200, 80});
    int clicks = 0;
    button->add<Button>()->onClick.add(bind(screen.get(), [&] { ++clicks; }));
    button->add<PressEffect>();
    Frame::step(frame);
    // The comma makes the wait happen before the scale is read.
    const auto scaleAfter = [&](float seconds) { return wait(seconds), button->scale().x; };

    press({0, 0});
    EXPECT_LT(scaleAfter(0.2f), 0.95f);
    release({0, 0});
    EXPECT_FLOAT_EQ(scaleAfter(0.3f), 1);
    // The button reaches to 100, but below a scale of 0.95 it ends before 95, so the finger is
    // outside when it lets go. The click must still count, as the second after the one above.
    press({98, 0});
    wait(0.2f);
    release({98, 0});
    EXPECT_EQ(clicks, 2) << "at its rim";

    // Something else changes the scale during the press. After the release it must be 1, not the
    // 0.5 from the moment of pressing.
    button->setScale({0.5f, 0.5f, 1});
    press({0, 0});
    wait(0.1f);
    button->setScale({1, 1, 1});
    release({0, 0});
    EXPECT_FLOAT_EQ(scaleAfter(0.3f), 1) << "pressed while it was zooming in";

    press({0, 0});
    wait(0.2f);
    button->setActive(false);
    // Read without a frame in between: hiding restores the scale at once.
    EXPECT_FLOAT_EQ(button->scale().x, 1) << "hidden while it was pressed";
    release({0, 0});
}
}  // namespace
