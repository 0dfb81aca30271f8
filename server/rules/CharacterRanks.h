#pragma once
#include "data/records/Avatar.h"
#include "server/Player.h"

/// A character grows rank by rank. At each she can raise each of five kinds once; with all five raised she may take the next.
/// The player's L_USER_AVATAR_CHARACTER_RANK_UP has a row for each rank that she has begun, with 1 for what is raised.
namespace CharacterRanks {
using Values = M_AVATAR_CHARACTER_RANK_UP_EFFECT;
/// The column of each kind, from 1.
inline constexpr int Values::*kinds[] = {&Values::HP, &Values::ATK, &Values::DEF, &Values::GP, &Values::EXP};

/// The row of her present rank, made if she has none yet.
L_USER_AVATAR_CHARACTER_RANK_UP& present(Player& player, int characterId);
/// What each kind brings at that rank; none if there is no such rank.
Ref<Values> effect(Definitions& tables, int characterId, int rank);
/// False at the last one.
bool takeNext(Player& player, int characterId);
/// The percentages that the character who leads adds to his decks, and to the gold and experience that he wins.
Values bonus(Player& player);
}  // namespace CharacterRanks
