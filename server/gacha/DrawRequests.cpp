/*
 * Answers the client's requests about draws: the menu, a page with its draws, the draw itself, the
 * stamp sheets and the list of tickets. The rules live in Draws, Voltage, Sheets and Goods; the
 * handlers here call them in order and put the results into the reply. execGacha is the centre: it
 * checks, charges, gives the cards, then the bonus, the stamps and the gauge points, and last
 * reports what he has left. Both sheet handlers find their sheet through sheetAskedFor.
 */
#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/gacha/Boxes.h"
#include "server/gacha/DrawExtras.h"
#include "server/guild/Guilds.h"
#include "server/rules/Cards.h"
#include "server/rules/Deeds.h"

namespace {
constexpr int boxInMenu = 1;  // of GACHA_TYPE

void getGachaMenu(Request& request) {
    // Asks through Guilds::of, which first catches up on what has happened in the guild, so this
    // is more than a look at a flag.
    request.reply.set("IS_UPDATE_CHAT", int(Guilds::hasNews(request.player)));
    Player& player = request.player;
    ListOf<L_GACHA_MENU> menu;
    for (auto& gacha : player.tables().all<S_GACHA>()) {
        if (!Draws::isInMenu(player, *gacha)) continue;
        L_GACHA_MENU& row = *menu.emplace_back(joined<L_GACHA_MENU>(*Draws::describe(player, *gacha)));
        // These fields go in after the join, since describe has filled the row for the draw's own
        // page, with the banner as its picture. GACHA_TYPE only tells a draw, 0, from a box, 1, in
        // the menu.
        row.GACHA_TYPE = 0;
        row.SPECIAL_TYPE = std::max(gacha->SP_TYPE, 0);
        row.ASSET_PATH = "gacha_menu";
        row.ASSET_NAME = format("menu_{0}", gacha->GACHA_ID);
    }
    for (auto& box : Boxes::offers(player.tables())) {
        L_GACHA_MENU& row = *menu.emplace_back(joined<L_GACHA_MENU>(*box));
        row.GACHA_ID = box->BOX_GACHA_ID;
        row.GACHA_TYPE = boxInMenu;
        row.ASSET_PATH = "boxgacha_menu";
        row.ASSET_NAME = format("banner_{0}", box->BOX_GACHA_ID);
    }
    // The numbers run from 1 over the whole menu, so draws come before boxes whatever their own
    // ids are.
    for (int place = 0; auto& row : menu) row->MENU_ID = row->ORDER_NUM = ++place;
    request.reply.set(menu).set(Finds::latest(request.game));
}

/// Tickets that don't count for a draw are not told: the client would offer them.
void sendMeansOfDraw(Request& request, const S_GACHA& gacha) {
    Player& player = request.player;
    const int tickets = Draws::takesTickets(gacha) ? Goods::owned(player, Draws::ticket) : 0;
    request.reply.set("GACHA_TICKET_FLAG", int(tickets > 0)).set("L_LIMITED_GACHA_TICKET", tickets);
    request.reply.set("L_CONFIRM_GACHA_TICKET", gacha.TICKET_ITEM_ID ? Goods::owned(player, gacha.TICKET_ITEM_ID) : 0);
    ListOf<U_EVENT_POINT> points;
    for (auto& point : player.table<L_EVENT_POINT>()) points.push_back(joined<U_EVENT_POINT>(*point));
    request.reply.set(points);
}

void getGachaList(Request& request) {
    Player& player = request.player;
    // The GACHA_ID of this request is matched against PAGE_ID: it asks for a group and gets those
    // draws of it that run for him.
    const int pageId = request.whole("GACHA_ID");
    const ListOf<S_GACHA> running = Draws::ofPage(player, pageId);
    ListOf<L_GACHA_LIST> rows;
    for (auto& gacha : running) rows.push_back(Draws::describe(player, *gacha));
    request.reply.set(rows);
    if (running.empty()) {
        // A page that the tables have, but of which nothing runs for him, is over; one without a
        // row is unknown. The empty list of draws is in the reply either way.
        const bool isKnown = bool(player.tables().find(&S_GACHA::PAGE_ID, pageId));
        return void(request.reply.set("ERR_CODE", int(isKnown ? DrawCode::over : DrawCode::unknown)));
    }

    const S_GACHA& first = *running.front();
    // Clears out the tickets that have run out by now, so that charge later finds some to drop
    // only if they expired after this page was built.
    Goods::dropExpired(player, Draws::ticket);
    sendMeansOfDraw(request, first);
    // 0 stands for no fever, and a page without a gauge gets it too. Single draws and those of
    // many cards are told the same start.
    const int fever = first.VOLTAGE ? Voltage::feverStart(player) : 0;
    request.reply.set("ERR_CODE", 0).set("IS_PURCHASE_GACHA", int(Draws::hasPaidDrawLeft(player, first)));
    request.reply.set("MAX_VOLTAGE_POINT", first.VOLTAGE ? Voltage::full : 0).set("NOW_VOLTAGE_POINT", Voltage::points(player));
    request.reply.set("IS_FEVER_SINGLE", int(fever > 0)).set("IS_FEVER_TIME_SINGLE", fever);
    request.reply.set("IS_FEVER_NTIMES", int(fever > 0)).set("IS_FEVER_TIME_NTIMES", fever);
    // A stamp sheet needs the room of the small banners.
    request.reply.set(first.SPECIAL_GACHA_ID.empty() ? player.tables().all<M_GACHA_BANNER>() : ListOf<M_GACHA_BANNER>());
    request.reply.set(Finds::latest(request.game));
}

template <class Row>
void describeDrawRewards(Definitions& tables, const Goods::List& goods, ListOf<Row>& rows) {
    for (const Good& good : goods) rows.push_back(joined<Row>(*Goods::describe(tables, good)));
}

void giveDrawnCards(Request& request, const S_GACHA& gacha, int count) {
    Player& player = request.player;
    ListOf<L_CARD> drawn;
    std::vector<int> firsts;
    // The fever is read before raiseVoltageOfDraw runs, so a gauge that this draw fills can't
    // change its own cards.
    for (int cardId : Draws::draw(player.tables(), player.chance(), gacha, count, Voltage::feverStart(player) > 0)) {
        // Read before Cards::add, so it tells whether the book held the card before this copy.
        // ID_LIST gets the ids of the new P_CARD rows, not their CARD_IDs.
        const bool isKnown = bool(player.rows<P_BOOK>().find(&P_BOOK::CARD_ID, cardId));
        const Ref<P_CARD> card = Cards::add(player, cardId);
        if (!isKnown) firsts.push_back(card->ID);
        drawn.push_back(Cards::describe(player.tables(), *card));
        Finds::note(player, *player.tables().find(&M_CARD::CARD_ID, cardId));
    }
    request.reply.setRows("L_CARD2", drawn).setIds("ID_LIST", firsts);
}

void raiseVoltageOfDraw(Request& request, int points) {
    const Voltage::Rise rise = Voltage::raise(request.player, points);
    ListOf<L_MUSIC_VOLTAGE_REWARD> rewards;
    for (const Goods::List& goods : rise.fillings) describeDrawRewards(request.player.tables(), goods, rewards);
    // The rewards go out as one flat list, and two counts tell where to cut it: fillings with two
    // goods and then one give 2 and 1, and no filling gives 0 and 0.
    const int first = rise.fillings.empty() ? 0 : int(rise.fillings.front().size());
    request.reply.set("BEFORE_VOLTAGE_POINT", rise.before).set("AFTER_VOLTAGE_POINT", rise.after).set(rewards);
    request.reply.set("IS_VOLTAGE_COUNT", first).set("IS_VOLTAGE_OVER_COUNT", int(rewards.size()) - first);
}

void execGacha(Request& request) {
    Player& player = request.player;
    const auto gacha = Draws::find(player.tables(), request.whole("GACHA_ID"));
    const int count = request.whole("GIVEN_LIMIT");
    if (!gacha) return request.decline("ERR_CODE", DrawCode::unknown);
    if (!Draws::isRunning(player, *gacha)) return request.decline("ERR_CODE", DrawCode::over);
    // Besides taking the price, charge moves a step-up draw on to its next step. So isRunning has
    // to be asked before it: afterwards the step just bought would no longer count as running.
    if (const auto refused = Draws::charge(player, *gacha, count, request.whole("PURCHASE_FLAG") == 1)) return request.decline("ERR_CODE", *refused);
    if (!Goods::fits(player, {Good::card, count})) return request.decline("ERR_CODE", DrawCode::cardBoxFull);

    giveDrawnCards(request, *gacha, count);
    // Ten cards or more bring the bonus, and so does a step of any size. A plain single draw gets
    // an empty list, which the calls below simply pass through.
    const Goods::List bonus = count >= 10 || gacha->STEP_UP_FLAG ? Goods::parse(gacha->BONUS) : Goods::List();
    Draws::reward(player, bonus);
    ListOf<L_BONUS_REWARD> bonusRows;
    describeDrawRewards(player.tables(), bonus, bonusRows);
    // A sheet id that is no number becomes 0. The side is 1 for a single card and 2 for more, so
    // eleven cards stamp side 2.
    const Sheets::Stamped stamped = Sheets::stamp(player, {readInt(gacha->SPECIAL_GACHA_ID).value_or(0), count == 1 ? 1 : 2});
    // Points count for each card: a VOLTAGE of 5 gives 55 points for eleven.
    if (gacha->VOLTAGE) raiseVoltageOfDraw(request, gacha->VOLTAGE * count);
    Deeds::count(player, format("gacha.draw.{0}", gacha->PAGE_ID), count);

    request.reply.set("ERR_CODE", 0).set(bonusRows).set(stamped.cells).set("SPECIAL_GACHA_RESULT_MESSAGE", stamped.message);
    // STEP has already moved on, so ofPage yields the step that comes next and the client learns
    // of it without asking for the page again.
    if (gacha->STEP_UP_FLAG)
        for (auto& next : Draws::ofPage(player, gacha->PAGE_ID)) request.reply.set(*Draws::describe(player, *next));
    // Sent after paying, so that the tickets and points are those that remain.
    sendMeansOfDraw(request, *gacha);
    request.sendStatus();
    request.sendChanged<L_CARD, L_ITEM_LIST>();
}

Sheets::Side sheetAskedFor(Request& request) {
    // GACHA_COUNT is the side of the sheet here, not a number of cards.
    const Sheets::Side side{request.whole("SPECIAL_GACHA_ID"), request.whole("GACHA_COUNT")};
    require(Sheets::count(request.player.tables(), side) > 0);
    return side;
}

void getSpecialGachaList(Request& request) {
    const Sheets::Side side = sheetAskedFor(request);
    // A SHEET_COUNT of 0 or less asks for the sheet that he is on. In the reply COUNT is that one
    // and SHEET_COUNT the one shown.
    const int current = Sheets::current(request.player, side), number = request.whole("SHEET_COUNT") > 0 ? request.whole("SHEET_COUNT") : current;
    request.reply.set(Sheets::cells(request.player, side, number)).set("COUNT", current).set("SHEET_COUNT", number);
    request.reply.set("SPECIAL_GACHA_ID", toText(side.id)).set("GACHA_TIMES_TYPE", toText(side.side)).set("SPECIAL_GACHA_RESULT_MESSAGE", Text(""));
    request.reply.set("ROULETTE_SHEET_MAX", toText(Sheets::count(request.player.tables(), side))).set("ROULETTE_FLAG", Text("1"));
}

void resetSpecialGacha(Request& request) {
    const Sheets::Side side = sheetAskedFor(request);
    require(Sheets::skip(request.player, side, request.whole("SHEET_COUNT")));
    // The current sheet is read again after the skip, so that the reply shows the one he has come
    // to.
    request.reply.set(Sheets::cells(request.player, side, Sheets::current(request.player, side)));
}

/// A row for each ticket, those that end first on top.
void getLimitedGachaTicketList(Request& request) {
    constexpr size_t mostRows = 999;
    const int itemId = request.whole("ITEM_ID");
    require(bool(request.player.table<L_ITEM_LIST>().find(&L_ITEM_LIST::ITEM_ID, itemId)));
    const auto item = Goods::describe(request.player.tables(), Good::item(itemId, 1));
    ListOf<L_LIMITED_GACHA_TICKET> tickets;
    // A stock holds a number of alike tickets and is spread out: stocks of 2 and 3 give five rows
    // with the IDs 1 to 5. Their order is that of Goods::stocks, and the list stops at mostRows.
    for (auto& stock : Goods::stocks(request.player, itemId))
        for (int i = 0; i < stock->COUNT && tickets.size() < mostRows; ++i) {
            tickets.push_back(joined<L_LIMITED_GACHA_TICKET>(*item, *stock));
            tickets.back()->ID = int(tickets.size());
        }
    request.reply.set("LIMITED_GACHA_TICKET_NAME", item->ITEM_NAME).set(tickets);
}

const Routes drawRoutes{
    {"gacha/GetGachaMenuAPI", getGachaMenu},
    {"gacha/GetGachaListAPI", getGachaList},
    {"gacha/ExecGachaAPI", execGacha, Routes::changes},
    {"gacha/GetSpecialGachaListAPI", getSpecialGachaList},
    {"gacha/ResetSpecialGachaAPI", resetSpecialGacha, Routes::changes},
    {"item/GetLimitedGachaTicketListAPI", getLimitedGachaTicketList},
};
}  // namespace
