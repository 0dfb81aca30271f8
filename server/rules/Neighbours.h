#pragma once
#include <memory>

#include "engine/base/DateTime.h"
#include "server/Player.h"

/// One of the other players that every server has. Nobody can sign in as one.
struct S_NEIGHBOUR : Record<S_NEIGHBOUR> {
    INT(USER_ID, 0);
    TXT(USER_NAME, "");
    TXT(COMMENT, "");
    INT(LV, 1);
    INT(CHARACTER_ID, 1);
    INT(SERIES_ID, 1);  // of the dress; the first one where the character has none of it
    INT(LEADER_CARD_ID, 0);
    INT(GROWTH, 0);  // percent of the way to the leader's highest level and skill level
    INT(VISIT_MINUTES, 60);  // he plays once in every so many
    TXT(MANNER, "");         // "sociable" asks for friendship, "shy" turns requests down, "full" has no room; others accept
};

namespace Neighbours {
/// A neighbour or a real account, to be looked at: what is done to it is not kept. None if there is no such player.
std::unique_ptr<Player> read(Game& game, int userId);
/// All of them, those of about the player's rank first.
ListOf<S_NEIGHBOUR> byNearness(Player& player);
/// When he has last played.
DateTime lastVisit(Game& game, const S_NEIGHBOUR& neighbour);
/// The id of a neighbour of about the player's rank, or a little above it, but not this one.
int pickFor(Player& player, int except = 0);
}  // namespace Neighbours
