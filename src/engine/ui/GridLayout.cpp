/*
 * Lays out children as a grid of equal cells, in child order. cellsFor turns the number of shown
 * children into columns and rows, and both preferredSize and arrange start from it, so the stated
 * size matches the placement. Setters call changed(), which queues the work rather than doing it.
 */
#include "engine/ui/GridLayout.h"

#include <algorithm>

REGISTER(GridLayout)

void GridLayout::setCellSize(vec2 size) {
    if (cellSize_ == size) return;
    cellSize_ = size;
    changed();
}

void GridLayout::setSpacing(vec2 spacing) {
    if (spacing_ == spacing) return;
    spacing_ = spacing;
    changed();
}

void GridLayout::setStart(Corner corner) {
    start_ = corner;
    changed();
}

void GridLayout::setFirstAxis(Axis axis) {
    firstAxis_ = axis;
    changed();
}

void GridLayout::setColumns(int columns) {
    if (columns_ == columns) return;
    columns_ = columns;
    changed();
}

void GridLayout::setRows(int rows) {
    if (rows_ == rows) return;
    rows_ = rows;
    changed();
}

GridLayout::Cells GridLayout::cellsFor(int children) const {
    // Leaves early because std::clamp below needs an upper bound of at least 1.
    if (children == 0) return {0, 0};
    auto over = [children](int perLine) { return (children + perLine - 1) / perLine; };
    if (columns_ > 0) return {std::min(columns_, children), over(columns_)};
    if (rows_ > 0) return {over(rows_), std::min(rows_, children)};
    // n cells need only n - 1 gaps, so one spacing is added to the room: 320 wide with cells of
    // 100 and spacing 10 gives 330 / 110 = 3.
    vec2 room = (object().size() - margins_.sum() + spacing_) / glm::max(cellSize_ + spacing_, vec2(1));
    int axis = int(firstAxis_);
    // The small addition keeps a quotient such as 2.9999 from being cut to 2.
    int perLine = std::clamp(int(room[axis] + 0.001f), 1, children);
    return axis == 0 ? Cells{perLine, over(perLine)} : Cells{over(perLine), perLine};
}

vec2 GridLayout::preferredSize() const {
    Cells cells = cellsFor(int(shownChildren().size()));
    vec2 count(cells.columns, cells.rows);
    return glm::max(count * (cellSize_ + spacing_) - spacing_, vec2(0)) + margins_.sum();
}

void GridLayout::arrange() {
    auto children = shownChildren();
    Cells cells = cellsFor(int(children.size()));
    vec2 free = object().size() - preferredSize();
    vec2 begin = vec2(margins_.left, margins_.top) + free * shareOf(align_);
    for (int i = 0; i < int(children.size()); ++i) {
        bool across = firstAxis_ == Axis::horizontal;
        int column = across ? i % cells.columns : i / cells.rows;
        int row = across ? i / cells.columns : i % cells.rows;
        if (start_ == Corner::upperRight || start_ == Corner::lowerRight) column = cells.columns - 1 - column;
        if (start_ == Corner::lowerLeft || start_ == Corner::lowerRight) row = cells.rows - 1 - row;
        vec2 corner = begin + vec2(column, row) * (cellSize_ + spacing_);
        vec2 pivot = children[i]->rect().pivot;
        vec2 toPivot = vec2(pivot.x, 1 - pivot.y) * cellSize_;
        // Cell corners are counted downward from the upper left, so y is negated for the anchor at
        // the top.
        children[i]->setRect({{0, 1}, {0, 1}, pivot, (corner + toPivot) * vec2(1, -1), cellSize_});
    }
}
