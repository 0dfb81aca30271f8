/*
 * Runs the party's attacks as a state machine: attackCard starts the first slot, and updateBattle
 * then moves each card on according to its eCardState. _attackCard begins a step; _updateAttack
 * and _updateSkill wait until that step is over, then call _attackCard for the same card again,
 * hand over to _nextCard or end the sequence. The steps share nAttackCard, nSkillCount and
 * bSkillCombo, which tell whose step it is and whether a combo round follows or is running.
 * bCardAttack stays true until _endSequence.
 */
#include "battle/BattleTurns.h"
#include "battle/CardBattle.h"
#include "battle/Telops.h"
#include "battle/sides/BattleDeck.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Sound.h"
#include "engine/object/Time.h"

void BattleDeck::attackCard(const Slots& listSlot) {
    bCardAttack = !listSlot.empty();
    if (!bCardAttack) return;
    bSkillCombo = false;
    nAttackCard = nSkillCount = 0;
    listAtkCardId = listSlot;
    _attackCard(*actingCard());
}

bool BattleDeck::isDecided() const {
    return field->getEnemyAliveCount() == 0 || !field->isAlivePlayer();
}

/// The acting card does the next thing: its cut-in, its normal attack, then its skill row by row.
void BattleDeck::_attackCard(BattleCard& card) {
    // The clock restarts with every step, so after a cut-in the second call makes the wait count
    // from the attack itself.
    card.fMoveStartTime = Time::now();
    card.nActCount = 0;
    if (bSkillCombo) return _attackInCombo(card);
    if (card.eCardState == E_CARD_STATE::SKILL) return _useNextRow(card);
    // A charged card comes through here twice: first for its cut-in, then with ATTACK set by
    // _updateCard, which skips this line and lets the normal attack start.
    if (card.eCardState != E_CARD_STATE::ATTACK && card.bUseSkill) return _playCutin(card);
    card.eCardState = E_CARD_STATE::ATTACK;
    card.leap();
    for (int nEnemy : field->getTargetEnemy(E_TARGET_TYPE::ENEMY, E_TARGET_RANGE::ONE, E_TARGET_SEARCH_TYPE::WEIGHT))
        card.attackNormal(nEnemy);
}

void BattleDeck::_useNextRow(BattleCard& card) {
    card.leap();
    card._useSkill(_nextRow(card), card.skill.isRepeat());
}

void BattleDeck::_playCutin(BattleCard& card) {
    field->playCutin(card.spCutin, card.skill.lastOpening().SKILL_NAME);
    card.eCardState = E_CARD_STATE::SKILL_CUTIN;
    ZT_Sound::loadPlaySE(card.cL_Card->SKILL_SE);
}

void BattleDeck::_attackInCombo(BattleCard& card) {
    // The combo's own cut-in is shown once, before the first card. COMBO_WAIT then takes the place
    // of WAIT, so the next call falls through to the skill.
    if (nAttackCard == 0 && card.eCardState == E_CARD_STATE::WAIT) {
        field->playCutin(GX_Sprite::getSprite("Cutin_SkillCombo", ""), "");
        field->playBattleSE(E_BATTLE_SE::S_SKILL_COMBO);
        card.eCardState = E_CARD_STATE::COMBO_WAIT;
        return;
    }
    card.eCardState = E_CARD_STATE::COMBO;
    _useNextRow(card);
}

void BattleDeck::_cardSkillCombo() {
    for (int nSlot : listAtkCardId) listCard[nSlot]->skillCombo();
    bSkillCombo = true;
    nAttackCard = 0;
}

void BattleDeck::_nextCard() {
    if (++nAttackCard < int(listAtkCardId.size())) return _attackCard(*actingCard());
    // A combo needs MAX_ATTACK_CARD skills used in the round, so one card without a charged skill
    // rules it out. bSkillCombo is still set after the combo round, which keeps a second one from
    // following.
    if (bSkillCombo || !_allowsCombo() || nSkillCount < ZT_QuestDef::MAX_ATTACK_CARD) return _endSequence();
    _cardSkillCombo();
    _attackCard(*actingCard());
}

void BattleDeck::updateBattle() {
    for (auto& card : listCard) _updateCard(*card);
}

void BattleDeck::_updateCard(BattleCard& card) {
    using enum BattleCard::E_CARD_STATE;
    switch (card.eCardState) {
        case NONE:
        case WAIT:
            return;
        case MOVE:
            if (fPauseTime == 0) card.updateFlight(fSpd_CardMove);
            return;
        case ATTACK:
            return _updateAttack(card);
        case SKILL:
        case COMBO:
            return _updateSkill(card);
        case SKILL_CUTIN:
        case COMBO_WAIT:
            if (!field->telops().isAnimComplete()) return;
            if (card.eCardState == SKILL_CUTIN) card.eCardState = ATTACK;
            return _attackCard(card);
        case COUNTER_WAIT:
            if (card.isShake()) return;
            card.eCardState = COUNTER;
            card.leap();
            return card.attackCounter();
        case COUNTER:
            if (card.nActCount > 0) return;
            card.eCardState = WAIT;
            return field->turns().endCounter();
    }
}

void BattleDeck::_updateAttack(BattleCard& card) {
    if (!bCardAttack) return void(card.eCardState = E_CARD_STATE::WAIT);
    const float fWait = card.bUseSkill ? fSpd_AtkSkill : fSpd_Atk;
    // Time alone is not enough: the card's own actions and the counters must be over too, or the
    // next step would start in the middle of them.
    if (Time::now() - card.fMoveStartTime < fWait || card.nActCount > 0 || field->turns().nCounterCount > 0) return;
    card.eCardState = E_CARD_STATE::WAIT;
    card.eAtkState = E_ATK_STATE::AFTER;
    if (isDecided()) return _endSequence();
    if (!card.bUseSkill) {
        _onAttacked(card);
        return _nextCard();
    }
    // This must come before _attackCard: in WAIT, with bUseSkill still set, the card would get its
    // cut-in again.
    card.eCardState = E_CARD_STATE::SKILL;
    card.cL_Card->SKILL_POINT = 0;
    card.skill.restart();
    _attackCard(card);
}

void BattleDeck::_updateSkill(BattleCard& card) {
    if (!bCardAttack) return void(card.eCardState = E_CARD_STATE::WAIT);
    const float fWait = card.skill.isRepeating() ? (bSkillCombo ? fSpd_ComboRepeat : fSpd_SkillRepeat)
                                                 : (bSkillCombo ? fSpd_ComboNormal : fSpd_SkillNormal);
    if (Time::now() - card.fMoveStartTime < fWait || card.nActCount > 0) return;
    card.skill.advance(field->getEnemyAliveCount() > 0);
    if (!card.skill.isOver()) return _attackCard(card);
    card.eCardState = E_CARD_STATE::WAIT;
    card._updateSkillPoint();
    // Skills of the combo round are not counted; nSkillCount only decides whether that round takes
    // place.
    if (!bSkillCombo) ++nSkillCount;
    if (!isDecided() || (bSkillCombo && _finishesCombo())) return _nextCard();
    // Those who don't get their turn in the combo have no full gauge to show for it.
    if (bSkillCombo)
        for (int nSlot : listAtkCardId) listCard[nSlot]->_updateSkillPoint();
    _endSequence();
}
