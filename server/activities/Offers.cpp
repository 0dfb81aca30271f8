// The exchange: what is offered, and taking an offer.

#include "data/records/Avatar.h"
#include "data/records/Gains.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

/// A banner of the event or the normal tab.
struct S_EXCHANGE_GROUP : Record<S_EXCHANGE_GROUP> {
    INT(ID, 0);
    // The tab whose request shows this banner.
    INT(EVENT_TYPE, 0);
    TXT(PERIOD, "");  // nothing: it is always there
    TXT(ASSET_NAME, "");
};

struct S_EXCHANGE : Record<S_EXCHANGE> {
    INT(EXCHANGE_ID, 0);
    INT(EXCHANGE_EVENT_GROUP_ID, 0);  // 0: it stands on the daily tab
    TXT(PRICE, "");
    TXT(GOODS, "");
    INT(LIMIT, 0);    // in a round; 0: none
    TXT(PERIOD, "");  // nothing: one round for ever
    TXT(NOTE, "");    // behind the name: rows show the last of several costs only
};

/// How often a player has taken an offer in its latest round.
struct P_EXCHANGE : Record<P_EXCHANGE> {
    INT(EXCHANGE_ID, 0);
    INT(ROUND, 0);
    INT(COUNT, 0);
};

namespace {
constexpr int dailyOffers = 0, paidItem = 1, givenItem = 2;
// Sent as ERR_CODE within a reply of success; 0 means that the exchange was made.
enum OfferRefusal { offerOver = 101, soldOut = 102, tooDear = 104, purseFull = 105 };

/// What has no period is in a round without an end.
Period roundNamed(Game& game, const Text& name) { return name.empty() ? Period{game.now(), game.now()} : game.tables().period(name); }

// A count from another round is ignored rather than deleted: with 4 taken in round 3, round 4
// starts at 0.
int timesTaken(Player& player, const S_EXCHANGE& offer) {
    const auto taken = player.rows<P_EXCHANGE>().find(&P_EXCHANGE::EXCHANGE_ID, offer.EXCHANGE_ID);
    return taken && taken->ROUND == roundNamed(player.game, offer.PERIOD).number ? taken->COUNT : 0;
}

/// Nobody needs a background twice.
int timesLeft(Player& player, const S_EXCHANGE& offer) {
    for (const Good& good : Goods::parse(offer.GOODS))
        if (good.type == Good::background && Goods::owned(player, good.type, good.id) > 0) return 0;
    return offer.LIMIT > 0 ? offer.LIMIT - timesTaken(player, offer) : INT32_MAX;
}

// `times` must be above 0, as it is divided by; takeOffer sees to that.
Goods::List timesOver(const Text& goods, int times) {
    Goods::List list = Goods::parse(goods);
    for (Good& good : list) {
        // Tested by division, because the product itself could overflow. For 99 times a count up
        // to 21,691,754 passes; a greater one ends the request with a parameter error.
        require(good.count <= INT32_MAX / times);
        good.count *= times;
    }
    return list;
}

// Called once for the price and once for the goods. Both go into the same table, where
// EXCHANGE_ITEM_TYPE tells them apart.
void addOfferItems(ListOf<L_EXCHANGE_ITEM>& rows, Player& player, const S_EXCHANGE& offer, int kind) {
    for (const Good& good : Goods::parse(kind == paidItem ? offer.PRICE : offer.GOODS)) {
        L_EXCHANGE_ITEM& row = *rows.emplace_back(joined<L_EXCHANGE_ITEM>(*Goods::describe(player.tables(), good), offer));
        row.EXCHANGE_ITEM_TYPE = kind;
        row.ITEM_TYPE = good.type;
        row.ITEM_OWN_COUNT = Goods::owned(player, good.type, good.id);
        if (kind == givenItem) row.ITEM_NAME += offer.NOTE;
        else if (good.goesToBox()) row.ITEM_NAME = "予備の" + row.ITEM_NAME;  // those in use don't count
    }
}

void getOfferGroups(Request& request) {
    ListOf<L_EXCHANGE_EVENT_GROUP> rows;
    for (auto& group : request.game.tables().all(&S_EXCHANGE_GROUP::EVENT_TYPE, request.whole("EVENT_TYPE"))) {
        const Period round = roundNamed(request.game, group->PERIOD);
        if (!round.holds(request.game.now())) continue;
        L_EXCHANGE_EVENT_GROUP& row = *rows.emplace_back(joined<L_EXCHANGE_EVENT_GROUP>(*group));
        // Without a period the dates keep their defaults, since the round made up for it has no
        // real start or end.
        if (!group->PERIOD.empty()) row.START_DATE = round.start.text(), row.END_DATE = round.end.text();
    }
    request.reply.set(rows);
}

/// What is sold out is missing: a count of 0 would mean that there is no limit.
void getOffers(Request& request) {
    // The daily tab is group 0 in the table, so a group sent along with it is ignored.
    const int tab = request.whole("EVENT_TYPE"), group = tab == dailyOffers ? 0 : request.whole("GROUP_ID");
    ListOf<L_EXCHANGE> offers;
    ListOf<L_EXCHANGE_ITEM> items;
    for (auto& offer : request.game.tables().all(&S_EXCHANGE::EXCHANGE_EVENT_GROUP_ID, group)) {
        const Period round = roundNamed(request.game, offer->PERIOD);
        const int left = timesLeft(request.player, *offer);
        if (left < 1 || !round.holds(request.game.now())) continue;
        L_EXCHANGE& row = *offers.emplace_back(joined<L_EXCHANGE>(*offer));
        row.EVENT_TYPE = tab;
        // Here 0 stands for no limit, which is why timesLeft's greatest int isn't sent.
        row.EXCHANGE_COUNT = offer->LIMIT > 0 ? left : 0;
        if (!offer->PERIOD.empty()) row.END_DATE = round.end.text("yyyy-MM-dd"), row.END_TIME = round.end.text("HH:mm:ss");
        for (int kind : {paidItem, givenItem}) addOfferItems(items, request.player, *offer, kind);
    }
    request.reply.set(offers).set(items);
}

// Ids of rows the player had when the request came and has no longer. Cards or costumes given as a
// price disappear this way, and the client must be told, as changed rows can't show a missing one.
template <class Row>
std::vector<int> idsGone(Request& request) {
    std::vector<int> ids;
    for (auto& row : request.before().rows<Row>())
        if (!request.player.rows<Row>().find(&Row::ID, row->ID)) ids.push_back(row->ID);
    return ids;
}

void takeOffer(Request& request) {
    Player& player = request.player;
    const auto offer = player.tables().find(&S_EXCHANGE::EXCHANGE_ID, request.whole("EXCHANGE_ID"));
    const int times = request.whole("GIVEN_LIMIT");
    // The upper bound also keeps the later multiplications small. What fails here is a malformed
    // request, so it is refused outright rather than declined with a message.
    require(offer && times > 0 && times <= player.tables().setting("EXCHANGE_BATCH_RECEIVE_MAX", 99));
    // For a "no" that the player is to read. The message is added after decline, which makes up
    // the answer.
    const auto refuse = [&request](OfferRefusal code, const char* message) {
        request.decline("ERR_CODE", code);
        request.reply.set("ERR_MSG", Text(message));
    };
    const Period round = roundNamed(request.game, offer->PERIOD);
    if (!round.holds(request.game.now())) return refuse(offerOver, "この交換は終了しました。");
    if (times > timesLeft(player, *offer)) return refuse(soldOut, "交換できる回数をこえています。");
    const Goods::List goods = timesOver(offer->GOODS, times);
    // Goods that go to the box are left out, as having no room there doesn't stop an exchange: the
    // reply can tell of presents instead. Anything else must fit in full before the price is
    // taken.
    if (std::ranges::any_of(goods, [&player](const Good& good) { return !good.goesToBox() && !Goods::fits(player, good); }))
        return refuse(purseFull, "所持上限をこえるため、交換できません。");
    // The last check, since it already takes the price when it succeeds.
    if (!Goods::pay(player, timesOver(offer->PRICE, times))) return refuse(tooDear, "交換に必要なアイテムが足りません。");

    const Goods::Given given = Goods::give(player, goods);
    // Read before the row is touched: once the new round is written, a count of the former one
    // would pass for a current one. With 4 stored from round 3, taking 2 in round 4 gives 2, not
    // 6.
    const int before = timesTaken(player, *offer);
    P_EXCHANGE& taken = player.row(&P_EXCHANGE::EXCHANGE_ID, offer->EXCHANGE_ID);
    taken.ROUND = round.number;
    taken.COUNT = before + times;
    // Counts as many exchanges as were made at once, not as one.
    Deeds::count(player, "exchange", times);

    // Backgrounds are sent by hand under the name the client expects; sendGains adds the status
    // and the other goods.
    request.reply.set("ERR_CODE", 0).set("IS_GIVE_PRESENT", int(given.presents > 0)).setRows("BG_LIST", request.changed<U_BACKGROUND>());
    request.reply.setIds("DELETE_CARD_ID_LIST", idsGone<P_CARD>(request)).setIds("DELETE_AVATAR_ITEM_ID_LIST", idsGone<U_AVATAR_ITEM>(request));
    request.sendGains();
}

const Routes offerRoutes{
    {"exchange/GetExchangeGroupListAPI", getOfferGroups},
    {"exchange/GetExchangeListAPI", getOffers},
    {"exchange/ExecExchangeAPI", takeOffer, Routes::changes},
};
}  // namespace
