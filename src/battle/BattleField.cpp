#include "battle/BattleField.h"

#include <array>

#include "battle/BattleUnit.h"
#include "battle/ZT_BattleEffect.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"

namespace {
/// One of three kinds, each as heavy as its first row says.
template <class Row>
int drawBonus(const Ref<ListOf<Row>>& rows, int32_t Row::*kind) {
    std::array<float, 3> weights{};
    for (int i = 0; rows && i < int(weights.size()); ++i)
        if (const Ref<Row> row = rows->find(kind, i)) weights[i] = float(row->WEIGHT);
    return ZT_BattleMaster::winningProbability(weights);
}
}  // namespace

void BattleField::setupField(Tables tables) {
    tables_ = std::move(tables);
    nMaxDamage = ZT_BattleMaster::settingInt("BATTLE_MAX_DAMAGE");
    for (auto& row : ZT_LocalData::loadData<M_TARGET_SET>()) dicTargetSetid[row->TARGET_SET_ID].push_back(row->TARGET_ID);
    for (auto& row : ZT_LocalData::loadData<M_ATTRIBUTE_EFFECTIVE>()) dicM_AttrEff[row->FORMER_ID].set(row->AHEAD_ID, row->VALUE);
}

vec3 BattleField::getPoint(E_CHARA_TYPE eKind, int nIdx) const {
    if (eKind != E_CHARA_TYPE::ENEMY) return getEnemyAttackPoint(nIdx);
    const Ref<BattleUnit> enemy = getUnit(eKind, nIdx);
    return enemy ? enemy->worldPos() : vec3(0);
}

Ref<Object> BattleField::getObject(E_CHARA_TYPE eKind, int nIdx) const {
    if (eKind != E_CHARA_TYPE::ENEMY) return getEnemyAttack_toPlayerObj(nIdx);
    const Ref<BattleUnit> enemy = getUnit(eKind, nIdx);
    return enemy ? enemy->body() : nullptr;
}

int BattleField::getDefValue(E_CHARA_TYPE eKind, int nIdx) const {
    const Ref<BattleUnit> unit = getUnit(eKind, nIdx);
    return unit ? unit->defense() : 0;
}

int BattleField::getAttributeType(E_CHARA_TYPE eKind, int nIdx) const {
    const Ref<BattleUnit> unit = getUnit(eKind, nIdx);
    return unit ? unit->stats().attribute : 0;
}

bool BattleField::isTargetSetId(int nTargetSetId, int nTargetType) const {
    const std::vector<int>* set = dicTargetSetid.find(nTargetSetId);
    return set && std::ranges::count(*set, nTargetType);
}

float BattleField::getAttribute_Ratio(int nAttacker, int nDefender) const {
    const Dict<int, float>* against = dicM_AttrEff.find(nAttacker);
    const float* ratio = against ? against->find(nDefender) : nullptr;
    return ratio ? *ratio : 1;
}

Ref<ListOf<L_TEMP_SKILL>> BattleField::getTempSkill(int nSkillId, int nSkillLv) const {
    auto rows = make<ListOf<L_TEMP_SKILL>>();
    for (auto& row : tables_.skills)
        if (row->SKILL_ID == float(nSkillId) && ZT_BattleMaster::cut(row->SKILL_LV) == nSkillLv) rows->push_back(row);
    return rows->empty() ? nullptr : rows;
}

Ref<L_TEMP_SKILL> BattleField::getTempSkill(const Text& sSkillGrowthId, int nSkillLv) const {
    for (auto& row : tables_.skills)
        if (row->SKILL_GROWTH_ID == sSkillGrowthId && ZT_BattleMaster::cut(row->SKILL_LV) == nSkillLv) return row;
    return {};
}

int BattleField::getBonusSymbol() const {
    return drawBonus(tables_.symbols, &L_TEMP_BONUS_SYMBOL::BONUS_SYMBOL);
}

int BattleField::getBonusVolume() const {
    return drawBonus(tables_.volumes, &L_TEMP_BONUS_VOLUME::BONUS_VOLUME);
}

void BattleField::playEffectGuard(vec3 vecPos, const Text& sMess) {
    if (!isBattlePhase()) return;  // the effect would wait for the next battle
    texts().create(sMess + ZT_QuestDef::FEY_MESS_GUARD, vecPos, FloatingTexts::UP_MOVE, 0.5f, 24, 0.5f, E_FONT_COLOR::NORMAL);
    effects().play(ZT_QuestDef::EFFECT_SKILL_BARRIER, vecPos);
}

void BattleField::drawDamage(vec3 vecPos, int nDamage, float fAttrRatio) {
    Text sMess = toText(nDamage);
    E_FONT_COLOR eColor = E_FONT_COLOR::DAMAGE;
    if (fAttrRatio != 1) {
        sMess = format("{0}\n{1}", fAttrRatio > 1 ? ZT_QuestDef::FONT_DAMAGE_WEAK : ZT_QuestDef::FONT_DAMAGE_RESIST, nDamage);
        eColor = fAttrRatio > 1 ? E_FONT_COLOR::DAMAGE_WEAK : E_FONT_COLOR::DAMAGE_RESIST;
    }
    texts().create(sMess, vecPos, FloatingTexts::RANDOM_MOVE, 0.5f, ZT_BattleMaster::getDamageFontSize(nDamage), 0.5f, eColor);
}

bool BattleField::guardHit(const BattleUnit& unit, E_ATK_TYPE eAtkType) {
    if (!ZT_BattleMaster::isGuarded(eAtkType, unit.listL_CastStatus)) return false;
    playEffectGuard(unit.worldPos(), eAtkType == E_ATK_TYPE::SKILL ? "攻撃スキル\n" : "攻撃\n");
    return true;
}
