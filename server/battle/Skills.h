#pragma once
#include "data/records/Battle.h"

class Definitions;

/// A step of a skill of M_SKILL, in words. Steps of the same ORDER are alternatives, drawn by WEIGHT.
struct S_SKILL_STEP : Record<S_SKILL_STEP> {
    INT(SKILL_ID, 0);
    INT(ORDER, 1);
    INT(WEIGHT, 1);
    TXT(DOES, "");
    TXT(TARGET, "");    // "cards" and "enemies" name the same sides whoever acts
    INT(COUNT, 0);      // of the targets; 0: all
    INT(VALUE, 0);      // a percentage, a chance or an amount, as suits what it does
    INT(GROWTH, 0);     // of the value, with each level
    TXT(OF, "");        // what the value is a share of, if not the usual
    INT(TURNS, 0);
    INT(WEARS_OFF, 0);  // percent each turn, in place of TURNS
    INT(HITS, 1);
    INT(ATTRIBUTE, 99);  // 99: that of whoever acts
    TXT(MANNER, "");     // "pierce" ignores the defence, "fixed" buffs, attributes and timing
    TXT(EFFECT_ID, "");

    int valueAt(int level) const { return VALUE + GROWTH * (level - 1); }
};

namespace Skills {
/// Adds the rows that a battle plays the skill from, unless they are there. False if there is no such skill or it is passive.
bool addRows(ListOf<L_TEMP_SKILL>& rows, Definitions& tables, int skillId, int level);
/// What a skill does just by being worn; nothing for other skills.
ListOf<L_TEMP_AVATAR_SKILL> passiveRows(Definitions& tables, int skillId, int level);
/// Its description, with the figures of this level.
Text explain(Definitions& tables, int skillId, int level);
}  // namespace Skills
