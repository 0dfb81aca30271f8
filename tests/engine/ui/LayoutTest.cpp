/*
 * Checks where grids, rows and columns put their children and how fitted sizes grow from the
 * inside out. Places and sizes are read right after a change, with no frame step between, so
 * asking for them has to be enough to bring a layout up to date. The list of 100 by 200 units is
 * the frame the expected numbers are worked out from.
 */
#include <gtest/gtest.h>

#include "SquareFont.h"
#include "engine/object/Frame.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/SizeFitter.h"

namespace {
class LayoutTest : public testing::Test {
protected:
    void SetUp() override { Frame::clear(), list = box("list", nullptr, {100, 200}); }
    void TearDown() override { Frame::clear(); }

    static Ref<Object> box(const char* name, Object* parent, vec2 size) {
        Ref<Object> made = Object::make(name, parent);
        made->setSizeDelta(size);
        return made;
    }
    /// Upper left corners of the children, from the upper left corner of the list.
    std::string places() const {
        std::string all;
        for (Object* child : list->children()) {
            if (!child->active() || child->destroyed()) continue;
            Rect outer = list->area(), area = child->area();
            // The corner of the child in the list's coordinates, less the list's own upper left
            // corner. As y goes up, it is negated below to count downwards.
            vec2 at = vec2(child->position()) + vec2(area.x, area.top()) - vec2(outer.x, outer.top());
            all += child->name() + std::to_string(int(at.x)) + "," + std::to_string(int(-at.y)) + " ";
        }
        return all;
    }

    Ref<Object> list;
};

TEST_F(LayoutTest, GridsFillTheirCells) {
    for (const char* name : {"a", "b", "c"}) box(name, list, {5, 5});
    Ref<GridLayout> grid = list->add<GridLayout>();
    grid->setCellSize({40, 30});
    grid->setSpacing({10, 2});
    // Two cells and a gap take 40 + 10 + 40 = 90 of 100, so the third goes to the next row, at 30
    // + 2.
    EXPECT_EQ(places(), "a0,0 b50,0 c0,32 ");
    EXPECT_EQ(list->child("a")->size(), vec2(40, 30));
    grid->setStart(GridLayout::Corner::lowerRight);
    EXPECT_EQ(places(), "a50,32 b0,32 c50,0 ");
    grid->setStart(GridLayout::Corner::upperLeft);
    grid->setFirstAxis(GridLayout::Axis::vertical);
    EXPECT_EQ(places(), "a0,0 b0,32 c0,64 ");
    grid->setRows(2);
    // Downwards all three would fit, 94 of 200; a fixed count of rows breaks the column earlier.
    EXPECT_EQ(places(), "a0,0 b0,32 c50,0 ");
    grid->setColumns(3);
    grid->setAlign(Align::lowerLeft);
    // A fixed count of columns holds even where it overflows: the third starts at 100, the list's
    // right edge. The bottom row is at 200 - 30.
    EXPECT_EQ(places(), "a0,170 b50,170 c100,170 ");
}

TEST_F(LayoutTest, RowsFollowTheirChildrenWithinTheFrame) {
    Ref<RowLayout> row = list->add<RowLayout>();
    row->setSpacing(5);
    row->setMargins(Edges(vec4(10, 0, 0, 20)));
    Ref<Object> a = box("a", list, {10, 10}), b = box("b", list, {20, 10}), c = box("c", list, {30, 10});
    // From the left margin 10: 10 + 10 + 5 = 25, then 25 + 20 + 5 = 50. The hidden child below
    // leaves no gap behind.
    EXPECT_EQ(places(), "a10,20 b25,20 c50,20 ");
    b->setActive(false);
    EXPECT_EQ(places(), "a10,20 c25,20 ");
    b->setActive(true);
    b->setLast();
    a->setSize({20, 10});
    EXPECT_EQ(places(), "a10,20 c35,20 b70,20 ");
    c->destroy();
    b->add<LayoutElement>()->setPreferredWidth(50);
    EXPECT_EQ(places(), "a10,20 b35,20 ");
    // The preferred width replaces the child's 20; its height is left alone.
    EXPECT_EQ(b->size(), vec2(50, 10));
    row->setAlign(Align::lowerRight);
    b->setParent(nullptr);
    // The right and bottom margins are zero, so a child of 20 by 10 ends up at 100 - 20 and 200 -
    // 10.
    EXPECT_EQ(places(), "a80,190 ");
}

/// A list of texts that grows with them, inside a column that is fitted too: all in one go, from the inside out.
TEST_F(LayoutTest, InnerSizesComeFirst) {
    list->add<ColumnLayout>();
    list->add<SizeFitter>();
    Ref<Object> head = box("head", list, {50, 10}), texts = box("texts", list, {0, 0});
    texts->add<ColumnLayout>();
    texts->add<SizeFitter>();
    Ref<Label> label = box("text", texts, {30, 0})->add<Label>();
    label->setFont(make<SquareFont>());
    label->setFontSize(10);
    // The width stays 30, room for three letters of 10, so the text has to wrap and only its
    // height follows.
    label->object().add<SizeFitter>()->setFitsWidth(false);
    Ref<Object> foot = box("foot", list, {5, 5});

    label->setText("あいうえお");
    // Five letters make two lines: 10 + 20 + 5 = 35 high, and as wide as the head, the widest
    // child.
    EXPECT_EQ(list->size(), vec2(50, 35));
    EXPECT_EQ(places(), "head0,0 texts0,10 foot0,30 ");
    label->setText("あ");
    EXPECT_EQ(places(), "head0,0 texts0,10 foot0,20 ");

    list->setActive(false);  // windows are filled before they are shown
    Ref<Object> twin = list->copy();
    twin->child("texts/text")->get<Label>()->setText("あ\nい\nう");
    // Three lines make 10 + 30 + 5, though the copy comes from a hidden list; the original keeps
    // its one line, 10 + 10 + 5.
    EXPECT_EQ(twin->size().y, 45);
    EXPECT_EQ(list->size().y, 25);
}
}  // namespace
