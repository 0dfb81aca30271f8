/*
 * Drives a quest battle frame by frame as a state machine over ePhase. The start waits for cards,
 * telops and guidance; then the inherited turn logic runs, with the overrides here opening turns,
 * setting cards, saving and deciding. A decision leads to END, which waits for the field to clear,
 * or through the defeat telop to CONTINUE, where the player goes on or retires. setup picks the
 * enemy group, so it has to come before the updates of a battle.
 */
#include "quest/battle/Battle.h"

#include "battle/ZT_BattleEffect.h"
#include "quest/battle/ZT_BattleItem.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "ui/guidance/ZT_Navigation.h"

namespace {
constexpr char GUIDANCE_SCENE[] = "BattleStage";

bool guide(std::string_view sTrigger) {
    return ZT_Navigation::drawNavigation(GUIDANCE_SCENE, sTrigger);
}
}  // namespace

Battle::Battle(Quest& quest) : BattleTurns(quest), cQuest(&quest) {}

void Battle::init() {
    ePhase = E_PHASE::START;
    nCounterCount = 0;
    listAtkCardId.clear();
    eBattleMode = E_BATTLE_MODE::NORMAL;
    fRatioTime = ZT_QuestDef::BATTLE_RATIO_TIME_NORMAL;
    bFirstAttack = bUsedFriendSkill = bUseMagicalSkill = bUseCardSkill = false;
}

// Unlike init, this leaves the attack list and the skill flags as they are and takes the mode from
// the quest's auto setting.
void Battle::setup(int nEnemyId) {
    ePhase = E_PHASE::START;
    nEncounterEnemyId = nEnemyId;
    nCounterCount = 0;
    bBattleStart = bFirstTelop = false;
    fRatioTime = ZT_QuestDef::BATTLE_RATIO_TIME_NORMAL;
    eBattleMode = cQuest->bAuto ? E_BATTLE_MODE::AUTO : E_BATTLE_MODE::NORMAL;
    cQuest->cEnemy->chooseGroup(nEnemyId);
}

void Battle::update() {
    if (!_updatePhase()) return;
    cQuest->cBattleItem->update();
    cQuest->cChara->updateSkill();
    cQuest->effects().update();
    cQuest->deck().updateBattle();
    cQuest->enemies().updateBattle();
}

bool Battle::_updatePhase() {
    if (ePhase == E_PHASE::START) return _updateStart();
    if (ePhase == E_PHASE::LOSE_TELOP)
        _updateLoseTelop();
    else if (ePhase != E_PHASE::END)
        _updateTurn();  // in CONTINUE the windows decide
    else if (cQuest->cEnemy->isAnnihilation() && cQuest->deck().isCardMoveEnd() && isTelopOver())
        cQuest->endBattlePhase();
    return true;
}

// --- before the cards are set ---

bool Battle::_updateStart() {
    // True lets the deck go on updating while its cards are still moving.
    if (!cQuest->deck().isCardMoveEnd()) return true;
    if (!isTelopOver() || _drawGuidance()) return false;
    // The guidance on the magical skill waits for turn 2, so in the first turn the button is
    // offered just to players who have already seen it.
    if (cQuest->cL_TempStatus->TURN <= 1)
        cQuest->cQuestUI->setSkillBtn(ZT_Navigation::isNavigation_seen(GUIDANCE_SCENE, "MagicalSkill") &&
                                      _hasMagicalSkill());
    _beginTurn();
    return true;
}

// Shows at most one piece of guidance per call; the caller then stays in START and asks again in a
// later frame, so the order here is the order on screen.
bool Battle::_drawGuidance() {
    if (guide("BattleStart") || guide("2")) return true;
    if (bUseCardSkill && guide("Skill")) {
        bUseCardSkill = false;
        return true;
    }
    if (_hasMagicalSkill() && cQuest->cL_TempStatus->TURN >= 2 && guide("MagicalSkill"))
        return true;
    // The exchange clears the flag whether or not the guidance appears, while bUseCardSkill above
    // stays set until its guidance has been shown.
    return std::exchange(bUsedFriendSkill, false) && guide("FriendSkill");
}

// A friend's skill takes the place of the usual opening. listFriendId must not be empty when
// isUseFriendSkill says yes, as its front is read unchecked.
void Battle::_openTurn() {
    if (!cQuest->isUseFriendSkill()) return BattleTurns::_openTurn();
    ePhase = E_PHASE::PLAYER_SKILL;
    bUsedFriendSkill = true;
    cQuest->cChara->useFriendSkill(cQuest->listFriendId.front());
}

// --- setting the cards ---

bool Battle::_hasMagicalSkill() const {
    return cQuest->cChara->isUseSkill_player(cQuest->nPlayerId);
}

void Battle::_updateChoice(int nNextSlot) {
    if (nNextSlot >= 0 && eBattleMode == E_BATTLE_MODE::AUTO) setCardIdx(nNextSlot);
    // A negative slot means none is left to fill. The phase is asked again because setCardIdx
    // above may have just ended the setting of cards.
    if ((nNextSlot < 0 || !isCardSetPhase()) && cQuest->deck().isCardMoveEnd()) _endChoice();
}

void Battle::autoCardSet() {
    // The comparison relies on the order of the enumerators: a switch requested in a phase after
    // JUDGEMENT is ignored.
    if (ePhase <= E_PHASE::JUDGEMENT)
        eBattleMode = eBattleMode == E_BATTLE_MODE::AUTO ? E_BATTLE_MODE::NORMAL : E_BATTLE_MODE::AUTO;
}

// --- after the attacks ---

void Battle::_onTurnCounted() {
    ++cQuest->cL_TempStatus->TURN;
}

void Battle::_save() {
    cQuest->saveLocalData_battle();
}

void Battle::_decide() {
    // Defeat is tested first, so a turn in which both sides fall counts as lost.
    if (!cQuest->isAlivePlayer()) return setBattleResult(E_BATTLE_RESULT::LOSE);
    if (cQuest->cEnemy->isEnemyOblirate()) setBattleResult(E_BATTLE_RESULT::WIN);
}

// --- the end ---

void Battle::setBattleResult(E_BATTLE_RESULT eResult) {
    const bool isWon = eResult == E_BATTLE_RESULT::WIN;
    isWon ? _drawVictory() : _drawDefeat();
    ePhase = isWon ? E_PHASE::END : E_PHASE::LOSE_TELOP;
}

void Battle::_updateLoseTelop() {
    if (!isTelopOver()) return;
    cQuest->cQuestUI->goBattleUI->child("Enemy")->setActive(false);
    ePhase = E_PHASE::CONTINUE;
    // Where continuing is allowed, the window leads on to continueGame or retireGame; otherwise
    // the battle ends right here.
    if (cQuest->cLTempStage->DENY_CONTINUE == ZT_QuestDef::NOT_DENY_CONTINUE)
        return cQuest->drawWindow(ZT_QuestDef::WIN_BATTLE_CONTINUE);
    cQuest->endBattlePhase();
    cQuest->playBattleSE(E_BATTLE_SE::V_BATTLE_LOSE);
}

void Battle::retireGame() {
    ePhase = E_PHASE::END;
    // Called directly because END by itself waits for the enemies' annihilation, which a retiring
    // player has not reached.
    cQuest->endBattlePhase();
}

void Battle::continueGame() {
    ePhase = E_PHASE::BACK_WAIT;
    cQuest->cQuestUI->goBattleUI->child("Enemy")->setActive(true);
    cQuest->saveLocalData_battle();
}
