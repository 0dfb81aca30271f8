#pragma once
#include "server/Player.h"

/// What a rank takes and brings.
struct S_RANK : Record<S_RANK> {
    INT(LV, 0);
    INT(END_EXP, 0);  // from this rank to the next
    INT(STM_MAX, 0);
    INT(FRIEND_MAX, 0);
    INT(CARD_COST_MAX, 0);
    INT(AVATAR_COST_MAX, 0);
};

/// Experience, which counts within a rank, and stamina. Both are given, and stamina is paid, as `Goods`.
namespace Ranks {
/// A new rank fills the stamina.
void addExperience(Player& player, int points);
/// Brings the status up to the table of ranks, and gives back the stamina that time has brought. Done whenever a player is read.
void refresh(Player& player);
}  // namespace Ranks
