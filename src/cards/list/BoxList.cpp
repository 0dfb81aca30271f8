/*
 * Holds what the card lists share: the stock label, the room left above the footers, the guard on
 * footer clicks and the scroll position. ItemControllerLimited sits on the scrolled content, sizes
 * it for the number of cells and passes each cell that the InfiniteScroll updates to the bindCell
 * of its BoxList.
 */
#include "cards/list/BoxList.h"

#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "engine/ui/controls/ScrollView.h"

REGISTER(BoxList)
REGISTER(ItemControllerLimited)

namespace {
constexpr int cellsInRow = 5;
}

void BoxList::SetActive(bool isActive) { CardScreens::slide(object(), isActive); }

void BoxList::TurnOnStockCardNumLabel() { CardScreens::show(StockCardNumLabelsObject, true); }
void BoxList::TurnOffStockCardNumLabel() { CardScreens::show(StockCardNumLabelsObject, false); }

void BoxList::showStock(const char* textId, int val, int max, bool isFiltered) {
    if (!StockCardNumLabelsObject) return;
    const Text capacity = max == -1 ? "???" : toText(max);
    Text count = toText(val);
    if (!isFiltered && count.size() < capacity.size()) count.insert(0, capacity.size() - count.size(), ' ');
    CardScreens::setLabelText(StockCardNumLabelsObject->child("Text"),
                              ZT_CommonText::Get(textId, count, capacity) + (isFiltered ? "（絞り込み検索中）" : ""));
}

void BoxList::fitAbove(Object& mask, std::initializer_list<Ref<Object>> footers) {
    constexpr float top = 262, homeFooter = 122;
    float bottom = homeFooter;
    // The tallest active footer decides, not their sum. One 100 high gives a bottom of 122 + 100 +
    // 6 = 228, so the mask loses 490 in height and moves by (228 - 262) / 2 = -17, which keeps
    // both margins.
    for (auto& footer : footers)
        if (footer && footer->active()) bottom = std::max(bottom, homeFooter + footer->size().y + 6);
    mask.setSizeDelta({640, -(top + bottom)});
    mask.setAnchoredPosition({0, (bottom - top) / 2});
}

void BoxList::writeFooterValue(const Ref<Object>& footer, const Text& row, int value, const char* unitId) {
    if (footer) CardScreens::setLabelText(footer->child(row + "/Value"), toText(value) + (unitId ? ZT_CommonText::Get(unitId) : ""));
}

bool BoxList::takeFooterClick() {
    // The first click uses up the permission, so further ones return false until isAllowClick is
    // set again.
    if (!std::exchange(isAllowClick, false)) return false;
    CardScreens::playClick();
    return true;
}

void BoxList::SetScrollViewEnable(bool isEnable) {
    if (UiScrollView) {
        if (!isEnable) UiScrollView->setVerticalPosition(1);  // nobody could bring the first rows back
        UiScrollView->setEnabled(isEnable);
    }
    isEnable ? ShowScrollBar() : HideScrollBar();
}

void BoxList::ShowScrollBar() {
    if (uiScrollBar) uiScrollBar->object().setActive(true);
}

void BoxList::HideScrollBar() {
    if (uiScrollBar) uiScrollBar->object().setActive(false);
}

float BoxList::GetScrollBarValue() const { return uiScrollBar ? uiScrollBar->value() : 0; }

void BoxList::SaveScrollBarValue() {
    if (uiScrollBar) lastScrollValue = uiScrollBar->value();
}

void BoxList::RecoveryScrollBar(float value) {
    if (uiScrollBar) uiScrollBar->setValue(value);
}

Routine BoxList::RecoveryScrollBarValue() {
    co_await endOfFrame();
    // The stored value is read only after the wait, so a SaveScrollBarValue made meanwhile still
    // counts.
    RecoveryScrollBar(lastScrollValue);
}

Routine BoxList::CoroutineResetScrollBarValue() {
    co_await endOfFrame();
    ResetScrollBarValue();
}

Ref<BoxList> ItemControllerLimited::list() const {
    // The nearest list above wins; the object named by sSceneName is only the fallback. The result
    // can be null, and callers check for it.
    if (const Ref<BoxList> above = object().getAbove<BoxList>()) return above;
    const Ref<Object> holder = sSceneName.empty() ? nullptr : Object::find(sSceneName);
    return holder ? holder->get<BoxList>() : nullptr;
}

void ItemControllerLimited::OnPostSetupItems() {
    const Ref<InfiniteScroll> scroll = get<InfiniteScroll>();
    // Setup may run more than once, and a second handler would bind each cell twice.
    scroll->onUpdateItem.removeAll();
    scroll->onUpdateItem.add(bind(this, &ItemControllerLimited::OnUpdateItem));
    object().getAbove<ScrollView>()->clamped = true;
    const Ref<BoxList> owner = list();
    // A leading button takes up one cell. With 25 cards it makes 26 cells, and (26 + 4) / 5 gives
    // 6 rows instead of 5.
    const int cells = max + (owner && owner->hasLeadingButton());
    const int rows = (cells + cellsInRow - 1) / cellsInRow;  // the last one may be incomplete
    object().setSizeDelta({object().sizeDelta().x, scroll->itemScaleY() * rows - (owner ? owner->heightCut() : 0)});
}

void ItemControllerLimited::OnUpdateItem(int itemCount, const Ref<Object>& obj) {
    const Ref<BoxList> owner = list();
    // bindCell both fills the cell and decides whether it shows: on false it is hidden, as it is
    // when no list is found.
    obj->setActive(itemCount >= 0 && itemCount < max && owner && owner->bindCell(itemCount, obj));
}
