// What a player gets for coming: the login sheets and the reserved presents. All of it goes to the present box.

#include "core/LoginDay.h"
#include "data/records/Gains.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"
#include "server/rules/Talks.h"
#include "server/web/WebPages.h"

namespace {
/// A day of a sheet. Of the sheet "month" there is a row for each month, by its number.
struct S_LOGIN_REWARD : Record<S_LOGIN_REWARD> {
    // The number of rows of a sheet is also its length, so its days must run from 1 without gaps,
    // with one row each; several goods for a day share its GOODS.
    TXT(SHEET, "");
    INT(DAY, 0);
    TXT(GOODS, "");
};

struct S_RESERVED_PRESENT : Record<S_RESERVED_PRESENT> {
    INT(PRESENT_RESERVED_ID, 0);
    TXT(GOOD, "");
    TXT(PERIOD, "");  // once in each round of it; without one once ever
    TXT(PRESENT_MESSAGE, "");
    TXT(DIALOG_TITLE, "");
    // A pattern for format: {0} is the name of the good, {1} its count.
    TXT(DIALOG_TEXT, "");
};

struct P_LOGIN : Record<P_LOGIN> {
    // 0 means that he has never come, which arrive uses to tell the first day from later ones.
    INT(DAY, 0);  // the latest
    INT(IN_A_ROW, 0);
    INT(MONTH, 0);  // of that day, counted through the years
    INT(IN_MONTH, 0);
};

/// A sheet that he is filling. The beginner's is there from the start, the weekly one from the second day on.
struct P_LOGIN_SHEET : Record<P_LOGIN_SHEET> {
    TXT(SHEET, "");
    // Also the number of the day reached. The next reward is that of STAMPS + 1, however many days
    // he stayed away in between.
    INT(STAMPS, 0);
    // 0 on a fresh sheet, so that it can be stamped on the very day it begins.
    INT(DAY, 0);  // of the latest stamp
};

struct P_RESERVED_PRESENT : Record<P_RESERVED_PRESENT> {
    INT(PRESENT_RESERVED_ID, 0);
    // The number of the latest round in which he had it; a later round makes the present due
    // again.
    INT(ROUND, 0);
};

// These are the values of SHEET in both the reward table and the player's rows, so a change here
// needs the same change in the data.
constexpr char weekSheet[] = "week", monthSheet[] = "month", rookieSheet[] = "rookie", comebackSheet[] = "comeback", passSheet[] = "pass";
constexpr int daysForMonthReward = 20, daysAwayForComeback = 14;
// The numbers go into GET_STATUS of the reply as they are, so the order matters.
enum StampStatus { notYet, earlier, stampedNow };

// A running number: arrive takes a difference of one to mean that he came on two days in a row.
int loginDay(const Player& player) { return Calendar::day(loginDayOf(player.game.now())); }
// Counting through the years keeps the same month of two years apart: December 2024 is 24300,
// January 2025 is 24301.
int loginMonth(const Player& player) {
    const DateTime date = loginDayOf(player.game.now());
    return date.year() * 12 + date.month();
}
int lengthOf(Player& player, const Text& sheet) { return int(player.tables().all(&S_LOGIN_REWARD::SHEET, sheet).size()); }
Ref<P_LOGIN_SHEET> findSheet(Player& player, const Text& sheet) { return player.rows<P_LOGIN_SHEET>().find(&P_LOGIN_SHEET::SHEET, sheet); }

// Starts over even if he has the sheet already. Where an existing sheet must keep its stamps,
// arrive calls player.row directly instead.
void beginSheet(Player& player, const Text& sheet, int stamps = 0) {
    P_LOGIN_SHEET& row = player.row(&P_LOGIN_SHEET::SHEET, sheet);
    row.STAMPS = stamps;
    row.DAY = 0;
}

// A day without a row has no goods. That happens in checkCourse, which asks for the day after the
// last one.
Goods::List rewardOf(Definitions& tables, const Text& sheet, int day) {
    const auto row = tables.all(&S_LOGIN_REWARD::SHEET, sheet).find(&S_LOGIN_REWARD::DAY, day);
    return Goods::parse(row ? row->GOODS : Text(""));
}

/// Once a day: counts it, begins the sheets that are due and puts full ones away. Who has filled the beginner's gets a pass.
void arrive(Player& player) {
    P_LOGIN& login = player.one<P_LOGIN>();
    const int day = loginDay(player);
    // Each route calls arrive first, so later calls on the same day have to end here, before
    // anything is counted twice.
    if (day <= login.DAY) return;
    Deeds::count(player, "login");
    // Stores the new month and compares it with the old one in a single step; the count starts
    // again before today is added.
    if (const int month = loginMonth(player); std::exchange(login.MONTH, month) != month) login.IN_MONTH = 0;
    ++login.IN_MONTH;
    // Here login.DAY is still the previous visit, and so it is for the checks below. It must not
    // be set before the end of this method.
    login.IN_A_ROW = day == login.DAY + 1 ? login.IN_A_ROW + 1 : 1;

    auto isFull = [&](const Ref<P_LOGIN_SHEET>& sheet) { return sheet && sheet->STAMPS >= lengthOf(player, sheet->SHEET); };
    // Has to be asked before the full sheets are erased, as the beginner's sheet is then gone.
    const bool graduates = isFull(findSheet(player, rookieSheet));
    // A full sheet stays for the rest of its last day, so checkPass can still report it as
    // complete, and goes at the first visit of a later day.
    std::erase_if(player.rows<P_LOGIN_SHEET>(), isFull);
    // Setting the flag first keeps the next line from handing out the beginner's sheet again.
    if (graduates) player.status.IS_ROOKIE_BONUS_DONE = 1, beginSheet(player, passSheet);
    if (player.status.IS_ROOKIE_BONUS_DONE == 0) player.row(&P_LOGIN_SHEET::SHEET, rookieSheet);
    // After a visit on day 100, day 114 is too early and day 115 counts, which makes 14 whole days
    // missed. A pass that he is still filling starts again from nothing.
    if (login.DAY > 0 && day - login.DAY > daysAwayForComeback) beginSheet(player, comebackSheet), beginSheet(player, passSheet);
    // Leaves a sheet in progress alone. If the full one was erased above, this adds an empty one,
    // so the week begins again at its first day.
    if (login.DAY > 0) player.row(&P_LOGIN_SHEET::SHEET, weekSheet);
    login.DAY = day;
}

/// The number of the day that is stamped now; 0 if he has no such sheet, or has had today's.
int stamp(Player& player, const Text& name, const char* message) {
    // Relies on arrive having run today: it removes full sheets, and without that the count would
    // go past the last row.
    const Ref<P_LOGIN_SHEET> sheet = findSheet(player, name);
    if (!sheet || sheet->DAY >= loginDay(player)) return 0;
    sheet->DAY = loginDay(player);
    ++sheet->STAMPS;
    // STAMPS has been raised already, so it is the number of today's row as well as the one in the
    // message.
    for (const Good& good : rewardOf(player.tables(), name, sheet->STAMPS))
        Goods::givePresent(player, good, format("{0} {1}日目", message, sheet->STAMPS));
    return sheet->STAMPS;
}

/// The part of a reply that tells of one kind of reward.
struct LoginPart {
    Request& request;
    // Keeps keys such as LOGIN_COUNT apart when several parts share one reply; empty when a part
    // is sent alone.
    Text prefix;

