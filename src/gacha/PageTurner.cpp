/*
 * Counts the time a page rests and turns it once `period` is exceeded. Dragging, settling and
 * `Slide` each start the count again.
 */
#include "gacha/PageTurner.h"

#include "engine/object/Time.h"
#include "engine/ui/controls/PageView.h"

REGISTER(PageTurner)
REGISTER(SlideGachaBanner)
REGISTER(SlideGachaSheet)

void PageTurner::start() { object().get<PageView>()->onSettle = bind(this, &PageTurner::OnEndSnap); }

void PageTurner::update() {
    timer = object().peek<PageView>()->dragging() ? 0 : timer + Time::delta();
    if (timer > period) Slide();
}

void PageTurner::Slide() {
    timer = 0;
    object().get<PageView>()->next();
}
