/*
 * Checks the rules beneath the requests: paying and giving goods, experience, counted deeds,
 * prepared players, recurring periods and the game's clock. Most tests change a player directly
 * and read his status or tables, and the calendar test needs no server at all. The clock test
 * replaces the device's time and restarts the game between readings, so its steps build on one
 * another and the real time must be put back at the end.
 */
#include <chrono>
#include <thread>

#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Log.h"
#include "server/rules/Cards.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Ranks.h"
#include "tests/server/GameServer.h"

using ServerRules = GameServer;

TEST_F(ServerRules, TakesAllOfAPriceOrNothing) {
    with(create(), [](Player& player) {
        Goods::give(player, Goods::parse("paidCoin*10, item:810*3, card:101"));
        // With 50 free and 10 paid coins, 61 are too many. In the third price, 55 coins use the
        // free ones and 5 paid, which leaves 5 for the 6 asked. Goods named twice add up: 2 and 2
        // are more than the 3 owned.
        for (auto price : {"gold*1, coin*61", "paidCoin*11", "coin*55, paidCoin*6", "item:810*2, item:810*2", "item:811", "card:101*2"})
            EXPECT_FALSE(Goods::pay(player, Goods::parse(price))) << price;
        // A negative price would otherwise be a way to gain gold.
        EXPECT_FALSE(Goods::pay(player, Good{Good::gold, -5}));
        EXPECT_EQ(player.status.GOLD, 5000);

        // Free coins go first: 53 takes all 50 of them and 3 of the 10 paid, leaving 7.
        EXPECT_TRUE(Goods::pay(player, Goods::parse("coin*53, item:810*3, card:101")));
        EXPECT_EQ(player.status.FREE_STONE, 0);
        EXPECT_EQ(player.status.PURCHASE_STONE, 7);
        EXPECT_EQ(Goods::owned(player, 810), 0);
        // The card paid must not be one that the first deck uses.
        for (int id : Decks::cardIds<U_DECK>(player, 1)) EXPECT_TRUE(Cards::find(player, id));
    });
}

TEST_F(ServerRules, MakesPresentsOfWhatFindsNoRoom) {
    with(create(), [](Player& player) {
        // Leaves room for exactly one more card.
        player.status.CARD_MAX = int(player.rows<P_CARD>().size()) + 1;
        const Goods::Given given = Goods::give(player, Goods::parse("card:101*3, gold*2147483640, gold*7"));
        EXPECT_EQ(given.cards.size(), 1);
        // Two cards find no room, and the two amounts of gold overflow into a single present.
        EXPECT_EQ(given.presents, 3);
        EXPECT_EQ(player.table<L_PRESENT>().at(1)->ASSET_NAME, "101");
        EXPECT_EQ(player.status.GOLD, 999'999'999);
        // Together the gold is 2147483647, and with the 5000 already owned it exceeds an int. The
        // subtraction comes first here so that this sum doesn't overflow either.
        EXPECT_EQ(player.table<L_PRESENT>().at(0)->ITEM_COUNT, 2147483647 - 999'999'999 + 5000);
    });
}

TEST_F(ServerRules, FillsTheStaminaAtANewRank) {
    with(create(), [](Player& player) {
        const U_STATUS& status = player.status;
        const auto ranks = player.tables().all<S_RANK>();
        // Emptied, so that any filling shows.
        EXPECT_TRUE(Goods::pay(player, Good{Good::stamina, status.STM}));
        // One point short of the next rank: the rank and the empty stamina must stay.
        Ranks::addExperience(player, ranks[0]->END_EXP - 1);
        EXPECT_EQ(std::pair(status.LV, status.STM), std::pair(1, 0));
        // 1 ends the first rank, the next amount ends the second, and 4 are left over in the
        // third, where the stamina is full.
        Ranks::addExperience(player, 1 + ranks[1]->END_EXP + 4);
        EXPECT_EQ(std::tuple(status.LV, status.EXP, status.STM), std::tuple(3, 4, ranks[2]->STM_MAX));
        // Far more than the ranks need, added to the 4 already there: the last rank is reached and
        // its experience stays at the end value.
        Ranks::addExperience(player, INT32_MAX);
        EXPECT_EQ(std::pair(status.LV, status.EXP), std::pair(ranks.back()->LV, status.END_EXP));
    });
}

