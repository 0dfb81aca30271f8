/*
 * Checks three small effects on single objects, without the client's canvas or managers. The text
 * effect moves on with each rebuild of its label, shaking moves on with the frames, and the points
 * change when they are called. Frame is shared between tests, so it is cleared before and after
 * each one.
 */
#include <gtest/gtest.h>

#include "../engine/ui/SquareFont.h"
#include "engine/motion/Animator.h"
#include "engine/object/Frame.h"
#include "engine/ui/Label.h"
#include "ui/guidance/ZT_ShakeObject.h"
#include "ui/guidance/ZT_TextEffect.h"
#include "ui/guidance/ZT_UI_Point.h"

namespace {
class Effects : public testing::Test {
protected:
    void SetUp() override { Frame::clear(); }
    void TearDown() override { Frame::clear(); }
};
}  // namespace

TEST_F(Effects, WriteATextLetterByLetter) {
    Ref<Object> object = Object::make("Text");
    object->makeRect();
    object->setSizeDelta({400, 40});
    Ref<Label> label = object->add<Label>();
    label->setFont(make<SquareFont>());
    Ref<ZT_TextEffect> effect = object->add<ZT_TextEffect>();
    // How many letters are shown, and how much of the last one.
    auto next = [&] {
        // Each rebuild takes the effect one step further, so calling next() is what makes time
        // pass here. A letter has four corners, and the top byte of a corner's colour is its
        // opacity.
        label->rebuild();
        auto& corners = label->mesh(1).corners;
        return std::pair(int(corners.size() / 4), corners.empty() ? 0 : int(corners.back().color >> 24));
    };
    using Shown = std::pair<int, int>;

    label->setText("a<b>c</b>");
    // The tags are not letters, so two are left, and each needs two rebuilds, one at half opacity
    // and one at full.
    for (Shown expected : {Shown{1, 128}, {1, 255}, {2, 128}, {2, 255}}) EXPECT_EQ(next(), expected);
    EXPECT_FALSE(effect->isEnd());
    // The end is only noticed by the rebuild after the last letter is whole.
    EXPECT_EQ(next(), Shown(2, 255));
    EXPECT_TRUE(effect->isEnd());

    // A "<" that opens no tag is a letter like others, so skipping shows four.
    label->setText("1<2!");
    effect->reset();
    for (Shown expected : {Shown{1, 128}, {1, 255}, {2, 128}}) EXPECT_EQ(next(), expected);
    effect->skip();
    EXPECT_EQ(next(), Shown(4, 255));
    EXPECT_TRUE(effect->isEnd());
}

TEST_F(Effects, ShakeLessAndLess) {
    Ref<Object> object = Object::make("Card");
    object->setPosition({10, 300, 0});
    Ref<ZT_ShakeObject> shaking = object->add<ZT_ShakeObject>();
    for (auto type : {ZT_ShakeObject::ALL, ZT_ShakeObject::Vertical, ZT_ShakeObject::Horizontal}) {
        shaking->setup(0.3f, 30, type);
        shaking->shake();
        // Each step of 0.03 is a tenth of the 0.3 seconds, and left is the share that remains. The
        // swing may reach 30 * 0.9 = 27 after the first step and only 3 after the ninth.
        for (float left = 0.9f; left > 0.05f; left -= 0.1f) {
            Frame::step(0.03);
            const vec3 at = object->position();
            const float most = 30 * left + 0.01f;
            // With Horizontal, x is held at 0 instead of its own 10 and y swings around 300. With
            // Vertical, y is held at 0 and x swings around 10.
            EXPECT_LE(std::abs(at.x - (type == ZT_ShakeObject::Horizontal ? 0 : 10)), type == ZT_ShakeObject::Horizontal ? 0 : most);
            EXPECT_LE(std::abs(at.y - (type == ZT_ShakeObject::Vertical ? 0 : 300)), type == ZT_ShakeObject::Vertical ? 0 : most);
            EXPECT_NE(at, vec3(10, 300, 0));
        }
        // After 0.27 seconds this passes the end, and the object must be back exactly, as the next
        // kind starts from there.
        Frame::step(0.04);
        EXPECT_EQ(object->position(), vec3(10, 300, 0));
        EXPECT_FALSE(shaking->isShake());
    }
}

TEST_F(Effects, ShowOneOfSeveralPoints) {
    Ref<Object> object = Object::make("Power");
    object->add<Animator>();
    Ref<ZT_UI_Point> points = object->add<ZT_UI_Point>();
    Ref<Object> value = Object::make("Value"), power = Object::make("PowerValue");
    // Changing before there is any point must do no harm.
    points->chengePoint();
    points->setGoPoint(value);
    // A second point of the same name does not count as another one, so the animation stays still
    // until a different one comes.
    points->setGoPoint(Object::make("Value"));
    EXPECT_EQ(object->get<Animator>()->speed, 0);
    points->setGoPoint(power);
    EXPECT_EQ(object->get<Animator>()->speed, 1);
    for (bool first : {true, false, true}) {
        EXPECT_EQ(value->active(), first);
        EXPECT_EQ(power->active(), !first);
        // Called by its name, as an animation's event would do it. Value and PowerValue take
        // turns.
        object->call("chengePoint");
    }
}
