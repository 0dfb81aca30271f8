#pragma once
#include <functional>

#include "engine/object/Component.h"
#include "engine/object/Routine.h"

/// The content of a vertical scroll view whose rows are all as high as their template. It has its full height at once, but a row is
/// made and filled only when it first comes near the view, so a long list appears as fast as a short one.
class RowList : public Component {
    COMPONENT(RowList)
public:
    using Fill = std::function<void(Object& row, int index)>;

    float spacing = 14;  // between rows
    FIELD(spacing);
    float padding = 14;  // above the first row and below the last
    FIELD(padding);

    /// In the place of the present rows. `position` is the scroll view's: 1 is the top. `fill` is kept until the next list.
    void show(const Text& path, int count, Fill fill, float position = 1);
    /// Makes all rows instead, one a frame, and shows them so many at a time. The next list, or `clear`, ends it.
    Routine reveal(const Text& path, int count, Fill fill, int atATime);
    void clear();
    int count() const { return int(rows_.size()); }

    void lateUpdate() override;

private:
    bool begin(const Text& path, int count, Fill fill, float position);  // false if there is nothing to show
    void makeSeenRows();
    Routine makeAllRows(int atATime);
    void makeRow(int index);

    Text path_;
    Fill fill_;
    float step_ = 0;  // from row to row
    std::vector<Ref<Object>> rows_;
    Routine revealing_;
};