TEST_F(ServerRules, CountsDeedsInAllAndByDay) {
    const Device device = create();
    with(device, [](Player& player) { Deeds::count(player, "test.clear.1", 2); });
    game_->clock.pass(*TimeSpan::parse("1d"));
    with(device, [](Player& player) {
        Deeds::count(player, "test.clear.2");
        // A shorter name sums up what lies under it: 2 from yesterday and 1 from today.
        EXPECT_EQ(Deeds::total(player, "test.clear"), 3);
        EXPECT_EQ(Deeds::today(player, "test.clear"), 1);
        EXPECT_EQ(Deeds::today(player, "test.clear.1"), 0);
    });
}

TEST_F(ServerRules, PreparesPlayersWithoutAFaultInItsTables) {
    // Preparing may log, but nothing as grave as an error. The listener is taken away at the end
    // so that it doesn't judge the lines of later tests.
    const int listener = Log::listen([](const LogLine& line) { EXPECT_LT(line.kind, LogKind::error) << line.message; });
    for (auto [name, cards] : {std::pair{"midway", 60}, {"veteran", 400}})
        with(create(name), [cards = cards](Player& player) {
            EXPECT_EQ(int(player.table<L_CARD>().size()), cards);
            // The prepared deck must be playable as it stands: no empty place, and a cost within
            // the player's limit.
            EXPECT_EQ(std::ranges::count(Decks::cardIds<U_DECK>(player, 1), Decks::empty), 0);
            EXPECT_LE(player.table<U_DECK_STATUS>().at(0)->COST_TOTAL, player.status.CARD_COST_MAX);
            for (auto& present : player.table<L_PRESENT>()) EXPECT_FALSE(present->ITEM_NAME.empty());
        });
    Log::unlisten(listener);
}

TEST(Calendar, FindsTheLatestRound) {
    struct Case {
        const char *every, *lasts, *now, *start, *end;
        int number;
    };
    // Rounds are counted from FIRST, so earlier ones are negative: 22 December is two weeks before
    // and gives -2. Without a length a round lasts until one second before the next. The year's
    // case shows that the latest round may be over: on 1 January 2031 it is still that of 2030,
    // number 11, which ended in February.
    for (const Case& one : {Case{"7d", "", "2019-01-12 14:59:59", "2019-01-05 15:00:00", "2019-01-12 14:59:59", 0},
                            {"7d", "1d12h", "2019-01-12 15:00:00", "2019-01-12 15:00:00", "2019-01-14 02:59:59", 1},
                            {"7d", "", "2018-12-24 00:00:00", "2018-12-22 15:00:00", "2018-12-29 14:59:59", -2},
                            {"month", "", "2020-03-05 14:00:00", "2020-02-05 15:00:00", "2020-03-05 14:59:59", 13},
                            {"year", "30d", "2031-01-01 00:00:00", "2030-01-05 15:00:00", "2030-02-04 14:59:59", 11}}) {
        S_PERIOD period;
        period.FIRST = "2019-01-05 15:00:00";
        period.EVERY = one.every;
        period.LASTS = one.lasts;
        const Period round = Calendar::latest(period, *DateTime::parse(one.now)).value();
        EXPECT_EQ(round.start.text() + round.end.text(), Text(one.start) + one.end) << one.now;
        EXPECT_EQ(round.number, one.number) << one.now;
    }
    // Without a number, a unit or both, with a sign, or with digits left over, a span is refused.
    for (auto bad : {"", "3", "h", "-3h", "3h5"}) EXPECT_FALSE(TimeSpan::parse(bad)) << bad;
}

