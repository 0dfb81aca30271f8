/*
 * Keeps a player's goods in one of three places, chosen by type: number fields of U_STATUS, rows
 * of P_STOCK, or the boxes of cards and costumes. Giving measures the room as it goes and turns
 * what doesn't fit into rows of P_PRESENT, while paying adds up the whole price before it takes
 * anything. Both find the place through the same helpers, so what `owned` counts is what
 * `takeGood` then finds. The lists for clients are built anew from those rows and the tables.
 */
#include "server/rules/Goods.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Costumes.h"
#include "server/rules/Ranks.h"

namespace {
// Free and paid coins are capped apart. Two purses filled to this limit come to 1,999,999,998,
// which `owned` can still add up in an int.
constexpr int mostOfAnything = 999'999'999;

constexpr std::pair<std::string_view, int> goodWords[] = {
    {"coin", Good::coin},       {"paidCoin", Good::paidCoin}, {"gold", Good::gold},         {"yell", Good::yell},
    {"point", Good::eventPoint}, {"stamina", Good::stamina},   {"card", Good::card},         {"costume", Good::costume},
    {"material", Good::material}, {"background", Good::background}, {"stamp", Good::stamp}, {"title", Good::title},
    {"exp", Good::experience},  {"item", Good::firstItem},
};

// Types from 400 on share one word: 810 is lowered to 400 and gives "item". A type that isn't in
// the table, such as 300, gives an empty word.
Text wordOfType(int type) {
    for (auto [word, known] : goodWords)
        if (known == std::min<int>(type, Good::firstItem)) return word;
    return "";
}

/// Items are known by their type alone.
int idOfGood(int type, int id) { return type >= Good::firstItem ? type : type <= Good::yell || type == Good::stamina ? 0 : id; }

// Negative ids count as 0 on both sides, so a row with ITEM_ID 0 or below matches goods that have
// no id of their own, such as gold.
Ref<S_ITEM> itemOfGood(Definitions& tables, const Good& good) {
    for (auto& item : tables.all(&S_ITEM::KIND, wordOfType(good.type)))
        if (std::max(item->ITEM_ID, 0) == std::max(idOfGood(good.type, good.id), 0)) return item;
    return {};
}

// A row without an end date never expires.
bool hasExpired(Player& player, const P_STOCK& stock) {
    return !stock.END_DATE.empty() && !Calendar::within(player.game.now(), "", stock.END_DATE);
}

// Null means that the type has no number in the status and is to be looked for elsewhere, mostly
// in P_STOCK.
int32_t* purseOf(U_STATUS& status, int type) {
    switch (type) {
        case Good::coin: return &status.FREE_STONE;
        case Good::paidCoin: return &status.PURCHASE_STONE;
        case Good::gold: return &status.GOLD;
        case Good::yell: return &status.YELL_POINT;
        case Good::stamina: return &status.STM;
        default: return nullptr;
    }
}

/// Where more of it is added.
int32_t& counterOf(Player& player, const Good& good) {
    if (int32_t* purse = purseOf(player.status, good.type)) return *purse;
    const auto item = good.type >= Good::firstItem ? itemOfGood(player.tables(), good) : nullptr;
    const auto lasts = item ? TimeSpan::parse(item->LASTS) : std::nullopt;
    // What expires gets a new row even if he has some already, because portions given on different
    // days end on different days. Anything else is added to the last row that still counts.
    if (const auto stocks = Goods::stocks(player, good.type, good.id); !lasts && !stocks.empty()) return stocks.back()->COUNT;
    P_STOCK& stock = *player.add<P_STOCK>();
    stock.TYPE = good.type;
    stock.ID = idOfGood(good.type, good.id);
    if (lasts) stock.START_DATE = player.game.now().text(), stock.END_DATE = (player.game.now() + *lasts).text();
    return stock.COUNT;
}

// Can be negative for cards and costumes, when the box has been made smaller than what is in it.
// Compare with `<= 0`, not with 0.
int roomFor(Player& player, const Good& good) {
    if (good.type == Good::card) return player.status.CARD_MAX - int(player.rows<P_CARD>().size());
    if (good.type == Good::costume) return player.status.COSTUME_MAX - Costumes::count(player);
    if (good.type == Good::experience) return INT32_MAX;
    // Coins are measured by the free purse alone, since `owned` would add the paid ones, which
    // have a limit of their own. Gold at 999,999,990 leaves room for 9.
    const int32_t* purse = purseOf(player.status, good.type);
    const int most = good.type == Good::stamina ? player.tables().setting("STAMINA_MAX_LIMIT", mostOfAnything) : mostOfAnything;
    return std::max(most - (purse ? *purse : Goods::owned(player, good.type, good.id)), 0);
}

// The number in `given` counts presents, not pieces: 300 gold left over raise it by one.
void keepForLater(Player& player, const Good& good, Goods::Given& given) {
    Goods::givePresent(player, good, "持ちきれなかったぶんです");
    ++given.presents;
}

void giveToBox(Player& player, const Good& good, Goods::Given& given) {
    // One at a time, because the room shrinks with each that goes in. With room for two, five
    // cards become two new ones and three presents of one.
    for (int i = 0; i < good.count; ++i) {
        if (roomFor(player, good) <= 0) {
            keepForLater(player, {good.type, 1, good.id}, given);
        } else if (good.type == Good::card) {
            if (auto card = Cards::add(player, good.id)) given.cards.push_back(card->ID);
        } else if (auto costume = Costumes::add(player, good.id)) {
            given.costumes.push_back(costume->ID);
        }
    }
}

// The order matters: `takeGood` removes from the front of this list. `owned` goes by its length.
std::vector<int> spareOf(Player& player, int type, int id) {
    return type == Good::card ? Cards::spare(player, id) : Costumes::spare(player, id);
}

// Only for what `pay` has checked: it reads as many spare ids as the good counts, and it doesn't
// tell if too little was there.
void takeGood(Player& player, const Good& good) {
    if (good.goesToBox()) {
        const std::vector<int> spare = spareOf(player, good.type, good.id);
        for (int i = 0; i < good.count; ++i) good.type == Good::card ? Cards::remove(player, spare[i]) : Costumes::remove(player, spare[i]);
        return;
    }
    int left = good.count;
    const auto takeFrom = [&left](int32_t& counter) {
        const int taken = std::min(counter, left);
        counter -= taken, left -= taken;
    };
    // The order of these steps decides what is spent first. A price of 8 coins with 5 free and 10
    // paid takes the 5 and then 3 of the paid ones; once nothing is left to take, the further
    // steps change nothing.
    if (int32_t* purse = purseOf(player.status, good.type)) takeFrom(*purse);
    if (good.type == Good::coin) takeFrom(player.status.PURCHASE_STONE);
    for (auto& stock : Goods::stocks(player, good.type, good.id)) takeFrom(stock->COUNT);
    // Rows that have come down to 0 go at once, so that `stocks` doesn't go on listing them.
    std::erase_if(player.rows<P_STOCK>(), [](auto& stock) { return stock->COUNT == 0; });
}

/// Every item, also those he has none of: clients take over only rows that they know.
ListOf<L_ITEM_LIST> itemsOf(Player& player) {
    ListOf<L_ITEM_LIST> rows;
    // The id of an item is passed as its type, and `idOfGood` derives the id from that again.
    for (auto& item : player.tables().all(&S_ITEM::KIND, "item"))
        rows.emplace_back(joined<L_ITEM_LIST>(*item))->NUM = Goods::owned(player, item->ITEM_ID);
    return rows;
}

ListOf<L_EVENT_POINT> eventPointsOf(Player& player) {
    ListOf<L_EVENT_POINT> rows;
    for (auto& item : player.tables().all(&S_ITEM::KIND, "point")) {
        L_EVENT_POINT& row = *rows.emplace_back(joined<L_EVENT_POINT>(*item));
        row.EVENT_POINT_ID = item->ITEM_ID;
        row.EVENT_POINT_NAME = item->ITEM_NAME;
        row.EVENT_PT_START_DATE = item->ITEM_START_DATE;
        row.EVENT_PT_END_DATE = item->ITEM_END_DATE;
        row.TOTAL = Goods::owned(player, Good::eventPoint, item->ITEM_ID);
    }
    return rows;
}

ListOf<L_USER_AVATAR_MATERIAL> materialsOf(Player& player) {
    ListOf<L_USER_AVATAR_MATERIAL> rows;
    for (auto& item : player.tables().all(&S_ITEM::KIND, "material")) {
        L_USER_AVATAR_MATERIAL& row = *rows.emplace_back(joined<L_USER_AVATAR_MATERIAL>(*item));
        row.ID = row.MATERIAL_ID = item->ITEM_ID;
        row.USER_ID = player.id();
        row.MATERIAL_NAME = item->ITEM_NAME;
        row.MATERIAL_CNT = Goods::owned(player, Good::material, item->ITEM_ID);
        row.ENABLE = 1;
        row.IS_NEW = 0;
    }
    return rows;
}

ListOf<U_BACKGROUND> backgroundsOf(Player& player) {
    ListOf<U_BACKGROUND> rows;
    // Unlike items and materials, backgrounds that he doesn't have are left out.
    for (auto& background : player.tables().all<M_BACKGROUND>())
        if (Goods::owned(player, Good::background, background->BG_ID)) rows.push_back(joined<U_BACKGROUND>(*background));
    return rows;
}

/// The latest first.
ListOf<L_PRESENT> presentsOf(Player& player) {
    ListOf<L_PRESENT> rows;
    for (auto& present : player.rows<P_PRESENT>()) {
        // Name and picture are looked up anew for the answer; the present itself keeps just type,
        // count and id of its good.
        const auto good = Goods::describe(player.tables(), {present->ITEM_TYPE_ID, present->ITEM_COUNT, present->ITEM_ID});
        L_PRESENT& row = *rows.emplace_back(joined<L_PRESENT>(*good, *present));
        row.USER_ID = player.id();
        row.ENABLE = 1;
    }
    std::ranges::reverse(rows);
    return rows;
}

const View itemView(itemsOf);
const View eventPointView(eventPointsOf);
const View materialView(materialsOf);
const View backgroundView(backgroundsOf);
const View presentView(presentsOf);
}  // namespace

