/*
 * Walks the page through its phases: SETUP starts the fade-in, a click the fade-out, and HIDE
 * sends the scene home.
 */
#include "raid/battle/RaidResult.h"

#include "core/ZT_Loading.h"

REGISTER(RaidResult)

void RaidResult::update() {
    if (ePhase == E_PHASE::SETUP) return _fadeIn();
    // Repeated each frame that the page stays in HIDE, but setNextScene() heeds only the first
    // call.
    if (ePhase == E_PHASE::HIDE) return cRaid->setNextScene(ZT_GameMain::HOME);
    if (ZT_Loading::isFade()) return;
    if (ePhase == E_PHASE::ACT_IN) ePhase = E_PHASE::DRAW;
    if (ePhase == E_PHASE::ACT_OUT) ePhase = E_PHASE::HIDE;
}

void RaidResult::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    if (go->name() == "HomeButton") ZT_WindowMng::closeWindow(0);
}
