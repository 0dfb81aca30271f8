/*
 * Switches a mark on and off and lets a group have one chosen toggle: change and setGroup keep
 * chosen_ in step with isOn_ and switch off the toggle that was chosen before.
 */
#include "engine/ui/controls/Toggle.h"

REGISTER(ToggleGroup)
REGISTER(Toggle)

void Toggle::setOn(bool on) { change(on, true); }

void Toggle::setSilently(bool on) { change(on, false); }

void Toggle::change(bool on, bool reports) {
    if (isOn_ == on) return;
    isOn_ = on;
    showMark();
    if (group_) {
        Ref<Toggle> last = group_->chosen_;
        if (on) {
            // Set before the last one is switched off, which then no longer finds itself in
            // chosen_ and doesn't clear it. When changes are reported, the last one's event comes
            // before this one's.
            group_->chosen_ = this;
            if (last) last->change(false, reports);
        } else if (last == this) {
            group_->chosen_.clear();
        }
    }
    if (reports) onChange(object(), on);
}

void Toggle::setGroup(Ref<ToggleGroup> group) {
    if (group_ && group_->chosen_ == this) group_->chosen_.clear();
    group_ = group;
    if (!isOn_ || !group_) return;
    if (Ref<Toggle> last = std::exchange(group_->chosen_, this)) last->change(false, last->running());
}

void Toggle::onPointerClick(const PointerEvent&) {
    if (!interactable() || (isOn_ && group_ && !group_->allowsNone)) return;
    setOn(!isOn_);
}

void Toggle::showMark() {
    if (Ref<Object> mark = child("Background/Checkmark")) mark->setActive(isOn_);
}

Ref<Graphic> Toggle::picture() const {
    Ref<Object> background = shownBy ? nullptr : child("Background");
    return background ? background->get<Graphic>() : Control::picture();
}
