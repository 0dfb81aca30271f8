/*
 * Turns clicks, swipes, long taps and the answers to windows into walks, speed changes, pauses and
 * battle commands. Objects and windows are told apart by name, and handlers check the current
 * phase before they act, so input at the wrong moment is dropped and not queued. Windows opened
 * through drawWindow all answer to onWindowClick, which picks the next step from the window's name
 * and the button; a dialogue of several questions is thus a chain of names, with no state of its
 * own.
 */
#include "battle/ContinueBattleAPI.h"
#include "battle/ZT_BattleMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/base/Format.h"
#include "net/ZT_ApiMng.h"
#include "quest/battle/Battle.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"

namespace {
// A text's place must match its number in bDebugMode. One text too many doesn't compile, but one
// too few leaves a null pointer at the end.
constexpr const char* DEBUG_MENU_TXT[Quest::DEBUG_MAX] = {
    "全ダメージ無効", "毒ダメージ無効", "Ｓポイント上昇＋200", "Ｓポイント上昇±0", "敵無敵", "Ｍスキル無限", "敵素通り",
    "キャラ自由移動", "ゴール→スタート", "クリア通信2回連続で叩く", "スタートに戻る", "ゴールする", "ローカルフォルダを開く",
};
}  // namespace

void Quest::onClick(const Ref<Object>& go) {
    const Text& sName = go->name();
    if (sName == "FieldTouch") {
        if (!bAuto) _inputCharaMove();
    } else if (sName == "SpeedUp_Btn") {
        _onSpeedButton();
    } else if (sName == "Pause_Btn") {
        _onPauseButton();
    } else {
        // Names that aren't known there either fall through without effect.
        _onBattleButton(sName);
    }
}

/// The parts hear of it when they are next at rest.
void Quest::_onSpeedButton() {
    using namespace ZT_QuestDef;
    // The comparison leans on the order of the enum: a sub-phase added before WAIT shuts the
    // button off, one added after it leaves the button working.
    if (!isBattlePhase() && !(ePhase == E_PHASE::PLAY && eSubPhasePlay >= E_SUB_PHASE_PLAY::WAIT)) return;
    ZT_Sound::playClick();
    fSpeed = fSpeed == SPEED_NORMAL ? SPEED_UP : SPEED_NORMAL;
    cQuestUI->setSpeedBtn(fSpeed, bAuto);
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::QUEST_SPEEDUP, fSpeed);
}

/// Only while the game waits for the player.
bool Quest::_canPause() const {
    if (isBattlePhase()) return cBattle->isCardSetPhase();
    if (ePhase != E_PHASE::PLAY) return false;
    // At a dead end the sub-phase stays SEARCH and WAIT never comes, so without the second case
    // the player could not give up.
    return eSubPhasePlay == E_SUB_PHASE_PLAY::WAIT || (eSubPhasePlay == E_SUB_PHASE_PLAY::SEARCH && bDeadEnd_);
}

void Quest::_onPauseButton() {
    if (!_canPause()) return;
    ZT_Sound::playClick();
    if (!isBattlePhase()) return drawWindow(ZT_QuestDef::WIN_QUEST_RETIRE);
    // The card phase is halted before the window opens, so that it doesn't run on while the player
    // decides.
    cBattle->pauseCardSet();
    drawWindow(ZT_QuestDef::WIN_BATTLE_RETIRE);
}

void Quest::_onBattleButton(const Text& sName) {
    // Skipping and skills are for manual play. Auto_Btn has no such condition, as it must also
    // work while auto mode is on.
    const bool isManual = cBattle->eBattleMode == Battle::E_BATTLE_MODE::NORMAL;
    if (sName == "Skip_Btn" && isManual) {
        ZT_Sound::playClick();
        cBattle->skipCardSet(false);
    } else if (sName == "Auto_Btn") {
        ZT_Sound::playClick();
        cBattle->autoCardSet();
        // Drawn from the mode after the call, so the button shows what autoCardSet has really left
        // behind.
        cQuestUI->setAutoBtn(cBattle->eBattleMode == Battle::E_BATTLE_MODE::AUTO);
    } else if (sName == "Skill_Button" && isManual && cBattle->isCardSetPhase()) {
        ZT_Sound::playClick();
        cBattle->pauseCardSet();
        cChara->openWindow_MagicalSkill(nPlayerId);
    }
}

void Quest::onSwipe(const Ref<Object>& go, ZT_MouseEvent::E_DIR eDir) {
    if (go->name() != "FieldTouch" || !_isWaitingForWay()) return;
    // Sideways swipes are ignored, since a way is only ever chosen as upper or lower.
    if (eDir == ZT_MouseEvent::UP || eDir == ZT_MouseEvent::DOWN) _chooseWay(eDir == ZT_MouseEvent::UP);
}

