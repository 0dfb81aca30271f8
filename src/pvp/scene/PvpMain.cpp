/*
 * Runs the scene of a match in phases that update() moves along. The setup reads the stored
 * tables, asks for asset bundles, waits for them, keeps their sprites and opens the first page.
 * From then on the pages do the work and reach the tables, the outcome and the background through
 * this object. A request for another scene starts the fade-out, and the scene changes when that
 * fade has ended.
 */
#include "pvp/scene/PvpMain.h"

#include "core/ZT_Loading.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/ui/Image.h"
#include "net/ZT_ApiAssetMng.h"
#include "pvp/MatchLook.h"

REGISTER(PvpMain)

namespace {
constexpr char PAGE_PREFAB_PATH[] = "Graphics/Pvp/Prefab/";
// Indexed by E_PVP_PAGE, so the order must follow that enum: CARD_BATTLE is 2 and leads to
// "Graphics/Pvp/Prefab/PvpCardBattle".
constexpr const char* PAGE_NAME[] = {"", "PvpDebugEdit", "PvpCardBattle", "PvpResult"};
}  // namespace

void PvpMain::start() { goCanvasBg = child("BG_Canvas"); }

void PvpMain::update() {
    switch (ePhase) {
        case E_PHASE::SETUP:
            return _updateSetup();
        case E_PHASE::CONFIGURE:
            ePhase = E_PHASE::PAGE_DRAW;
            return;
        case E_PHASE::FADE_IN:
            if (!ZT_Loading::isFade()) ePhase = E_PHASE::PAGE_DRAW;
            return;
        case E_PHASE::PAGE_DRAW:
            return _updatePage();
        case E_PHASE::FADE_OUT:
            if (ZT_Loading::isFade()) return;
            ePhase = E_PHASE::MAX;  // nothing more until the next scene has come
            return ZT_GameMain::changeScene(eNextScene);
        case E_PHASE::MAX:
            return;
    }
}

// --- getting ready ---

void PvpMain::_updateSetup() {
    using enum E_SUB_PHASE_SETUP;
    switch (eSubPhaseSetup) {
        case LOCAL_DATA:
            if (!_loadLocalData()) return setNextScene(ZT_GameMain::HOME);
            eSubPhaseSetup = ASSET_BUNDLE;
            return;
        case ASSET_BUNDLE:
            _askForBundles();
            eSubPhaseSetup = RESOURCE;
            return;
        case RESOURCE:
            // The sprites lie in the bundles asked for in the step before, so this step is
            // repeated until no transfer is running.
            if (ZT_ApiAssetMng::isConnect()) return;
            for (const char* name : {MatchLook::ATLAS, "ZT_SP_PvpBackground"}) MatchLook::keepSprites("uiparts", name);
            for (const char* name : {"live_background", "speed_button", "speed2_button_on"}) MatchLook::keepSprites("pvp", name);
            eSubPhaseSetup = COMPLETE;
            return;
        case DECK_AREA:
        case COMPLETE:
            eNextPage = gameData().cL_TempPvpStatus->IS_EDIT == 1 ? E_PAGE::DEBUG_EDIT : E_PAGE::CARD_BATTLE;
            _loadPage();
            ePhase = E_PHASE::CONFIGURE;
            return;
    }
}

bool PvpMain::_loadLocalData() {
    listPvpDeck = ZT_LocalData::loadOrEmpty<L_TEMP_PVP_DECK>();
    listPvpUser = ZT_LocalData::loadOrEmpty<L_TEMP_PVP_USER>();
    listPvpLog = ZT_LocalData::loadOrEmpty<L_TEMP_PVP_LOG>();
    const auto status = ZT_LocalData::loadFirst<L_TEMP_PVP_STATUS>();
    // The values go into the registry's own object, which the pages read. Without a status the
    // setup ends and the player is sent HOME, whereas tables may be empty.
    if (status)
        gameData().cL_TempPvpStatus->copy(*status);
    else
        logWarning("the match can't be shown: its status can't be read");
    return bool(status);
}

void PvpMain::_askForBundles() {
    std::vector<Text> bundles{"battle_effect_001", "uiparts", "pvp", "common"};
    // Takes the cards of leaders and skips ids that the card table doesn't know. An ASSET_PATH of
    // "Card_12" asks for the bundle "card_12_s".
    for (auto& row : listPvpDeck)
        if (auto card = gameData().dicM_Card->get(toText(row->CARD_ID)); card && row->IS_LEADER != 0)
            bundles.push_back(lower(card->ASSET_PATH + "_s"));
    for (const Text& name : bundles)
        if (!ZT_ApiAssetMng::isContainsKey(name))
            ZT_ApiAssetMng::load(name, bind(this, [this, name](const Ref<Bundle>& bundle) { _onGetAssetBundleAPI(name, bundle); }));
}

// --- the pages ---

Ref<Object> PvpMain::_makePage(E_PAGE eKind) {
    return instantiate(Text(PAGE_PREFAB_PATH) + PAGE_NAME[int(eKind)], goLayout);
}

void PvpMain::showBackground(std::string_view name) { goCanvasBg->child("Bg")->get<Image>()->setSprite(MatchLook::picture(name)); }

Ref<L_TEMP_PVP_OPPENENT> PvpMain::opponent() const {
    ZT_GameData& data = gameData();
    // Storage is read only while the registry has no rows. The loop doesn't stop at a match, so
    // the last of several rows counts; with no match the result is none and callers must test for
    // it.
    if (data.listL_TempPvpOppenent->empty()) data.copyParams(ZT_LocalData::loadOrEmpty<L_TEMP_PVP_OPPENENT>());
    Ref<L_TEMP_PVP_OPPENENT> found;
    for (auto& row : data.listL_TempPvpOppenent)
        if (row->USER_ID == data.cL_TempPvpStatus->PLAYER_ID) found = row;
    return found;
}

void PvpMain::setNextScene(ZT_GameMain::E_SCENE eScene) {
    // Relies on the order of E_PHASE: in FADE_OUT and MAX a further request is dropped, so the
    // first target stands and the fade isn't restarted. PvpResult needs this, as it asks again on
    // each update while it is in HIDE.
    if (ePhase >= E_PHASE::FADE_OUT) return;
    ZT_Loading::startFadeOut();
    eNextScene = eScene;
    ePhase = E_PHASE::FADE_OUT;
}
