/*
 * Fills one cell of a login sheet and plays the press of its stamp. setBonusStamp keeps today's
 * stamp at alpha 0 and PushStamp brings it into sight at the end, so the stamp has to be set
 * before the press.
 */
#include "home/login/LoginBonusDialog_PartsComponent.h"

#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(LoginBonusDialog_PartsComponent)

void LoginBonusDialog_PartsComponent::setBonusCount(int count) {
    if (BonusCountLabel) BonusCountLabel->setText(toText(count));
}

void LoginBonusDialog_PartsComponent::setBonusIcon(const Ref<Sprite>& sprite) {
    if (!BonusIconSprite) return;
    BonusIconSprite->setSprite(sprite);
    BonusIconSprite->object().setActive(bool(sprite));
}

void LoginBonusDialog_PartsComponent::setBonusStamp(const Ref<Sprite>& sprite, bool isToday) {
    if (!StampSprite) return;
    StampSprite->setSprite(sprite);
    StampSprite->setAlpha(sprite && !isToday ? 1 : 0);
}

Routine LoginBonusDialog_PartsComponent::PushStamp() {
    if (!StampSprite || !StampAnimation) co_return;
    co_await seconds(0.5f);
    const Ref<ZT_DrawStyle> window = object().getAbove<ZT_DrawStyle>();
    co_await until([window] { return !window->isDrawAnim(); });
    StampAnimation->setInt("LoginAchieved", 0);
    ZT_Sound::loadPlaySE("SE_LoginStamp", "uiparts02");
    // One frame passes first, so that the wait below doesn't ask for LoginStamp_Push before the
    // animator can have entered it and end at once.
    co_await nextFrame();
    co_await until([this] { return !StampAnimation->isIn("LoginStamp_Push"); });
    StampSprite->setColor({1, 1, 1, 1});
}
