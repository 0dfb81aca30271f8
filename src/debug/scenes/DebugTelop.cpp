/*
 * Works a ZT_Telop by hand: one text steps through the list of kinds, the other plays or stops the
 * chosen one. `wake` creates the telop and asks for the battle bundle, setup waits for the
 * download before it loads every listed kind, and `onDestroy` releases them. In PLAY the chosen
 * one is stopped once it reports its end, which also turns the label back to "Play".
 */
#include "debug/scenes/DebugTelop.h"

#include "battle/ZT_QuestDef.h"
#include "core/Debug.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "debug/scenes/DebugControls.h"
#include "debug/scenes/StoredBundles.h"
#include "engine/motion/Animator.h"
#include "net/ZT_ApiAssetMng.h"
#include "quest/board/hud/ZT_QuestAnimEvent.h"

REGISTER(DebugTelop)

void DebugTelop::wake() {
    DebugTool::wake();
    _telop = make<ZT_Telop>();
    _telop->init();
    // Without a row for the bundle no download is started here, and setup has none of this scene's
    // to wait for.
    if (const auto row = storedBundles()->get(ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_PREFABS)) ZT_ApiAssetMng::load(*row, {});
}

void DebugTelop::onDestroy() {
    releaseSounds();
    _telop->release();
}

void DebugTelop::_updateSetup() {
    // The phase stays SETUP until the download is over, so nothing below is built twice or too
    // early.
    if (ZT_ApiAssetMng::isConnect()) return;
    const Ref<Object> goBg = GX_wxUtility::createImage("bg", goCanvasUI, GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "_Blank_Black.png"));
    goBg->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    loadTelops();
    // Both grow inward, or they would leave the screen.
    addTextButton("anim_name", "0", {-300, 500})->setPivot({0, 0.5f});
    // Kept because this text is its own label, which `onControl` and `stopTelop` rewrite.
    goPlayText = addTextButton("anim_play", "Play", {300, 500});
    goPlayText->setPivot({1, 0.5f});
    finishSetup();
}

void DebugTelop::loadTelops() {
    const Ref<Object> goTelops = GX_wxUtility::createGo("Telop", goCanvasUI);
    goTelops->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    _telop->setup(goTelops);
    for (const auto eTelop : TELOP_ID) _telop->load(eTelop);
    _telop->setParent(goTelops);
    for (auto& anim : goTelops->getBelow<Animator>(true)) anim->object().getOrAdd<ZT_QuestAnimEvent>();  // the countdown calls its quest
}

void DebugTelop::_updatePlay() {
    if (_telop->isAnimComplete(TELOP_ID[nAnimIdx])) stopTelop();
}

void DebugTelop::onControl(const Text& sName) {
    if (sName == "anim_name") {
        Debug::Log("bg_clock");
        // After the ninth kind the first follows: (8 + 1) % 9 = 0.
        nAnimIdx = (nAnimIdx + 1) % int(std::size(TELOP_ID));
        return DebugControls::setText(goCanvasUI->child(sName), toText(nAnimIdx));
    }
    if (_telop->isPlay(TELOP_ID[nAnimIdx])) return stopTelop();
    _telop->play(TELOP_ID[nAnimIdx], "");
    DebugControls::setText(goPlayText, "Stop");
}

void DebugTelop::stopTelop() {
    _telop->stop(TELOP_ID[nAnimIdx]);
    DebugControls::setText(goPlayText, "Play");
}

void DebugTelop::DeckEffectComplete() { Debug::Log("コンプリート"); }
