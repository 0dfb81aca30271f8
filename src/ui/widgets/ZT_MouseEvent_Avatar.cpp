/*
 * Reports taps, swipes and both ends of a hold. The handlers store the press and update decides,
 * as in ZT_MouseEvent. bLongTap_ is set with the begin of a hold, and the end is reported by
 * whichever comes first, the release seen in update or forget.
 */
#include "ui/widgets/ZT_MouseEvent_Avatar.h"

#include "core/ZT_Def.h"
#include "core/ZT_Math.h"
#include "engine/input/Input.h"
#include "engine/object/Time.h"

REGISTER(ZT_MouseEvent_Avatar)

void ZT_MouseEvent_Avatar::wake() {
    // Zero means that no time was set, so one given before waking is kept.
    if (fLongTapTime_ == 0) fLongTapTime_ = ZT_Def::LONG_TAP_TIME;
}

vec3 ZT_MouseEvent_Avatar::getDragPos() const { return vec3(Input::position() - vecDownPos_, 0); }

void ZT_MouseEvent_Avatar::onPointerDown(const PointerEvent& event) {
    vecDownPos_ = event.position;
    bTapDown_ = true;
    fTapTime_ = Time::now();
}

void ZT_MouseEvent_Avatar::onPointerUp(const PointerEvent& event) {
    vecUpPos_ = event.position;
    bTapDown_ = false;
    // An ignored release drops a tap, or ends a hold that has hardly moved, but lets a swipe
    // through.
    if (event.ignored && isTap()) forget();
}

bool ZT_MouseEvent_Avatar::isTap() const { return ZT_Math::getDistance(vecDownPos_, vecUpPos_) < ZT_Def::SWIPE_DISTANCE; }

void ZT_MouseEvent_Avatar::forget() {
    bTapDown_ = false;
    fTapTime_.reset();
    endLongTap();
}

void ZT_MouseEvent_Avatar::endLongTap() {
    // The flag is cleared before the call, so a callback that disables the object does not get a
    // second end.
    if (std::exchange(bLongTap_, false)) onLongTap(&object(), false);
}

void ZT_MouseEvent_Avatar::update() {
    if (!fTapTime_) return;
    if (!bLongTap_ && Time::now() - *fTapTime_ > fLongTapTime_) {
        if (!onLongTap) return;
        bLongTap_ = true;
        return onLongTap(&object(), true);
    }
    if (bTapDown_) return;
    if (bLongTap_) {
        fTapTime_.reset();
        return endLongTap();
    }
    if (!(isTap() ? bool(onShortTap) : bool(onSwipe))) return;
    fTapTime_.reset();
    if (isTap())
        onShortTap(&object());
    else
        onSwipe(&object(), ZT_MouseEvent::directionOf(vecUpPos_ - vecDownPos_));
}