namespace Goods {
// "item:810*3" is cut at the star and then at the colon and gives type 810, count 3 and id 810;
// "gold*300" gives type 101, count 300 and id 0. Entries that make no sense are logged and left
// out, and the others still count.
List parse(std::string_view text) {
    List goods;
    for (const Text& entry : split(text, ",")) {
        if (trimmed(entry).empty()) continue;
        const std::vector<Text> counted = split(trimmed(entry), "*"), named = split(counted[0], ":");
        // A number that is left out becomes 1 for the count and 0 for the id. One that can't be
        // read becomes -1, so that the check below refuses it.
        Good good{0, counted.size() > 1 ? readInt(counted[1]).value_or(-1) : 1, named.size() > 1 ? readInt(named[1]).value_or(-1) : 0};
        // Type 0 stays for an unknown word. The word "item" needs an id from 400 on, because lower
        // numbers are the types of other goods: "item:101" must not become gold.
        for (auto [word, type] : goodWords)
            if (word == named[0]) good.type = type != Good::firstItem ? type : good.id >= Good::firstItem ? good.id : 0;
        if (good.type && good.count >= 0 && good.id >= 0)
            goods.push_back(good);
        else
            logContent("content/tables", 0, "\"" + trimmed(entry) + "\" names no good");
    }
    return goods;
}

// Keeps the order of first appearance: gold 3, coin 1 and gold 4 become gold 7 and coin 1.
List together(const List& goods) {
    List sums;
    for (const Good& good : goods) {
        const auto same = std::ranges::find_if(sums, [&](const Good& sum) { return sum.type == good.type && sum.id == good.id; });
        if (same == sums.end()) sums.push_back(good);
        else same->count += good.count;
    }
    return sums;
}

Given give(Player& player, const List& goods) {
    Given given;
    // Collected until the end, so that two portions of gold that don't fit make one present and
    // not two.
    List left;
    for (const Good& good : goods) {
        if (good.count <= 0) continue;
        if (good.goesToBox()) {
            giveToBox(player, good, given);
        } else if (good.type == Good::experience) {
            // Doesn't become a present: `addExperience` takes it whole and limits the total
            // itself.
            Ranks::addExperience(player, good.count);
        } else {
            // Measured after the goods before it were added. With room for 9, 12 gold become 9 in
            // the purse and 3 left over.
            const int fitting = std::min(good.count, roomFor(player, good));
            // `counterOf` may add a row, so it must not be called for nothing, or a row with 0
            // would stay behind.
            if (fitting > 0) counterOf(player, good) += fitting;
            if (fitting < good.count) left.push_back({good.type, good.count - fitting, good.id});
        }
    }
    for (const Good& good : together(left)) keepForLater(player, good, given);
    return given;
}

// Puts nothing into purse or box yet, and asks for no room.
void givePresent(Player& player, const Good& good, const Text& message) {
    P_PRESENT& present = *player.add<P_PRESENT>();
    present.ID = player.newId();
    present.ITEM_TYPE_ID = good.type;
    present.ITEM_ID = idOfGood(good.type, good.id);
    present.ITEM_COUNT = good.count;
    present.POST_DATE = player.game.now().text("yyyy/MM/dd HH:mm");
    present.PRESENT_MESSAGE = message;
    // Taken from the rows instead of counted up, so that the two agree after each present.
    player.status.PRESENT_COUNT = int(player.rows<P_PRESENT>().size());
}

// Looks at one good by itself: two that share a purse may fit singly but not together.
bool fits(Player& player, const Good& good) { return good.count <= roomFor(player, good); }

int owned(Player& player, int type, int id) {
    if (type == Good::card || type == Good::costume) return int(spareOf(player, type, id).size());
    if (type == Good::coin) return player.status.FREE_STONE + player.status.PURCHASE_STONE;
    if (const int32_t* purse = purseOf(player.status, type)) return *purse;
    // Several rows can together exceed an int, hence the wider sum and the cap.
    int64_t count = 0;
    for (auto& stock : stocks(player, type, id)) count += stock->COUNT;
    return int(std::min<int64_t>(count, mostOfAnything));
}

// The rows are the player's own, not copies: `takeGood` and `counterOf` change COUNT through them.
ListOf<P_STOCK> stocks(Player& player, int type, int id) {
    ListOf<P_STOCK> rows;
    for (auto& stock : player.rows<P_STOCK>())
        if (stock->TYPE == type && stock->ID == idOfGood(type, id) && !hasExpired(player, *stock)) rows.push_back(stock);
    return rows;
}

// `stocks` passes over expired rows anyway, so dropping them changes no count.
bool dropExpired(Player& player, int type) {
    return std::erase_if(player.rows<P_STOCK>(), [&](auto& stock) { return stock->TYPE == type && hasExpired(player, *stock); }) > 0;
}

bool pay(Player& player, const List& price) {
    // A good may be named twice, and paid coins are coins too.
    for (const Good& good : price) {
        // With 5 coins, "coin*3, coin*4" would pass one by one, but here the sum of 7 is refused.
        // Paid coins are added to the sum for coins but not the other way round, since a price in
        // coins may be met from the free purse.
        int64_t sum = 0;
        for (const Good& other : price)
            if ((other.type == good.type && idOfGood(other.type, other.id) == idOfGood(good.type, good.id)) ||
                (good.type == Good::coin && other.type == Good::paidCoin))
                sum += other.count;
        if (good.count < 0 || sum > owned(player, good.type, good.id)) return false;
    }
    // Begins only after the whole price has passed, so a refusal leaves the player as he was.
    for (const Good& good : price)
        if (good.count > 0) takeGood(player, good);
    return true;
}

// Gives a row in any case. For an unknown good the name isn't filled in, by which `prepareGoods`
// recognises it.
Ref<L_REWARD> describe(Definitions& tables, const Good& good) {
    auto row = make<L_REWARD>();
    if (auto card = good.type == Good::card ? tables.find(&M_CARD::CARD_ID, good.id) : nullptr) {
        join(*row, *card);
        row->ITEM_NAME = card->CARD_NAME;
        row->ITEM_UNIT = "枚";
        row->CARD_ATTRIBUTE_TYPE = card->ATTRIBUTE_TYPE;
    } else if (auto costume = good.type == Good::costume ? tables.find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, good.id) : nullptr) {
        join(*row, *costume);
        row->ASSET_PATH = costume->ICON_ASSET_PATH;
        row->ITEM_UNIT = "個";
    } else if (auto background = good.type == Good::background ? tables.find(&M_BACKGROUND::BG_ID, good.id) : nullptr) {
        row->ITEM_NAME = background->BG_NAME;
        row->ITEM_UNIT = "個";
        row->ASSET_NAME = "Home_Bg_Icon";
        row->ASSET_PATH = background->ICON_ASSET_PATH;
    } else if (auto item = itemOfGood(tables, good)) {
        join(*row, *item);
        row->ITEM_UNIT = item->UNIT;
    } else {
        logContent("S_ITEM", 0, format("there is no {0} {1}", wordOfType(good.type), good.id));
    }
    // Set after the joins, so that these columns tell of the good itself, whatever was copied
    // before.
    row->ITEM_TYPE_ID = good.type;
    row->ITEM_ID = idOfGood(good.type, good.id);
    row->ITEM_COUNT = good.count;
    return row;
}
}  // namespace Goods