    template <class V>
    void set(const char* key, const V& value) const { request.reply.set(prefix + key, value); }
    template <class Row>
    void setRows(const char* key, const ListOf<Row>& rows) const { request.reply.setRows(prefix + key, rows); }

    void setItems(const char* key, const Goods::List& goods) const {
        ListOf<L_ITEM_INFO> rows;
        for (const Good& good : goods) rows.push_back(joined<L_ITEM_INFO>(*Goods::describe(request.game.tables(), good)));
        setRows(key, rows);
    }
    template <class Row>
    void setDays(const char* key, int32_t Row::*number, const Text& sheet, int today) const {
        // The caller names the field for the day's number, since the row types call it
        // differently. With 7 days and today the 3rd, days 1 and 2 are earlier, 3 is stampedNow
        // and 4 to 7 are notYet.
        ListOf<Row> rows;
        for (int day = 1; day <= lengthOf(request.player, sheet); ++day) {
            Row& row = *rows.emplace_back(make<Row>());
            row.*number = day;
            row.GET_STATUS = day < today ? earlier : day == today ? stampedNow : notYet;
        }
        setRows(key, rows);
    }
};

void checkPass(const LoginPart& part) {
    Player& player = part.request.player;
    const int day = stamp(player, passSheet, "パスのボーナス");
    // Looked up after the stamp, so that today's is included. On the last day IS_LAST_DAY stays 1
    // in later calls, though LOGIN_COUNT is 0 by then.
    const Ref<P_LOGIN_SHEET> pass = findSheet(player, passSheet);
    part.set("LOGIN_COUNT", day);
    part.set("IS_LAST_DAY", int(pass && pass->STAMPS == lengthOf(player, passSheet)));
    part.set("PAYMENT_LOGIN_BONUS_ENABLED", 1);
    if (day == 0) return;
    part.setDays<L_PAYMENT_LOGIN_BONUS>("L_PAYMENT_LOGIN_BONUS", &L_PAYMENT_LOGIN_BONUS::BONUS_COUNT, passSheet, day);
    part.setItems("L_ITEM_INFO", rewardOf(player.tables(), passSheet, day));
    part.set("BACKGROUND", "sheet");
}

/// The sheets of beginners and of those who return also tell what comes next.
void checkCourse(const LoginPart& part, const Text& sheet, const char* key, const char* message) {
    Player& player = part.request.player;
    const int day = stamp(player, sheet, message);
    part.set("LOGIN_COUNT", day);
    // With nothing stamped now, the count of 0 is the whole answer.
    if (day == 0) return;
    // Both courses use the rows of L_COMEBACK_BONUS; the beginner's merely go out under another
    // key.
    part.setDays(key, &L_COMEBACK_BONUS::BONUS_COUNT, sheet, day);
    part.setItems("L_ITEM_INFO", rewardOf(player.tables(), sheet, day));
    part.setItems("L_ITEM_INFO_NEXT", rewardOf(player.tables(), sheet, day + 1));
    part.set("BACKGROUND", "background");
    part.set("BACKGROUND_TODAY", format("sheet_{0}", day));
    // On the last day there is no tomorrow to show, so the name is empty.
    part.set("BACKGROUND_TOMORROW", day < lengthOf(player, sheet) ? format("sheet_{0}", day + 1) : Text(""));
}

void checkRookie(const LoginPart& part) { checkCourse(part, rookieSheet, "L_ROOKIE_BONUS", "はじめてボーナス"); }
void checkComeback(const LoginPart& part) { checkCourse(part, comebackSheet, "L_COMEBACK_BONUS", "おかえりボーナス"); }

void checkMonthTotal(const LoginPart& part) {
    Player& player = part.request.player;
    const int month = loginDayOf(player.game.now()).month(), days = player.one<P_LOGIN>().IN_MONTH;
    const Goods::List goods = rewardOf(player.tables(), monthSheet, month);
    // The count stays at 20 for that whole day. The present is given once because checkWeek comes
    // here only after a fresh stamp.
    if (days == daysForMonthReward)
        for (const Good& good : goods) Goods::givePresent(player, good, format("{0}月の累計ログインボーナス", month));

    ListOf<L_LOGIN_BONUS> cells;
    L_LOGIN_BONUS& cell = *cells.emplace_back(make<L_LOGIN_BONUS>());
    cell.LOGIN_COUNT = daysForMonthReward;
    cell.GET_STATUS = days > daysForMonthReward ? earlier : days == daysForMonthReward ? stampedNow : notYet;
    part.setRows("L_LOGIN_BONUS", cells);
    // All goods are given, but only the first is shown. A month without goods shows an empty
    // reward, so the lines below still have something to read.
    const Ref<L_REWARD> shown = goods.empty() ? make<L_REWARD>() : Goods::describe(player.tables(), goods.front());
    const bool isCard = shown->ITEM_TYPE_ID == Good::card;
    part.set("LOGIN_MONTH", month);
    part.set("LOGIN_MONTH_TOTAL_COUNT", days);
    part.set("LOGIN_MONTH_TOTAL_REWARD_DAYS", daysForMonthReward);
    part.set("LOGIN_MONTH_TOTAL_REWARD_NAME", shown->ITEM_NAME);
    part.set("LOGIN_MONTH_TOTAL_REWARD_ASSET_PATH", Goods::pictureBundle(*shown));
    part.set("LOGIN_MONTH_TOTAL_REWARD_ASSET_NAME", shown->ASSET_NAME);
    // -1 marks a reward that is no card.
    part.set("LOGIN_MONTH_TOTAL_REWARD_CARD_ATTRIBUTE_TYPE", isCard ? shown->CARD_ATTRIBUTE_TYPE : -1);
}

void checkWeek(const LoginPart& part) {
    Player& player = part.request.player;
    const int day = stamp(player, weekSheet, "ログインボーナス");
    part.set("LOGIN_COUNT", day);
    // Also guards the month's reward at the end, which must not be reached twice in a day.
    if (day == 0) return;
    part.setDays("L_LOGIN_BONUS_7DAYS", &L_LOGIN_BONUS_7DAYS::LOGIN_COUNT, weekSheet, day);
    for (const char* key : {"L_ITEM_INFO", "L_LOGIN_BONUS_7DAYS_ITEM_INFO"}) part.setItems(key, rewardOf(player.tables(), weekSheet, day));
    part.set("IS_LOGIN_BONUS_7DAYS", true);
    part.set("LOGIN_BONUS_7DAYS_SEAT_ID", 1);
    part.set("LOGIN_BONUS_7DAYS_COUNT", day);
    part.set("LOGIN_BONUS_7DAYS_BACKGROUND", format("login_sheet_{0}", day));
    part.set("LOGIN_COMBO_COUNT", player.one<P_LOGIN>().IN_A_ROW);
    checkMonthTotal(part);
}

/// Those that are due, which from now on he has had.
ListOf<S_RESERVED_PRESENT> takeReserved(Player& player, size_t most = SIZE_MAX) {
    ListOf<S_RESERVED_PRESENT> due;
    for (auto& present : player.tables().all<S_RESERVED_PRESENT>()) {
        // Stops before the next present is marked, so those beyond the limit remain due for
        // another visit.
        if (due.size() >= most) break;
        // A present without a period gets one that begins and ends now, so the date does not hold
        // it back.
        const Period period = present->PERIOD.empty() ? Period{player.game.now(), player.game.now()} : player.tables().period(present->PERIOD);
        const auto had = player.rows<P_RESERVED_PRESENT>().find(&P_RESERVED_PRESENT::PRESENT_RESERVED_ID, present->PRESENT_RESERVED_ID);
        if (!period.holds(player.game.now()) || (had && had->ROUND >= period.number)) continue;
        // Marked as had at once: whoever calls this has to hand out the presents, as they are not
        // returned a second time.
        player.row(&P_RESERVED_PRESENT::PRESENT_RESERVED_ID, present->PRESENT_RESERVED_ID).ROUND = period.number;
        due.push_back(present);
    }
    return due;
}

void checkReserved(const LoginPart& part) {
    Player& player = part.request.player;
    ListOf<L_PRESENT_RESERVED> presents;
    ListOf<L_PRESENT_RESERVED_ITEM> items;
    // The weekly sheet is missing on the first day, which makes it the sign for that day; arrive
    // must have run before. Both values are read before takeReserved adds rows of its own.
    const bool isFirstDay = !findSheet(player, weekSheet), hadOne = !player.rows<P_RESERVED_PRESENT>().empty();
    // On the first day the limit is 1 if he has had none yet and 0 afterwards; from the second day
    // on there is no limit.
    for (auto& present : takeReserved(player, isFirstDay ? size_t(!hadOne) : SIZE_MAX)) {  // the others wait for the second day
        for (const Good& good : Goods::parse(present->GOOD)) {
            Goods::givePresent(player, good, present->PRESENT_MESSAGE);
            const Ref<L_REWARD> shown = Goods::describe(player.tables(), good);
            // Set before the join, so that the path is carried over into both rows made from it.
            shown->ASSET_PATH = Goods::pictureBundle(*shown);
            L_PRESENT_RESERVED& row = *presents.emplace_back(joined<L_PRESENT_RESERVED>(*shown, *present));
            row.IS_ONCE = present->PERIOD.empty();
            row.IS_DIALOG = 1;
            // The pattern came from the present with the join and is filled in here for each good,
            // so a present of two goods gives two rows with their own texts.
            row.DIALOG_TEXT = format(row.DIALOG_TEXT, shown->ITEM_NAME, good.count);
            items.emplace_back(joined<L_PRESENT_RESERVED_ITEM>(row))->ATTRIBUTE_TYPE = shown->CARD_ATTRIBUTE_TYPE;
        }
    }
    part.setRows("L_PRESENT_RESERVED", presents);
    part.setRows("L_PRESENT_RESERVED_ITEM", items);
}

void checkAllLogins(Request& request) {
    // Comes before the checks, which read the sheets and counts that it prepares.
    arrive(request.player);
    checkPass({request, "PL_"});
    checkRookie({request, "RL_"});
    checkComeback({request, "CL_"});
    checkWeek({request, "NL_"});
    checkReserved({request, "PR_"});
    request.reply.set("HT_NEXT_TALK_ID", Talks::next(request.player, Talks::home)).setRows("HT_L_TALK", request.player.table<L_TALK>());
    request.sendStatus();
}

// The same checks one at a time, with plain keys. Asking for them separately or again on one day
// gives nothing twice, as arrive and the stamps remember the day.
template <void (*check)(const LoginPart&)>
void checkOneLogin(Request& request) {
    arrive(request.player);
    check({request, ""});
    request.sendStatus();
}

/// What the button of my page tells: all days of the pass.
WebPage passPage(Visit& visit) {
    Definitions& tables = visit.game.tables();
    std::vector<std::vector<Text>> rows;
    // One line for each good, so a day with two goods appears twice under the same number.
    for (auto& day : tables.all(&S_LOGIN_REWARD::SHEET, passSheet))
        for (const Good& good : Goods::parse(day->GOODS)) {
            const Ref<L_REWARD> shown = Goods::describe(tables, good);
            rows.push_back({format("{0}日目", day->DAY), Html::picture(Goods::pictureBundle(*shown), shown->ASSET_NAME, 48),
                            Html::escaped(shown->ITEM_NAME), format("×{0:N0}", good.count)});
        }
    // The 30 in the text is written out, while the table below follows the sheet; a change to the
    // sheet's length needs both.
    return {"ほしぞらパス", Html::picture("home_banner", "info_pass") +
                                Html::paragraph("パスを持っていると、ログインした日に30回までごほうびがもらえます。お休みした日は数えません。") +
                                Html::heading("パスをもらうには") +
                                Html::paragraph(format("はじめてボーナスを受け取りきった次の日と、{0}日以上お休みしてもどった日にもらえます。", daysAwayForComeback)) +
                                Html::heading("ごほうび") + Html::table({}, rows)};
}

/// He is no beginner, and has had all of today.
void prepareGreeted(Player& player, const Text&) {
    player.status.IS_ROOKIE_BONUS_DONE = 1;
    P_LOGIN& login = player.one<P_LOGIN>();
    // With today's day stored, arrive ends at once and begins no sheets, so there is nothing to
    // stamp.
    login.DAY = loginDay(player);
    login.MONTH = loginMonth(player);
    login.IN_A_ROW = login.IN_MONTH = 1;
    // The result is dropped on purpose: the presents count as had without reaching the present
    // box.
    takeReserved(player);
}

/// "pass 11": he has so many stamps on this sheet, and the next comes tomorrow.
void prepareSheet(Player& player, const Text& value) {
    const Text name = split(value, " ")[0];
    // For "pass 11" the sheet gets 11 stamps, so tomorrow's is the 12th.
    beginSheet(player, name, numberInName(value));
    // Must follow beginSheet, which sets the day to 0 and would let him stamp today.
    findSheet(player, name)->DAY = loginDay(player);
}

// Even a check that finds nothing to give may write, since arrive counts the day, so each route is
// marked as changing the player.
const Routes loginRoutes{
    {"login/CheckAllLoginBonusAPI", checkAllLogins, Routes::changes},
    {"login/CheckLoginBonusAPI", checkOneLogin<checkWeek>, Routes::changes},
    {"login/CheckRookieBonusAPI", checkOneLogin<checkRookie>, Routes::changes},
    {"login/CheckComebackBonusAPI", checkOneLogin<checkComeback>, Routes::changes},
    {"login/CheckPaymentLoginBonusAPI", checkOneLogin<checkPass>, Routes::changes},
    {"present/CheckPresentReservedAPI", checkOneLogin<checkReserved>, Routes::changes},
};
const WebPages loginPages{{"notice/pass", passPage}};
const Preparations loginPreparations{{"greeted", prepareGreeted}, {"sheet", prepareSheet}};
}  // namespace