TEST_F(ServerRules, RenewsDatedTablesWithEachRound) {
    // The dates must suit the time that was just set: the first event's end can be read, and the
    // event is running.
    auto versionAt = [this](const DateTime& time) {
        game_->tables().setNow(time);
        const auto events = game_->tables().all<M_EVENT>();
        EXPECT_TRUE(DateTime::parse(events.at(0)->END_DATE));
        EXPECT_TRUE(Calendar::within(time, events[0]->START_DATE, events[0]->END_DATE));
        return game_->tables().table(recordClass<M_EVENT>()).version;
    };
    // An hour within the same round must leave the version alone, while a year later the dates
    // differ and so must the version.
    EXPECT_EQ(versionAt({2031, 3, 4, 10}), versionAt({2031, 3, 4, 11}));
    EXPECT_NE(versionAt({2031, 3, 4}), versionAt({2032, 3, 4}));
}

TEST_F(ServerRules, KeepsItsClockGoingForwardAndLetsOnlyTestersTravel) {
    options_.clock.reset();  // it is the device's
    const Device device = create();
    // Cut after the minutes, so that passing seconds don't matter.
    auto told = [&](const char* more = "") { return ask(device, "GetMasterManagementAPI", more)["NOW_DATE"].text().substr(0, 16); };
    for (auto [day, expected] : {std::pair{DateTime(2031, 8, 31, 23, 59), "2031-08-31 23:59"},
                                 {{2031, 9, 1, 0, 1}, "2031-09-01 00:01"},
                                 {{2030, 1, 1}, "2031-09-01 00:01"},
                                 {{2030, 1, 2}, "2031-09-02 00:01"},      // it stays ahead, and its days pass
                                 {{2029, 12, 31}, "2031-09-02 00:01"},
                                 {{2031, 9, 1}, "2031-09-02 00:01"}}) {  // but this is soon over
        // The day is copied into the function, which is still called after this turn of the loop.
        // The device's time is wanted in milliseconds.
        DateTime::replaceNow([day = day] { return day.localToUnix() * 1000; });
        restart();
        EXPECT_EQ(told(), expected);
        EXPECT_LT(game_->clock.told(), DateTime(2020, 9, 30));
    }
    DateTime::replaceNow([] { return DateTime(2029, 1, 1).localToUnix() * 1000; });  // while the game runs
    // Set back while running, the game's time must still advance. The short sleep makes the strict
    // comparison possible.
    const DateTime before = game_->clock.now();
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    EXPECT_GT(game_->clock.now(), before);
    EXPECT_EQ(told(), "2031-09-02 00:01");
    // The device is now ahead of the game's time, so the game follows it again, without a restart.
    DateTime::replaceNow([] { return DateTime(2031, 9, 2, 9).localToUnix() * 1000; });  // and set right again
    EXPECT_EQ(told(), "2031-09-02 09:00");
    const char* travel = R"("TIME_MACHINE_TIME":"2040-01-01 10:00:00")";
    auto playedAt = [&](const char* more) { return ask(device, "item/GetEventPointListAPI", more)["NOW_DATE"].text().substr(0, 16); };
    // Without testers the wish to travel is ignored. With them it holds for the one request that
    // carries it, and the next is back in the present.
    EXPECT_EQ(playedAt(travel), "2031-09-02 09:00");
    options_.testers = true;
    restart();
    EXPECT_EQ(playedAt(travel), "2040-01-01 10:00");
    EXPECT_EQ(playedAt(""), "2031-09-02 09:00");
    EXPECT_EQ(told(travel), "2031-09-02 09:00");  // a running time machine would else add its leap again at each coming home
    // Puts the replaced time away, so that later tests don't run with a clock that stands still.
    DateTime::replaceNow({});
}
