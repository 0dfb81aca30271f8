/*
 * Removes the stored tables of a battle from the device, one for each row type named in a single
 * call.
 */
#include "battle/ZT_BattleMaster.h"

#include "battle/ContinueBattleAPI.h"
#include "data/ZT_LocalData.h"
#include "data/records/Battle.h"
#include "data/records/Quests.h"

namespace {
// Calls removeData once for each type, from left to right.
template <class... T>
void remove() {
    (ZT_LocalData::removeData<T>(), ...);
}
}  // namespace

void ZT_BattleMaster::removeQuestLocalData() {
    // A table that is not named here outlasts the battle, so a new one that belongs to a battle
    // must be added.
    remove<L_TEMP_AVATAR_SKILL, L_TEMP_BATTLE_DAMAGED, L_TEMP_BATTLE_SKILL, L_TEMP_BATTLE_SYMBOL, L_TEMP_BONUS_CHARACTER,
           L_TEMP_BONUS_SYMBOL, L_TEMP_BREAK_TILE, L_TEMP_BONUS_VOLUME, L_TEMP_CAST_STATUS, L_TEMP_GP, L_TEMP_DAMAGE_EFFECT,
           L_TEMP_DECK, L_TEMP_DOOR, L_TEMP_EFFECT_TILE, L_TEMP_ENEMY, L_TEMP_ENEMY_DETAIL, L_TEMP_ENEMY_DROP, L_TEMP_EVENT_POINT,
           L_TEMP_GET_ITEM, L_TEMP_GOAL, L_TEMP_NOTE, L_TEMP_NPC, L_TEMP_RECOVERY, L_TEMP_SIGNBOARD, L_TEMP_SKILL,
           L_TEMP_SKILL_FLOOR, L_TEMP_SKILL_UPPER, L_TEMP_STAGE, L_TEMP_STATUS, L_TEMP_SWITCH, L_TEMP_TALK, L_TEMP_TREASURE,
           L_TEMP_UNLOCK, L_TEMP_UNLOCK_KEY, L_TEMP_CONTINUE>();
}
