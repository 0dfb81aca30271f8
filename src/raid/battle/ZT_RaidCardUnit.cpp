/*
 * Joins the shared card logic to the raid's deck. The moves of a turn are handed to the deck,
 * which gets the card itself as argument, while hits are packed into one description and resolved
 * by the shared code. Changes of points and waiting are made on the card directly. Both base
 * classes are built on the same row of the deck table.
 */
#include "raid/battle/ZT_RaidCardUnit.h"

#include "cards/ZT_Card.h"
#include "engine/base/Format.h"
#include "raid/battle/ZT_RaidPlayerDeck.h"

namespace {
constexpr SkillPolicy RAID_CARD_POLICY{.healsEnemies = true,
                                       .coolTimeWard = SkillPolicy::Ward::casterOfCards,
                                       .counterReadsTarget = true,
                                       .waitsAlone = true,
                                       .noticeSize = 32};
}  // namespace

ZT_RaidCardUnit::ZT_RaidCardUnit(ZT_RaidPlayerDeck& deck, int nSlot, const Ref<L_TEMP_DECK>& cRow)
    : BattleCard(deck, RAID_CARD_POLICY, nSlot, cRow), ZT_RaidUnit(*this, cRow), cDeck(deck) {}

void ZT_RaidCardUnit::setup(const Ref<ListOf<L_TEMP_CAST_STATUS>>& listSaved) {
    // A slot without a row stays empty: it gets no object, so nothing below may run for it.
    if (!cL_Card) return;
    BattleCard::setup(listSaved);
    // The object must have been made by the shared setup before it can be named; slot 2 becomes
    // "BattleCard2".
    goBattleCard->setName(CARD_NAME + toText(nIdx));
    // A picture id of 0 means that there is none to put on.
    if (pictureId() != 0) body()->child("Card")->add<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, pictureId());
}

void ZT_RaidCardUnit::debugStatus(ZT_QuestDef::E_DEBUG eDebug) {
    using enum ZT_QuestDef::E_DEBUG;
    if (eDebug == S_POINT_ZERO) nSkillPoint = 0;
    if (eDebug == S_POINT_MAX) nSkillPoint = nSkillTrigger;
    // Both waits have to go. nCoolTimeEx refers to the row's own field, so clearing it changes the
    // scene's table too.
    if (eDebug == C_TIME_ZERO) nCoolTimeBuf = nCoolTimeEx = 0;
}

void ZT_RaidCardUnit::attackCard() {
    cDeck._attackCard(*this);
}

void ZT_RaidCardUnit::updateBattle() {
    cDeck._updateCard(*this);
}

void ZT_RaidCardUnit::comebackAttackCard() {
    cDeck._comeBack(*this);
}

void ZT_RaidCardUnit::_counterCard(int nEnemy, const L_TEMP_CAST_STATUS& status) {
    // The state is set before the blow, so that whatever the attack sets off finds the card
    // countering.
    eCardState = E_CARD_STATE::COUNTER;
    attackCounter(nEnemy, status);
}

int ZT_RaidCardUnit::attackHit_normal(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nValue, int nDamageAttr,
                                      int nIgnoreDefence, bool bEnableCounter, bool bAtkBonus, bool bBuffBonus) {
    // nIgnoreDefence counts only as yes or no here: 1 and 50 do the same, and 0 leaves the defence
    // in force.
    return _attackHit_normal({eAtkType, eTarget, nTarget, nDamageAttr, nIgnoreDefence != 0, bEnableCounter, bAtkBonus, bBuffBonus},
                             nValue);
}

int ZT_RaidCardUnit::attackHit_fixing(E_ATK_TYPE eAtkType, E_CHARA_TYPE eTarget, int nTarget, int nDamage, int nDamageAttr,
                                      int nIgnoreDefence, bool bEnableCounter) {
    // The two bonus flags are not given, so they keep the defaults of the description.
    return _attackHit_fixing({eAtkType, eTarget, nTarget, nDamageAttr, nIgnoreDefence != 0, bEnableCounter}, nDamage);
}

/// A counter may build on a hit that was guarded.
void ZT_RaidCardUnit::damage(int nEnemy, int nDamage, bool bCounter) {
    // Each hit overwrites the last: after 120 and then 80 the value is 80, not 200. It is stored
    // before the counter is armed, and also when none is.
    nDamageValue = nDamage;
    if (bCounter) cDeck._armCounter(*this, nEnemy);
}
