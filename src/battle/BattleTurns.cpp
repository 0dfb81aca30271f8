/*
 * Runs a turn as a state machine over ePhase: each update checks whether the present move is over,
 * starts the next one and sets the phase, which takes effect at the next call. An ordinary turn
 * goes from choosing cards through their attack and the enemies' answer to the judgement, and then
 * back to START. An opening move of the enemies and a character's skill join the same path at the
 * judgement, where flags tell them from a turn that counts. The derived class drives START and the
 * phases after the end.
 */
#include "battle/BattleTurns.h"

#include "battle/BattleHud.h"
#include "battle/CardBattle.h"
#include "battle/Telops.h"
#include "battle/TimingCircles.h"
#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "battle/sides/BattleDeck.h"
#include "battle/sides/CharacterSkills.h"
#include "battle/sides/EnemySide.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Sound.h"

bool BattleTurns::isTelopOver() const {
    return field->telops().isAnimComplete();
}

bool BattleTurns::isEnemyDone() const {
    return !field->enemies().isEnemyAttack() && field->effects().isAnimComplete();
}

void BattleTurns::_updateTurn() {
    using enum E_PHASE;
    switch (ePhase) {
        case FIRST_TELOP:
            _updateFirstTelop();
            break;
        case FIRST_SKILL:
            _updateFirstSkill();
            break;
        case TELOP_WAIT:
            _updateTelopWait();
            break;
        case WAIT:
            _updateWait();
            break;
        case ATTACK_TELOP:
            _updateAttackTelop();
            break;
        case ATTACK:
            _updateAttack();
            break;
        case FIRST_ATTACK:
        case ENEMY_TURN:
            if (isEnemyDone()) ePhase = TURN_END;
            break;
        case PLAYER_SKILL:
            if (!field->characters().isPlayerSkill()) ePhase = JUDGEMENT;
            break;
        case TURN_END:
            field->deck().turnEndPhase();
            field->enemies().turnEndPhase();
            ePhase = JUDGEMENT;
            break;
        case JUDGEMENT:
            _updateJudgement();
            break;
        case BACK_WAIT:
            _updateBackWait();
            break;
        // START, LOSE_TELOP, CONTINUE and END belong to the derived class.
        default:
            break;
    }
}

// --- before the cards are set ---

bool BattleTurns::_isDecided() const {
    return field->getEnemyAliveCount() == 0 || !field->isAlivePlayer();
}

void BattleTurns::_beginTurn() {
    listAtkCardId.clear();
    bFirstAttack = false;
    // BACK_WAIT finds the same result and hands over to _decide, so no turn is opened with one
    // side gone.
    if (_isDecided()) return void(ePhase = E_PHASE::BACK_WAIT);
    if (!std::exchange(bBattleStart, true)) field->playBattleSE(E_BATTLE_SE::V_BATTLE_START);
    // After an opening move the phases come back to START and so to this question; only when the
    // enemies have neither move left do the cards get their turn.
    if (!field->enemies().isFirstSkill() && !field->enemies().isFirstAttack()) return _openTurn();
    ePhase = E_PHASE::FIRST_TELOP;
    bFirstAttack = true;
    if (!std::exchange(bFirstTelop, true)) field->playCutin(GX_Sprite::getSprite("Cutin_FirstAttack", ""), "");
}

void BattleTurns::_updateFirstTelop() {
    if (!isTelopOver()) return;
    const bool isSkill = field->enemies().isFirstSkill();
    ePhase = isSkill ? E_PHASE::FIRST_SKILL : E_PHASE::FIRST_ATTACK;
    // The list was emptied in _beginTurn, so the enemies are told of 0 set cards.
    field->enemies().setAttackEnemy(int(listAtkCardId.size()),
                           isSkill ? EnemySide::E_ATTACK_MODE::FIRST_SKILL : EnemySide::E_ATTACK_MODE::FIRST_ATTACK);
}

void BattleTurns::_updateFirstSkill() {
    if (!isEnemyDone()) return;
    if (field->enemies().isFirstAttack())
        field->enemies().setAttackEnemy(int(listAtkCardId.size()), EnemySide::E_ATTACK_MODE::FIRST_ATTACK);
    // Entered even if no first attack was started; _updateTurn then finds the enemies done and
    // goes on to TURN_END.
    ePhase = E_PHASE::FIRST_ATTACK;
}

// --- setting the cards ---

void BattleTurns::_updateTelopWait() {
    // A negative slot means that no card can be set. The choice is skipped and the attack runs
    // with an empty list, so that the enemies still get their move.
    if (field->deck().desendingOrderCard_setCard() < 0) return void(ePhase = E_PHASE::ATTACK_TELOP);
    field->circles().drawBattleCircle();
    field->playCaption(CardBattle::Caption::SET_CARD, "");
    ePhase = E_PHASE::WAIT;
    _offerMagicalSkill();
}

void BattleTurns::_offerMagicalSkill() {
    if (_hasMagicalSkill()) field->hud().setSkillBtn(true);
}

void BattleTurns::_updateWait() {
    // A window may have paused them.
    if (field->countDown().isPlay()) field->countDown().play();
    field->deck().resumptionCardMove();
    _updateChoice(field->deck().desendingOrderCard_setCard());
}

void BattleTurns::_endChoice() {
    field->switchQuestSpeed(false);
    // Only a full set earns the quick time. skipCardSet goes past this, as it works only while a
    // circle is still free.
    if (listAtkCardId.size() == SET_CARD_MAX) field->circles().setQuickTime(field->countDown().getAnimTime());
    _useChoice();
}

