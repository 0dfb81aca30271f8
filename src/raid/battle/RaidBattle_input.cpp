/*
 * Turns the player's taps and the server's answer into changes of the battle's state. Buttons are
 * told apart by the name of their object, and some count only in manual mode or in a certain
 * phase. Giving up and the server's answer both go through _forbidResuming(), which clears the
 * start flag in memory and then stores the row. The windows of both report to onWindowClick(), so
 * the window's name decides what a press means there. A long tap on the pause button opens the
 * testers' switches, which flip flags and may push the battle into another phase.
 */
#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/base/Format.h"
#include "raid/battle/RaidBattle.h"
#include "raid/battle/ZT_RaidEnemy.h"
#include "raid/battle/ZT_RaidPlayer.h"
#include "raid/battle/ZT_RaidPlayerDeck.h"
#include "raid/battle/ZT_RaidUI.h"

namespace {
// The order has to be that of the switches in RaidBattle, as the place of a text is also the index
// of its flag in bDebugMode.
constexpr const char* DEBUG_MENU_TXT[RaidBattle::MAX] = {
    "ターン消費無し", "全ダメージ無効", "カードＣタイム０", "カードＳポイント＋200", "カードＳポイント±0", "カードＳポイント最大",
    "カードＳポイント０", "敵無敵", "プレイヤー無敵", "敵死亡", "プレイヤー死亡", "Ｍスキル無限", "ローカルフォルダを開く",
};
constexpr char WIN_RAID_ERROR[] = "Win_RaidError";

/// The id of the text that tells why the damage did not count, if one does.
const char* refusalOf(ZT_GuildDef::E_RAID_CODE eCode) {
    using enum ZT_GuildDef::E_RAID_CODE;
    switch (eCode) {
        case SYSTEM_MAINTENANCE: return "RaidMessSystemMentenance";
        case OUT_OF_EVENT_TIME: return "RaidMessOutOfEventTime";
        case ALREADY_KILLED: return "RaidMessAlreadyKilled";
        case NEXT_DAY: return "RaidMessNextDay";
        default: return nullptr;
    }
}
}  // namespace

void RaidBattle::onClick(const Ref<Object>& go) {
    const Text& sName = go->name();
    // Read before the mode changes, so it also serves as the new state of the auto button: NORMAL
    // gives true, the mode becomes AUTO and setAutoBtn(true) follows.
    const bool isManual = eBattleMode == E_BATTLE_MODE::NORMAL;
    if (sName == "SpeedUp_Btn") {
        _onSpeedButton();
    } else if (sName == "Auto_Btn") {
        ZT_Sound::playClick();
        eBattleMode = isManual ? E_BATTLE_MODE::AUTO : E_BATTLE_MODE::NORMAL;
        cRaidUI->setAutoBtn(isManual);
    } else if (sName == "Skip_Btn" && isManual) {
        // The end of the countdown comes to the same method, but with true.
        ZT_Sound::playClick();
        skipCardSet(false);
    } else if (sName == "Pause_Btn" && ePhaseDraw == E_SUB_PHASE_DRAW::WAIT) {
        _askToRetire();
    } else if (sName == "Skill_Button" && isManual && isCardSetPhase()) {
        ZT_Sound::playClick();
        pauseCardSet();
        cPlayer->openWindow_MagicalSkill();
    } else if (sName == "ResultButton") {
        _fadeOut();
    }
}

/// The parts hear of it when they are next at rest.
void RaidBattle::_onSpeedButton() {
    using namespace ZT_QuestDef;
    ZT_Sound::playClick();
    // A speed other than SPEED_NORMAL falls back to normal, so the button has just two states.
    fSpeed = fSpeed == SPEED_NORMAL ? SPEED_UP : SPEED_NORMAL;
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::RAID_SPEEDUP, fSpeed);
    cRaidUI->setSpeedBtn(fSpeed);
}

// --- giving up, and the server's verdict ---