void Quest::onMapLongTap(const Ref<Object>&, bool bTap) {
    if (isDebug(CHARA_MOVE_FREE)) bMapLongTap = bTap;
}

void Quest::onLongTap(const Ref<Object>& go) {
    if (go->name() != "Pause_Btn" || !_canPause()) return;
    ZT_BattleMaster::drawDebugWindow(DEBUG_MENU_TXT, bDebugMode, bind(this, &Quest::onDebugWindowClick));
}

void Quest::onDebugWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    const int nSwitch = numberInName(go->name());
    if (nSwitch >= DEBUG_MAX) return;
    // The two GOTO entries are single actions. The other numbers flip a flag that stays until it
    // is chosen again.
    if (nSwitch == GOTO_START) return cChara->setPos(nPlayerId, *cMap->getStartTilePos(0));
    if (nSwitch != GOTO_GOAL) {
        bDebugMode[nSwitch] = !bDebugMode[nSwitch];
    } else if (auto goal = cMap->getGoalTilePos(0)) {
        cChara->setPos(nPlayerId, *goal);
        _drawNaviArrow(false, E_MOVE_DIR::DEAD_END);
        // AFTER makes the next pass react to the tile under the player, which starts the goal
        // scene. In WAIT the player would just stand on the goal.
        eSubPhasePlay = E_SUB_PHASE_PLAY::AFTER;
    }
}

void Quest::drawWindow(const Text& sName) { ZT_BattleMaster::drawWindow(sName, bind(this, &Quest::onWindowClick)); }

/// What gives the run up or costs a coin takes nothing but "yes" for yes.
void Quest::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    using namespace ZT_QuestDef;
    const Text sName = go->name();
    const bool isYes = eBtnType == ZT_WindowMng::ONE, isNo = eBtnType == ZT_WindowMng::TWO;
    const auto close = [] { ZT_WindowMng::closeWindow(0); };
    if (sName == WIN_QUEST_RETIRE) {
        // Giving up takes two answers: anything but "no" here leads to the second window, and only
        // "yes" there ends the run.
        isNo ? close() : drawWindow(WIN_QUEST_RE_RETIRE);
    } else if (sName == WIN_QUEST_RE_RETIRE) {
        close();
        if (!isYes) return;
        _drawNaviArrow(false, E_MOVE_DIR::DEAD_END);
        setGameOver();
    } else if (sName == WIN_BATTLE_CONTINUE) {
        // "No" asks once more before the battle is lost, and "no" to that second question leads
        // back here.
        drawWindow(isNo ? WIN_BATTLE_RE_CONTINUE : WIN_BATTLE_USE_NOZACOIN);
    } else if (sName == WIN_BATTLE_RE_CONTINUE) {
        if (isNo) return drawWindow(WIN_BATTLE_CONTINUE);
        close();
        endBattlePhase();
        playBattleSE(E_BATTLE_SE::V_BATTLE_LOSE);
    } else if (sName == WIN_BATTLE_USE_NOZACOIN) {
        if (!isYes) return drawWindow(WIN_BATTLE_CONTINUE);
        // Nothing is continued yet. The battle goes on from the callback, once the request has
        // been answered.
        ZT_ApiMng::send(make<ContinueBattleAPI>(1, bind(this, &Quest::_onContinueBattleAPI)));
    } else if (sName == WIN_BATTLE_NOT_NOZACOIN) {
        drawWindow(WIN_BATTLE_CONTINUE);
    } else if (sName == WIN_BATTLE_RETIRE) {
        // An answer that is neither yes nor no leaves this window open.
        if (isNo) close();
        if (isYes) drawWindow(WIN_BATTLE_RE_RETIRE);
    } else if (sName == WIN_BATTLE_RE_RETIRE) {
        if (isNo) drawWindow(WIN_BATTLE_RETIRE);
        if (!isYes) return;
        close();
        playBattleSE(E_BATTLE_SE::V_BATTLE_LOSE);
        cBattle->retireGame();
        cL_TempStatus->HP = 0;
    }
}

void Quest::drawSignBoard(int nId) {
    for (auto& sign : cLTempSignBoard)
        if (sign->ID == nId)
            ZT_WindowMng::addNavigationPrefab("SIGNBOARD_" + toText(nId), sign->TITLE, sign->ASSET_NAME, sign->ASSET_PATH, sign->MESSAGE,
                                              Align::middleCenter, {});
}
