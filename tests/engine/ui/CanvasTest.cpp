/*
 * Checks what a canvas puts into its draw list and which widget a touch finds. Widgets are labels
 * with one square letter, so their drawn area can be worked out by hand and compared with
 * covered(). Changes are followed directly by another draw, mostly without a frame step, so the
 * draw itself has to notice what became stale. The fixture clears the frame state before and after
 * a test, because objects and running tweens would otherwise reach into the next one.
 */
#include <gtest/gtest.h>

#include "SquareFont.h"
#include "engine/object/Frame.h"
#include "engine/object/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Gradient.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Outline.h"

namespace {
/// Counts its runs and keeps what it was given.
class Counter : public MeshHook {
    COMPONENT(Counter)
public:
    int runs = 0;
    std::vector<Corner> seen;
    // Keeps a copy and leaves the triangles as they are, so counting doesn't alter the picture.
    void modify(std::vector<Corner>& triangles) override { ++runs, seen = triangles; }
};
REGISTER(Counter)

class CanvasTest : public testing::Test {
protected:
    void SetUp() override {
        Frame::clear();
        canvas = Object::make("canvas");
        canvas->setSizeDelta({1000, 1000});
        canvas->add<Canvas>();
    }
    void TearDown() override { Frame::clear(); }

    /// A square: one letter that fills it.
    Ref<Label> square(Object* parent, vec2 position = {0, 0}, int size = 100) {
        Ref<Object> object = Object::make("square", parent);
        object->setSizeDelta(vec2(float(size)));
        object->setAnchoredPosition(position);
        Ref<Label> label = object->add<Label>();
        // The letter is not ASCII, so this font makes it as wide as it is high; with the font size
        // equal to the object's size it fills the object exactly.
        label->setFont(font);
        label->setFontSize(size);
        label->setText("口");
        return label;
    }

    const DrawList& drawn(Object* of = nullptr) {
        // One list serves all draws: a reference returned earlier shows the newest draw, not the
        // one it was taken from.
        list.clear();
        (of ? of : canvas.get())->get<Canvas>()->draw(list);
        return list;
    }
    /// The area that is covered, in units.
    int covered(Object* of = nullptr) {
        auto& all = drawn(of).vertices();
        float area = 0;
        for (size_t i = 0; i < all.size(); i += 4)
            for (int k = 0; k < 4; ++k) {
                const Vertex &a = all[i + k], &b = all[i + (k + 1) % 4];
                // The shoelace formula, with the sign chosen so that corners going clockwise, y
                // upwards, count positive. Squares that overlap are counted twice.
                area += (b.x * a.y - a.x * b.y) / 2;
            }
        return int(std::round(area));
    }

