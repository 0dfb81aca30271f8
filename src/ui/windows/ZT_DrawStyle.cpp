/*
 * Runs an object's entrance and exit as a state machine: WAIT, ACT_IN, PLAY, ACT_OUT and back to
 * WAIT. `startActIn` and `startActOut` set a start time that includes the delay, `update` turns
 * the time since then into a share, and `updateAct` turns the share into scale, opacity or an
 * offset from the resting place. `eActType_` picks the way that `updateAct` reads.
 */
#include "ui/windows/ZT_DrawStyle.h"

#include <algorithm>

#include "engine/object/Time.h"
#include "engine/ui/OpacityGroup.h"

REGISTER(ZT_DrawStyle)

namespace {
constexpr vec2 sceneArea{6.6f, 15};  // how far things of the world move, in their units

/// From 0 to 1, drawn toward the control value on the way.
float curved(float t, float control) { return 2 * t * (1 - t) * control + t * t; }
}  // namespace

void ZT_DrawStyle::setup(float fAnimTime, const Way& way) {
    Way out = way;
    // Mirrored within one second: a part that comes after 0.2 seconds goes after 0.8.
    out.fDilay = 1 - way.fDilay;
    out.fInter = 1 - way.fInter;
    setup(fAnimTime, way, out);
}

void ZT_DrawStyle::setup(float fAnimTime, const Way& in, const Way& out) {
    fAnimTime_ = fAnimTime;
    in_ = in;
    out_ = out;
}

void ZT_DrawStyle::setBasePos(vec3 vecPos) {
    // Comes first, or a later first call would measure the object's place and overwrite the one
    // given here.
    findPlace();
    vecPos_ = vecPos;
}

/// Windows are started before they are first shown, so this can't wait for the first hook.
void ZT_DrawStyle::findPlace() {
    if (std::exchange(hasPlace_, true)) return;
    const bool isFlat = object().hasRect();
    vecPos_ = isFlat ? vec3(object().anchoredPosition(), 0) : object().position();
    Ref<Object> canvas = isFlat ? Object::find("Common_Canvas") : Ref<Object>();
    rectCanvas_ = canvas ? canvas->size() : isFlat ? vec2(640, 1136) : sceneArea;
}

bool ZT_DrawStyle::startActIn() {
    if (eState_ != WAIT) return false;
    findPlace();
    eState_ = ACT_IN;
    eActType_ = IN;
    fAnimStartTime_ = Time::now() + in_.fDilay;
    // Sets the starting pose before the object becomes active, so it doesn't flash up at rest; it
    // also keeps this pose during the delay.
    updateAct(0);
    object().setActive(true);
    return true;
}

bool ZT_DrawStyle::startActOut() {
    if (eState_ != PLAY) return false;
    eState_ = ACT_OUT;
    eActType_ = OUT;
    fAnimStartTime_ = Time::now() + out_.fDilay;
    return true;
}

void ZT_DrawStyle::draw() {
    findPlace();
    // Runs while `eActType_` is still the old one, so the way that set the last pose also undoes
    // it: a zoom out gets its scale of 1 back even if the way in only moves.
    updateAct(1);
    object().setActive(true);
    fade(1);
    eState_ = PLAY;
    eActType_ = IN;
}

void ZT_DrawStyle::hide() {
    findPlace();
    eState_ = WAIT;
    eActType_ = OUT;
    updateAct(0);
}

void ZT_DrawStyle::update() {
    if (!isDrawAnim()) return;
    const double past = Time::now() - fAnimStartTime_;
    if (past < 0) return;
    // A time of 0 ends the animation at once and is never divided by.
    const float share = fAnimTime_ > 0 ? float(std::min(past / fAnimTime_, 1.0)) : 1;
    const bool isOver = share >= 1;
    if (eState_ == ACT_IN) {
        if (isOver) eState_ = PLAY;
        return updateAct(share);
    }
    if (isOver) {
        eState_ = WAIT;
        object().setActive(false);
    }
    updateAct(1 - share);
}

/// The pose on the way: 0 is where it comes from or goes to, 1 where it rests.
void ZT_DrawStyle::updateAct(float value) {
    const auto& [kind, side, interpolation, delay, control] = way();
    const bool isMoving = kind == MOVE || kind == MOVE_FADE;
    if (isMoving) value = 1 - value;  // what is still to go
    // Control 0.2 turns 0.5 into 2 * 0.5 * 0.5 * 0.2 + 0.25 = 0.35, while 0.5 gives the straight
    // line.
    if (interpolation == BEZIERS) value = curved(value, control);

    if (isMoving) {
        // In the order of `E_ANIM_MOVE_DIR`, which serves as the index.
        static constexpr vec2 directions[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
        place(directions[side] * rectCanvas_ * (kind == MOVE ? value : value / 4));
        if (kind == MOVE_FADE) fade(1 - value);
        return;
    }
    if (kind != FADE) object().setScale({value, value, 1});
    if (kind != ZOOM) fade(value);
    place(vec2(0));
}

void ZT_DrawStyle::place(vec2 offset) {
    if (object().hasRect())
        object().setAnchoredPosition(vec2(vecPos_) + offset);
    else
        object().setPosition(vecPos_ + vec3(offset, 0));
}

void ZT_DrawStyle::fade(float alpha) {
    if (OpacityGroup* group = object().peek<OpacityGroup>()) group->setAlpha(alpha);
}
