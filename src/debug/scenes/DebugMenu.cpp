/*
 * Makes a button for each scene name, sets up the data a session needs and leaves through a fade.
 * A button stores its scene in `eSceneNext`, a tap leaves that as it is, and both start the
 * fade-out. `_updateFadeOut` then changes the scene once neither the fade nor a request is
 * running.
 */
#include "debug/scenes/DebugMenu.h"

#include "core/VersionInfo.h"
#include "core/ZT_Config.h"
#include "core/ZT_Loading.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "debug/scenes/DebugControls.h"
#include "debug/scenes/StoredBundles.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/ScrollView.h"
#include "net/ZT_ApiMng.h"
#include "title/StartRequests.h"

REGISTER(DebugMenu)

void DebugMenu::update() {
    if (ePhase == SETUP) return _updateSetup();
    if (ePhase == FADE_IN) return _updateFadeIn();
    if (ePhase == FADE_OUT) return _updateFadeOut();
}

void DebugMenu::_updateSetup() {
    goScroll = GX_wxUtility::createScrollView("Debug_scroll", goCanvasUI, false, true, 100, 100);
    goGrid = GX_wxUtility::createGrid("Debug_grid", goScroll, {.vecCell{500, 100}, .vecSpace{0, 10}, .nColumns = 1});
    GX_wxUtility::addContentSizeFitter(*goGrid);
    // The place in the name list is cast to E_SCENE, so the names must stand in the order of the
    // enum's values. The lambda copies the scene, as `i` moves on.
    for (int i = 0; const Text sScene : ZT_GameMain::getSceneNames()) {
        const auto onClick = [this, eScene = ZT_GameMain::E_SCENE(i)](const Ref<Object>&) { _onClick(eScene); };
        DebugControls::createButton(sScene + toText(i), goGrid, "Debug_Text" + toText(i), sScene, 32, bind(this, onClick));
        ++i;
    }
    goScroll->get<ScrollView>()->setContent(goGrid);
    standInForTitle();
    ZT_Loading::startFadeIn();
    ePhase = FADE_IN;
}

/// The scenes behind the buttons have to know the version, the player, the bundles and the servers, and no title has told them.
void DebugMenu::standInForTitle() {
    ZT_Config& config = ZT_Config::getInstance();
    config.sVersion = VersionInfo::getAppliVersion();
    // Without a stored player both ids keep the values they had.
    if (const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>()) {
        config.sUserId = toText(status->USER_ID);
        config.sUuId = status->UUID;
    }
    gameData().dicM_AssetBundleList2 = storedBundles();
    // Nothing here waits for the reply. `_updateFadeOut` does, since it holds the scene change
    // back while a request is running.
    if (config.sApiUrl.empty()) ZT_ApiMng::send(make<GetDomainServerAPI>(config.sVersion, ZT_ApiBase::OnSuccess()));
}

void DebugMenu::_updateFadeIn() {
    if (!ZT_Loading::isFade()) ePhase = PLAY;
}

void DebugMenu::_updateFadeOut() {
    if (ZT_Loading::isFade() || ZT_ApiMng::isConnect()) return;
    // END is set before the change, so neither another update nor a late click can ask for a
    // second one.
    ePhase = END;
    ZT_GameMain::changeScene(eSceneNext);
}

void DebugMenu::_onClick(ZT_GameMain::E_SCENE eScene) {
    // Clicks count in the other phases too, so one during the fade-out replaces the scene chosen
    // before.
    if (ePhase == END) return;
    eSceneNext = eScene;
    ZT_Loading::setDrawMode(ZT_Loading::NOZA);
    ZT_Loading::startFadeOut();
    ePhase = FADE_OUT;
}

void DebugMenu::cbTouchStart() {
    // In PLAY no button has been used yet, because `_onClick` leaves for FADE_OUT at once.
    // `eSceneNext` is therefore still TITLE.
    if (ePhase != PLAY) return;
    ZT_Loading::startFadeOut();
    ePhase = FADE_OUT;
}
