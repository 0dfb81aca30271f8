/*
 * Shows a countdown animation and steers its speed. setup must come first and leaves it hidden; if
 * the prefab is missing, the other methods do nothing and isPlay stays false. A pause only sets
 * the speed of the animators to 0, so hide alone ends the play.
 */
#include "battle/ZT_BattleCountDown.h"

#include "battle/BattleLook.h"
#include "battle/ZT_QuestDef.h"
#include "engine/motion/Animator.h"

void ZT_BattleCountDown::setup(Object* goParent, float fScale, std::string_view sAnimEvent) {
    goCountDown = BattleLook::makeOverlay(ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_PREFABS, "Countdown_Animation", goParent, fScale,
                                          BattleLook::TELOP);
    if (!goCountDown) return;
    BattleLook::keepGraphicScale(*goCountDown);
    animCountDown = goCountDown->getFirstBelow<Animator>(true);
    const Ref<Object> goBubble = goCountDown->child("Position_Size/Object/Number/Bubble");
    goBubble->add(sAnimEvent);
    animBubble_ = goBubble->get<Animator>();
    hide();
}

void ZT_BattleCountDown::draw() {
    // While it is shown, even paused, a further call changes nothing; play sets a paused one going
    // again.
    if (!goCountDown || isShown()) return;
    goCountDown->setActive(true);
    play();
}

void ZT_BattleCountDown::play() {
    setSpeed(1);
    if (isShown()) bPlay = true;
}

void ZT_BattleCountDown::setSpeed(float fSpeed) {
    if (!isShown()) return;
    for (auto& animator : goCountDown->getBelow<Animator>(true)) animator->speed = fSpeed;
}

void ZT_BattleCountDown::hide() {
    if (goCountDown) goCountDown->setActive(false);
    bPlay = false;
}

void ZT_BattleCountDown::setAnim(const Text& sTrigger) {
    if (animCountDown) animCountDown->setTrigger(sTrigger);
}

float ZT_BattleCountDown::getAnimTime() const {
    // Without an animator the whole time counts as passed.
    return animBubble_ ? animBubble_->time() : 1;
}
