#include "server/rules/Costumes.h"

#include "server/Game.h"

namespace {
constexpr int firstSeries = 1;

/// The avatar's column for each kind of costume item, from 1.
constexpr int U_AVATAR::*avatarPlaces[] = {&U_AVATAR::HAIR_ID, &U_AVATAR::CLOTHE_ID, &U_AVATAR::LEFT_ID, &U_AVATAR::RIGHT_ID};

/// With the columns that all three tables begin with.
template <class T>
Ref<T> addCostumeRow(Player& player) {
    auto row = player.add<T>();
    row->ID = player.newId();
    row->USER_ID = player.id();
    row->ENABLE = 1;
    row->INS_DATE = row->UPD_DATE = player.game.now().text();
    return row;
}

ListOf<L_USER_AVATAR_ITEM> costumesOf(Player& player) {
    ListOf<L_USER_AVATAR_ITEM> rows;
    for (auto& owned : player.rows<U_AVATAR_ITEM>()) {
        const auto item = player.tables().find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, owned->AVATAR_ITEM_ID);
        if (item) rows.emplace_back(joined<L_USER_AVATAR_ITEM>(*owned, *item))->IS_NEW = 1;
    }
    return rows;
}

ListOf<L_USER_AVATAR_BOOK> costumeBookOf(Player& player) {
    ListOf<L_USER_AVATAR_BOOK> rows;
    for (auto& entry : player.rows<U_AVATAR_BOOK>()) {
        const auto item = player.tables().find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, entry->AVATAR_ITEM_ID);
        if (!item) continue;
        L_USER_AVATAR_BOOK& row = *rows.emplace_back(joined<L_USER_AVATAR_BOOK>(*entry, *item));
        row.MIN_ITEM_COST = row.MAX_ITEM_COST = item->ITEM_COST;
        row.IS_NEW = 1;
    }
    return rows;
}

ListOf<L_USER_AVATAR> avatarsOf(Player& player) {
    const auto costumes = player.table<L_USER_AVATAR_ITEM>();
    ListOf<L_USER_AVATAR> rows;
    for (auto& avatar : player.rows<U_AVATAR>()) {
        const auto character = player.tables().find(&M_CHARACTER::CHARACTER_ID, avatar->AVATAR_ID);
        if (!character) continue;
        L_USER_AVATAR& row = *rows.emplace_back(joined<L_USER_AVATAR>(*avatar, *character));
        row.ASSET_NAME = character->CHARACTER_NAME;
        row.ASSET_PATH = "common";
        row.SERIES_ID = firstSeries;
        row.IS_NEW = 1;
        row.AVATAR_COSTS = 0;
        for (auto place : avatarPlaces)
            if (auto worn = costumes.find(&L_USER_AVATAR_ITEM::ID, row.*place)) row.AVATAR_COSTS += worn->ITEM_COST;
    }
    return rows;
}

const View costumeView(costumesOf);
const View costumeBookView(costumeBookOf);
const View avatarView(avatarsOf);
}  // namespace

namespace Costumes {
Ref<U_AVATAR_ITEM> add(Player& player, int avatarItemId) {
    if (!player.tables().find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, avatarItemId)) return {};
    auto given = addCostumeRow<U_AVATAR_ITEM>(player);
    given->AVATAR_ITEM_ID = avatarItemId;
    given->STATUS = owned;
    given->RANK = 1;
    given->FAVORITE = 0;
    if (player.rows<U_AVATAR_BOOK>().find(&U_AVATAR_BOOK::AVATAR_ITEM_ID, avatarItemId)) return given;
    auto entry = addCostumeRow<U_AVATAR_BOOK>(player);
    entry->AVATAR_ITEM_ID = avatarItemId;
    entry->IS_MAX_RANK = 0;
    return given;
}

void remove(Player& player, int id) {
    std::erase_if(player.rows<U_AVATAR_ITEM>(), [id](auto& item) { return item->ID == id; });
}

int count(Player& player) {
    return int(std::ranges::count_if(player.rows<U_AVATAR_ITEM>(), [](auto& item) { return item->STATUS == owned || item->STATUS == worn; }));
}

std::vector<int> spare(Player& player, int avatarItemId) {
    ListOf<U_AVATAR_ITEM> copies;
    for (auto& item : player.rows<U_AVATAR_ITEM>())
        if (item->AVATAR_ITEM_ID == avatarItemId && item->STATUS == owned && item->FAVORITE != 1) copies.push_back(item);
    std::ranges::stable_sort(copies, {}, [](auto& item) { return item->RANK; });
    std::vector<int> ids;
    for (auto& item : copies) ids.push_back(item->ID);
    return ids;
}

void dressAll(Player& player) {
    for (auto& character : player.tables().all<M_CHARACTER>()) {
        U_AVATAR& avatar = *addCostumeRow<U_AVATAR>(player);
        avatar.AVATAR_ID = character->CHARACTER_ID;
        avatar.IS_ACTIVE = character->CHARACTER_ID == 1;
        for (auto place : avatarPlaces) avatar.*place = 0;
        for (auto& item : player.tables().all(&M_AVATAR_ITEM::SERIES_ID, firstSeries)) {
            if (item->TARGET_SET_ID != character->CHARACTER_ID) continue;
            U_AVATAR_ITEM& given = *add(player, item->AVATAR_ITEM_ID);
            given.STATUS = worn;
            avatar.*avatarPlaces[item->AVATAR_ITEM_TYPE - 1] = given.ID;
        }
    }
}
}  // namespace Costumes
