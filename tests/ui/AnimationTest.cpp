/*
 * Checks how parts of the screen appear and vanish, by stepping through time and looking at
 * opacity, place, scale and state. A ZT_DrawStyle is set up first, then started in or out, and
 * moves only with the frames. The last tests use the finished effects built on frames, the waiting
 * mascot and the stars at a touch.
 */
#include "Client.h"
#include "engine/ui/OpacityGroup.h"
#include "ui/windows/ZT_TouchEffect.h"

namespace {
using Style = ZT_DrawStyle;

class Animation : public Client {
protected:
    Ref<Style> make(Object* parent) {
        Ref<Object> object = Object::make("Part", parent);
        // Things without a parent belong to the world and get no opacity, so alpha() is only for
        // those made on the canvas.
        if (parent) object->add<OpacityGroup>();
        return object->add<Style>();
    }
    static float alpha(const Ref<Style>& style) { return style->object().get<OpacityGroup>()->alpha(); }
};
}  // namespace

TEST_F(Animation, FollowsItsCurve) {
    struct Case {
        Style::Way way;
        float alpha;
        vec2 place;
    };
    using enum Style::E_ANIM_TYPE;
    using enum Style::E_ANIM_MOVE_DIR;
    using enum Style::E_INTER_TYPE;
    // Values are those at half time. A curve whose middle point is 0 gives 0.25 * 1 = 0.25 there,
    // and with the middle point at 1 it is 0.5 + 0.25 = 0.75. A move starts a whole canvas of 640
    // by 1136 away, which leaves 320 or 568 at half time.
    for (auto [way, alphaHalfway, place] : {Case{{FADE}, 0.5f, {0, 0}},
                                            {{FADE, UP, BEZIERS, 0, 0}, 0.25f, {0, 0}},
                                            {{FADE, UP, BEZIERS, 0, 1}, 0.75f, {0, 0}},
                                            {{MOVE, RIGHT}, 1, {320, 0}},
                                            {{MOVE, DOWN}, 1, {0, -568}},
                                            {{MOVE_FADE, LEFT}, 0.5f, {-80, 0}}}) {
        Ref<Style> style = make(canvas);
        style->object().setAnchoredPosition({10, 20});
        style->setBasePos({10, 20, 0});
        style->setup(0.2f, way, way);
        for (bool in : {true, false}) {
            EXPECT_TRUE(in ? style->startActIn() : style->startActOut());
            // While a movement runs, neither direction can be started.
            EXPECT_FALSE(style->startActIn());
            EXPECT_FALSE(style->startActOut());
            Frame::step(0.1);
            EXPECT_NEAR(alpha(style), alphaHalfway, 1e-4);
            EXPECT_NEAR(glm::distance(style->object().anchoredPosition(), vec2(10, 20) + place), 0, 1e-2);
            // Together 0.21 of 0.2 seconds, a little more so that rounding cannot leave the end
            // open.
            Frame::step(0.11);
            EXPECT_EQ(style->getState(), in ? Style::PLAY : Style::WAIT);
            EXPECT_EQ(style->object().active(), in);
        }
    }
}

TEST_F(Animation, WaitsInItsPoseForItsDelay) {
    Ref<Style> style = make(canvas);
    // The last value is the delay: growing starts after 0.2 and ends after 0.5 seconds.
    style->setup(0.3f, {Style::ZOOM, Style::UP, Style::LINEAR, 0.2f});
    style->startActIn();
    Frame::step(0.19);
    EXPECT_EQ(style->object().scale().x, 0);
    EXPECT_TRUE(style->object().active());
    Frame::step(0.4);
    EXPECT_EQ(style->getState(), Style::PLAY);
    style->startActOut();
    // On the way out the delay is turned round: 1 - 0.2 = 0.8 seconds of waiting and 0.3 of
    // shrinking. So the size is still whole at 0.79, and all is over at 1.11.
    Frame::step(0.79);  // what came first goes last
    EXPECT_EQ(style->object().scale().x, 1);
    Frame::step(0.32);
    EXPECT_TRUE(style->isHidden());
    style->draw();
    style->hide();
    EXPECT_TRUE(style->object().active());
    EXPECT_EQ(style->object().scale().x, 0);
}

TEST_F(Animation, MovesThingsOfTheWorldByTheirOwnMeasure) {
    // Without a canvas the way is measured in units of the world, and the depth of 3 stays.
    for (auto [side, start] : {std::pair{Style::UP, vec3(0, 15, 3)}, {Style::RIGHT, vec3(6.6f, 0, 3)}}) {
        Ref<Style> style = make(nullptr);
        style->setBasePos({0, 0, 3});
        style->setup(0.3f, {Style::MOVE, side});
        style->startActIn();
        EXPECT_EQ(style->object().position(), start);
    }
}

TEST_F(Animation, ShowsTheWaitingMascotInWholeJumps) {
    ZT_IconConnect::draw();
    ZT_IconConnect::hide();
    wait();
    EXPECT_FALSE(ZT_IconConnect::isDraw());

    ZT_IconConnect::draw();
    step();
    // Once a frame has shown the mascot, hiding waits for the end of its jump, so it is still
    // there a frame later.
    ZT_IconConnect::hide();
    step();
    EXPECT_TRUE(ZT_IconConnect::isDraw());
    wait();
    EXPECT_FALSE(ZT_IconConnect::isDraw());

    // Each draw() counts and needs its own hide(), so one hide() after three leaves it shown. With
    // true, all are dropped at once.
    for (int i = 0; i < 3; ++i) ZT_IconConnect::draw();
    ZT_IconConnect::hide();
    wait();
    EXPECT_TRUE(ZT_IconConnect::isDraw());
    ZT_IconConnect::hide(true);
    wait();
    EXPECT_FALSE(ZT_IconConnect::isDraw());
    // Hiding what is not shown must not count, or the next draw() would be swallowed.
    ZT_IconConnect::hide();
    ZT_IconConnect::draw();
    wait();
    EXPECT_TRUE(ZT_IconConnect::isDraw());
}

TEST_F(Animation, LetsStarsBurstOnlyWhereTheyAreWanted) {
    ZT_TouchEffect::init();
    Ref<Object> layer = canvas->child("TapEffect");
    ZT_TouchEffect::setEnable(false);
    ZT_TouchEffect::playEffect();
    EXPECT_EQ(layer->childCount(), 0);
    ZT_TouchEffect::setEnable(true);
    ZT_TouchEffect::playEffect();
    EXPECT_EQ(layer->childCount(), 1);
    // A burst removes itself from the layer when it is over.
    wait(1.1);
    EXPECT_EQ(layer->childCount(), 0);
}
