/*
 * Builds the rows of a scroll view's content from one template, either as they come near the view
 * or all of them over several frames. Both ways start in begin, which empties the list, makes row
 * 0 to learn the step between rows and sets the full height. lateUpdate then makes the rows still
 * missing near the view, but not while a reveal runs.
 */
#include "ui/widgets/RowList.h"

#include <algorithm>

#include "engine/assets/Template.h"
#include "engine/ui/controls/ScrollView.h"

REGISTER(RowList)

void RowList::clear() {
    // Comes first because the routine indexes rows_, which is emptied below.
    revealing_.stop();
    object().destroyChildren();
    rows_.clear();
    fill_ = {};
    object().setSizeDelta({object().sizeDelta().x, 0});
}

void RowList::show(const Text& path, int count, Fill fill, float position) {
    if (begin(path, count, std::move(fill), position)) makeSeenRows();
}

Routine RowList::reveal(const Text& path, int count, Fill fill, int atATime) {
    if (!begin(path, count, std::move(fill), 1)) return {};
    return revealing_ = makeAllRows(atATime);
}

bool RowList::begin(const Text& path, int count, Fill fill, float position) {
    clear();
    if (count < 1) return false;
    path_ = path;
    fill_ = std::move(fill);
    rows_.resize(count);
    // Row 0 can be placed before step_ is known, as its index multiplies the step away.
    makeRow(0);  // tells how high all are
    if (!rows_[0]) return clear(), false;
    step_ = rows_[0]->size().y + spacing;
    object().setSizeDelta({object().sizeDelta().x, count * step_ - spacing + 2 * padding});
    if (const Ref<ScrollView> view = object().getAbove<ScrollView>()) {
        view->stop();
        view->setVerticalPosition(position);
    }
    return true;
}

Routine RowList::makeAllRows(int atATime) {
    for (int index = 0, shown = 0; index < count(); ++index) {
        if (!rows_[index]) makeRow(index);
        rows_[index]->setActive(false);
        co_await nextFrame();
        // Of 7 rows, 3 at a time, rows 0 to 2 appear together, then 3 to 5, then 6 alone because
        // it is the last.
        if (index + 1 - shown < atATime && index + 1 < count()) continue;
        while (shown <= index) rows_[shown++]->setActive(true);
    }
}

void RowList::lateUpdate() {
    if (!revealing_.running()) makeSeenRows();
}

/// One more at each end, so that its pictures are on their way before it is seen.
void RowList::makeSeenRows() {
    if (rows_.empty()) return;
    const float top = object().anchoredPosition().y - padding;
    const int first = std::max(int(top / step_) - 1, 0);
    const int last = std::min(int((top + object().parent()->size().y) / step_) + 1, count() - 1);
    for (int index = first; index <= last; ++index)
        if (!rows_[index]) makeRow(index);
}

void RowList::makeRow(int index) {
    const Ref<Object> row = rows_[index] = instantiate(path_, &object());
    if (!row) return;
    row->setAnchors({0.5f, 1}, {0.5f, 1});
    // Keeps the top edge at the same place whatever pivot the template has.
    row->setAnchoredPosition({0, -padding - index * step_ - row->size().y * (1 - row->rect().pivot.y)});
    fill_(*row, index);
}
