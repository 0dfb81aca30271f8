#pragma once
#include "data/records/Avatar.h"
#include "server/Player.h"

/// What becomes of costumes in a player's hands. They are stored as U_AVATAR, U_AVATAR_ITEM and U_AVATAR_BOOK; the tables
/// L_USER_AVATAR, L_USER_AVATAR_ITEM and L_USER_AVATAR_BOOK are worked out here.
namespace Costumes {
enum Status { lost, owned, worn, sold };

/// A new costume item of the first rank, noted in his book; none if the game has no such item. `Goods::give` minds the size of the box.
Ref<U_AVATAR_ITEM> add(Player& player, int avatarItemId);
void remove(Player& player, int id);
int count(Player& player);
/// The ids of his copies of an item that are neither worn nor favourites, the lowest rank first.
std::vector<int> spare(Player& player, int avatarItemId);
/// Gives him an avatar of each character, dressed in the first clothes made for it.
void dressAll(Player& player);
}  // namespace Costumes
