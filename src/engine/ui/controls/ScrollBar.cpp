/*
 * Keeps a bar in step with its view: with a view, setValue only moves the content, and the new
 * value comes back through follow, which places the handle and tells the listeners.
 */
#include "engine/ui/controls/ScrollBar.h"

#include "engine/ui/controls/ScrollView.h"

REGISTER(ScrollBar)

void ScrollBar::setValue(float value) {
    if (!view_) return follow(std::clamp(value, 0.f, 1.f), size_);
    vertical() ? view_->setVerticalPosition(value) : view_->setHorizontalPosition(value);
}

void ScrollBar::wake() {
    Track::wake();
    if (view_) showIfNeeded();
}

void ScrollBar::showIfNeeded() {
    for (auto& graphic : object().getBelow<Graphic>(true)) graphic->setEnabled(size_ < 1);
}

void ScrollBar::follow(float value, float size) {
    bool changed = value != value_;
    // Also ends the round when a handler of onChange sets the same value again.
    if (!changed && size == size_) return;
    const bool wasNeeded = size_ < 1;
    value_ = value, size_ = size;
    place();
    if (wasNeeded != (size_ < 1)) showIfNeeded();
    if (changed) onChange(object(), value_);
}
