/*
 * Repeats an event while a press is held: onPointerDown sets the time of the next report and
 * update goes on from there.
 */
#include "engine/ui/controls/LongPress.h"

#include "engine/object/Time.h"

REGISTER(LongPress)

void LongPress::onPointerDown(const PointerEvent&) {
    pressed = true;
    nextTime_ = Time::real() + intervalAction;
    if (callEventFirstPress) onLongPress(object());
}

void LongPress::update() {
    if (!pressed || Time::real() <= nextTime_) return;
    nextTime_ = Time::real() + intervalAction;
    onLongPress(object());
}
