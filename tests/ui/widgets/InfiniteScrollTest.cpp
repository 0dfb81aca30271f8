/*
 * Scrolls a list of a thousand rows that gets by with 25 cells, five to a row, and checks that
 * rows leaving the view are reused with new numbers. The cells carry their number in their name,
 * by which placeOf() finds them. CellOwner records the number each was last filled for, and
 * expectWhole() compares both for the visible part.
 */
#include "../../engine/input/TouchTest.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/widgets/InfiniteScroll.h"

namespace {
// Both must fit the template below: the view is 600 high, and cells of 149 leave a gap of 5
// between rows.
constexpr float cellHeight = 154, viewHeight = 600;

/// Notes which number each cell was last filled for.
class CellOwner : public InfiniteScrollOwner, public IInfiniteScrollSetup {
    COMPONENT(CellOwner)
public:
    void OnPostSetupItems() override { get<InfiniteScroll>()->onUpdateItem.add(bind(this, &CellOwner::OnUpdateItem)); }
    void OnUpdateItem(int number, const Ref<Object>& cell) override { filled[cell.get()] = number; }
    // Starts the record from the names of the active children; later fills arrive through
    // OnUpdateItem().
    void Init() override {
        for (Object* child : object().children())
            if (child->active()) filled[child] = numberInName(child->name());
    }
    Text cellName() const override { return "CardSprite"; }
    // With a button in the first place, each number moves one place on: number 4 stands in place
    // 5, the start of the second row.
    bool hasLeadingButton() const override { return hasButton; }
    void onCellsMoved() override { ++moves; }

    bool hasButton = false;
    std::map<Object*, int> filled;
    int moves = 0;
};
REGISTER(CellOwner)

class InfiniteScrollTest : public TouchTest {
protected:
    void makeList(bool hasButton) {
        static const Ref<Template> list = Template::read(R"(
            <object name="View" size="620 600" component="ScrollView">
              <object name="Content" anchors="top" pivot="top" size="620 154000"
                      component="CellOwner InfiniteScroll" owner="Content" prototype="Cell">
                <image name="Cell" anchors="top" size="115 149"/>
              </object>
            </object>)",
                                                         Resources::source(), "List");
        content = list->instantiate(screen)->child("Content");
        owner = content->get<CellOwner>();
        // Set before the first frame, so that the list knows of the button when it lays out its
        // cells.
        owner->hasButton = hasButton;
        Frame::step(frame);
    }
    void scrollTo(float y) {
        content->setAnchoredPosition({0, y});
        Frame::step(frame);
    }
    /// Column and row of the cell with this number; none if it is not there.
    std::string placeOf(int number) {
        Ref<Object> cell = content->child("CardSprite" + toText(number));
        if (!cell) return "none";
        vec2 place = cell->anchoredPosition();
        // Columns are 120 apart around the middle, so x = -240 is column 0 and x = 0 is column 2.
        // The first row lies at y = -72; y = -842 gives 770 / 154, row 5.
        return toText(int(std::lround(place.x / 120)) + 2) + " " + toText(int(std::lround((-place.y - 72) / cellHeight)));
    }
    /// Every number that can be seen has its cell, in its place and filled for it.
    void expectWhole() {
        const float top = content->anchoredPosition().y;
        // At top 155 with a button this is 1 * 5 - 1 = 4, the number in the first place of row 1.
        // At the very top it would be -1, hence the limit.
        const int first = std::max(int(top / cellHeight) * 5 - owner->hasButton, 0);
        const int last = int((top + viewHeight) / cellHeight) * 5;
        for (int number = first; number <= last; ++number) {
            const int place = number + owner->hasButton;
            ASSERT_EQ(placeOf(number), toText(place % 5) + " " + toText(place / 5)) << number << " at " << top;
            ASSERT_EQ(owner->filled[content->child("CardSprite" + toText(number)).get()], number);
        }
    }

    Ref<Object> content;
    Ref<CellOwner> owner;
};

TEST_F(InfiniteScrollTest, ARowGoesWhenItIsOutOfViewAndComesBackWithItsNumbers) {
    makeList(true);
    // The prototype stays a child beside the 25 cells. With the button they fill places 1 to 25,
    // so number 24 is alone in row 5.
    EXPECT_EQ(content->childCount(), 1 + 25);
    EXPECT_EQ(placeOf(0), "1 0") << "the first place is the button's";
    EXPECT_EQ(placeOf(24), "0 5");
    scrollTo(cellHeight);
    EXPECT_EQ(placeOf(0), "1 0");
    // At exactly one row nothing moves yet; one unit more takes the first row away. Because of the
    // button it holds only the numbers 0 to 3, which become 25 to 28.
    scrollTo(cellHeight + 1);
    EXPECT_EQ(placeOf(0), "none");
    EXPECT_EQ(placeOf(25), "1 5");
    EXPECT_EQ(placeOf(28), "4 5");
    EXPECT_EQ(placeOf(29), "none");
    // The second row is a full one: 4 to 8 become 29 to 33, and 33 is in place 34, column 4 of row
    // 6.
    scrollTo(2 * cellHeight + 1);
    EXPECT_EQ(placeOf(33), "4 6");
    EXPECT_EQ(owner->moves, 2);
    scrollTo(-80);
    EXPECT_EQ(content->anchoredPosition().y, 0) << "it never comes off its top";
    expectWhole();
}

TEST_F(InfiniteScrollTest, EveryCellThatIsSeenIsFilledHoweverTheListMoves) {
    for (bool hasButton : {false, true}) {
        makeList(hasButton);
        // Seeded in each round, so both variants scroll the same way and a failure can be
        // repeated.
        Random::seed(7);
        float top = 0;
        for (int i = 0; i < 300; ++i) {
            // Every tenth step jumps by up to 40000, about 260 rows, far beyond the 25 cells; the
            // others move by two rows at most.
            top += Random::range(-1.f, 1.f) * (i % 10 == 0 ? 40000 : 300);
            scrollTo(top = std::clamp(top, 0.f, 900 * cellHeight));
            expectWhole();
        }
        // Both rounds share one test, so the scene is cleared and set up by hand for the next one.
        Frame::clear();
        SetUp();
    }
}
}  // namespace
