#pragma once
#include "engine/ui/Layout.h"

/// Puts the children one after the other. They keep their size unless a layout element states one; across the line a child with
/// spread anchors keeps them.
class LineLayout : public Layout {
    COMPONENT(LineLayout)
public:
    float spacing() const { return spacing_; }
    void setSpacing(float spacing);
    ATTRIBUTE("spacing", setSpacing);

    vec2 preferredSize() const override;
    void arrange() override;

protected:
    virtual int axis() const = 0;  // 0 to the right, 1 downward

private:
    float spacing_ = 0;
};

class RowLayout : public LineLayout {
    COMPONENT(RowLayout)
protected:
    int axis() const override { return 0; }
};

class ColumnLayout : public LineLayout {
    COMPONENT(ColumnLayout)
protected:
    int axis() const override { return 1; }
};