    Ref<Object> canvas;
    Ref<Font> font = make<SquareFont>();
    DrawList list;
};

TEST_F(CanvasTest, HooksRunOnlyForAReason) {
    Ref<Label> label = square(canvas);
    label->setFontSize(10);
    label->setText("<b>あ</b> い\n😀");
    Ref<Counter> counter = label->object().add<Counter>();
    drawn();
    // The tags keep their places: 3 for the opening one, 1 letter, 4 for the closing one, then
    // space, letter, line break and 2 for the emoji make 13, with two triangles of three corners
    // each.
    ASSERT_EQ(counter->seen.size(), 13 * 6);  // the emoji counts twice
    int shown = 0;
    // Places that show nothing have corners that coincide; the two letters and the emoji remain.
    for (size_t i = 0; i < counter->seen.size(); i += 6) shown += counter->seen[i].position != counter->seen[i + 1].position;
    EXPECT_EQ(shown, 3);
    EXPECT_EQ(counter->seen[0].position, vec2(0));

    struct Case {
        const char* what;
        std::function<void()> change;
        int runs;
    };
    // The cases run on the same label one after another, so each starts from what the one before
    // left behind.
    for (const Case& c : std::initializer_list<Case>{
             {"nothing", [] {}, 0},
             {"same text", [&] { label->setText(Text(label->text())); }, 0},
             {"moved", [&] { label->object().setPosition({5, 5, 0}); }, 0},
             {"turned and tinted", [&] { label->object().setRotation(30), label->setTint({1, 0, 0, 1}); }, 0},
             {"hidden and shown", [&] { canvas->setActive(false), canvas->setActive(true); }, 0},
             {"text and color", [&] { label->setText("x"), label->setAlpha(0.5f); }, 1},
             {"size", [&] { label->object().setSizeDelta({50, 50}); }, 1},
             {"asked for", [&] { label->rebuild(), label->rebuild(); }, 1},
         }) {
        int before = counter->runs;
        c.change();
        drawn();
        // The second draw finds nothing changed and must not run the hook again; several changes
        // before a draw cost one run together.
        drawn();
        EXPECT_EQ(counter->runs - before, c.runs) << c.what;
    }
}

TEST_F(CanvasTest, EffectsAddTheirPartInTheOrderOfTheComponents) {
    Ref<Label> label = square(canvas);
    label->setColor({1, 1, 1, 0.5f});
    auto quads = [&] { return drawn().vertices().size() / 4; };
    EXPECT_EQ(quads(), 1);
    Ref<Gradient> gradient = label->object().add<Gradient>();
    gradient->setColors({1, 0, 0, 1}, {0, 0, 1, 1});
    EXPECT_EQ(quads(), 1);
    // Corner 0 is at the bottom and corner 1 at the top, so they get the second and the first
    // colour; the label's own alpha of 0.5 is multiplied in.
    EXPECT_EQ(list.vertices()[0].color, packColor({0, 0, 1, 0.5f}));
    EXPECT_EQ(list.vertices()[1].color, packColor({1, 0, 0, 0.5f}));
    Ref<Shadow> shadow = label->object().add<Shadow>();
    shadow->setColor({0, 0, 0, 1});
    EXPECT_EQ(quads(), 2);
    EXPECT_EQ(list.vertices()[0].color, packColor({0, 0, 0, 0.5f}));
    // The shadow's four corners come first, to lie beneath, so corner 5 is corner 1 of the letter
    // and still has its gradient.
    EXPECT_EQ(list.vertices()[5].color, packColor({1, 0, 0, 0.5f}));
    label->object().add<Outline>();
    // The rim is added for the shadow as well as for the letter, so two squares become four.
    EXPECT_EQ(quads(), 4);
    canvas->setActive(false);
    // Switched off while nothing is shown: the next draw has to leave out the shadow and its rim
    // all the same.
    shadow->setEnabled(false);
    canvas->setActive(true);
    EXPECT_EQ(quads(), 2);
    label->object().add<Outline>();
    EXPECT_EQ(quads(), 2) << "two of one colour are one rim";
}

TEST_F(CanvasTest, ANestedCanvasStaysOnTheOuterSortingLayer) {
    Ref<Canvas> gauge = Object::make("gauge", canvas)->add<Canvas>();
    // Named after the inner canvas was made, so the inner one must follow later changes too, until
    // it gets a name of its own.
    canvas->get<Canvas>()->setLayerName("UI");
    EXPECT_EQ(gauge->layerName(), "UI");
    gauge->setLayerName("FG");
    EXPECT_EQ(gauge->layerName(), "FG");
}

TEST_F(CanvasTest, MasksCutWhatLiesAcrossTheirEdge) {
    Ref<Object> view = Object::make("view", canvas);
    view->setSizeDelta({100, 100});
    view->add<Mask>();
    Object& inner = square(view)->object();
    struct Case {
        vec2 position;
        float rotation, scale;
        int area;
    };
    // Mask and square are both 100 wide. Moved by 75 both ways, 25 * 25 = 625 is left. Turned by
    // 45 degrees, each corner of the mask loses a triangle of height 50 * 1.414 - 50 = 20.7 and
    // area 429, so 10000 - 4 * 429 is about 8284. At half size the turned square reaches only 35.4
    // from the centre and stays whole.
    for (const Case& c : std::initializer_list<Case>{
             {{0, 0}, 0, 1, 10000},
             {{50, 0}, 0, 1, 5000},
             {{-75, 75}, 0, 1, 625},
             {{150, 0}, 0, 1, 0},
             {{0, 0}, 0, 4, 10000},
             {{0, 0}, 45, 1, 8284},  // an octagon
             {{0, 0}, 45, 0.5f, 2500},
             {{100, 0}, 90, -1, 0},
         }) {
        inner.setAnchoredPosition(c.position);
        inner.setRotation(c.rotation);
        inner.setScale(c.scale);
        EXPECT_EQ(covered(), c.area) << c.position.x << " " << c.rotation << " " << c.scale;
        // The square is a child of the view and turns with it, so the area stays but for rounding.
        view->setRotation(30);  // both together: the same piece
        EXPECT_NEAR(covered(), c.area, 1);
        view->setRotation(0);
    }
    inner.setRotation(0), inner.setScale(1), inner.setAnchoredPosition({50, 0});
    drawn();
    auto& cut = list.vertices();  // lower left, upper left, upper right, lower right in some order: the picture is cut as well
    // The square spans 0 to 100 and the mask ends at 50: the left half is left, and with it the
    // picture from 0 to 0.5.
    for (const Vertex& corner : cut) EXPECT_EQ(corner.u, packShare(corner.x < 25 ? 0 : 0.5f));

    view->get<Mask>()->setEnabled(false);
    EXPECT_EQ(covered(), 10000);
}

/// Branches that lie outside are not looked at again until they change: they have to come back all the same.
TEST_F(CanvasTest, WhatMovesIntoAMaskAppears) {
    Ref<Object> view = Object::make("view", canvas);
    view->setSizeDelta({100, 100});
    view->add<Mask>();
    Ref<Object> content = Object::make("content", view);
    Ref<Object> row = Object::make("row", content);
    row->setAnchoredPosition({500, 0});
    Object& cell = square(row)->object();
    EXPECT_EQ(covered(), 0);
    // The second draw starts from what the first found to be outside, which is the state the moves
    // below must undo.
    EXPECT_EQ(covered(), 0);
    // Only an ancestor moves here; the cell's own values stay the same, yet 500 - 500 brings it to
    // the centre.
    content->setAnchoredPosition({-500, 0});
    EXPECT_EQ(covered(), 10000);
    content->setAnchoredPosition({0, 0});
    EXPECT_EQ(covered(), 0);
    cell.setAnchoredPosition({-500, 0});
    EXPECT_EQ(covered(), 10000);
    cell.setAnchoredPosition({0, 0});
    EXPECT_EQ(covered(), 0);
    // The new square is at 500 - 450 = 50, half inside, while its parent stays outside: a parent
    // out of view must not hide its children.
    square(&cell, {-450, 0});
    EXPECT_EQ(covered(), 5000);
}

TEST_F(CanvasTest, HiddenAndDestroyedWidgetsAreGoneAtOnce) {
    Ref<Object> page = Object::make("page", canvas);
    Ref<Label> a = square(page), b = square(page);
    // Both squares lie on the same spot and count twice.
    EXPECT_EQ(covered(), 20000);
    a->setEnabled(false);
    EXPECT_EQ(covered(), 10000);
    a->setEnabled(true);
    page->setActive(false);
    b->object().setSize({10, 10});  // unseen changes count later
    b->setFontSize(10);
    EXPECT_EQ(covered(), 0);
    page->setActive(true);
    // The square of 10000 and the one shrunk while hidden, 10 * 10.
    EXPECT_EQ(covered(), 10100);
    a->object().destroy();
    // Gone before the next frame; the step after it must not change the picture again.
    EXPECT_EQ(covered(), 100);
    Frame::step(0.1);
    EXPECT_EQ(covered(), 100);
    page->destroy();
    EXPECT_EQ(covered(), 0);
}

TEST_F(CanvasTest, GroupsFadeTogether) {
    Ref<OpacityGroup> page = Object::make("page", canvas)->add<OpacityGroup>();
    Ref<Label> label = square(&page->object());
    Tween::alpha(&page->object(), 0.5f, {.time = 0});
    label->setAlpha(0.5f);
    uint32_t color = drawn().vertices()[0].color;
    // The alpha is in the top byte: 0.5 * 0.5 * 255 is about 64. The tween of no duration has
    // taken effect without a step.
    EXPECT_NEAR(color >> 24, 64, 1);
    page->setAlpha(0);
    EXPECT_TRUE(drawn().vertices().empty());
    label->setFontSize(50);
    // Changed while the group is invisible. Two letters of 50 fit the width of 100, which makes 8
    // corners once it is shown.
    label->setText("口口");
    page->setAlpha(1);
    EXPECT_EQ(drawn().vertices().size(), 8);
}

TEST_F(CanvasTest, ANestedCanvasIsDrawnOnItsOwnIfItHasAnOrder) {
    Ref<OpacityGroup> page = Object::make("page", canvas)->add<OpacityGroup>();
    Ref<Object> inner = Object::make("inner", &page->object());
    Ref<Canvas> nested = inner->add<Canvas>();
    square(inner);
    EXPECT_EQ(covered(), 10000);
    nested->setOverridesOrder(true);
    // With an order of its own the inner canvas leaves the outer list and has to be drawn by
    // itself.
    EXPECT_EQ(covered(), 0);
    EXPECT_EQ(covered(inner), 10000);
    page->object().setPosition({100, 0, 0});
    // The parent's place still counts: the left edge is at 100 - 50. So does the parent's opacity,
    // below.
    EXPECT_EQ(drawn(inner).vertices()[0].x, 50);
    page->setAlpha(0);
    EXPECT_EQ(covered(inner), 0);
}

TEST_F(CanvasTest, TheUppermostWidgetTakesATouch) {
    Canvas* all = canvas->peek<Canvas>();
    Ref<Object> page = Object::make("page", canvas);
    page->setSizeDelta({100, 100});
    Ref<Label> below = square(canvas), above = square(page, {50, 0});
    // The page was made before the lower square, so it has to be moved to the end to lie on top.
    // The squares span -50 to 50 and 0 to 100, and share 0 to 50.
    page->setLast();
    // Invisible through its own alpha, a widget still takes touches; the same holds for a group
    // until it is told not to block them.
    below->setAlpha(0);
    EXPECT_EQ(all->touchedAt({20, 0}), above);
    EXPECT_EQ(all->touchedAt({-20, 0}), below);
    EXPECT_EQ(all->touchedAt({120, 0}), nullptr);
    page->setScale({-1, 1, 1});  // seen from behind
    // Mirrored, the upper square spans -100 to 0. The mask added next ends at -50 and cuts off the
    // touch at -80.
    EXPECT_EQ(all->touchedAt({-80, 0}), above);
    page->add<Mask>();
    EXPECT_EQ(all->touchedAt({-80, 0}), nullptr);
    Ref<OpacityGroup> group = page->add<OpacityGroup>();
    group->setAlpha(0);
    EXPECT_EQ(all->touchedAt({-20, 0}), above);
    group->setBlocksTouches(false);
    EXPECT_EQ(all->touchedAt({-20, 0}), below);
    below->setTakesTouches(false);
    EXPECT_EQ(all->touchedAt({-20, 0}), nullptr);
}
}  // namespace
