/*
 * Moves the player over the board as a state machine that _updatePlay steps once per call. SEARCH
 * looks for the ways out of the current tile and either walks on at once or goes to WAIT for a
 * choice; a walk leads to AFTER, which deals with encounters and the tile and then returns to
 * SEARCH or goes on to GOAL. Steps that return false have opened guidance or a talk, and the
 * camera doesn't follow in that pass. The tiles themselves move the player through movePlayer,
 * skatePlayer and warpPlayer.
 */
#include "avatar/model/ZT_Avatar.h"
#include "battle/ZT_BattleMaster.h"
#include "core/AudioMng.h"
#include "core/ZT_Config.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "quest/board/tiles/ZT_TileBase.h"
#include "story/ZT_TalvekMng.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_ShakeObject.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_IconConnect.h"

namespace {
constexpr int mostRounds = 3;  // over the same jump, slide or warp without the player being asked
}

void Quest::_updatePlay() {
    // While a window, tip or talk is open, neither the state machine nor the camera advances, so
    // the steps below needn't allow for one that is already there.
    if (ZT_TipsMng::isDraw() || ZT_WindowMng::isDrawWindow() || ZT_IconConnect::isDraw() || ZT_TalvekMng::isDraw()) return;
    if (_isPlayGimmick() || ZT_Navigation::isLoading()) return;
    if (_updateSubPhasePlay()) _followPlayer();
}

bool Quest::_updateSubPhasePlay() {
    using enum E_SUB_PHASE_PLAY;
    switch (eSubPhasePlay) {
        case START:  // a resumed run reacts to the tile that it stands on
            eSubPhasePlay = AFTER;
            break;
        // A player still on the move gives true straight away: the camera follows, but no way is
        // searched until the tile is reached.
        case SEARCH: return !cChara->isWait(nPlayerId) || _searchWay();
        case WAIT:
            switchQuestSpeed(false);
            if (bMapLongTap) _inputCharaMove();
            break;
        case AFTER: return !cChara->isWait(nPlayerId) || _afterMove();
        case UNLOCK:
            if (!cChara->isWait(nPlayerId)) break;
            // The sub-phase stays UNLOCK while guidance is drawn, so this is asked again until
            // there is none left to show.
            if (ZT_Navigation::drawNavigation("Quest", "UnlockKey")) return false;
            eSubPhasePlay = AFTER;
            break;
        case GOAL:
            // The telop, the animation and the sounds must all be over, as leaving earlier would
            // cut them off.
            if (!cChara->isGoalAnimComplete(nPlayerId) || !cTelop->isAnimComplete() || AudioMng::isPlaySe()) break;
            _sendClearAPI();
            _leave(ZT_GameMain::QUEST_RESULT);
            break;
        case GAME_OVER:
            if (cTelop->isAnimComplete()) _leave(ZT_GameMain::HOME);
            break;
        default: break;
    }
    return true;
}

bool Quest::_searchWay() {
    switchQuestSpeed(false);
    cTelop->switchBattleSpeed(ZT_QuestDef::SPEED_NORMAL);
    if (_drawStageStartNavigation()) return false;

    const Cell cell = cChara->getTilePos(nPlayerId);
    const E_MOVE_DIR eOpen = cMap->searchPlayerMoveDir(cell.x, cell.y);
    // Free movement overrides even a dead end. The arrow below is still drawn from eOpen, so it
    // keeps showing the real ways.
    eNextDir = isDebug(CHARA_MOVE_FREE) ? E_MOVE_DIR::R_FREE : eOpen;
    // A dead end leaves the sub-phase at SEARCH, so this runs again in every pass. The old value
    // is kept to report the fault on the first one only.
    const bool wasDeadEnd = std::exchange(bDeadEnd_, eNextDir == E_MOVE_DIR::DEAD_END);
    if (bDeadEnd_) {
        if (wasDeadEnd) return true;
        _reportBoardFault(format("a dead end at {0}, {1}", cell.x, cell.y));
        cQuestUI->drawPauseBtn();  // giving up is the only way out, for a beginner too
    } else if (eNextDir != E_MOVE_DIR::R_FREE && !bStopFeet) {
        _walkChara(eNextDir);
    } else {
        eSubPhasePlay = E_SUB_PHASE_PLAY::WAIT;
        _drawNaviArrow(true, eOpen);
        // The player is being asked now, so the count of automatic moves starts afresh.
        listAutoMoved_.clear();
    }
    return true;
}

