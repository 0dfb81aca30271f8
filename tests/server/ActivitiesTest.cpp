/*
 * Exercises missions, exchanges and explorations through the server's requests, with a new player
 * for every test and a clock that the test moves by hand. Deeds and possessions are put straight
 * into the player's data, then replies and stored data are compared with what should have changed.
 * The steps of a test depend on their order, as the clock runs on from step to step and a request
 * can itself settle the missions of a day gone by.
 */
#include "GameServer.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"

namespace {
class Activities : public GameServer {
protected:
    void SetUp() override {
        // The base comes first because game_ has to exist before its clock is moved, and the clock
        // is set before the player is created so that he begins on that Sunday.
        GameServer::SetUp();
        game_->clock.set(DateTime(2030, 1, 6, 23, 0, 0));  // a Sunday
        me = create();
    }
    void does(const char* deed, int times = 1) {
        with(me, [&](Player& player) { Deeds::count(player, deed, times); });
    }
    void prepare(const char* step, const char* value) {
        with(me, [&](Player& player) { Prepared::step(player, step, value); });
    }
    int owned(int type, int id = 0) {
        int count = 0;
        with(me, [&](Player& player) { count = Goods::owned(player, type, id); });
        return count;
    }
    void pass(const char* span) { game_->clock.pass(*TimeSpan::parse(span)); }
    /// -1 if it is not listed.
    int64_t progress(int tab, int id) {
        // Asking is more than a look: a finished daily mission that was listed can still be paid
        // after its day, and a later listing can set off that payment. A listed mission without
        // progress gives 0, which leaves -1 for an absent one.
        for (JsonValue row : ask(me, "mission/GetMissionListAPI", format("\"EVENT_TYPE\":{0}", tab))["L_MISSION"])
            if (row["MISSION_ID"].whole() == id) return row["CHALLENGE_COUNT"].whole();
        return -1;
    }
    int64_t receive(int id) { return ask(me, "mission/ReceiveMissionRewardAPI", format("\"MISSION_ID\":{0}", id))["STATUS"].whole(); }
    JsonValue exchange(int id, int times) {
        return ask(me, "exchange/ExecExchangeAPI", format("\"EXCHANGE_ID\":{0},\"GIVEN_LIMIT\":{1}", id, times));
    }

