/*
 * Hands out costume items and avatars as new rows in a player's lists. newRow fills the columns
 * they have in common, join adds what the definition says, and the rest is set by hand. dressAll
 * gets its clothes through give, so they are in the player's items and book like those given
 * later, and dress then puts them on the avatar.
 */
#include "server/Costumes.h"

#include "server/Game.h"

namespace {
constexpr int firstSeries = 1;
enum Status { owned = 1, worn = 2 };

/// The avatar's column for each kind of costume item, from 1.
constexpr int L_USER_AVATAR::*places[] = {&L_USER_AVATAR::HAIR_ID, &L_USER_AVATAR::CLOTHE_ID, &L_USER_AVATAR::LEFT_ID,
                                          &L_USER_AVATAR::RIGHT_ID};

/// The columns that all of a player's rows begin with.
template <class T>
Ref<T> newRow(Game& game, Player& player) {
    auto row = make<T>();
    row->ID = player.newId();
    row->USER_ID = player.id();
    row->ENABLE = 1;
    row->INS_DATE = row->UPD_DATE = game.now().text();
    row->IS_NEW = 1;
    return row;
}

// Item types count from 1 and places from 0, so type 2 goes to CLOTHE_ID; the type has to be from
// 1 to 4. The avatar refers to the player's own item by its ID, not to the definition.
void dress(L_USER_AVATAR& avatar, L_USER_AVATAR_ITEM& item) {
    avatar.*places[item.AVATAR_ITEM_TYPE - 1] = item.ID;
    avatar.AVATAR_COSTS += item.ITEM_COST;
    item.STATUS = worn;
}
}  // namespace

namespace Costumes {
Ref<L_USER_AVATAR_ITEM> give(Game& game, Player& player, int avatarItemId) {
    auto item = game.tables().find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, avatarItemId);
    if (!item) return {};
    auto given = newRow<L_USER_AVATAR_ITEM>(game, player);
    // Joined before the columns below are set, so that the definition can't overwrite them.
    join(*given, *item);
    given->STATUS = owned;
    given->RANK = 1;
    given->FAVORITE = 0;
    player.avatarItems.push_back(given);
    // The book has one entry for an item however many copies he gets; further ones only join his
    // items.
    if (player.avatarBook.find(&L_USER_AVATAR_BOOK::AVATAR_ITEM_ID, avatarItemId)) return given;
    auto entry = newRow<L_USER_AVATAR_BOOK>(game, player);
    join(*entry, *item);
    entry->IS_MAX_RANK = 0;
    entry->MIN_ITEM_COST = entry->MAX_ITEM_COST = item->ITEM_COST;
    player.avatarBook.push_back(entry);
    return given;
}

void dressAll(Game& game, Player& player) {
    for (auto& character : game.tables().all<M_CHARACTER>()) {
        auto avatar = newRow<L_USER_AVATAR>(game, player);
        avatar->AVATAR_ID = avatar->CHARACTER_ID = character->CHARACTER_ID;
        avatar->GENDER = character->GENDER;
        avatar->ASSET_NAME = character->CHARACTER_NAME;
        avatar->ASSET_PATH = "common";
        avatar->SERIES_ID = firstSeries;
        avatar->IS_ACTIVE = character->CHARACTER_ID == 1;
        avatar->AVATAR_COSTS = 0;
        // A place for which there is no item stays 0. The costs start from 0 too, since dress adds
        // to them: items of 3 and 5 make 8.
        for (auto place : places) avatar.get()->*place = 0;
        // The ids come from the very table in which give looks them up, so it finds each of them
        // and its result can be dereferenced.
        for (auto& item : game.tables().all<M_AVATAR_ITEM>())
            if (item->SERIES_ID == firstSeries && item->TARGET_SET_ID == character->CHARACTER_ID)
                dress(*avatar, *give(game, player, item->AVATAR_ITEM_ID));
        player.avatars.push_back(avatar);
    }
}
}  // namespace Costumes
