/*
 * Takes the quest from the board into a battle and back. _updateBattle steps through
 * eSubPhaseBattle, at most one step a frame: the board's parts slide out, the battle's slide in,
 * Battle runs the fight, and endBattlePhase sets END, from which the board is brought back. A lost
 * battle leaves by the same way and becomes a game over only when play resumes. Continuing after a
 * payment refills the party where it stands and changes no sub-phase.
 */
#include "battle/ContinueBattleAPI.h"
#include "battle/ZT_BattleCountDown.h"
#include "core/ZT_GameMaster.h"
#include "quest/battle/Battle.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/battle/ZT_BattleItem.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_DrawStyle.h"
#include "ui/windows/ZT_IconConnect.h"

namespace {
void slideParts(const std::vector<Ref<Object>>& parts, bool bIn) {
    for (auto& go : parts) bIn ? go->get<ZT_DrawStyle>()->startActIn() : go->get<ZT_DrawStyle>()->startActOut();
}

bool isSliding(const std::vector<Ref<Object>>& parts) {
    return std::ranges::any_of(parts, [](const Ref<Object>& go) { return go->get<ZT_DrawStyle>()->isDrawAnim(); });
}
}  // namespace

void Quest::_updateBattle() {
    using enum E_SUB_PHASE_BATTLE;
    // Holds the whole sequence while a tip, a window or the icon is drawn; Quest::update still
    // updates the other parts in those frames.
    if (ZT_TipsMng::isDraw() || ZT_WindowMng::isDrawWindow() || ZT_IconConnect::isDraw()) return;
    switch (eSubPhaseBattle) {
        case START:
            _drawChange(false);
            slideParts(listDrawParts_Quest, false);
            eSubPhaseBattle = START_WAIT;
            break;
        case START_WAIT:
            cQuestUI->goBattleUI->setActive(true);
            playTelop(cBattle->nBattleType != 0 ? ZT_Telop::BATTLE_START_BOSS : ZT_Telop::BATTLE_START, "");
            playBattleSE(E_BATTLE_SE::J_BATTLE_START);
            playTelop(ZT_Telop::BATTLE_DECK_LIGHT, "");
            slideParts(listDrawParts_Battle, true);
            eSubPhaseBattle = BATTLE_DRAW_WAIT;
            break;
        case BATTLE_DRAW_WAIT:
            if (isSliding(listDrawParts_Battle)) break;
            // Forced, since with fSpeed equal to fSpeedPrev the call would return before telling
            // the parts their speed.
            switchQuestSpeed(true);
            drawstartBattle();
            eSubPhaseBattle = BATTLE;
            break;
        case BATTLE:
            cBattle->update();
            break;
        case END:
            slideParts(listDrawParts_Quest, true);
            cBattleItem->deleteDropItem_all();
            // Has to precede the _drawChange(true) of END_WAIT, which shows every id left in
            // listEnemyId: the enemy just fought must be gone from it by then.
            deleteEncounterEnemy();
            eSubPhaseBattle = END_WAIT;
            break;
        case END_WAIT:
            if (isSliding(listDrawParts_Quest)) break;
            cQuestUI->setAutoBtn(false);
            _drawChange(true);
            ePhase = E_PHASE::PLAY;
            // GAME_OVER is a sub-phase of PLAY, so the phase changes first, after a defeat as
            // well.
            if (!isAlivePlayer()) setGameOver();
            break;
        case GAMEOVER:
            break;
    }
}

void Quest::drawstartBattle() {
    cQuestDeck->changeDrawParent(ZT_QuestDeck::E_PARENT::BATTLE);
    cEnemy->drawBattleEnemy(getEncounterId());
}

void Quest::endBattlePhase() {
    // Only sets the state; the board comes back when _updateBattle next runs and finds END.
    eSubPhaseBattle = E_SUB_PHASE_BATTLE::END;
    cCircle->hideBattleCircle();
    cBattleCountDown->hide();  // it stands paused when the player gives up
    slideParts(listDrawParts_Battle, false);
}

/// After a lost battle too, but then the group is not beaten.
void Quest::deleteEncounterEnemy() {
    const int nId = getEncounterId();
    if (isAlivePlayer()) {
        L_TEMP_ENEMY& group = *(*cLTempEnemy)[cEnemy->getQuestEnemyDBIdx(nId)];
        group.IS_DEFEAT = 1;
        _unlockConditions(ZT_QuestDef::E_OBJECT_TYPE::ENEMY_GROUP, group.ENEMY_GROUP_ID);
        // Follows both the defeat mark and the unlocking, so that neither is missed by the save.
        saveLocalData();
    }
    std::erase(listEnemyId, nId);
    cEnemy->deleteEnemy(nId);
    cBattle->nEncounterEnemyId = 0;
}

// Without a connection nothing happens, not even settle. With one, settle runs whatever the
// result, and a code other than PAID or TOO_FEW_COINS leads to nothing else.
void Quest::_onContinueBattleAPI(bool bConnected) {
    if (!bConnected) return;
    const int nResult = ZT_GameMaster::getInstance().nErrorCode;
    if (nResult == ContinueBattleAPI::PAID) _continueBattle();
    if (nResult == ContinueBattleAPI::TOO_FEW_COINS) drawWindow(ZT_QuestDef::WIN_BATTLE_NOT_NOZACOIN);
    ContinueBattleAPI::settle();
}

void Quest::_continueBattle() {
    ++cL_TempStatus->CONTINUE_COUNT;
    // Refilled before the bar is updated: with HP_TOTAL at 500, a party at 0 goes on with 500.
    cL_TempStatus->HP = cL_TempStatus->HP_TOTAL;
    updateHpBar();
    cQuestDeck->continuePlayer();
    cEnemy->continueEnemy();
    cChara->continueChara(nPlayerId);
    for (int nId : listFriendId) cChara->continueFriend(nId);
    cBattle->eBattleMode = Battle::E_BATTLE_MODE::NORMAL;
    cQuestUI->setAutoBtn(false);
    playStageBgm();
    cBattle->continueGame();
    ZT_WindowMng::closeWindow(0);
}
