// Explorations: one at a time, paid with stamina; what it has found is drawn when it is collected.

#include "data/records/Gains.h"
#include "data/records/Replies.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Guilds.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

/// What may be found at a place.
struct S_EXPLORE_FIND : Record<S_EXPLORE_FIND> {
    // The place this row belongs to. drawFinds gathers its candidates by this id.
    INT(EXPLORE_ID, 0);
    INT(WEIGHT, 0);
    // May name several goods; a draw of this row brings them all.
    TXT(GOODS, "");
};

/// What an explorer may say on coming home from a place; those of place 0 if some of it found no room.
struct S_EXPLORE_WORD : Record<S_EXPLORE_WORD> {
    // Place 0 is no real place here: checkExploration asks for it when some finds went to the
    // presents.
    INT(EXPLORE_ID, 0);
    TXT(CHARACTER, "");
    TXT(MESSAGE, "");
};

namespace {
// What one run costs and yields: the stamina paid at the start, the hours until it can be
// collected, and the number of draws made then.
struct Outing {
    int stamina, hours, finds;
};

// Each place has three ways with columns of their own. Whatever is neither 1 nor 2 takes the right
// one, so a type from a client must be checked first, as beginExploration does.
Outing outingOf(const L_EXPLORE_LIST& place, int type) {
    if (type == 1) return {place.LEFT_STAMINA_VALUE, place.LEFT_EXPLORE_VALUE, place.LEFT_LOTTERY_VALUE};
    if (type == 2) return {place.CENTER_STAMINA_VALUE, place.CENTER_EXPLORE_VALUE, place.CENTER_LOTTERY_VALUE};
    return {place.RIGHT_STAMINA_VALUE, place.RIGHT_EXPLORE_VALUE, place.RIGHT_LOTTERY_VALUE};
}

// Each draw is made from all rows of the place again, so the same row can come up twice. As a row
// may hold several goods, three draws can give more than three. A place without rows gives an
// empty list.
Goods::List drawFinds(Player& player, int placeId, int count) {
    const auto rows = player.tables().all(&S_EXPLORE_FIND::EXPLORE_ID, placeId);
    Goods::List finds;
    for (int i = 0; i < count && !rows.empty(); ++i)
        for (const Good& good : Goods::parse(player.chance().pick(rows, &S_EXPLORE_FIND::WEIGHT)->GOODS)) finds.push_back(good);
    return Goods::together(finds);
}

void tellFinds(Request& request, const Goods::List& finds) {
    ListOf<ITEM_ID_LIST> rows;
    for (const Good& good : finds) {
        ITEM_ID_LIST& row = *rows.emplace_back(joined<ITEM_ID_LIST>(*Goods::describe(request.game.tables(), good)));
        row.ITEM_TYPE = good.type;
        row.ITEM_NUM = good.count;
    }
    request.reply.set(rows);
}

void tellExplorersWord(Request& request, int placeId) {
    const auto words = request.game.tables().all(&S_EXPLORE_WORD::EXPLORE_ID, placeId);
    // A place without words gets a default row, whose character and message are empty, so the
    // reply has its three values in any case.
    const auto word = words.empty() ? make<S_EXPLORE_WORD>() : words[request.player.chance().below(int(words.size()))];
    request.reply.set("CHARA_ICON_PATH", Text("explore")).set("CHARA_ICON_NAME", word->CHARACTER).set("CHARA_MESSAGE", word->MESSAGE);
}

void getExplorePlaces(Request& request) {
    request.reply.set(request.game.tables().all<L_EXPLORE_LIST>());
    request.reply.set("IS_UPDATE_CHAT", int(Guilds::hasNews(request.player)));
}

void beginExploration(Request& request) {
    Player& player = request.player;
    const auto place = player.tables().find(&L_EXPLORE_LIST::EXPLORE_ID, request.whole("EXPLORE_ID"));
    const int type = request.whole("EXPLORE_TYPE");
    require(place && type >= 1 && type <= 3);
    const Outing outing = outingOf(*place, type);
    require(Calendar::within(request.game.now(), place->START_DATE, place->END_DATE), Code::logic);
    // A run that is over but not yet collected still has IS_CLEAR 0, and so bars the next one.
    require(!player.rows<U_EXPLORE>().find(&U_EXPLORE::IS_CLEAR, 0), Code::logic);
    require(Goods::pay(player, Good{Good::stamina, outing.stamina}), Code::logic);

    U_EXPLORE& run = player.one<U_EXPLORE>();
    run.EXPLORE_ID = place->EXPLORE_ID;
    run.EXPLORE_TYPE = type;
    run.EXPLORE_EXEC_DATE = toText(request.game.timeStamp());
    // Both dates are seconds written as text: a start at 1000 with 2 hours ends at 8200.
    run.EXPLORE_END_DATE = toText(request.game.timeStamp() + outing.hours * 3600);
    run.IS_CLEAR = run.IS_RECEIVED = 0;
    Deeds::count(player, "explore.start");
    request.send<U_EXPLORE>();
    request.sendStatus();
}

/// A device that asks after a run which is collected already gets the true row, and so catches up.
void checkExploration(Request& request) {
    constexpr int finished = 0, nothingToCollect = 504;
    Player& player = request.player;
    const auto run = player.rows<U_EXPLORE>().find(&U_EXPLORE::IS_CLEAR, 0);
    // The run is over from the very second of its end date. A date that can't be read counts as 0,
    // so such a run can be collected at once instead of blocking the player.
    const bool isOver = run && readLong(run->EXPLORE_END_DATE).value_or(0) <= request.game.timeStamp();
    // Marked before the table is sent, so that the reply shows the run as collected.
    if (isOver) run->IS_CLEAR = run->IS_RECEIVED = 1;
    request.reply.set("ERR_CODE", isOver ? finished : nothingToCollect);
    request.send<U_EXPLORE>();
    if (!isOver) return;

    const auto place = player.tables().find(&L_EXPLORE_LIST::EXPLORE_ID, run->EXPLORE_ID);
    // If the place has left the table, nothing is drawn, but the run is closed all the same.
    const Goods::List finds = drawFinds(player, run->EXPLORE_ID, place ? outingOf(*place, run->EXPLORE_TYPE).finds : 0);
    const bool hasRoom = Goods::give(player, finds).presents == 0;
    Deeds::count(player, format("explore.finish.{0}", run->EXPLORE_ID));
    request.reply.set("EXPLORE_ID", run->EXPLORE_ID);
    getExplorePlaces(request);
    tellFinds(request, finds);
    tellExplorersWord(request, hasRoom ? run->EXPLORE_ID : 0);
    request.sendGains();
}

// Starting and collecting are changes: when a device repeats one of them, it gets the first reply
// again instead of paying stamina twice or losing sight of its finds.
const Routes exploreRoutes{
    {"explore/GetExploreMenuAPI", getExplorePlaces},
    {"explore/ExecExploreAPI", beginExploration, Routes::changes},
    {"explore/CheckExploreAPI", checkExploration, Routes::changes},
};
}  // namespace