bool Quest::_afterMove() {
    // The order decides what comes first, and only one thing is handled per pass. An item under an
    // enemy has to wait until the enemy no longer stands there. The tile itself is played only
    // when all four have nothing left to do.
    if (_checkEnemyEncounter() || _checkFriendEncounter() || _checkItemEncounter() || _checkUnlockKey(false)) return true;
    switchQuestSpeed(false);
    const Cell cell = cChara->getTilePos(nPlayerId);
    // Set before the tile is played, because _playTile and the stage guidance go by this type and
    // not by the player's position.
    eNowTiletype = cMap->getTileType(cell.x, cell.y);
    const bool isCarriedOn = _playTile(cell);
    // The sub-phase is still AFTER, so the checks and the tile get another turn when the talk has
    // closed.
    if (ZT_TalvekMng::isDraw()) return false;
    if (isCarriedOn) return true;
    if (eNowTiletype == ZT_Map::GOAL) return _reachGoal();
    eSubPhasePlay = E_SUB_PHASE_PLAY::SEARCH;
    return eNowTiletype != ZT_Map::REVARSE || !ZT_Navigation::drawNavigation("Quest", "R");
}

/// True if the tile moves the player on. One that leads nowhere, or round in a circle, counts as ordinary ground.
bool Quest::_playTile(Cell cell) {
    if (eNowTiletype == ZT_Map::WARP_O) return false;  // it has played when the player came out
    if (!ZT_Map::isAutoMoveTile(eNowTiletype)) {
        cMap->playGimmickAction(cell.x, cell.y);
        return false;
    }
    // With mostRounds at 3, a tile acts at counts 0, 1 and 2. The fourth time it does nothing, the
    // player stays at rest and the circle is broken.
    if (std::ranges::count(listAutoMoved_, cell) < mostRounds) cMap->playGimmickAction(cell.x, cell.y);
    listAutoMoved_.push_back(cell);
    // Whether the tile led anywhere is judged by its effect: if the player isn't moving right
    // after it was played, it counts as ground.
    if (cChara->isMoving(nPlayerId)) return true;
    _reportBoardFault(format("the tile at {0}, {1} leads nowhere", cell.x, cell.y));
    return false;
}

bool Quest::_reachGoal() {
    // The sub-phase is left at AFTER, so the goal is reached anew once the guidance is gone.
    if (_drawStageClearNavigation()) return false;
    if (isDebug(GOAL_TO_START)) {
        cChara->setPos(nPlayerId, *cMap->getStartTilePos(0));
        cChara->setAnim_fixed(nPlayerId, ZT_Avatar::RESET);
        return true;
    }
    const Cell cell = cChara->getTilePos(nPlayerId);
    nGoalId = cMap->getTileTypeId(cell.x, cell.y);
    cChara->playAction_forTile(nPlayerId, ZT_Map::GOAL);
    eSubPhasePlay = E_SUB_PHASE_PLAY::GOAL;
    // The check for an empty list is needed because isAllgetNote is true without notes. With 3
    // notes of which 2 are taken, or with none at all, the plain clear telop is shown.
    playTelop(!cLTempNote->empty() && isAllgetNote() ? ZT_Telop::QUSET_COMPLETE : ZT_Telop::QUEST_CREAR, "");
    AudioMng::stopBGM(0);
    ZT_BattleMaster::playM_BattleSound(E_BATTLE_SE::J_QUEST_GOAL, 0);
    ZT_BattleMaster::playM_BattleSound(E_BATTLE_SE::V_STG_CLEAR, 0);
    return true;
}

