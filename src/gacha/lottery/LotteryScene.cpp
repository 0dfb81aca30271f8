/*
 * Runs a lottery scene from fade to fade: onSetup() builds it behind the cover, and onShown()
 * follows once the cover is gone.
 */
#include "gacha/lottery/LotteryScene.h"

#include "core/ZT_GameMain.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "engine/ui/Label.h"

REGISTER(LotteryScene)

Routine LotteryScene::fadeIn() {
    onSetup();
    ZT_Sound::loadPlayBGM("BGM_Gacha", 0.3f);
    ZT_Loading::startFadeIn();
    co_await until([] { return !ZT_Loading::isFade(); });
    isShown_ = true;
    onShown();
}

void LotteryScene::leave() {
    // Later calls find the flag set, so the fade and the scene change start only once.
    if (!std::exchange(isLeaving_, true)) fadeOut();
}

Routine LotteryScene::fadeOut() {
    ZT_Loading::startFadeOut();
    co_await until([] { return !ZT_Loading::isFade(); });
    ZT_GameMain::changeScene(ZT_GameMain::HOME);
}

void LotteryScene::setText(std::string_view path, const Text& text) const { goCanvasUI->child(path)->get<Label>()->setText(text); }

void LotteryScene::playEffect(const Text& name) { ZT_Sound::loadPlaySE(name); }
