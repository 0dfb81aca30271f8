#pragma once
#include "engine/ui/Layout.h"

/// Puts the children into cells of one size.
class GridLayout : public Layout {
    COMPONENT(GridLayout)
public:
    enum class Corner { upperLeft, upperRight, lowerLeft, lowerRight };
    enum class Axis { horizontal, vertical };

    vec2 cellSize() const { return cellSize_; }
    void setCellSize(vec2 size);
    ATTRIBUTE("cell-size", setCellSize);
    vec2 spacing() const { return spacing_; }
    void setSpacing(vec2 spacing);
    ATTRIBUTE("spacing", setSpacing);
    /// Where the first child lies, and the axis that is filled first.
    void setStart(Corner corner);
    ATTRIBUTE("start", setStart);
    void setFirstAxis(Axis axis);
    ATTRIBUTE("first-axis", setFirstAxis);
    /// 0: as many as the width (or the height, if the vertical axis is first) has room for.
    int columns() const { return columns_; }
    void setColumns(int columns);
    ATTRIBUTE("columns", setColumns);
    /// Unless there are so many columns, so many rows; 0 as above.
    void setRows(int rows);
    ATTRIBUTE("rows", setRows);

    vec2 preferredSize() const override;
    void arrange() override;

private:
    struct Cells {
        int columns, rows;
    };
    Cells cellsFor(int children) const;

    vec2 cellSize_{100, 100};
    vec2 spacing_{0, 0};
    Corner start_ = Corner::upperLeft;
    Axis firstAxis_ = Axis::horizontal;
    int columns_ = 0, rows_ = 0;
};
