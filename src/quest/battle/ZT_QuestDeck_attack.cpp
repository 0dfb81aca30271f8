/*
 * Plays the party's attack as a chain driven by card states. attackCard takes the chosen slots,
 * _attackCard starts one step of the acting card, and updateBattle waits until that step is over
 * before starting the next. A card with a ready skill shows its cut-in, attacks normally, then
 * casts its skill row by row. If enough cards have cast, a second round follows as a combo, in
 * which each casts again without a normal attack. nActCount holds the chain back while effects of
 * a step are pending.
 */
#include "core/GX_Sprite.h"
#include "core/ZT_Sound.h"
#include "engine/object/Time.h"
#include "quest/battle/Battle.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/Quest.h"

namespace {
void useNextRow(DeckCard& card) {
    card.leap();
    card._useSkill(card.skill.pick(), card.skill.isRepeat());
}
}  // namespace

void ZT_QuestDeck::attackCard(const Slots& listSlot) {
    // An empty choice leaves bCardAttack false, which also sends a card still in ATTACK, SKILL or
    // COMBO back to WAIT.
    bCardAttack = !listSlot.empty();
    if (!bCardAttack) return;
    bSkillCombo = false;
    nAttackCard = nSkillCount = 0;
    listAtkCardId = listSlot;
    _attackCard();
}

bool ZT_QuestDeck::isDecided() const {
    return cQuest->getEnemyAliveCount() == 0 || !cQuest->isAlivePlayer();
}

/// The acting card does the next thing: its cut-in, its normal attack, then its skill row by row.
void ZT_QuestDeck::_attackCard() {
    DeckCard& card = *actingCard();
    card.fMoveStartTime = Time::now();
    nActCount = 0;
    // Tested first, so that a combo card never reaches the cut-in or normal attack below.
    if (bSkillCombo) return _attackInCombo(card);
    if (card.eCardState == E_CARD_STATE::SKILL) return useNextRow(card);
    if (card.eCardState != E_CARD_STATE::ATTACK && card.bUseSkill) return _playCutin(card);
    card.eCardState = E_CARD_STATE::ATTACK;
    card.leap();
    for (int nEnemy : cQuest->getTargetEnemy(E_TARGET_TYPE::ENEMY, E_TARGET_RANGE::ONE, E_TARGET_SEARCH_TYPE::WEIGHT))
        card.attackNormal(nEnemy);
}

void ZT_QuestDeck::_playCutin(DeckCard& card) {
    cQuest->playCutin(card.spCutin, card.skill.lastOpening().SKILL_NAME);
    card.eCardState = E_CARD_STATE::SKILL_CUTIN;
    ZT_Sound::loadPlaySE(card.cL_Card->SKILL_SE);
}

void ZT_QuestDeck::_attackInCombo(DeckCard& card) {
    // Only the first card opens the combo with a cut-in. When the telop ends, this runs again with
    // the state at COMBO_WAIT, so the test fails and the casting begins.
    if (nAttackCard == 0 && card.eCardState == E_CARD_STATE::WAIT) {
        cQuest->playCutin(GX_Sprite::getSprite("Cutin_SkillCombo", ""), "");
        cQuest->playBattleSE(E_BATTLE_SE::S_SKILL_COMBO);
        card.eCardState = E_CARD_STATE::COMBO_WAIT;
        return;
    }
    card.eCardState = E_CARD_STATE::COMBO;
    useNextRow(card);
}

void ZT_QuestDeck::_cardSkillCombo() {
    for (int nSlot : listAtkCardId) {
        DeckCard& card = *cardInfo[nSlot];
        card.eCardState = E_CARD_STATE::WAIT;
        card.bUseSkill = true;
        card.skill.restart();
    }
    bSkillCombo = true;
    nAttackCard = 0;
}

