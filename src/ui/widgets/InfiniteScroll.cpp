/*
 * Shows a long list with a fixed set of objects. start makes the cells, lateUpdate works out from
 * the scroll position which row is the first to be seen, and showFrom moves the objects that have
 * left the view to the numbers that enter it. Number n belongs to itemList[n % count], which is
 * how a cell finds its object again. The owner is optional; it may name the cells and reserve the
 * first place for a button.
 */
#include "ui/widgets/InfiniteScroll.h"

#include <cmath>

#include "core/ZT_Def.h"
#include "engine/base/Format.h"
#include "engine/draw/Screen.h"
#include "engine/ui/controls/ScrollView.h"

REGISTER(InfiniteScrollOwner)
REGISTER(InfiniteScroll)

namespace {
constexpr float firstRow = 72;  // its middle, below the top of the content
}

float InfiniteScroll::anchoredPosition() const {
    // Falls below 0 as the list is scrolled on, in either direction; lateUpdate turns the sign
    // round.
    const vec2 position = rectTransform().anchoredPosition();
    return direction == Vertical ? -position.y : position.x;
}

float InfiniteScroll::itemScaleX() const { return itemPrototype ? itemPrototype->size().x + instantateItemMargin : -1; }
float InfiniteScroll::itemScaleY() const { return itemPrototype ? itemPrototype->size().y + instantateItemMargin : -1; }

// --- set-up ------------------------------------------------------------------------------------------------------------------

void InfiniteScroll::start() {
    Ref<ScrollView> view = object().getAbove<ScrollView>();
    // The check of itemScaleY also guards the divisions in makeItems and lateUpdate.
    if (!view || !itemPrototype || instantateItemColumn < 1 || itemScaleY() <= 0) return;
    view->horizontal = direction == Horizontal;
    view->vertical = direction == Vertical;
    view->setContent(&object());
    makeItems();
    // A list of its own, so that a set-up may add components while the loop runs.
    const std::vector<Component*> components = object().components();
    for (Component* component : components)
        if (auto* setup = as<IInfiniteScrollSetup>(component)) setup->OnPostSetupItems();
    if (owner_) owner_->Init();
}

/// One row more than is seen at once.
void InfiniteScroll::makeItems() {
    const int least = float(Screen::height()) / Screen::width() > ZT_Def::SCREEN_SIZE_ASPECT ? 6 : 5;
    // With a view 700 high and rows of 150, 4.67 is rounded up to 5, and one more makes 6.
    const int rows = std::max(least, int(std::ceil(object().parent()->size().y / itemScaleY())) + 1);
    itemPrototype->setActive(false);
    for (int number = 0; number < rows * instantateItemColumn; ++number) {
        Ref<Object> item = itemPrototype->copy(&object());
        place(*item, number);
        item->setActive(true);
        itemList.push_back(item);
    }
}

// --- cells -------------------------------------------------------------------------------------------------------------------

void InfiniteScroll::place(Object& item, int number) const {
    const int cell = number + (owner_ && owner_->hasLeadingButton());
    item.setName((owner_ ? owner_->cellName() : itemPrototype->name()) + toText(number));
    // The 2 centres five columns. With them, a leading button and rows of 150, number 6 stands in
    // cell 7: column 2, so x is 0, and row 1, so y is -222.
    item.setAnchoredPosition(
        {(cell % instantateItemColumn - 2) * itemScaleX(), -(cell / instantateItemColumn * itemScaleY() + firstRow)});
}

// Renews names and positions only; onUpdateItem is not called.
void InfiniteScroll::placeAgain() {
    const int first = firstNumber(row_), count = int(itemList.size());
    for (int number = first; number < first + count; ++number)
        if (const Ref<Object>& item = itemList[number % count]) place(*item, number);
}

int InfiniteScroll::firstNumber(int row) const {
    // With five columns and a leading button, row 1 begins with number 4. Row 0 would give -1,
    // hence the limit.
    return std::max(row * instantateItemColumn - (owner_ && owner_->hasLeadingButton()), 0);
}

void InfiniteScroll::lateUpdate() {
    if (itemList.empty()) return;
    if (owner_ && object().anchoredPosition().y < 0) object().setAnchoredPosition({0, 0});
    // A row goes when it is wholly out of view, and comes back as soon as it is seen again.
    const float rows = -anchoredPosition() / itemScaleY();
    // From row 0, a scroll of 1.2 rows leads to row 1; back at 0.9 the next line returns to row 0.
    if (rows > row_ + 1) showFrom(int(std::ceil(rows)) - 1);
    if (rows < row_) showFrom(std::max(int(std::floor(rows)), 0));
}

void InfiniteScroll::showFrom(int row) {
    if (row == row_) return;
    const int before = firstNumber(row_), now = firstNumber(row), count = int(itemList.size());
    row_ = row;
    for (int number = now; number < now + count; ++number) {
        // Still in view, so its object stays. With 30 objects, going from number 0 to 5 touches
        // only 30 to 34, which take over objects 0 to 4.
        if (number >= before && number < before + count) continue;
        const Ref<Object>& item = itemList[number % count];
        if (!item) continue;
        place(*item, number);
        onUpdateItem(number, item);
    }
    if (owner_) owner_->onCellsMoved();
}
