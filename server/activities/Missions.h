#pragma once
#include "server/Player.h"

/// Missions follow from their table and from what a player has done. Only those of a period count for themselves, anew in each round.
namespace Missions {
/// `Deeds::count` tells of each deed here, and of each of its beginnings.
void notice(Player& player, std::string_view deed, int times);
/// How many rewards he could receive now.
int waiting(Player& player);
}  // namespace Missions
