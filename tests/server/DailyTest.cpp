/*
 * Moves the game's clock to chosen moments and checks what an account is given then: login sheets,
 * reserved presents, campaign rewards and the ticker about tickets that run out. Presents and
 * receipts are also asked for twice, by the wrong account or without room, to show that nothing is
 * handed out again or to others. The last test follows the links of the notice pages from one to
 * the next. Replies depend on the clock and on earlier logins, so the order of the steps inside a
 * test matters.
 */
#include <regex>

#include "GameServer.h"
#include "core/PageKey.h"
#include "data/ZT_User.h"
#include "server/gacha/Draws.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"
#include "server/web/WebPages.h"

namespace {
class Daily : public GameServer {
protected:
    void setClock(const DateTime& now) { game_->clock.set(now); }
    // The comma operator runs from left to right, so the clock is set before the request is sent
    // and the reply is what gets returned.
    JsonValue logIn(const Device& device, const DateTime& now) { return setClock(now), ask(device, "login/CheckAllLoginBonusAPI"); }
    // The start time is an option that is read when the game starts, so the restart has to come
    // between setting it and creating the account.
    Device createAt(const DateTime& now, const Text& player) { return options_.clock = now, restart(), create(player); }
    JsonValue receive(const Device& device, const Text& ids, const Text& transaction = "") {
        return ask(device, "present/ReceivePresentAPI", R"("PAGE_NUM":1,"PRESENT_ID_LIST":[)" + ids + "]", transaction);
    }
};

TEST_F(Daily, SheetsFollowTheDaysThatBeginAtFour) {
    const Device device = createAt({2019, 12, 2, 12}, "newcomer");
    struct Login {
        DateTime time;
        int week, rookie, pass, comeback, inARow;
    };
    // Each row holds the counts expected after the rows above it; 0 stands for a sheet that gives
    // nothing. At 3:59 on 3 December it is still the 2nd, at 4:00 the next day begins. 3:00 on the
    // 5th belongs to the 4th and makes three days in a row, while the 7th leaves out two days and
    // starts again at 1. The beginner's sheet goes on by logins, not by dates: its fourth day
    // falls on the 7th. After its seventh day the pass begins, and the week's sheet returns to 1
    // after 7.
    const Login logins[] = {
        {{2019, 12, 2, 12}, 0, 1, 0, 0, 0},     {{2019, 12, 3, 3, 59}, 0, 0, 0, 0, 0}, {{2019, 12, 3, 4}, 1, 2, 0, 0, 2},
        {{2019, 12, 3, 23}, 0, 0, 0, 0, 0},     {{2019, 12, 5, 3}, 2, 3, 0, 0, 3},     {{2019, 12, 7, 12}, 3, 4, 0, 0, 1},
        {{2019, 12, 8, 12}, 4, 5, 0, 0, 2},     {{2019, 12, 9, 12}, 5, 6, 0, 0, 3},    {{2019, 12, 10, 12}, 6, 7, 0, 0, 4},
        {{2019, 12, 11, 12}, 7, 0, 1, 0, 5},    {{2019, 12, 25, 12}, 1, 0, 2, 0, 1},   {{2020, 1, 25, 12}, 2, 0, 1, 1, 1},
        {{2020, 1, 20, 12}, 0, 0, 0, 0, 0},  // a clock that was set back
    };
    for (const Login& login : logins) {
        const JsonValue reply = logIn(device, login.time);
        auto count = [&](const Text& key) { return int(reply[key].whole(0)); };
        EXPECT_EQ((std::array{count("NL_LOGIN_COUNT"), count("RL_LOGIN_COUNT"), count("PL_LOGIN_COUNT"), count("CL_LOGIN_COUNT"), count("NL_LOGIN_COMBO_COUNT")}),
                  (std::array{login.week, login.rookie, login.pass, login.comeback, login.inARow})) << login.time.text();
        // Else the client would not show the beginner's last day.
        EXPECT_TRUE(login.rookie == 0 || reply["U_STATUS"]["IS_ROOKIE_BONUS_DONE"].whole() == 0) << login.time.text();
    }
}

TEST_F(Daily, TheMonthsCardAndEachReservedPresentComeOnce) {
    const Device device = createAt({2019, 12, 1, 12}, "newcomer");
    // Two logins on each of 30 days: whatever is handed out per login and not per day or month
    // would be counted double below.
    for (int day = 0; day < 30; ++day)
        for (int hour : {12, 18}) logIn(device, DateTime(2019, 12, 1, hour).addDays(day));
    with(device, [](Player& player) {
        auto count = [&](const Text& message) { return std::ranges::count(player.rows<P_PRESENT>(), message, [](auto& row) { return row->PRESENT_MESSAGE; }); };
        EXPECT_EQ(count("12月の累計ログインボーナス"), 2);  // a card and a stamp
        EXPECT_EQ(count("旅立ちのお祝い"), 1);
        EXPECT_EQ(count("今月のごあいさつ"), 1);
        EXPECT_EQ(count("週末のおたのしみ"), 4);  // on the first day, a Sunday, there is one present only
    });
}

TEST_F(Daily, APresentIsHadOnceByItsOwnerAndOnlyIfItFits) {
    const Device device = create(), other = create();
    std::vector<Text> ids;
    with(device, [&](Player& player) {
        // Three presents for three fates: the gold always fits, the card finds no room with
        // CARD_MAX at 0, and 5 more stamina would lift 995 to 1000.
        Prepared::step(player, "presents", "gold*100, card:103, stamina*5");
        player.status.CARD_MAX = 0;
        player.status.STM = 995;
        for (auto& present : player.rows<P_PRESENT>()) ids.push_back(toText(present->ID));
    });
    EXPECT_FALSE(receive(other, ids[0])["IS_SUCCESS"].boolean(true));
    // The second request repeats the transaction, as a client does that missed the reply. It is
    // told of success again, but the gold below has grown by 100 only once.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(receive(device, ids[0], "same")["IS_SUCCESS"].boolean());
    // With a new transaction, a present already taken, the two that do not fit and an empty list
    // are refused alike. The gold stays at 5000 + 100 and two of the three presents remain.
    for (const Text& again : {ids[0], ids[1], ids[2], Text("")}) {
        const JsonValue reply = receive(device, again);
        EXPECT_FALSE(reply["IS_SUCCESS"].boolean(true));
        EXPECT_EQ(reply["U_STATUS"]["GOLD"].whole(), 5100);
        EXPECT_EQ(reply["U_STATUS"]["PRESENT_COUNT"].whole(), 2);
    }
}

TEST_F(Daily, ReceiptsAreShownToTheirOwnerOnly) {
    Text id, key, otherKey;
    with(create(), [&](Player& player) { id = ZT_User::ConvertDispUserID(player.status.USER_ID), key = pageKeyOf(player.status.UUID); });
    with(create(), [&](Player& player) { otherKey = pageKeyOf(player.status.UUID); });
    // The page needs the key that belongs to the user ID: the key of another account, though a
    // real one, is answered like a missing one, with 404.
    for (auto [given, status] : {std::pair{key, 200}, {otherKey, 404}, {"", 404}})
        EXPECT_EQ(WebPages::answer(*game_, "notice/present", {{"uid", id}, {"key", given}}).status, status);
}

TEST_F(Daily, EachKindCanBeAskedForAloneAndIsThenNotGivenAgain) {
    const Device device = createAt({2019, 12, 2, 12}, "newcomer");
    with(device, [](Player& player) {
        for (const char* sheet : {"pass 2", "comeback 4"}) Prepared::step(player, "sheet", sheet);
    });
    EXPECT_EQ(ask(device, "login/CheckAllLoginBonusAPI")["PR_L_PRESENT_RESERVED"].size(), 1u);
    setClock({2019, 12, 3, 12});
    // Each kind moves its own sheet by one day: the pass prepared at 2 answers 3, the comeback
    // sheet prepared at 4 answers 5.
    for (auto [kind, day] : {std::pair{"Login", 1}, {"Rookie", 2}, {"PaymentLogin", 3}, {"Comeback", 5}})
        EXPECT_EQ(ask(device, format("login/Check{0}BonusAPI", kind))["LOGIN_COUNT"].whole(), day) << kind;
    EXPECT_GT(ask(device, "present/CheckPresentReservedAPI")["L_PRESENT_RESERVED"].size(), 0u);
    const JsonValue all = ask(device, "login/CheckAllLoginBonusAPI");
    // The default of -1 makes a missing key fail; the reply has to name each count and say 0,
    // since the single requests have used up the day.
    for (const Text kind : {"NL_", "RL_", "PL_", "CL_"}) EXPECT_EQ(all[kind + "LOGIN_COUNT"].whole(-1), 0) << kind;
    EXPECT_EQ(all["PR_L_PRESENT_RESERVED"].size(), 0u);
}

TEST_F(Daily, ASerialCodeCountsOnce) {
    const Device device = create();
    // An unknown code, a valid one, and the same valid one again. The two presents counted
    // afterwards are the reward of the one success.
    for (auto [code, success] : {std::pair{1, 0}, {20190101, 1}, {20190101, 0}})
        EXPECT_EQ(ask(device, "special/ReceiveCampaignRewardAPI", "\"SERIAL_CODE\":" + toText(code))["IS_SUCCESS"].whole(), success);
    with(device, [](Player& player) { EXPECT_EQ(player.rows<P_PRESENT>().size(), 2u); });
}

TEST_F(Daily, TheTickerBeginsWithTicketsInTheirLastWeek) {
    const Device device = create("newcomer");
    const auto firstLine = [&] {
        Text line;
        with(device, [&](Player& player) {
            line = Json::parse(player.currentStatus().MY_ROOM_SHORT_NEWS).root()["L_SHORT_NEWS"][0]["DESCRIPTION"].text();
        });
        return line;
    };
    const auto give = [&](int count) { with(device, [count](Player& player) { Goods::give(player, Good::item(Draws::ticket, count)); }); };
    // Read before any ticket is given, to have the line that must be back when no deadline is
    // near.
    const Text usual = firstLine();
    game_->clock.set(DateTime(2019, 11, 2, 12));
    // Both gifts share a deadline 30 days on, 2 December at 12:00, so the ticker adds them up to
    // 99. The two tickets of the next day run out on the 3rd and are told apart.
    give(90);
    give(9);
    game_->clock.set(DateTime(2019, 11, 3, 12));
    give(2);
    // A deadline is shown from seven days before: on 25 November at 11:00 one hour is still
    // lacking for the 99, and on the 26th at 11:00 one hour for the other 2. On 4 December both
    // have passed.
    for (auto [day, line] : {std::pair{DateTime(2019, 11, 25, 11), usual}, {DateTime(2019, 11, 26, 11), "ガチャチケット99枚は 12/02 12:00 まで！"},
                             {DateTime(2019, 12, 1, 11), "ガチャチケット99枚は 12/02 12:00 まで、2枚は 12/03 12:00 まで！"},
                             {DateTime(2019, 12, 4), usual}}) {
        game_->clock.set(day);
        EXPECT_EQ(firstLine(), line) << day.text();
    }
}

TEST_F(Daily, EveryLinkAndPictureOfTheNoticesLeadsSomewhere) {
    setClock({2019, 12, 7, 12});  // a weekend has a notice of its own
    std::vector<Text> addresses{"notice", "policy"};
    // The group takes as little as it can, so that a closing slash stays outside it: "notice/" and
    // "notice" count as one address.
    const std::regex link(R"re(<(?:a|img) [^>]*(?:href|src)="([^"]*?)/?")re");
    // The list grows while it is walked, which an index survives and an iterator would not. An
    // address is added only if it is not there yet, so pages that link to each other do not keep
    // the loop going.
    for (size_t i = 0; i < addresses.size(); ++i) {
        const WebPages::Answer page = WebPages::answer(*game_, addresses[i], {});
        EXPECT_EQ(page.status, 200) << addresses[i];
        if (page.kind == "image/png") continue;
        for (std::sregex_iterator found(page.body.begin(), page.body.end(), link), end; found != end; ++found)
            if (std::ranges::count(addresses, Text((*found)[1].str())) == 0) addresses.push_back((*found)[1].str());
    }
    // Keeps the test from passing with an expression that finds no links at all.
    EXPECT_GT(addresses.size(), 30u);
    // Steps out of the folder, resources that are not meant as pictures, a folder itself, and the
    // receipts without ID and key.
    for (const char* address : {"../pages/help", "picture/../resources.pack", "picture/resources/Font/GameFont.otf", "picture/items", "notice/present"})
        EXPECT_EQ(WebPages::answer(*game_, address, {}).status, 404) << address;
}
}  // namespace
