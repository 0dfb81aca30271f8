#include "raid/battle/ZT_RaidPlayerDeck.h"

#include "cards/ZT_Card.h"
#include "engine/base/Format.h"
#include "raid/battle/RaidBattle.h"

namespace {
constexpr SkillPolicy RAID_CARD_POLICY{.healsEnemies = true,
                                       .coolTimeWard = SkillPolicy::Ward::casterOfCards,
                                       .counterReadsTarget = true,
                                       .noticeSize = 32};
constexpr int DEBUG_SKILL_POINTS = 200;

ZT_RaidCardUnit& raidCard(const Ref<BattleCard>& card) {
    return static_cast<ZT_RaidCardUnit&>(*card.get());
}
}  // namespace

ZT_RaidCardUnit::ZT_RaidCardUnit(ZT_RaidPlayerDeck& deck, int nSlot) : BattleCard(deck, RAID_CARD_POLICY, nSlot) {}

void ZT_RaidCardUnit::showPicture() {
    goBattleCard->setName(CARD_NAME + toText(nIdx));
    if (pictureId() != 0) body()->child("Card")->add<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, pictureId());
}

void ZT_RaidCardUnit::debugStatus(ZT_QuestDef::E_DEBUG eDebug) {
    using enum ZT_QuestDef::E_DEBUG;
    if (eDebug == S_POINT_ZERO) cL_Card->SKILL_POINT = 0;
    if (eDebug == S_POINT_MAX) cL_Card->SKILL_POINT = cL_Card->SKILL_TRIGGER;
    if (eDebug == C_TIME_ZERO) cL_Card->TEMP_COOL_TIME = cL_Card->EX_COOL_TIME = 0;
    _updateSkillPoint();
}

ZT_RaidPlayerDeck::ZT_RaidPlayerDeck(RaidBattle& battle) : BattleDeck(battle), cBattle(battle) {}

void ZT_RaidPlayerDeck::setup() {
    _createDeckArea();
    for (int nSlot = 0; nSlot < ZT_QuestDef::DECK_CARD_NUM_MAX; ++nSlot) listCard.push_back(make<ZT_RaidCardUnit>(*this, nSlot));
    _fillSlots(cBattle.cRaid->listDeck, cBattle.cRaid->listCastStatus);
    for (auto& card : cards()) raidCard(card).showPicture();
}

/// A counter may build on a hit that was guarded.
void ZT_RaidPlayerDeck::damageCard(int nSlot, int nEnemy, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter) {
    BattleDeck::damageCard(nSlot, nEnemy, nDamage, eAtkType, fAttrRatio, bCounter);
    listCard[nSlot]->nDamageValue = nDamage;
}

void ZT_RaidPlayerDeck::debugStatus(ZT_QuestDef::E_DEBUG eDebug) {
    for (auto& card : cards()) raidCard(card).debugStatus(eDebug);
}

bool ZT_RaidPlayerDeck::_allowsCombo() const {
    return cBattle.cRaid->IS_SKILL_COMBO;
}

const Ref<L_TEMP_SKILL>& ZT_RaidPlayerDeck::_nextRow(BattleCard& card) const {
    return bSkillCombo ? card.skill.pick() : card.skill.current();
}

int ZT_RaidPlayerDeck::_skillPointsOf(int nCircle) const {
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
