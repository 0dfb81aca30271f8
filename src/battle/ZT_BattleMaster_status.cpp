/*
 * Makes status rows, tells what they do to attack, defence and hits, and counts their turns down.
 * An ended row is only marked by its TURN and still counts in the tests and sums here, which do
 * not look at TURN. The caller must therefore take ended rows out after courseCastStatus or
 * releaseCastStatus, before it asks again.
 */
#include "battle/ZT_BattleMaster.h"

namespace ZT_BattleMaster {
namespace {
// Holds the running total of getAttack in both directions.
constexpr double MOST_ATTACK = 100'000'000;

/// What one row adds to the value that `eUp` raises and `eDown` lowers; drawn anew each time.
int changeBy(const L_TEMP_CAST_STATUS& row, E_CAST_STATUS eUp, E_CAST_STATUS eDown) {
    if (row.CAST_STATUS != eUp && row.CAST_STATUS != eDown) return 0;
    const float drawn = getRandom(row.CAST_VALUE_MIN, row.CAST_VALUE_MAX) * (row.CAST_STATUS == eUp ? 1.f : -1.f);
    // A percentage is taken of the row's own CAST_VALUE, not of the current attack or defence, so
    // rows do not compound. Rounding goes upwards for both signs: 15 percent of 250 raises by 38
    // but lowers by 37. A plain amount loses its fraction, so 7.8 changes the value by 7 either
    // way.
    return row.IS_PERCENT ? roundUp(drawn * row.CAST_VALUE / 100) : cut(drawn);
}

E_CAST_STATUS statusOf(E_SKILL eSkill, int nTargetParam) {
    using enum E_CAST_STATUS;
    const bool onDefense = nTargetParam == ZT_QuestDef::E_SKILL_TARGET_PARAM_TYPE::DEF;
    const bool onAttack = nTargetParam == ZT_QuestDef::E_SKILL_TARGET_PARAM_TYPE::ATK;
    switch (eSkill) {
        case E_SKILL::BUFF:
            return onDefense ? BUF_DEF : BUF_ATK;
        case E_SKILL::DEBUFF:
            return onDefense ? DEB_DEF : onAttack ? DEB_ATK : BUF_ATK;
        case E_SKILL::COUNTER_ATTACK:
            return COUNTER;
        case E_SKILL::POISON:
            return POIZON;
        case E_SKILL::DEADLY_POISON:
            return DEADLY_POIZON;
        case E_SKILL::FREEZE:
            return FREEZE;
        case E_SKILL::DARKNESS:
            return DARKNESS;
        case E_SKILL::ATK_ZERO:
            return ZERO_ATK;
        case E_SKILL::DEF_ZERO:
            return ZERO_DEF;
        case E_SKILL::NOMAL_ATK_INVALID:
            return NOMAL_ATK_INVALID;
        case E_SKILL::SKILL_ATK_INVALID:
            return SKILL_ATK_INVALID;
        case E_SKILL::BUFF_INVALID:
            return BUFF_INVALID;
        case E_SKILL::DEBUFF_INVALID:
            return DEBUFF_INVALID;
        case E_SKILL::FREEZE_INVALID:
            return FREEZE_INVALID;
        case E_SKILL::ADD_COOLTIME_INVALID:
            return ADD_COOLTIME_INVALID;
        // There is no value for failure: a skill type without a case becomes BUF_ATK, so a new
        // status needs its own case.
        default:
            return BUF_ATK;
    }
}

bool selects(E_CAST_STATUS eSelector, E_CAST_STATUS eStatus) {
    // BUFF, DEBUFF and ALL stand for groups; any other selector matches only itself.
    if (eSelector == E_CAST_STATUS::BUFF) return isBuffStatus(eStatus);
    if (eSelector == E_CAST_STATUS::DEBUFF) return isDebuffStatus(eStatus);
    return eSelector == E_CAST_STATUS::ALL || eSelector == eStatus;
}
}  // namespace

bool isCastStatus(E_CAST_STATUS eStatus, const CastList& list) {
    return std::ranges::any_of(list, [eStatus](auto& row) { return row->CAST_STATUS == eStatus; });
}

bool isBuffStatus(E_CAST_STATUS eStatus) {
    using enum E_CAST_STATUS;
    // Sorted by whom they help: immunity to debuffs is a buff, while BUFF_INVALID, which hurts its
    // bearer, is among the debuffs. A status in neither list is missed when a whole group is
    // released.
    constexpr E_CAST_STATUS buffs[] = {BUF_ATK,           BUF_DEF,        COUNTER,        NOMAL_ATK_INVALID,
                                       SKILL_ATK_INVALID, DEBUFF_INVALID, FREEZE_INVALID, ADD_COOLTIME_INVALID};
    return std::ranges::count(buffs, eStatus);
}

bool isDebuffStatus(E_CAST_STATUS eStatus) {
    using enum E_CAST_STATUS;
    constexpr E_CAST_STATUS debuffs[] = {DEB_ATK, DEB_DEF,  POIZON,   DEADLY_POIZON, DARKNESS,
                                         FREEZE,  ZERO_ATK, ZERO_DEF, BUFF_INVALID};
    return std::ranges::count(debuffs, eStatus);
}

bool isGuarded(E_ATK_TYPE eAtkType, const CastList& list) {
    // Each immunity stops its own kind of attack only; other kinds are not held back.
    return (eAtkType == E_ATK_TYPE::NORMAL && isCastStatus(E_CAST_STATUS::NOMAL_ATK_INVALID, list)) ||
           (eAtkType == E_ATK_TYPE::SKILL && isCastStatus(E_CAST_STATUS::SKILL_ATK_INVALID, list));
}

bool isHitAttack(const CastList& list) {
    bool isHit = true;
    // The drawn value is the percentage of misses, so 30 leaves a chance of 0.7 to hit. Of several
    // such rows the last decides.
    for (auto& row : list)
        if (row->CAST_STATUS == E_CAST_STATUS::DARKNESS)
            isHit = checkprobability((100 - getRandom(row->CAST_VALUE_MIN, row->CAST_VALUE_MAX)) / 100);
    return isHit;
}

int getAttack(int nAtk, const CastList& list) {
    // This outweighs any buff, whatever its size.
    if (isCastStatus(E_CAST_STATUS::ZERO_ATK, list)) return 0;
    double total = nAtk;
    // The limit applies after each row, so order counts at the top: from 100 million, a raise of
    // 50 and then a cut of 50 million end at 50 million, the reverse order at 100.
    for (auto& row : list)
        if (const int change = changeBy(*row, E_CAST_STATUS::BUF_ATK, E_CAST_STATUS::DEB_ATK))
            total = std::clamp(total + change, -MOST_ATTACK, MOST_ATTACK);
    return std::max(cut(total), 0);
}

int getDefense(int nDef, const CastList& list) {
    if (isCastStatus(E_CAST_STATUS::ZERO_DEF, list)) return 0;
    // Summed as double, so that many large rows cannot overflow before cut limits the result.
    double total = nDef;
    for (auto& row : list) total += changeBy(*row, E_CAST_STATUS::BUF_DEF, E_CAST_STATUS::DEB_DEF);
    return std::max(cut(total), 0);
}

float addCastStatus(E_CHARA_TYPE eTarget, int nEnemyId, int nTarget, const Text& sSkillGrowthId, int nSkillLv, int nSkillType,
                    int nTargetParam, float fValue, float fMin, float fMax, float fEffect, int nIsPercent, int nTurn,
                    int nNormalize, const OnAddCastStatus& onAdd) {
    auto row = make<L_TEMP_CAST_STATUS>();
    row->SKILL_GROWTH_ID = sSkillGrowthId;
    row->SKILL_LV = nSkillLv;
    row->CAST_CHARACTER = int(eTarget);
    row->CAST_ENEMY_ID = nEnemyId;
    row->CAST_CHARACTER_IDX = nTarget;
    row->CAST_STATUS = int(statusOf(E_SKILL(nSkillType), nTargetParam));
    row->CAST_VALUE = fValue;
    row->CAST_VALUE_MIN = fMin;
    row->CAST_VALUE_MAX = fMax;
    row->CAST_VALUE_EFFECT = fEffect;
    row->IS_PERCENT = nIsPercent;
    // A row that ends by chance is not counted down, so its single turn only marks it as running
    // until courseCastStatus sets it to 0.
    row->TURN = nNormalize > 0 ? 1 : nTurn;
    row->NORMALIZE_PROBABILITY = nNormalize;
    // The row is only offered: whether it is kept is up to the callback, whose result is passed
    // on. The callback must not be empty, as calling an empty std::function throws.
    return onAdd(nTarget, row, false);
}

CastList& courseCastStatus(CastList& list) {
    // Asked before the loop, since the freeze itself may end in it. While frozen, the other
    // statuses stand still: a freeze of 1 turn and a buff of 3 become 0 and 3, and the buff only
    // runs on once the freeze is out of the list.
    const bool isFrozen = isCastStatus(E_CAST_STATUS::FREEZE, list);
    for (auto& row : list) {
        if (isFrozen && row->CAST_STATUS != E_CAST_STATUS::FREEZE) continue;
        // Rows with a probability have no fixed length: 30 means a chance of 0.3 to end at each
        // call.
        if (row->NORMALIZE_PROBABILITY < 1)
            --row->TURN;
        else if (checkprobability(float(row->NORMALIZE_PROBABILITY) / 100))
            row->TURN = 0;
    }
    return list;
}

CastList& releaseCastStatus(CastList& list, std::initializer_list<E_CAST_STATUS> statuses) {
    // One matching selector is enough to end a row, and with no selectors nothing changes.
    for (auto& row : list)
        for (E_CAST_STATUS eSelector : statuses)
            if (selects(eSelector, E_CAST_STATUS(row->CAST_STATUS))) row->TURN = 0;
    return list;
}
}  // namespace ZT_BattleMaster
