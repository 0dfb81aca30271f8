// The card box: selling, favourites, and more room, which the box of costumes gets in the same way.

#include <set>

#include "cards/CardLevels.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

namespace {
constexpr int cardMedalItem = 800;

// The first three answer a sale that went through, with 100 and 101 telling that not all of the
// proceeds fitted. The last two decline it.
enum SaleStatus { sold = 0, goldOver = 100, medalsOver = 101, notOwned = 102, cardLocked = 103 };
enum ExpansionCode { boxAtItsLimit = 104, askAgain = 110 };

struct Proceeds {
    int64_t gold = 0, medals = 0;

    // A card without a definition brings nothing, and a negative price counts as 0. The product is
    // formed in 64 bits and the sum is clamped each time, because sellCards casts the totals to
    // int.
    void add(const Ref<M_CARD>& card, int count) {
        if (!card) return;
        gold = CardLevels::clamped(gold + int64_t(std::max(card->SELL_PRICE, 0)) * count);
        medals = CardLevels::clamped(medals + int64_t(std::max(card->SELL_CARD_MEDAL, 0)) * count);
    }
};

/// Each is written as its id, a comma and its count.
Goods::List itemsToSell(const JsonValue& list) {
    Goods::List items;
    for (JsonValue entry : list) {
        const std::vector<Text> numbers = split(entry.text(""), ",");
        require(numbers.size() == 2);
        // "12,3" is three of item 12. A count that can't be read becomes 0 and is refused with the
        // real zeros.
        const int id = readInt(numbers[0]).value_or(0), count = readInt(numbers[1]).value_or(0);
        require(CardMaterial::ofItem(id) && count > 0);
        items.push_back(Good::item(id, count));
    }
    return items;
}

void sellCards(Request& request) {
    Player& player = request.player;
    Definitions& tables = player.tables();
    const std::vector<int> ids = request.wholes("CARD_ID_LIST");
    const Goods::List items = itemsToSell(request.parameters["ITEM_ID_LIST"]);
    // Lines are counted, not pieces: two cards and one line of fifty items make 3.
    const int count = int(ids.size() + items.size());
    // The set finds ids that are named twice: {7, 7} leaves one element against two ids.
    require(count > 0 && count <= tables.setting("CARD_SELL_LIMIT_NUM", 100) && std::set(ids.begin(), ids.end()).size() == ids.size());

    Proceeds proceeds;
    for (int id : ids) {
        const Ref<P_CARD> card = Cards::find(player, id);
        // The card itself tells the two reasons apart: there is none, or there is one and it is
        // locked.
        if (!card || Cards::isLocked(player, *card)) return request.decline("STATUS", card ? cardLocked : notOwned);
        proceeds.add(tables.find(&M_CARD::CARD_ID, card->CARD_ID), 1);
        Cards::remove(player, id);
    }
    for (const Good& item : items) {
        // Too small a stock gets the same answer as a card he doesn't have.
        if (!Goods::pay(player, item)) return request.decline("STATUS", notOwned);
        // ofItem has a result here, since itemsToSell refused all other ids.
        proceeds.add(tables.find(&M_CARD::CARD_ID, CardMaterial::ofItem(item.id)->cardId), item.count);
    }
    const bool goldFits = Goods::give(player, Good{Good::gold, int(proceeds.gold)}).presents == 0;
    const bool medalsFit = Goods::give(player, Good::item(cardMedalItem, int(proceeds.medals))).presents == 0;
    Deeds::count(player, "card.sell", int(ids.size()));
    // If neither gold nor medals fitted, the gold is what he is told of.
    request.reply.setIds("ID_LIST", ids).set("STATUS", int(!goldFits ? goldOver : !medalsFit ? medalsOver : sold));
    request.sendChanged<L_ITEM_LIST>();
    request.sendStatus();
}

void setCardFavorite(Request& request) {
    const Ref<P_CARD> card = Cards::find(request.player, request.whole("ID"));
    const int favorite = request.whole("FAVORITE");
    require(card && (favorite == 0 || favorite == 1));
    request.reply.set("FAVORITE", card->FAVORITE = favorite);
}

// The member pointer chooses the box that grows, and limitId the row with its upper bound; both
// must belong to the same box.
void expandBox(Request& request, int32_t U_STATUS::*size, int limitId) {
    constexpr int placesOfCoin = 5;
    Player& player = request.player;
    const int coins = request.whole("STONE_CNT");
    require(coins == 1 || coins == 10);
    // He has agreed to what his screen showed.
    if (request.whole("POSSESSION_LIMIT") != player.status.*size) return request.decline("ERR_CODE", askAgain);
    const auto limit = player.tables().find(&M_SYSTEM_LIMIT::LIMIT_ID, limitId);
    // Without a row for the limit there is no bound. Ten coins bring 50 places: from 460 with a
    // limit of 500 that is declined as a whole, while one coin still leads to 465.
    if (limit && player.status.*size + coins * placesOfCoin > limit->LIMIT_VALUE) return request.decline("ERR_CODE", boxAtItsLimit);
    // Paid only after the other checks have passed. Too few coins are answered like an outdated
    // screen.
    if (!Goods::pay(player, Good{Good::coin, coins})) return request.decline("ERR_CODE", askAgain);
    player.status.*size += coins * placesOfCoin;
    request.reply.set("ERR_CODE", 0);
    request.sendStatus();
}

const Routes cardBoxRoutes{
    {"card/SellCardAPI", sellCards, Routes::changes},
    {"card/SetUserCardFavoriteAPI", setCardFavorite, Routes::changes},
    {"card/ExpandCardBoxAPI", [](Request& request) { expandBox(request, &U_STATUS::CARD_MAX, 101); }, Routes::changes},
    {"avatar/ExpandCostumeBoxAPI", [](Request& request) { expandBox(request, &U_STATUS::COSTUME_MAX, 201); }, Routes::changes},
};
}  // namespace
