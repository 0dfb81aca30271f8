/*
 * Sorts each press into a short tap, a long tap or a swipe. The pointer handlers note the time,
 * the positions and the release, and update decides from them and calls back. fTapTime_ has a
 * value only while a press is open; it is cleared before a callback runs, so a press is reported
 * once at most.
 */
#include "ui/widgets/ZT_MouseEvent.h"

#include <cmath>

#include "core/ZT_Def.h"
#include "core/ZT_Math.h"
#include "engine/object/Time.h"

REGISTER(ZT_MouseEvent)

namespace {
constexpr const char* BUTTON_TRIGGER[] = {"Normal", "Pressed", "Highlighted", "Disabled"};
}

ZT_MouseEvent::E_DIR ZT_MouseEvent::directionOf(vec2 way) {
    const int bearing = ZT_Math::getDirection(way.x, way.y);
    const int fromUp = bearing <= 180 ? bearing : 360 - bearing;
    // A bearing of 300 is 60 away from up and therefore LEFT; exactly 45 or 135 fails both tests
    // and goes sideways.
    if (fromUp < 45) return UP;
    if (fromUp > 135) return DOWN;
    return bearing <= 180 ? RIGHT : LEFT;
}

void ZT_MouseEvent::wake() {
    // Replaces what setup and setAnim brought before waking, so they have to be called afterwards.
    fLongTapTime_ = ZT_Def::LONG_TAP_TIME;
    anim_ = get<Animator>();
}

// --- the animation of the button ---------------------------------------------------------------------------------------------

void ZT_MouseEvent::setTrigger(E_BUTTON eButton) {
    if (anim_) anim_->setTrigger(BUTTON_TRIGGER[eButton]);
}

void ZT_MouseEvent::playAnim(E_BUTTON eButton, float share) {
    if (anim_) anim_->crossFadeShare(BUTTON_TRIGGER[eButton], share);
}

void ZT_MouseEvent::setAnimEnable(bool bEnable) {
    if (!anim_) return;
    anim_->setEnabled(bEnable);
    if (!bEnable) return;
    playAnim(NORMAL, 0);
    // A trigger still pending would take the button out of NORMAL again.
    for (const char* trigger : BUTTON_TRIGGER) anim_->clearTrigger(trigger);
}

// --- the finger --------------------------------------------------------------------------------------------------------------

void ZT_MouseEvent::onPointerDown(const PointerEvent& event) {
    playAnim(PRESSED, 0);
    vecDownPos_ = event.position;
    bTapDown_ = true;
    fTapTime_ = Time::now();
}

void ZT_MouseEvent::onPointerUp(const PointerEvent& event) {
    // bTapDown_ stays true so that onPointerLeave gets past its check and plays HIGHLIGHTED.
    if (event.dragging) return fTapTime_.reset();  // the finger leaves at once, which ends the press
    vecUpPos_ = event.position;
    bTapDown_ = false;
}

void ZT_MouseEvent::onPointerLeave(const PointerEvent&) {
    if (!bTapDown_) return;
    forget();
    playAnim(HIGHLIGHTED, 0.1f);
}

void ZT_MouseEvent::update() {
    if (!fTapTime_) return;
    const Ref<Object> go = &object();
    if (Time::now() - *fTapTime_ > fLongTapTime_) {
        if (!onLongTap) return;
        setTrigger(HIGHLIGHTED);
        forget();
        return onLongTap(go);
    }
    if (bTapDown_) return;
    setTrigger(HIGHLIGHTED);
    forget();
    const vec2 way = vecUpPos_ - vecDownPos_;
    // The axes are measured separately: reaching the distance on either one makes a swipe.
    if (std::abs(way.x) < ZT_Def::SWIPE_DISTANCE && std::abs(way.y) < ZT_Def::SWIPE_DISTANCE)
        onShortTap(go);
    else
        onSwipe(go, directionOf(way));
}
