#pragma once
#include "server/Player.h"

/// What a player has done in the raid today.
struct P_RAID_DAY : Record<P_RAID_DAY> {
    INT(DAY, 0);
    INT(FIGHTS, 0);
    INT(HAS_LOOKED, 0);  // at the map
};

/// A card that has fought, and rests for the rest of that day.
struct P_RAID_CARD : Record<P_RAID_CARD> {
    INT(ID_CARD_ID, 0);
    INT(DAY, 0);
};

/// What the raid allows a single player.
namespace Raids {
/// As clients and S_EVENT_CARD know the raid.
constexpr int eventId = 1;
/// Of a day: so many are given, and each quest that is cleared adds one, up to the most.
constexpr int givenChallenges = 3, mostChallenges = 5;

P_RAID_DAY& today(Player& player);
int challengesOfToday(Player& player);  // used or not
inline int challengesLeft(Player& player) { return std::max(challengesOfToday(player) - today(player).FIGHTS, 0); }

/// The ids of his cards that can't fight again today.
std::vector<int> usedCards(Player& player);
void useCards(Player& player, const std::vector<int>& ids);
}  // namespace Raids