void BattleTurns::_useChoice() {
    if (isSetAttackCard()) field->playCaption(CardBattle::Caption::ATTACK, "");
    field->hud().setSkillBtn(false);
    field->deck().getCircleBonusPoint(listAtkCardId);
    field->circles().stopBattleCircle();
    ePhase = E_PHASE::ATTACK_TELOP;
}

void BattleTurns::setCardIdx(int nSlot) {
    // The number of cards set so far is also the circle of the new one, so it is read before the
    // slot is added: slots 4 and then 2 give the list {4, 2} in circles 0 and 1. The first card
    // starts the countdown, later ones change its animation.
    const int nCircle = int(listAtkCardId.size());
    if (nCircle >= SET_CARD_MAX) return;
    if (nCircle == 0)
        field->countDown().draw();
    else
        field->countDown().setAnim(nCircle == 1 ? ZT_BattleCountDown::SELECT_SECOND_CARD
                                                       : ZT_BattleCountDown::SELECT_LAST_CARD);
    listAtkCardId.push_back(nSlot);
    field->deck().setAttackCard(nSlot, nCircle);
    field->circles().stopRot(nCircle);
}

void BattleTurns::skipCardSet(bool bTimeOver) {
    if (!isCardSetPhase() || !isSetAttackCard()) return;
    // When the time has run out, the countdown keeps the animation it has.
    if (!bTimeOver)
        field->countDown().setAnim(listAtkCardId.size() == 1 ? ZT_BattleCountDown::SKIP_SECOUND_CARD
                                                                    : ZT_BattleCountDown::SELECT_LAST_CARD);
    _useChoice();
}

void BattleTurns::pauseCardSet() {
    field->countDown().pause();
    field->deck().pauseCardMove();
}

bool BattleTurns::usePlayerSkill() {
    // Refuses a second use while the first is running. The cards already set stay in
    // listAtkCardId, because the same choice goes on after the skill unless the battle is decided.
    if (ePhase == E_PHASE::PLAYER_SKILL) return false;
    ePhase = E_PHASE::PLAYER_SKILL;
    bUseMagicalSkill = true;
    field->hud().setSkillBtn(false);
    return true;
}

// --- the attacks, and after them ---

void BattleTurns::_updateAttackTelop() {
    // Both the caption and the cards' way to their circles must be over before the attack starts.
    if (!isTelopOver() || !field->deck().isCardMoveEnd()) return;
    field->switchQuestSpeed(false);
    field->deck().attackCard(listAtkCardId);
    field->countDown().hide();
    field->circles().hideBattleCircle();
    ePhase = E_PHASE::ATTACK;
}

void BattleTurns::_updateAttack() {
    if (field->deck().isCardAttack() || !field->effects().isAnimComplete()) return;
    field->switchQuestSpeed(false);
    field->enemies().setAttackEnemy(int(listAtkCardId.size()), EnemySide::E_ATTACK_MODE::NORMAL);
    ePhase = E_PHASE::ENEMY_TURN;
}

/// The enemies' opening move is no turn, and a character's skill only if it has won the battle.
void BattleTurns::_updateJudgement() {
    if (field->deck().isCardShake() || field->enemies().isCardShake() || field->deck().isCardAttack() || !field->effects().isAnimComplete()) return;
    // The condition groups as (skill used) ? (no enemy left) : (no opening move). An ordinary turn
    // counts, an opening move does not, and a skill that leaves one enemy standing does not
    // either.
    if (bUseMagicalSkill || bUsedFriendSkill ? field->getEnemyAliveCount() == 0 : !bFirstAttack) _countTurn();
    // Saved after counting, so that the stored state already has the next turn, and also when
    // nothing was counted.
    _save();
    field->switchQuestSpeed(false);
    ePhase = E_PHASE::BACK_WAIT;
}

void BattleTurns::_countTurn() {
    field->countDown().hide();
    field->circles().hideBattleCircle();  // they still spin when a character's skill has won
    field->deck().addSkillPoint(listAtkCardId);
    field->deck().comebackAttackCard();
    field->enemies().goNextTurn();
    // Cleared so that _updateBackWait waits for the returning cards after a skill that has won, as
    // after an ordinary turn.
    bUseMagicalSkill = false;
    _onTurnCounted();
}

void BattleTurns::_updateBackWait() {
    // If the flag is still set, the skill was used in the middle of a choice and no cards are
    // coming back, so there is nothing to wait for.
    if (!bUseMagicalSkill && !field->deck().isCardMoveEnd()) return;
    if (_isDecided()) return _decide();
    // Reads and clears the flag in one step: without a skill a new turn starts, after one the
    // interrupted choice is resumed in WAIT.
    if (!std::exchange(bUseMagicalSkill, false)) return void(ePhase = E_PHASE::START);
    _offerMagicalSkill();
    ePhase = E_PHASE::WAIT;
}

// --- the end ---

void BattleTurns::_drawVictory() {
    // Leaves ePhase as it is. A caller in BACK_WAIT has to move it on, or _decide is asked again
    // in the next frame and the voices start anew.
    field->playCaption(CardBattle::Caption::WIN, "");
    field->playBattleSE(E_BATTLE_SE::J_BATTLE_WIN);
    field->playBattleSE(E_BATTLE_SE::V_BATTLE_WIN);
}

void BattleTurns::_drawDefeat() {
    field->playCaption(CardBattle::Caption::LOSE, "");
    ZT_Sound::stopBGM(0);
    field->playBattleSE(E_BATTLE_SE::J_BATTLE_LOSE);
}