void Quest::_followPlayer() {
    const vec3 p = cChara->getWorldPos(nPlayerId);
    const vec3 ahead(p.x + X_OFFSET_CAM_POS, vecCamOriginPos.y, vecCamOriginPos.z);
    // The normal view follows only sideways and keeps its height and depth. Free movement centres
    // on the player in height too.
    cCam3d->get<ZT_ShakeObject>()->setPos_origin(isDebug(CHARA_MOVE_FREE) ? p - vec3(0, 0, 7) : ahead);
    goCameraObject->setPosition({ahead.x, 0, 1});
    if (goPlayerArrow) goPlayerArrow->setPosition(p + vec3(0, 0.2f, -5));
}

bool Quest::_isWaitingForWay() const {
    return ePhase == E_PHASE::PLAY && eSubPhasePlay == E_SUB_PHASE_PLAY::WAIT && cChara->isWait(nPlayerId);
}

void Quest::_inputCharaMove() {
    using enum E_MOVE_DIR;
    if (!_isWaitingForWay()) return;
    const vec3 touch = cCamUI->screenToWorld(Input::position());
    // The touch is in the coordinates of the UI camera, so it is scaled and shifted by the height
    // of the board's camera first. With touch.y 1, a ratio of 2 and the camera at 3, the touch
    // lies at 5, above a player at 4.
    const bool isAbove = cChara->getWorldPos(nPlayerId).y < touch.y * fCamRatio + cCam3d->object().position().y;
    if (!isDebug(CHARA_MOVE_FREE)) return _chooseWay(isAbove);

    // Unequal means up, so a reversal swaps the two: a touch above the player then gives down.
    const bool isUp = isAbove != bReversal;
    const E_MOVE_DIR eDir = touch.x >= 0 ? (isUp ? R_UP : R_DOWN) : (isUp ? L_UP : L_DOWN);
    const Cell cell = cChara->getTilePos(nPlayerId);
    // Directions are sets of bits. The step is taken only if its bit is among the ways open from
    // this tile.
    if (int(cMap->searchEnemyMoveDir(cell.x, cell.y)) & int(eDir)) _walkChara(eDir);
}

/// Where there is only one way, any choice takes it.
void Quest::_chooseWay(bool bUp) {
    if (eNextDir == E_MOVE_DIR::R_FREE) eNextDir = bUp != bReversal ? E_MOVE_DIR::R_UP : E_MOVE_DIR::R_DOWN;
    _walkChara(eNextDir);
}

void Quest::_walkChara(E_MOVE_DIR eDir) {
    const Cell cell = cChara->getTilePos(nPlayerId);
    // The tile being left gets its turn while the player still stands on it, hence before the
    // move.
    cMap->playGimmickAction_before(cell.x, cell.y);
    // Enemies take one step for each walk of the player. Jumps and slides caused by tiles don't
    // come through here and leave them where they are.
    _walkEnemy_Pattern();
    _drawNaviArrow(false, E_MOVE_DIR::DEAD_END);
    _moveChara(cell.x, cell.y, eDir, 1);
    playStageSE(ZT_QuestDef::SE_S_JUMP);
    eSubPhasePlay = E_SUB_PHASE_PLAY::AFTER;
    bStopFeet = false;
}

void Quest::_walkEnemy_Pattern() {
    for (int nId : listEnemyId) {
        const Cell cell = cEnemy->getTilePos(nId);
        cEnemy->movePattern(nId, cMap->searchEnemyMoveDir(cell.x, cell.y), 1);
    }
}

/// Notes where a move ends. Nothing if there is no tile to land on.
std::optional<Cell> Quest::_headFor(int x, int y, E_MOVE_DIR eDir, int nDis) {
    const Cell target = ZT_Map::getNextTilePos(x, y, eDir, nDis);
    if (!cMap->getTile(target.x, target.y)) return {};
    // Noted as the move starts, so a save made on the way already holds the tile where it ends.
    cL_TempStatus->POINT_X = target.x;
    cL_TempStatus->POINT_Y = target.y;
    return target;
}

