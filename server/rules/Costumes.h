#pragma once
#include "data/records/Avatar.h"
#include "server/Player.h"

/// The skills of costume items: of one, or of all heads or clothes of a series.
struct S_COSTUME_SKILL : Record<S_COSTUME_SKILL> {
    INT(AVATAR_ITEM_ID, 0);
    INT(SERIES_ID, 0);
    INT(AVATAR_ITEM_TYPE, 0);
    INT(PRIMARY_SKILL_ID, 0);
    INT(USES, 0);  // in a quest, if the player calls it; one more at the highest rank
    INT(SECONDARY_SKILL_ID, 0);  // comes with the highest rank
};

/// What becomes of costumes in a player's hands. They are stored as U_AVATAR, U_AVATAR_ITEM and U_AVATAR_BOOK; the tables
/// L_USER_AVATAR, L_USER_AVATAR_ITEM and L_USER_AVATAR_BOOK are worked out here.
namespace Costumes {
enum Status { lost, owned, worn, sold };
/// The avatar's column for each part type, from 1.
inline constexpr int U_AVATAR::*places[] = {&U_AVATAR::HAIR_ID, &U_AVATAR::CLOTHE_ID, &U_AVATAR::LEFT_ID, &U_AVATAR::RIGHT_ID};

inline int characterOf(const U_AVATAR& avatar) { return avatar.AVATAR_ID % 10000; }
/// The character who leads.
int leader(Player& player);
void setLeader(Player& player, const U_AVATAR& avatar);

/// What an item is at a rank: its cost and its skills. Nobody's.
Ref<L_USER_AVATAR_ITEM> describe(Definitions& tables, const M_AVATAR_ITEM& item, int rank);
inline int costAt(const M_AVATAR_ITEM& item, int rank) { return item.ITEM_COST + rank - 1; }
/// Of all that she has on.
int costOf(Player& player, const U_AVATAR& avatar);
/// Whether the item is his, of that part type and made for her. An empty hand, 0, is allowed.
bool mayWear(Player& player, const U_AVATAR& avatar, int partType, int id);
/// Brings the status of all his items in line with what his avatars have on.
void noteWorn(Player& player);
void setRank(Player& player, U_AVATAR_ITEM& item, int rank);

/// A new costume item of the first rank, noted in his book; none if the game has no such item. `Goods::give` minds the size of the box.
Ref<U_AVATAR_ITEM> add(Player& player, int avatarItemId);
void remove(Player& player, int id);
int count(Player& player);
/// The ids of his copies of an item that are neither worn nor favourites, the lowest rank first.
std::vector<int> spare(Player& player, int avatarItemId);
/// Gives him an avatar of the character, dressed in the first clothes made for it. The first one leads.
void addAvatar(Player& player, int characterId);
void dressAll(Player& player);
}  // namespace Costumes
