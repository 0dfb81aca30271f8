#pragma once
#include "data/records/Social.h"
#include "server/Player.h"
#include "social/friends/FriendState.h"

/// How somebody stands to the player. A real account has the matching row of its own; a neighbour has none.
struct P_FRIEND : Record<P_FRIEND> {
    INT(USER_ID, 0);
    INT(STATE_ID, 0);    // a friend, asked, or asking; or a stranger who was a friend
    INT(WAS_FRIEND, 0);  // before: he counts once for missions, and cheers once a day, however often they part
    INT(FAVORITE, 0);
    TXT(DATE, "");  // since when
    TXT(LAST_CHEER_DATE, "");
};

/// Who is whose friend. What changes a relation does so on both sides, and gives a `FriendStatus`.
namespace Friends {
/// Notes that the player is there, and works out what the neighbours have answered and asked since the last time.
void catchUp(Player& player);

int stateOf(Player& player, int otherId);
int count(Player& player, int state = FriendState::Friend);
/// What a player gets to see of another one; none if there is no such player.
Ref<L_FRIEND> describe(Player& player, int otherId);
/// His friends, then some strangers: accounts that have played lately, and neighbours of about his rank.
ListOf<L_FRIEND> supporters(Player& player);
/// The points for having taken this supporter along. A friend brings more, once a day.
int cheer(Player& player, int otherId);

int apply(Player& player, int otherId);
int accept(Player& player, int otherId);
/// Ends a request that the player has sent (`FriendState::Apply`) or got (`Applied`), or a friendship.
int end(Player& player, int otherId, int state);

/// The number by which others name a new account as the one that has invited them.
Text newInviteCode(Player& player);
Player* inviter(Game& game, int code);
}  // namespace Friends
