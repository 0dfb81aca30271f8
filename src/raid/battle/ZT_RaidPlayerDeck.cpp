/*
 * Runs the player's cards in a raid on top of BattleDeck. setup() builds one ZT_RaidCardUnit per
 * slot from the rows of RaidMain, and update() then drives each of them. During an attack
 * nextAttack() lets the acting card strike until none is left, and the overrides at the end supply
 * the raid's rules for combos, skill points and poison.
 */
#include "raid/battle/ZT_RaidPlayerDeck.h"

#include "engine/base/Format.h"
#include "raid/battle/RaidBattle.h"

namespace {
constexpr int DEBUG_SKILL_POINTS = 200;
}  // namespace

ZT_RaidPlayerDeck::ZT_RaidPlayerDeck(RaidBattle& battle) : BattleDeck(battle), cBattle(battle) {
    nAttackCard = 0;
}

void ZT_RaidPlayerDeck::setup() {
    _createDeckArea();
    // The index is the size of the list before the push, so a card's nIdx equals its place in
    // listCard. unit(nIdx) relies on that.
    for (auto& row : _rowsBySlot(cBattle.cRaid->listDeck)) listCard.push_back(make<ZT_RaidCardUnit>(*this, int(listCard.size()), row));
    _setupCards(cBattle.cRaid->listCastStatus);
}

void ZT_RaidPlayerDeck::update() {
    for (auto& card : listCard) unit(card->nIdx).updateBattle();
}

void ZT_RaidPlayerDeck::debugStatus(ZT_QuestDef::E_DEBUG eDebug) {
    for (auto& card : cards()) {
        unit(card->nIdx).debugStatus(eDebug);
        _updateSkillPoint(card->nIdx);
        _updateCoolTime(card->nIdx);
    }
}

// No acting card means that the sequence is over, so it is closed here instead.
void ZT_RaidPlayerDeck::nextAttack() {
    const Ref<BattleCard> card = actingCard();
    card ? unit(card->nIdx).attackCard() : _endSequence();
}

// nCard counts from 1 and slots from 0: card 1 is slot 0.
float ZT_RaidPlayerDeck::_addCastStatus(int nCard, const Ref<L_TEMP_CAST_STATUS>& row, bool isSet) {
    return row->CAST_CHARACTER == E_CHARA_TYPE::ENEMY ? 0 : addCastStatus(nCard - 1, row, isSet);
}

// --- where it differs from a quest's ---

bool ZT_RaidPlayerDeck::_allowsCombo() const {
    return cBattle.cRaid->IS_SKILL_COMBO;
}

// In a combo the row is picked by the skill; otherwise its current one is used.
const Ref<L_TEMP_SKILL>& ZT_RaidPlayerDeck::_nextRow(BattleCard& card) const {
    return bSkillCombo ? card.skill.pick() : card.skill.current();
}

int ZT_RaidPlayerDeck::_skillPointsOf(int nCircle) const {
    // With the debug mode on, a circle worth 10 points gives 210.
    return BattleDeck::_skillPointsOf(nCircle) + (cBattle.bDebugMode[RaidBattle::SKILL_POINT_UP] ? DEBUG_SKILL_POINTS : 0);
}

/// A full gauge is spent even on a skill that has no rows.
void ZT_RaidPlayerDeck::_onAttacked(BattleCard& card) {
    if (card.cL_Card->SKILL_POINT >= card.cL_Card->SKILL_TRIGGER) card.cL_Card->SKILL_POINT = 0;
}

void ZT_RaidPlayerDeck::_onPoisoned(const BattleCard& card, int nDamage) {
    field->texts().create(toText(nDamage), card.worldPos(), FloatingTexts::RANDOM_MOVE, 0.5f, 32, 0.5f,
                          FloatingTexts::E_FONT_COLOR::NORMAL);
}
