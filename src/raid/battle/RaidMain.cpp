/*
 * Runs a raid from the stored tables to the next scene, as a state machine that update() moves on
 * by at most one step a frame. Setup reads the tables, starts the sound, waits for the connections
 * to end and opens the battle page, which DRAW then drives until setNextScene() is called. That
 * call starts the fade, and the scene changes once the fade is over. If the tables can't be used,
 * giveUp() parks the scene in CONFIGURE, where update() does nothing, until the player answers its
 * window.
 */
#include "raid/battle/RaidMain.h"

#include "battle/BattleLook.h"
#include "battle/ZT_BattleMaster.h"
#include "core/VersionInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/object/Time.h"
#include "net/ZT_ApiAssetMng.h"

REGISTER(RaidMain)

namespace {
constexpr char PAGE_PREFAB_PATH[] = "Graphics/Raid/Prefab/";
// Indexed by the page's number: RAID_BATTLE is 1 and gives "Graphics/Raid/Prefab/RaidBattle". The
// empty entry for NONE keeps the numbers in step.
constexpr const char* PAGE_NAME[] = {"", "RaidBattle", "RaidResult"};

// T follows from the row type of each list passed, so the arguments alone choose which tables are
// read.
template <class... T>
void fromFiles(Ref<ListOf<T>>&... lists) { ((lists = ZT_LocalData::loadOrEmpty<T>()), ...); }

/// From the title nothing has been loaded yet.
void fillRegistry() {
    // Tables that are already filled are kept, while the user's status is read anew for each raid.
    ZT_GameData& data = gameData();
    if (data.dicM_AssetBundleList2->empty())
        for (auto& row : ZT_LocalData::loadData<M_ASSET_BUNDLE_LIST_2>()) data.dicM_AssetBundleList2->set(row->ASSET_BUNDLE_NAME, row);
    if (data.dicM_Card->empty())
        for (auto& row : ZT_LocalData::loadData<M_CARD>()) data.dicM_Card->set(toText(row->CARD_ID), row);
    if (data.listM_BattleSound->empty()) data.copyParams(ZT_LocalData::loadData<M_BATTLE_SOUND>());
    ZT_User::loadUserStatus();
}
}  // namespace

Ref<RaidMain> RaidMain::find() {
    const Ref<Object> go = Object::find("RaidMain");
    return go ? go->get<RaidMain>() : nullptr;
}

void RaidMain::wake() {
    SceneBase::wake();
    Time::setFrameRate(ZT_Def::frameRateOf(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_QUEST_QUALITY, 2.f)));
    // Countdown and telops read this scale in their own setup, so it has to be known before the
    // battle page sets them up.
    fGraohucScaleGap = BattleLook::graphicScale();
    ZT_Config::getInstance().sVersion = VersionInfo::getAppliVersion();
}

void RaidMain::start() {
    goCanvasBg = child("BG_Canvas");
}

void RaidMain::update() {
    switch (ePhase) {
        case E_PHASE::SETUP:
            return _updateSetup();
        case E_PHASE::FADE_IN:
            if (!ZT_Loading::isFade()) ePhase = E_PHASE::DRAW;
            return;
        case E_PHASE::DRAW:
            return _updatePage();
        case E_PHASE::FADE_OUT:
            return _updateFadeOut();
        default:
            return;
    }
}

Text RaidMain::getStatusHp_toString() const {
    // With 850 of 1000 hit points left this gives "850/1000". The status must have been loaded.
    return format("{0}/{1}", cStatus->HP, cStatus->HP_TOTAL);
}

// --- getting ready ---

void RaidMain::_updateSetup() {
    using enum E_SUB_PHASE_SETUP;
    switch (eSubPhaseSetup) {
        case LOCAL_DATA:
            if (!_loadLocalData()) return giveUp("its status, deck or enemies can't be read");
            eSubPhaseSetup = ASSET_BUNDLE;
            return;
        case ASSET_BUNDLE:
            ZT_Sound::setup();
            eSubPhaseSetup = RESOURCE;
            return;
        case RESOURCE:
            // Asked again each frame, so the setup stays in this step for as long as a connection
            // is open.
            if (!ZT_ApiAssetMng::isConnect()) eSubPhaseSetup = COMPLETE;
            return;
        case COMPLETE:
            eNextPage = E_PAGE::RAID_BATTLE;
            _loadPage();
            ePhase = E_PHASE::DRAW;
            return;
    }
}

bool RaidMain::_loadLocalData() {
    cStatus = ZT_LocalData::loadFirst<L_TEMP_RAID_STATUS>();
    fromFiles(listAvatarSkill, listBattleDamage, listBattleSymbol, listBattleSkill, listBonusSymbol, listBonusVolume, listCastStatus,
              listDeck, listEnemy, listGetItem, listSkill, listUserAvatar);
    fillRegistry();
    // The other lists may be empty, but without a status, a card and an enemy there is no fight.
    return cStatus && !listDeck->empty() && !listEnemy->empty();
}

void RaidMain::giveUp(const Text& sReason) {
    using namespace ZT_WindowMng;
    logWarning("the raid can't be played: " + sReason);
    // Stops update() from trying the failed setup step again while the window is open. CONFIGURE
    // still comes before FADE_OUT, so setNextScene() accepts the way home.
    ePhase = E_PHASE::CONFIGURE;
    auto leave = [this](const Ref<Object>&, E_BTN_TYPE) {
        closeWindow(0);
        setNextScene(ZT_GameMain::HOME);
    };
    addCommonNoTitlePrefab(CHANGE, "Win_RaidDataError",
                           {{KEY_MESSAGE, ZT_CommonText::Get("Message_RaidDataError")}, {KEY_C_BTN, "ＯＫ"}, {KEY_ENABLE_ESCAPE, "0"}},
                           ONE, {.center = bind(this, leave)});
}

// --- the pages ---

Ref<Object> RaidMain::_makePage(E_PAGE eKind) {
    return instantiate(Text(PAGE_PREFAB_PATH) + PAGE_NAME[int(eKind)], goLayout);
}

// --- leaving ---

void RaidMain::setNextScene(ZT_GameMain::E_SCENE eScene) {
    // The first target wins: a call during the fade, or after it in MAX, neither starts another
    // fade nor changes where it leads.
    if (ePhase >= E_PHASE::FADE_OUT) return;
    ZT_Loading::startFadeOut();
    ePhase = E_PHASE::FADE_OUT;
    eNextScene = eScene;
}

/// Whoever goes to the title may want the same raid again, and so may a tester who has come from there.
void RaidMain::_updateFadeOut() {
    if (ZT_Loading::isFade()) return;
    ePhase = E_PHASE::MAX;  // nothing more until the next scene has come
    // A raid entered from the title ends there even if HOME was asked for. The return comes before
    // the removals below, so the stored raid stays playable.
    if (eNextScene == ZT_GameMain::TITLE || ZT_GameMain::getPrevScene() == ZT_GameMain::TITLE) return ZT_GameMain::changeScene(ZT_GameMain::TITLE);
    ZT_LocalData::removeData<L_TEMP_RAID_STATUS>();
    ZT_BattleMaster::removeQuestLocalData();
    ZT_GameMain::changeScene(eNextScene);
}