void Quest::_moveChara(int x, int y, E_MOVE_DIR eDir, int nDis) {
    // A reversal lasts for one walk or jump. Slides don't clear it.
    bReversal = false;
    if (auto target = _headFor(x, y, eDir, nDis)) cChara->walkChara(nPlayerId, eDir, *target);
}

void Quest::_skateChara(int x, int y, E_MOVE_DIR eDir, int nDis) {
    if (auto target = _headFor(x, y, eDir, nDis)) cChara->skateChara(nPlayerId, eDir, *target);
}

void Quest::movePlayer(E_MOVE_DIR eDir, int nDis) {
    const Cell cell = cChara->getTilePos(nPlayerId);
    _moveChara(cell.x, cell.y, eDir, nDis);
}

void Quest::skatePlayer(E_MOVE_DIR eDir, int nDis) {
    const Cell cell = cChara->getTilePos(nPlayerId);
    _skateChara(cell.x, cell.y, eDir, nDis);
}

void Quest::warpPlayer(int nTileIdx) {
    // The first exit with the same index is taken. Without one the player stays put.
    for (auto& exit : cMap->getItemTilePos(ZT_Map::WARP_O))
        if (exit->nTileIdx == nTileIdx) return cChara->warpChara(nPlayerId, exit->vecPos);
}

// Counted by name: if two gimmicks of one name overlap, the entry stays until both have been
// deleted.
void Quest::addPlayGimmick(const Text& sName) { ++dicPlayGmk[sName]; }

void Quest::deletePlayGimmick(const Text& sName) {
    int* count = dicPlayGmk.find(sName);
    if (count && --*count < 1) dicPlayGmk.remove(sName);
}

void Quest::_drawNaviArrow(bool bDraw, E_MOVE_DIR eDir) {
    if (!goPlayerArrow) return;
    goPlayerArrow->setActive(bDraw);
    if (!bDraw) return;
    // A direction that holds both bits lights both arrows.
    goPlayerArrow->child("Player_Arrow_Upper")->setActive(int(eDir) & int(E_MOVE_DIR::R_UP));
    goPlayerArrow->child("Player_Arrow_Lower")->setActive(int(eDir) & int(E_MOVE_DIR::R_DOWN));
}

bool Quest::_drawStageStartNavigation() {
    if (eNowTiletype != ZT_Map::START) return false;
    const int nTalkId = cLTempStage->START_TALK_ID;
    if (nTalkId <= 0) return _drawStageNavigation(ZT_Config::getInstance().nEventFlag == 1 ? "E" : "N");
    // A talk already in the table isn't repeated. It is recorded from the callback at its end, not
    // when it opens.
    if (cLTempTalk->find(&L_TEMP_TALK::TALK_ID, nTalkId)) return false;
    ZT_TalvekMng::drawTalvek(nTalkId, bind(this, &Quest::_onStartTalkEnd), false);
    return true;
}

void Quest::_onStartTalkEnd(bool) { recordTalk(cLTempStage->START_TALK_ID); }

bool Quest::_drawStageClearNavigation() { return eNowTiletype == ZT_Map::GOAL && _drawStageNavigation("G"); }

bool Quest::_drawStageNavigation(std::string_view sKind) {
    // Kind G in area 2, stage 5, quest 1 gives "G2-5-1".
    const Text sTrigger = format("{0}{1}-{2}-{3}", sKind, cLTempStage->AREA_ID, cLTempStage->STAGE_ID, cLTempStage->QUEST_ID);
    return ZT_Navigation::drawNavigation(ZT_Config::getInstance().nEventFlag == 1 ? "EventQuest" : "Quest", sTrigger);
}

void Quest::_reportBoardFault(const Text& sFault) { logWarning(format("board {0}: {1}", cLTempStage->QUEST_MAP_ID, sFault)); }
