/*
 * Does the arithmetic of a battle: draws by chance, settings read as numbers, damage, and the say
 * of costume rows in a value. It keeps no state of its own, but the draws share one random
 * generator, which checkprobability reseeds, so the order of draws matters. Damage passes through
 * roundUp and cut on its way to a whole number, which keeps huge values and non-numbers from the
 * conversion.
 */
#include "battle/ZT_BattleMaster.h"

#include <climits>
#include <cmath>
#include <numeric>

#include "core/ZT_CommonText.h"
#include "core/ZT_Math.h"
#include "engine/base/Random.h"
#include "engine/object/Time.h"

namespace ZT_BattleMaster {
using namespace ZT_QuestDef;

namespace {
/// The first of the parameters by which costumes strengthen skills on one target, and on all.
struct CostumeCodes {
    E_SKILL_TARGET_PARAM_TYPE single, all;
};

// A row is silent only if it belongs to the opposite scene, so one that names neither acts in
// both.
bool actsIn(E_SCENE eScene, const L_TEMP_AVATAR_SKILL& row) {
    if (eScene == E_SCENE::BATTLE) return row.SCENE != E_SCENE::QUEST;
    if (eScene == E_SCENE::QUEST) return row.SCENE != E_SCENE::BATTLE;
    return eScene != E_SCENE::NONE;
}

bool strengthens(const L_TEMP_AVATAR_SKILL& row, E_SKILL eSkill, int nRange, CostumeCodes codes) {
    // The codes lie in runs of three: attack, repeated attack, heal. A heal on all targets thus
    // looks for codes.all + 2, and the enum must keep that order.
    const int offset = eSkill == E_SKILL::ATK ? 0 : eSkill == E_SKILL::REPEAT_ATTACK ? 1 : eSkill == E_SKILL::HEAL ? 2 : -1;
    return offset >= 0 && row.TARGET_PARAMATER == int(nRange == E_TARGET_RANGE::ALL ? codes.all : codes.single) + offset;
}

bool softensTile(const L_TEMP_AVATAR_SKILL& row, E_SKILL eSkill) {
    if (eSkill != E_SKILL::PASSIVE_TILE_DAMAGE_S && eSkill != E_SKILL::PASSIVE_TILE_DAMAGE) return false;
    return row.SKILL_TYPE == E_SKILL::PASSIVE_TILE_DAMAGE ||
           (eSkill == E_SKILL::PASSIVE_TILE_DAMAGE && row.SKILL_TYPE == E_SKILL::PASSIVE_TILE_DAMAGE_S);
}
}  // namespace

int getRandom(int nMin, int nMax) {
    return Random::range(nMin, nMax);
}

float getRandom(float fMin, float fMax) {
    return Random::range(fMin, fMax);
}

bool checkprobability(float fProbability) {
    Random::seed(uint64_t(Time::real() * 1000));
    return Random::range(0.f, 1.f) <= fProbability;
}

int winningProbability(std::span<const float> weights) {
    // With weights 1 and 3 a draw of 2.5 passes the first total, 1, and stops at the second, 4,
    // giving index 1. As the total must exceed the draw, an entry without weight is not picked
    // while others have some.
    const float drawn = getRandom(0.f, std::accumulate(weights.begin(), weights.end(), 0.f));
    float total = 0;
    for (size_t i = 0; i < weights.size(); ++i)
        if ((total += weights[i]) > drawn) return int(i);
    return 0;
}

std::vector<int> drawTargets(const std::vector<int>& candidates, E_TARGET_RANGE eRange) {
    if (eRange == E_TARGET_RANGE::ALL) return candidates;
    std::vector<int> drawn = ZT_Math::getNotConflictRandom(int(candidates.size()));
    // The number of the range is how many are drawn, held to what there is: 3 with two candidates
    // gives both. Until the loop below, the list holds indices, not candidates.
    drawn.resize(std::clamp(int(eRange), 0, int(drawn.size())));
    for (int& n : drawn) n = candidates[n];
    return drawn;
}

int settingInt(std::string_view key) {
    return readInt(ZT_CommonSetting::Get(key)).value_or(0);
}

float settingFloat(std::string_view key) {
    return readFloat(ZT_CommonSetting::Get(key)).value_or(0);
}

int cut(double value) {
    // Clamping leaves a non-number as it is, and converting that is undefined, hence the 0. The
    // limits are compared as double because a float cannot hold INT_MAX exactly.
    return std::isnan(value) ? 0 : int(std::clamp<double>(value, -INT_MAX, INT_MAX));
}

int roundUp(float value) {
    return cut(std::ceil(value));
}

int mathDamageValue(int nAtk, int nDef, float fCritical, bool bCombo, float fAttribute) {
    if (nAtk < 1) return 0;
    const float chance = settingFloat("BATTLE_DEFAULT_CRITICAL_RATIO");
    // Both must be above 0, as a chance of 0 would still win on a draw of exactly 0. Without a
    // check the generator is not reseeded either.
    const bool isCritical = fCritical > 0 && chance > 0 && checkprobability(chance * fCritical);
    const float attack = float(nAtk) * (isCritical ? CRITICAL_RATIO : DEFAULT_CRITICAL_RATIO);
    const float deflection = settingFloat("BATTLE_NORMAL_ATTACK_DAMAGE_DEFLECTION") / 100;
    const float spread = getRandom(1 - deflection, 1 + deflection);
    // The element scales the attack before twice the defence is taken off, and a combo halves the
    // rest: attack 100 after critical and spread, factor 1.5 and defence 20 give 150 - 40 = 110,
    // or 55 in a combo.
    return roundUp((bCombo ? 0.5f : 1) * (attack * spread * fAttribute - 2 * float(nDef)));
}

int mathDamageValue_fixing(int nDamage, int nDef, bool bCombo, float fAttribute) {
    const float defence = 2 * float(nDef);
    // The element counts only against some defence: damage 50 with factor 1.5 gives 75 - 20 = 55
    // at defence 10, but plain 50 at defence 0.
    return roundUp((bCombo ? 0.5f : 1) * (float(nDamage) * (defence < 1 ? 1 : fAttribute) - defence));
}

int getDamageFontSize(int nDamage) {
    if (nDamage >= FONT_SIZE_DAMAGE_LL) return FONT_SIZE_FRY_MESSAGE_LL;
    if (nDamage >= FONT_SIZE_DAMAGE_L) return FONT_SIZE_FRY_MESSAGE_L;
    if (nDamage >= FONT_SIZE_DAMAGE) return FONT_SIZE_FRY_MESSAGE;
    return nDamage >= FONT_SIZE_DAMAGE_M ? FONT_SIZE_FRY_MESSAGE_M : FONT_SIZE_FRY_MESSAGE_S;
}

float getPoisonRate(const CastList& list) {
    // The settings are percentages, so 5 becomes 0.05. A bearer of both poisons loses only the
    // POIZON share.
    if (isCastStatus(E_CAST_STATUS::POIZON, list)) return settingFloat("BATTLE_COT_SMALL") / 100;
    return isCastStatus(E_CAST_STATUS::DEADLY_POIZON, list) ? settingFloat("BATTLE_DOT_MIDDLE") / 100 : 0;
}

float getAvatarSkillParamater(float fValue, int nRange, E_SKILL eSkill, E_SCENE eScene, const L_TEMP_AVATAR_SKILL& row) {
    using enum E_SKILL_TARGET_PARAM_TYPE;
    if (!actsIn(eScene, row)) return 0;
    // The row's value is a factor here, but a percentage below. For 40 and a row of 25,
    // strengthening gives 1000, softening a tile 30 and enduring 10.
    if (strengthens(row, eSkill, nRange, {CARD_S_ATK, CARD_M_ATK})) return fValue * row.VALUE;
    if (softensTile(row, eSkill)) return (100 - row.VALUE) / 100 * fValue;
    return eSkill == E_SKILL::PASSIVE_ENDURE && nRange != E_TARGET_RANGE::ALL ? row.VALUE / 100 * fValue : 0;
}

float getAvatarSkillParamater_magical(float fValue, int nRange, E_SKILL eSkill, E_SCENE eScene, const L_TEMP_AVATAR_SKILL& row) {
    using enum E_SKILL_TARGET_PARAM_TYPE;
    if (!actsIn(eScene, row)) return 0;
    return strengthens(row, eSkill, nRange, {BATTLE_S_ATK, BATTLE_M_ATK}) || softensTile(row, eSkill) ? fValue * row.VALUE : 0;
}

bool isEndure(int nHpBefore, int nHpTotal, const Ref<ListOf<L_TEMP_AVATAR_SKILL>>& listAvatarSkill) {
    float percent = 100;
    bool hasGuts = false;
    for (auto& row : listAvatarSkill) {
        // A quest row must be skipped here: the function below would return 0 for it and wipe out
        // the threshold of the others.
        if (row->SCENE == E_SCENE::QUEST || row->SKILL_TYPE != E_SKILL::PASSIVE_ENDURE) continue;
        percent = getAvatarSkillParamater(percent, int(E_TARGET_RANGE::ONE), E_SKILL::PASSIVE_ENDURE, E_SCENE::BATTLE, *row);
        hasGuts = true;
    }
    // Each row shrinks the threshold: rows of 80 and 50 leave 40 percent, so a party with 450 of
    // 1000 before the hit survives and one with 390 does not.
    return hasGuts && percent > 0 && nHpTotal > 0 && percent <= float(nHpBefore) / float(nHpTotal) * 100;
}
}  // namespace ZT_BattleMaster
