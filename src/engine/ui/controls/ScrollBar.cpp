#include "engine/ui/controls/ScrollBar.h"

#include "engine/ui/controls/ScrollView.h"

REGISTER(ScrollBar)

void ScrollBar::setValue(float value) {
    if (!view_) return follow(std::clamp(value, 0.f, 1.f), size_);
    vertical() ? view_->setVerticalPosition(value) : view_->setHorizontalPosition(value);
}

void ScrollBar::follow(float value, float size) {
    bool changed = value != value_;
    if (!changed && size == size_) return;
    value_ = value, size_ = size;
    place();
    if (changed) onChange(object(), value_);
}
