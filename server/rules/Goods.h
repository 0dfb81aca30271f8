#pragma once
#include "data/records/Gains.h"
#include "server/Player.h"

/// So much of anything that a player can get or pay.
struct Good {
    /// As the columns ITEM_TYPE have it. From `firstItem` on, the type is the id of an item of the item list, such as 810.
    enum Type {
        coin = 1, paidCoin = 2, gold = 101, yell = 102, eventPoint = 103, stamina = 104, card = 201, costume = 202, material = 203,
        background = 204, stamp = 205, title = 206, experience = 302, firstItem = 400,
    };

    int type = 0;
    int count = 1;
    int id = 0;  // which card, costume, material, point, background, stamp or title

    static Good item(int itemId, int count) { return {itemId, count, itemId}; }
    /// Each has a place of its own there; anything else is only counted.
    bool goesToBox() const { return type == card || type == costume; }
};

/// Name and picture of every good but cards, costumes and backgrounds, which have their own tables.
struct S_ITEM : Record<S_ITEM, L_ITEM_LIST> {
    TXT(KIND, "");         // its word in lists of goods; with ITEM_ID it tells which
    TXT(DESCRIPTION, "");  // these three of materials
    INT(MATERIAL_TYPE, 0);
    INT(RANK, 1);
    TXT(LASTS, "");  // of an item that expires: a span such as "30d", from when it is given
};

/// How many a player has of something that is only counted. What expires has a row for each time that he got some.
struct P_STOCK : Record<P_STOCK> {
    INT(TYPE, 0);
    INT(ID, 0);
    INT(COUNT, 0);
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

/// What waits in the present box.
struct P_PRESENT : Record<P_PRESENT> {
    INT(ID, 0);
    INT(ITEM_TYPE_ID, 0);
    INT(ITEM_ID, 0);
    INT(ITEM_COUNT, 0);
    TXT(POST_DATE, "");
    TXT(PRESENT_MESSAGE, "");
};

/// The one way by which anything comes to a player or leaves him as payment.
namespace Goods {
using List = std::vector<Good>;

/// As tables write goods: "coin*5, gold*300, card:101, item:810*3". Further words: paidCoin, yell, stamina, exp, costume:ID,
/// material:ID, point:ID, background:ID, stamp:ID, title:ID.
List parse(std::string_view text);
/// Equal ones as one.
List together(const List& goods);

struct Given {
    std::vector<int> cards, costumes;  // the ids of his new ones
    int presents = 0;                  // how many went to the present box instead
};
/// What finds no room in its box or purse becomes a present.
Given give(Player& player, const List& goods);
inline Given give(Player& player, const Good& good) { return give(player, List{good}); }
void givePresent(Player& player, const Good& good, const Text& message);
/// Whether all of it would find room.
bool fits(Player& player, const Good& good);

/// How many he could pay. Coins are the free and the paid ones; cards and costumes in use or marked as favourites don't count.
int owned(Player& player, int type, int id = 0);
/// The rows of what he has of it and has not expired, the oldest first.
ListOf<P_STOCK> stocks(Player& player, int type, int id = 0);
/// Forgets those that have expired. False if there were none.
bool dropExpired(Player& player, int type);
/// Takes all of it, or nothing and gives false. Free coins go first, and of equal cards and costumes the least grown.
[[nodiscard]] bool pay(Player& player, const List& price);
[[nodiscard]] inline bool pay(Player& player, const Good& price) { return pay(player, List{price}); }

/// Name, unit and picture. Other records take them over: `joined<L_BONUS_REWARD>(*Goods::describe(tables, good))`.
Ref<L_REWARD> describe(Definitions& tables, const Good& good);
/// The bundle that holds its picture by `ASSET_NAME`, for those who don't know that a card has several.
inline Text pictureBundle(const L_REWARD& good) { return good.ITEM_TYPE_ID == Good::card ? Text(good.ASSET_PATH + "_s") : good.ASSET_PATH; }
}  // namespace Goods
