/*
 * Chooses the news whose dates include the present moment and gives it out in two ways. The web
 * page lists the notices, while tell writes the short lines, headed by a warning about tickets
 * that are about to end, as JSON into the player's status. Both go through rowsOfNow, so a new
 * table of news needs the two date fields.
 */
#include "server/daily/Notices.h"

#include "data/records/Gains.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/gacha/Draws.h"
#include "server/rules/Goods.h"
#include "server/web/WebPages.h"

namespace {
// Adds the dates to the client's row for choosing alone; tell joins each line back into a plain
// L_SHORT_NEWS before sending it.
struct S_SHORT_NEWS : Record<S_SHORT_NEWS, L_SHORT_NEWS> {
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

struct S_NOTICE : Record<S_NOTICE> {
    TXT(PAGE, "");
    TXT(TAG, "");
    TXT(TITLE, "");
    TXT(PICTURE, "");  // of the bundle home_banner
    TXT(START_DATE, "");
    TXT(END_DATE, "");
};

template <class Row>
ListOf<Row> rowsOfNow(Game& game) {
    ListOf<Row> rows = game.tables().all<Row>();
    // The time is read once, so all rows are judged by the same moment.
    std::erase_if(rows, [now = game.now()](auto& row) { return !Calendar::within(now, row->START_DATE, row->END_DATE); });
    return rows;
}

/// Tickets in their last week, and when they end; none if there are none.
Ref<L_SHORT_NEWS> ticketsThatEnd(Player& player) {
    constexpr int opensPage = 5;
    std::vector<std::pair<DateTime, int>> ends;  // one for each day, the first moment at which some of them go
    for (auto& stock : Goods::stocks(player, Draws::ticket)) {
        const auto end = DateTime::parse(stock->END_DATE);
        // Stocks without a readable end date are passed over, as are those with seven days or more
        // to go.
        if (!end || *end >= player.game.now().addDays(7)) continue;
        // Compares with the latest group only, so the stocks have to come in order of their end.
        // Then 3 tickets ending at 10:00 and 2 at 18:00 of one day become 5 with the time 10:00.
        if (ends.empty() || ends.back().first.date() != end->date()) ends.emplace_back(*end, 0);
        ends.back().second += stock->COUNT;
    }
    if (ends.empty()) return {};
    const Ref<L_REWARD> ticket = Goods::describe(player.tables(), Good::item(Draws::ticket, 1));
    auto line = make<L_SHORT_NEWS>();
    // The name stands before the first group only; the still empty DESCRIPTION is what tells it
    // apart.
    for (auto& [end, count] : ends)
        line->DESCRIPTION += format("{0}{1}{2}は {3} まで", line->DESCRIPTION.empty() ? ticket->ITEM_NAME : Text("、"), count, ticket->ITEM_UNIT,
                                    end.text("MM/dd HH:mm"));
    line->DESCRIPTION += "！";
    line->TRY_MOVE_TYPE = opensPage;
    line->SETTING_KEY = "GachaMenu";
    return line;
}

WebPage noticesPage(Visit& visit) {
    Text body = "";
    for (auto& notice : rowsOfNow<S_NOTICE>(visit.game)) {
        // A notice without a start date gets the calm tag and no "from" date.
        const auto start = DateTime::parse(notice->START_DATE);
        body += Html::entry(notice->PAGE, format(R"(<span class="tag{0}">{1}</span> <small>{2}</small>{3}<div>{4}</div>)", start ? "" : " calm",
                                                 Html::escaped(notice->TAG), start ? start->text("MM/dd から") : Text(""),
                                                 notice->PICTURE.empty() ? Text("") : Html::picture("home_banner", notice->PICTURE),
                                                 Html::escaped(notice->TITLE)));
    }
    return {"お知らせ", body};
}

const WebPages noticePages{{"notice", noticesPage}};
}  // namespace

void Notices::tell(Player& player) {
    ListOf<L_SHORT_NEWS> lines;
    if (const auto tickets = ticketsThatEnd(player)) lines.push_back(tickets);
    for (auto& line : rowsOfNow<S_SHORT_NEWS>(player.game)) lines.push_back(joined<L_SHORT_NEWS>(*line));
    JsonWriter json;
    json.object().key("L_SHORT_NEWS").object();
    // The lines become members named "0", "1" and so on, not an array, with the ticket warning
    // first.
    for (int i = 0; auto& line : lines) json.key(toText(i++)).raw(line->toJson());
    player.status.MY_ROOM_SHORT_NEWS = json.end().end().text();
    // Moves forward only, even when the newest notice is taken down. The dates are compared as
    // text, so they must be written with the year first and with leading zeros.
    for (auto& notice : rowsOfNow<S_NOTICE>(player.game))
        player.status.NEWS_DISPLAY_DATE = std::max(player.status.NEWS_DISPLAY_DATE, notice->START_DATE);
}
