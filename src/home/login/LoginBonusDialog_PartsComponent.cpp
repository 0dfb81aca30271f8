#include "home/login/LoginBonusDialog_PartsComponent.h"

#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(LoginBonusDialog_PartsComponent)

void LoginBonusDialog_PartsComponent::setBonusCount(int count) { child("BonusCount")->get<Label>()->setText(toText(count)); }

void LoginBonusDialog_PartsComponent::setBonusIcon(const Ref<Sprite>& sprite) {
    child("BonusIcon")->get<Image>()->setSprite(sprite);
    child("BonusIcon")->setActive(bool(sprite));
}

void LoginBonusDialog_PartsComponent::setBonusStamp(const Ref<Sprite>& sprite, bool isToday) {
    const Ref<Image> stamp = child("Stamp")->get<Image>();
    stamp->setSprite(sprite);
    stamp->setAlpha(sprite && !isToday ? 1 : 0);
}

Routine LoginBonusDialog_PartsComponent::PushStamp() {
    co_await seconds(0.5f);
    const Ref<ZT_DrawStyle> window = object().getAbove<ZT_DrawStyle>();
    co_await until([window] { return !window->isDrawAnim(); });
    const Ref<Animator> animator = object().get<Animator>();
    animator->setInt("LoginAchieved", 0);
    ZT_Sound::loadPlaySE("SE_LoginStamp", "uiparts02");
    co_await nextFrame();
    co_await until([animator] { return !animator->isIn("LoginStamp_Push"); });
    child("Stamp")->get<Image>()->setColor({1, 1, 1, 1});
}