void RaidBattle::_askToRetire() {
    using namespace ZT_WindowMng;
    ZT_Sound::playClick();
    pauseCardSet();
    const OnButtonClick onButton = bind(this, &RaidBattle::onWindowClick);
    addCommonPrefab(CHANGE, ZT_QuestDef::WIN_BATTLE_RETIRE,
                    {{KEY_TITLE, "バトルのリタイア"},
                     {KEY_MESSAGE, "バトルをリタイアします。\nよろしいですか？"},
                     {KEY_L_BTN, "いいえ"},
                     {KEY_R_BTN, "はい"},
                     {KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL},
                     {KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK}},
                    TWO, {.right = onButton, .left = onButton});
}

void RaidBattle::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    const bool isRetire = go->name() == ZT_QuestDef::WIN_BATTLE_RETIRE;
    // For the question about retiring, TWO only closes the window, while ONE passes both tests and
    // gives up.
    if (go->name() == WIN_RAID_ERROR || (isRetire && eBtnType == ZT_WindowMng::TWO)) return ZT_WindowMng::closeWindow(0);
    if (!isRetire || eBtnType != ZT_WindowMng::ONE) return;
    // Done first, so the stored row is no longer marked as started by the time the battle counts
    // as lost.
    _forbidResuming();
    ZT_WindowMng::closeWindow(0);
    setBattleResult(E_BATTLE_RESULT::LOSE);
    bRetire = true;
}

/// It is the scene's row that is saved: after a restart the registry's is empty.
void RaidBattle::_forbidResuming() {
    // The registry may hold no row, hence the test. The scene's row needs none, as the setup
    // doesn't get past _loadLocalData() without it.
    if (gameData().cL_TempRaidStatus) gameData().cL_TempRaidStatus->START_FLAG = 0;
    cRaid->cStatus->START_FLAG = 0;
    ZT_LocalData::saveData(cRaid->cStatus);
}

void RaidBattle::_onClearUserGuildRaidAPI(bool bConnect) {
    using namespace ZT_WindowMng;
    // Without a connection nothing changes here: bReporting keeps its value and the saved row its
    // flag.
    if (!bConnect) return;
    bReporting = false;
    _forbidResuming();
    const char* sTextId = refusalOf(ZT_Guild::getInstance().RaidCode);
    // For codes without a text refusalOf() gives null, and the player sees no window.
    if (!sTextId) return;
    addCommonNoTitlePrefab(CHANGE, WIN_RAID_ERROR,
                           {{KEY_MESSAGE, ZT_CommonText::Get(sTextId)},
                            {KEY_C_BTN, "ＯＫ"},
                            {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK},
                            {KEY_SE_CLOSE, ZT_Def::SE_CLICK_CANCEL}},
                           ONE, {.center = bind(this, &RaidBattle::onWindowClick)});
}

// --- the testers' switches ---

void RaidBattle::onLongTap(const Ref<Object>& go) {
    if (go->name() != "Pause_Btn") return;
    ZT_BattleMaster::drawDebugWindow(DEBUG_MENU_TXT, bDebugMode, bind(this, &RaidBattle::onDebugWindowClick));
}

void RaidBattle::onDebugWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    using Change = ZT_QuestDef::E_DEBUG;
    const size_t nSwitch = numberInName(go->name());
    // The index comes from an object's name, so it is checked before it reaches the flags.
    if (nSwitch >= bDebugMode.size()) return;
    bDebugMode[nSwitch] = !bDebugMode[nSwitch];
    // These act at each press, whichever way the flag has just turned.
    if (nSwitch == C_TIME_ZERO) cDeck->debugStatus(Change::C_TIME_ZERO);
    if (nSwitch == SKILL_POINT_MAX) cDeck->debugStatus(Change::S_POINT_MAX);
    if (nSwitch == SKILL_POINT_ZERO) cDeck->debugStatus(Change::S_POINT_ZERO);
    if (nSwitch == ENEMY_KILL) {
        // Each living enemy takes a hit as large as the hit points it has left, and only then does
        // the phase move on.
        cEnemy->debugStatus(Change::HP_ZERO);
        ePhaseDraw = E_SUB_PHASE_DRAW::ENEMY_TURN;
    } else if (nSwitch == PLAYER_KILL) {
        cRaid->cStatus->HP = 0;
        ePhaseDraw = E_SUB_PHASE_DRAW::JUDGEMENT;
    }
}