    Device me;
};

TEST_F(Activities, MissionsCountWithinTheirRoundAndDailyOnesChangeAtFour) {
    does("quest.clear.1.1.1.1", 2);
    does("chest", 10);
    // 23:00 plus 4h59m is 03:59 on Monday, still in Sunday's daily round; two minutes more make it
    // 04:01, and the daily counts are back at 0.
    pass("4h59m");
    EXPECT_EQ(progress(2, 103), 2);
    EXPECT_EQ(progress(1, 2302), -1) << "the weekend is over";
    EXPECT_EQ(receive(2302), 10);
    pass("2m");
    EXPECT_EQ(progress(2, 103), 0);
    // The listing just above has already moved the daily missions on to the new day. In the next
    // test the same request comes before such a listing and is paid with 0.
    EXPECT_EQ(receive(102), 20);
    EXPECT_EQ(progress(0, 1111), 1) << "normal ones stay";
}

TEST_F(Activities, WhatAListOfMissionsOfferedIsPaidOnceAfterItsDay) {
    // Both figures are running totals, not the gain of the last step: gold above the 5000 that a
    // new player starts with, and gold waiting in presents.
    const auto paid = [this](int purse, int presents) {
        with(me, [&](Player& player) {
            int waiting = 0;
            for (auto& present : player.rows<P_PRESENT>()) waiting += present->ITEM_TYPE_ID == Good::gold ? present->ITEM_COUNT : 0;
            EXPECT_EQ(std::pair(player.status.GOLD - 5000, waiting), std::pair(purse, presents));
            EXPECT_EQ(Deeds::total(player, "mission.daily"), 0) << "nor does it count for the new day";
        });
    };
    const char* all = R"("MISSION_ID":0,"EVENT_TYPE":2,"IS_BATCH":1)";
    does("quest.clear.1.1.1.1");
    pass("4h59m");
    EXPECT_EQ(progress(2, 102), 1);
    pass("2m");
    EXPECT_EQ(receive(102), 0);
    paid(1000, 0);
    EXPECT_EQ(progress(2, 102), 0);

    does("explore.start");
    pass("23h58m");
    EXPECT_EQ(progress(2, 106), 1);
    pass("2m");
    // This time a listing settles the old day, so its 1000 gold waits as a present, whereas the
    // request for a reward above put it into the purse.
    EXPECT_EQ(progress(2, 106), 0) << "the list is asked for anew";
    paid(1000, 1000);

    does("explore.start");
    pass("23h58m");
    EXPECT_EQ(progress(2, 106), 1);
    pass("2m");
    EXPECT_EQ(receive(1111), 0);
    EXPECT_NE(receive(1111), 0) << "it was paid with the late one";

    does("explore.start");
    EXPECT_EQ(progress(2, 106), 1);
    pass("1d");
    does("explore.start");  // counts for the new day
    // Two late payments have been made since the last check, one around the request for 1111 and
    // one around the new day's deed; purse and presents have grown by 1000 each.
    paid(2000, 2000);
    EXPECT_EQ(receive(106), 0);

    const int yell = owned(Good::yell);
    pass("23h58m");
    EXPECT_EQ(progress(2, 101), 1);
    EXPECT_EQ(receive(101), 0);
    pass("2m");
    for (int tap : {1, 2})
        EXPECT_EQ(ask(me, "mission/ReceiveMissionRewardAPI", all)["MISSION_ID_LIST"].size(), tap == 1)
            << "only the new day's visit";
    // Mission 101 was taken once at 03:59 and once in the batch after four, at 100 each. A late
    // payment for the visit already collected would push this above 200.
    EXPECT_EQ(owned(Good::yell), yell + 200);

    does("quest.clear.1.1.1.1");
    EXPECT_EQ(progress(2, 102), 1);
    pass("1d2h");
    EXPECT_EQ(ask(me, "mission/ReceiveMissionRewardAPI", all)["MISSION_ID_LIST"].size(), 1u) << "today's visit";
}

TEST_F(Activities, ARewardIsGivenOnceAndOnlyForWhatIsDoneAndShown) {
    const int coins = owned(Good::coin);
    EXPECT_EQ(receive(1111), 1);
    EXPECT_EQ(ask(me, "mission/ClearMissionAPI", "\"MISSION_ID\":1111")["IS_CLEAR"].whole(), 0) << "no device can report that";
    does("quest.clear", 50);
    // Fifty clears do not open 1113 while earlier missions of its row are uncollected. The batch
    // therefore takes just one, which makes the next of the row ready.
    EXPECT_EQ(receive(1113), 1) << "it comes after two others";
    const JsonValue batch = ask(me, "mission/ReceiveMissionRewardAPI", R"("MISSION_ID":0,"EVENT_TYPE":0,"IS_BATCH":1)");
    ASSERT_EQ(batch["MISSION_ID_LIST"].size(), 1u);
    EXPECT_EQ(batch["U_STATUS"]["MISSION_REWARD_COUNT"].whole(), 4) << "the next of the row, and three daily ones";
    EXPECT_EQ(receive(1111), 1);
    EXPECT_EQ(owned(Good::coin), coins + 5);

    does("costume.change");
    const int materials = owned(Good::material, 1);
    EXPECT_EQ(receive(1003), 0);
    EXPECT_EQ(owned(Good::material, 1), materials) << "the reply could not tell of it";
    with(me, [](Player& player) { EXPECT_TRUE(player.rows<P_PRESENT>().find(&P_PRESENT::ITEM_TYPE_ID, Good::material)); });
}

TEST_F(Activities, ARefusedExchangeTakesNothingAndLimitsComeBackWithTheirRound) {
    prepare("give", "material:1*100, yell*100");
    with(me, [](Player& player) { player.status.STM = 995; });
    const int gold = owned(Good::gold), scissors = owned(Good::material, 1), yell = owned(Good::yell);
    // Five is the limit for 101, so six are refused. For 401 the count is one more than the
    // thousands in the purse: 5000 gold gives 5000 / 1000 + 1 = 6.
    for (auto [id, times, error] : {std::tuple{101, 6, 102}, {401, gold / 1000 + 1, 104}, {301, 1, 104}, {102, 1, 105}})
        EXPECT_EQ(exchange(id, times)["ERR_CODE"].whole(), error) << id;
    for (int times : {0, -1, 100}) EXPECT_EQ(code(exchange(101, times)), 400) << times;
    EXPECT_EQ(owned(Good::gold), gold);
    EXPECT_EQ(owned(Good::yell), yell);
    EXPECT_EQ(owned(Good::material, 1), scissors);

    // Five exchanges at 500 gold each use up the limit. The hour that follows takes the clock from
    // 23:00 to midnight, which is enough to bring it back.
    EXPECT_EQ(exchange(101, 5)["U_STATUS"]["GOLD"].whole(), gold - 2500);
    EXPECT_EQ(exchange(101, 1)["ERR_CODE"].whole(), 102);
    pass("1h");
    EXPECT_EQ(exchange(101, 1)["ERR_CODE"].whole(), 0);
}

TEST_F(Activities, ACardThatPaysIsNamedAndOneInADeckIsSafe) {
    // Refusing before the card is given shows that what a new player already holds does not count
    // as payment.
    EXPECT_EQ(exchange(310, 1)["ERR_CODE"].whole(), 104);
    prepare("give", "card:101");
    EXPECT_EQ(exchange(310, 1)["DELETE_CARD_ID_LIST"].size(), 1u);
}

TEST_F(Activities, OneExplorationRunsAtATimeAndIsCollectedOnceAfterItsEnd) {
    game_->clock.set(DateTime(2038, 1, 19, 11));  // before it ends, time stamps outgrow 32 bits
    const char* way = R"("EXPLORE_ID":1,"EXPLORE_TYPE":2)";
    const int stamina = owned(Good::stamina);
    EXPECT_EQ(code(ask(me, "explore/ExecExploreAPI", R"("EXPLORE_ID":4,"EXPLORE_TYPE":3)")), 300) << "too little stamina";
    EXPECT_EQ(ask(me, "explore/ExecExploreAPI", way)["U_STATUS"]["STM"].whole(), stamina - 6);
    EXPECT_EQ(code(ask(me, "explore/ExecExploreAPI", way)), 300);
    // The exploration lasts three hours: a minute before its end the answer is 504, the same as
    // after its finds have been collected.
    pass("2h59m");
    EXPECT_EQ(ask(me, "explore/CheckExploreAPI", way)["ERR_CODE"].whole(), 504);
    pass("1m");
    EXPECT_GT(ask(me, "explore/CheckExploreAPI", way)["ITEM_ID_LIST"].size(), 0u);
    EXPECT_EQ(ask(me, "explore/CheckExploreAPI", way)["ERR_CODE"].whole(), 504);
}

TEST_F(Activities, AnExplorerTellsOfFindsThatFoundNoRoom) {
    // A purse at 999,999,999 has no room for more gold, so the message must mention the presents;
    // with an empty purse it must not.
    for (int gold : {0, 999'999'999}) {
        with(me, [gold](Player& player) { player.status.GOLD = gold, player.status.STM = 99; });
        ask(me, "explore/ExecExploreAPI", R"("EXPLORE_ID":1,"EXPLORE_TYPE":3)");
        pass("1d");
        const Text word = ask(me, "explore/CheckExploreAPI")["CHARA_MESSAGE"].text();
        EXPECT_EQ(word.find("プレゼントに") != Text::npos, gold > 0) << word;
    }
}
}  // namespace
