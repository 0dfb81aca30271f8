/*
 * Turns the angle at which a circle stopped into a level, and a level into bonuses whose limits
 * come from the settings. `judge` finds the level; the bonus methods take it together with the
 * symbol, the turn's percentage or an attack value. Percentages that belong together are added up
 * first and applied once, so they do not compound.
 */
#include "battle/CircleRules.h"

#include "battle/ZT_BattleMaster.h"

namespace {
/// So much of the way from the worst level to the best, rounded up.
int atLevel(int nLv, int nWorst, int nBest) {
    // There is one step fewer than levels. With eight levels, 10 as the worst and 80 as the best,
    // a step is 10 and level 3 gives 40.
    const float fPitch = float(nBest - nWorst) / float(ZT_QuestDef::CIRCLE_JUDGE_LV_MAX - 1);
    return nWorst + ZT_BattleMaster::roundUp(fPitch * float(nLv));
}

int raisedBy(int nValue, int nPercent) {
    return ZT_BattleMaster::cut(float(nValue) + float(nValue) * float(nPercent) / 100);
}

int shareUp(int nValue, int nPercent) {
    return ZT_BattleMaster::roundUp(float(nValue) * float(nPercent) / 100);
}
}  // namespace

CircleRules CircleRules::fromSettings() {
    using ZT_BattleMaster::settingInt;
    return {{settingInt("BATTLE_BONUS_VLOUME_VALUE_MINOR"), settingInt("BATTLE_BONUS_VLOUME_VALUE_MIDDLE"),
             settingInt("BATTLE_BONUS_VLOUME_VALUE_LARGE")},
            settingInt("BATTLE_BASE_SKILL_POINT_BONUS_MIN"),
            settingInt("BATTLE_BASE_SKILL_POINT_BONUS_MAX"),
            settingInt("BATTLE_BASE_ATK_POINT_BONUS_MIN"),
            settingInt("BATTLE_BASE_ATK_POINT_BONUS_MAX")};
}

const CircleRules::JUST_BEAT& CircleRules::judge(float fAngle) {
    // Both halves of the circle count alike: 350 degrees is 10 from the top. The rows run from the
    // farthest to the nearest, so the first that fits is the right one; a distance of 100 stops at
    // the row of 90, level 2.
    const float fDistance = fAngle <= 180 ? fAngle : 360 - fAngle;
    for (const JUST_BEAT& beat : JUST_BEAT_INFO)
        if (beat.fDir <= fDistance) return beat;
    return JUST_BEAT_INFO[ZT_QuestDef::CIRCLE_JUDGE_LV_MAX - 1];
}

int CircleRules::volumeBonus(const L_TEMP_BATTLE_SYMBOL& symbol) const {
    // The cast makes a negative volume huge, so one comparison rejects both ends.
    return size_t(symbol.VOLUME) < CIRCLE_SYMBOL_BONUS.size() ? CIRCLE_SYMBOL_BONUS[symbol.VOLUME] : 0;
}

int CircleRules::getSkillBonus(const L_TEMP_BATTLE_SYMBOL& symbol, int nLv, int nTurnBonus) const {
    const int nStarBonus = symbol.SYMBOL == ZT_QuestDef::E_ATTACKER_SYMBOL::STAR ? volumeBonus(symbol) : 0;
    return raisedBy(atLevel(nLv, nBaseSkillPointBonusMin, nBaseSkillPointBonusMax), nStarBonus + nTurnBonus);
}

int CircleRules::getAtkBonus(const L_TEMP_BATTLE_SYMBOL& symbol, int nLv, int nTurnBonus, int nBase) const {
    // With a base of 1000, a volume of 20 percent, the best level and a turn bonus of 10, the
    // share of 200 is raised by 110 percent to 420.
    return raisedBy(shareUp(nBase, volumeBonus(symbol)), atLevel(nLv, 0, 100) + nTurnBonus);
}

int CircleRules::getAtkBoost(int nLv, int nAtk) const {
    return shareUp(nAtk, atLevel(nLv, nBaseAtkPointBonusMin, nBaseAtkPointBonusMax));
}
