#pragma once
#include <array>

#include "data/records/Battle.h"

/// How the stop of a timing circle is judged, and what it is worth.
struct CircleRules {
    enum E_JUST_BEAT { MISS, OK, NICE, GREAT, MAX };
    enum class E_BONUS_TYPE { NORMAL, ATK, HEAL };
    struct JUST_BEAT {
        int nLv;
        float fDir;  // the least distance from the top, in degrees
        E_JUST_BEAT eJust;
    };
    static constexpr JUST_BEAT JUST_BEAT_INFO[] = {{0, 150, MISS}, {1, 120, MISS}, {2, 90, MISS}, {3, 60, OK},
                                                   {4, 45, OK},    {5, 30, NICE},  {6, 20, NICE}, {7, 0, GREAT}};

    std::array<int, 3> CIRCLE_SYMBOL_BONUS{};                      // percent, by volume
    int nBaseSkillPointBonusMin = 0, nBaseSkillPointBonusMax = 0;  // at the worst and the best level
    int nBaseAtkPointBonusMin = 0, nBaseAtkPointBonusMax = 0;      // percent

    static CircleRules fromSettings();
    static const JUST_BEAT& judge(float fAngle);  // 0 to 360, from the top

    // `nTurnBonus` is the percentage for a quick or perfect turn.
    int getSkillBonus(const L_TEMP_BATTLE_SYMBOL& symbol, int nLv, int nTurnBonus) const;
    int getAtkBonus(const L_TEMP_BATTLE_SYMBOL& symbol, int nLv, int nTurnBonus, int nBase) const;
    int getAtkBoost(int nLv, int nAtk) const;

private:
    int volumeBonus(const L_TEMP_BATTLE_SYMBOL& symbol) const;
};
