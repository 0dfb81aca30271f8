#pragma once
#include "server/Player.h"

class Game;

/// What becomes of costumes in a player's hands.
namespace Costumes {
/// Gives him a new costume item of the first rank and notes it in his book. None if the game has no such item.
Ref<L_USER_AVATAR_ITEM> give(Game& game, Player& player, int avatarItemId);
/// Gives him an avatar of each character, dressed in the first clothes made for it.
void dressAll(Game& game, Player& player);
}  // namespace Costumes
