#pragma once
#include "core/ZT_GameMaster.h"
#include "data/records/Avatar.h"

/// The five bonuses that a character's rank brings, in the order of their numbers 1 to 5.
namespace RankKinds {
using Values = M_AVATAR_CHARACTER_RANK_UP_EFFECT;

struct Kind {
    int number;
    int Values::*column;
    int ZT_GameMaster::*gained;  // by the last request
    const char* bonus;           // its button, and in the names of sprites
    const char* row;
    const char* label;  // of its flying text
};

inline constexpr Kind all[] = {
    {1, &Values::HP, &ZT_GameMaster::nHpValue, "HP", "Hp", "HP+"},
    {2, &Values::ATK, &ZT_GameMaster::nAtkValue, "ATK", "Atk", "歌唱力+"},
    {3, &Values::DEF, &ZT_GameMaster::nDefValue, "DEF", "Def", "防御力+"},
    {4, &Values::GP, &ZT_GameMaster::nGpValue, "GP", "Gp", "GP獲得量+"},
    {5, &Values::EXP, &ZT_GameMaster::nExpValue, "EXP", "Exp", "経験値獲得量+"},
};
inline constexpr int rankUp = 99;   // in a list of kinds: all that are left, and the next rank
inline constexpr int goldId = 101;  // in a line of the price

/// None for any other number.
inline const Kind* find(int number) { return number >= 1 && number <= int(std::size(all)) ? &all[number - 1] : nullptr; }
}  // namespace RankKinds