void ZT_QuestDeck::_nextCard() {
    if (++nAttackCard < int(listAtkCardId.size())) return _attackCard();
    // A card adds at most one to nSkillCount, so a sequence shorter than MAX_ATTACK_CARD can't
    // earn a combo. bSkillCombo stops a combo from leading to another.
    if (bSkillCombo || nSkillCount < ZT_QuestDef::MAX_ATTACK_CARD) return _endSequence();
    _cardSkillCombo();
    _attackCard();
}

void ZT_QuestDeck::updateBattle() {
    for (auto& card : cardInfo) _updateCard(*card);
}

void ZT_QuestDeck::_updateCard(DeckCard& card) {
    using enum DeckCard::E_CARD_STATE;
    switch (card.eCardState) {
        case NONE:
        case WAIT:
            return;
        case MOVE:
            return card.updateFlight(ZT_QuestDef::TIME_MOVE_CARD / fSpeed_);
        case ATTACK:
            return _updateAttack(card);
        case SKILL:
        case COMBO:
            return _updateSkill(card);
        case SKILL_CUTIN:
        case COMBO_WAIT:
            if (!cQuest->cTelop->isAnimComplete()) return;
            // Moves past the cut-in; left as it was, _attackCard would play it again. COMBO_WAIT
            // needs no such change.
            if (card.eCardState == SKILL_CUTIN) card.eCardState = ATTACK;
            return _attackCard();
        case COUNTER_WAIT:
            if (card.isShake()) return;
            card.eCardState = COUNTER;
            card.leap();
            return card.attackCounter();
        case COUNTER:
            if (nActCount > 0) return;
            card.eCardState = WAIT;
            return cQuest->cBattle->endCounter();
    }
}

void ZT_QuestDeck::_updateAttack(DeckCard& card) {
    if (!bCardAttack) return void(card.eCardState = E_CARD_STATE::WAIT);
    const float fWait = card.bUseSkill ? ZT_QuestDef::TIME_ATTACK_WAIT_SKILL : ZT_QuestDef::TIME_ATTACK_WAIT;
    // Both the time and the pending work must be done, counters included. At speed 2 the wait is
    // half as long.
    if (Time::now() - card.fMoveStartTime < fWait / fSpeed_ || nActCount > 0 || cQuest->cBattle->nCounterCount > 0) return;
    card.eCardState = E_CARD_STATE::WAIT;
    card.eAtkState = E_ATK_STATE::AFTER;
    // If the normal attack decides the battle, the sequence ends before the skill is cast, and its
    // points are not spent.
    if (isDecided()) return _endSequence();
    if (!card.bUseSkill) return _nextCard();
    // Set before _attackCard, which then goes straight to the skill's row instead of a new cut-in.
    card.eCardState = E_CARD_STATE::SKILL;
    card.cL_Card->SKILL_POINT = 0;
    card.skill.restart();
    _attackCard();
}

void ZT_QuestDeck::_updateSkill(DeckCard& card) {
    using namespace ZT_QuestDef;
    if (!bCardAttack) return void(card.eCardState = E_CARD_STATE::WAIT);
    // A repeated row has its own pause, in a combo as well.
    const float fWait = card.skill.isRepeating() ? TIME_REPEAT_WAIT : bSkillCombo ? TIME_COMBO_WAIT : TIME_SKILL_WAIT;
    if (Time::now() - card.fMoveStartTime < fWait / fSpeed_ || nActCount > 0) return;
    card.skill.advance(cQuest->getEnemyAliveCount() > 0);
    if (!card.skill.isOver()) return _attackCard();
    card.eCardState = E_CARD_STATE::WAIT;
    card._updateSkillPoint();
    // Casts within the combo don't count, as only the first round earns one.
    if (!bSkillCombo) ++nSkillCount;
    if (!isDecided()) return _nextCard();
    // Those who don't get their turn in the combo have no full gauge to show for it.
    if (bSkillCombo)
        for (int nSlot : listAtkCardId) cardInfo[nSlot]->_updateSkillPoint();
    _endSequence();
}
