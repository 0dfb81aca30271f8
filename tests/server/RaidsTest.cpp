/*
 * Plays guild raids with two accounts and checks damage, refusals, daily limits, shared victories
 * and the prizes for ranks. A fight is prepared, started and reported, and each request names the
 * boss that the last look() noted, whichever account looked. Looking also brings news and presents
 * that are due, so its place in a test matters. Neighbours fight on as the clock moves, and
 * several tests compare what different orders or numbers of looks lead to.
 */
#include "server/raid/Raids.h"

#include "GameServer.h"
#include "data/ZT_User.h"
#include "server/raid/RaidRoad.h"
#include "server/rules/Deeds.h"
#include "server/rules/Prepared.h"
#include "server/web/WebPages.h"

namespace {
class RaidsServer : public GameServer {
protected:
    using Outcome = ZT_GuildDef::E_RAID_CODE;
    using enum ZT_GuildDef::E_RAID_CODE;

    /// On a Wednesday, two accounts in a guild without neighbours, before the first boss.
    void SetUp() override {
        GameServer::SetUp();
        // The option is set before the restart, so that the game begins anew with it.
        options_.player = "midway";
        restart();
        game_->clock.set(DateTime(2020, 5, 6, 10));
        begin();
    }
    // Makes a new pair in a new guild at each call, so that tests can run their cases one after
    // another without presents or fights left from the last. The user's id keeps the guilds apart.
    // The guild must exist before its member joins, and the closing looks note the boss.
    void begin() {
        one = create("midway"), two = create("midway");
        step(one, "guild", format("g{0} c", one.userId));
        step(one, "guildMembers", toText(two.userId));
        for (const Device& device : {one, two}) step(device, "raidDecks", ""), look(device);
    }
    // A failed ASSERT leaves just the lambda: the failure is recorded, but the test goes on.
    void step(const Device& device, const char* name, const Text& value) {
        with(device, [&](Player& player) { ASSERT_TRUE(Prepared::step(player, name, value)) << name; });
    }
    void pass(const char* span) { game_->clock.pass(*TimeSpan::parse(span)); }
    static Outcome outcome(const JsonValue& reply) { return Outcome(reply["RESULT"]["RAID_CODE"].whole()); }
    // Gives an empty value when the table has no rows.
    static JsonValue first(const JsonValue& table) {
        for (auto [key, row] : table) return row;
        return {};
    }

    /// Notes the present boss.
    JsonValue look(const Device& device) {
        const JsonValue reply = ask(device, "guildraid/GetGuildRaidAPI");
        for (auto [key, row] : reply["L_GUILD_RAID_ENEMY"])
            if (row["STATE"].whole() == 1) boss = int(row["RAID_ENEMY_ID"].whole()), hp = int(row["HP"].whole());
        return reply;
    }
    JsonValue send(const Device& device, const char* name, int deck = 1, int mate = 0) {
        return ask(device, format("guildraid/{0}API", name), format(R"("RAID_ENEMY_ID":{0},"RAID_DECK_ID":{1},"FRIEND_ID":{2})", boss, deck, mate));
    }
    // Takes a fight up to the point where a report is accepted. The deck's cards and one of the
    // day's challenges are spent by it.
    void setOut(const Device& device, int deck = 1) {
        ASSERT_EQ(outcome(send(device, "PrepareGuildRaid", deck)), SUCCESS);
        ASSERT_EQ(outcome(send(device, "StartGuildRaid", deck)), SUCCESS);
    }
    /// With the hit points that the units have left.
    Outcome report(const Device& device, int total, std::initializer_list<int> left, const Text& transaction = "") {
        std::vector<Text> units;
        // Units are numbered from 1 in the order given, so {0, 5} says that unit 1 is down and
        // unit 2 has 5 left. The size is read before the new unit is added.
        for (int unitHp : left) units.push_back(format(R"("{\"ENEMY_ID\":{0},\"HP\":{1} }")", units.size() + 1, unitHp));
        return outcome(ask(device, "guildraid/ClearUserGuildRaidAPI",
                           format(R"("RAID_ENEMY_ID":{0},"TOTAL_DAMAGED":{1},"L_TEMP_ENEMY_DETAIL":[{2}])", boss, total, join(units, ",")), transaction));
    }
    // Counts the coin presents whose message contains the given text; presents of other goods are
    // passed over.
    int presents(const Device& device, std::string_view about) {
        int count = 0;
        with(device, [&](Player& player) {
            for (auto& present : player.rows<P_PRESENT>())
                count += present->ITEM_TYPE_ID == Good::coin && present->PRESENT_MESSAGE.find(about) != Text::npos;
        });
        return count;
    }

    Device one, two;
    int boss = 0, hp = 0;
};

TEST_F(RaidsServer, TwoWhoFightAtOnceBothCountAndEachIsRewardedOnce) {
    // The first boss, with 1000 hit points. Both set out against the full 1000, so each reports
    // what is left of that and not of what the other leaves.
    step(one, "raidBoss", "1 1000");
    setOut(one), setOut(two);
    EXPECT_EQ(report(one, 600, {400}), SUCCESS);
    EXPECT_EQ(report(two, 700, {300}), SUCCESS) << "he has seen it stand, but with the other's hit it falls";

    JsonValue map = look(two);
    EXPECT_EQ(first(map["L_GUILD_RAID_RESULT"])["STATE"].whole(), 0);
    // 600 are gone when the second report comes in, so 400 of its 700 find something to hit.
    EXPECT_EQ(first(map["L_GUILD_RAID_RESULT"])["TOTAL_ATTACK_HP"].whole(), 400);
    EXPECT_EQ(first(map["L_GUILD_RAID_ENEMY_BATTLE_LOG"])["IS_LAST_ATTACK"].whole(), 1);
    EXPECT_EQ(map["L_GUILD_RAID_ENEMY_BATTLE_LOG"].size(), 2);
    // The first fighter learns of the fall on his own next look, with the 400 that his hit had
    // left and the one who finished it.
    map = look(one);
    EXPECT_EQ(first(map["L_GUILD_RAID_RESULT"])["HP"].whole(), 400);
    EXPECT_EQ(first(map["L_GUILD_RAID_RESULT_MEMBER"])["USER_ID"].whole(), two.userId);
    EXPECT_EQ(look(one)["L_GUILD_RAID_RESULT_MEMBER"].size(), 0) << "told once";

    // The same boss in another guild brings him nothing more.
    step(two, "expelled", "now"), step(two, "guild", "other c"), step(two, "raidBoss", "1 10"), look(two);
    // His first deck has fought today, so the second goes out, and 10 damage is enough for this
    // boss.
    setOut(two, 2);
    EXPECT_EQ(report(two, 10, {0}), SUCCESS);
    for (const Device& device : {one, two}) EXPECT_EQ(presents(device, "討伐"), 1);
}

TEST_F(RaidsServer, ABattleCountsOnceAndNoMoreThanWasLaidOutOrReported) {
    const int whole = hp;
    EXPECT_EQ(report(one, 100, {0}), LOGIC_ERROR_6) << "none was laid out";
    EXPECT_EQ(send(one, "PrepareGuildRaid")["L_TEMP_RAID_STATUS"]["START_FLAG"].whole(), 1) << "the answer to the start may get lost";
    EXPECT_EQ(send(one, "CheckResumeRaid")["IS_PLAYING"].whole(), 0);
    EXPECT_EQ(report(one, 100, {0}), LOGIC_ERROR_6) << "nor started";
    // Preparing again after an unused preparation is allowed, and the repeated start is the same
    // battle: it must not cost another challenge.
    setOut(one);
    send(one, "StartGuildRaid");
    EXPECT_EQ(send(one, "CheckResumeRaid")["IS_PLAYING"].whole(), 1);
    // The same transaction sent twice gets the same answer, but its 100 damage counts once.
    // Without it the next report finds no open battle.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(report(one, 100, {0}, "same"), SUCCESS);
    EXPECT_EQ(report(one, 100, {0}), LOGIC_ERROR_6);
    EXPECT_EQ(send(one, "CheckResumeRaid")["IS_PLAYING"].whole(), 0);
    setOut(two);
    // Negative damage and negative hit points must neither heal the boss nor hurt it.
    report(two, -5, {INT32_MIN});

    const JsonValue map = look(one);
    // The unit reported at 0 doesn't matter here: the stated total of 100 is what comes off. One
    // of three challenges was used, so two are left.
    EXPECT_EQ(hp, whole - 100);
    EXPECT_EQ(first(map["L_GUILD_RAID_STATUS"])["BATTLE_CNT"].whole(), 2);
}

TEST_F(RaidsServer, ABrokenPartStaysBrokenAndTheLastBossLeadsIntoAStrongerLoop) {
    const int firstHp = hp;
    step(one, "raidBoss", "3"), look(one);
    setOut(one);
    // The first unit is broken and the other two still stand. The other account must find it at 0
    // too; it belongs to unit 2.
    report(one, 25'000, {0, 100'000, 25'000});
    const JsonValue battle = send(two, "PrepareGuildRaid");
    EXPECT_EQ(first(battle["L_TEMP_ENEMY_DETAIL"])["HP"].whole(), 0);
    EXPECT_EQ(first(battle["L_TEMP_ENEMY_DETAIL"])["PARENT_ID"].whole(), 2);
    // One member has fought already, which raises the rate for the next by a tenth.
    EXPECT_NEAR(battle["L_TEMP_RAID_STATUS"]["COMBO_RATE"].real(), 1.1, 0.001);
    send(two, "StartGuildRaid");
    report(two, 100'000, {0, 0, 0});
    EXPECT_EQ(first(look(two)["L_GUILD_RAID_RESULT"])["STATE"].whole(), 0) << "the arm's hit points were not in the total";

    // look() has noted the boss that follows, the last of the loop. The largest int as damage must
    // fell it without overflowing, and the next look shows loop 2 with a first boss stronger than
    // before.
    setOut(two, 2);
    report(two, INT32_MAX, {0});
    EXPECT_EQ(first(look(two)["L_GUILD_RAID_STATUS"])["LOOP_CNT"].whole(), 2);
    EXPECT_GT(hp, firstHp);
}

TEST_F(RaidsServer, WhatHappensMeanwhileRefusesPrepareStartAndReport) {
    // Each case gives what happens after the start, then the answer to starting or preparing, then
    // the answer to the report. A mere change of day refuses new fights but still accepts the one
    // under way.
    const std::tuple<std::function<void()>, Outcome, Outcome> cases[] = {
        {[&] { step(two, "expelled", "now"); }, GUILD_NOT_JOIN, GUILD_NOT_JOIN},
        {[&] { step(one, "raidBoss", "2"); }, ALREADY_KILLED, ALREADY_KILLED},
        {[&] { pass("7d"); }, OUT_OF_EVENT_TIME, OUT_OF_EVENT_TIME},
        {[&] { pass("1d"); }, NEXT_DAY, SUCCESS},
    };
    for (auto& [meanwhile, ofSettingOut, ofReport] : cases) {
        begin();
        setOut(two);
        // No look() follows, so the requests go on naming the boss that was there at the start.
        meanwhile();
        EXPECT_EQ(outcome(send(two, "StartGuildRaid")), ofSettingOut);
        // Prepared with the other deck, as the first is already out. A refusal must not hand out a
        // deck.
        const JsonValue refused = send(two, "PrepareGuildRaid", 2);
        EXPECT_EQ(outcome(refused), ofSettingOut);
        EXPECT_TRUE(refused["L_TEMP_DECK"].isNone());
        EXPECT_EQ(report(two, 100, {0}), ofReport);
        // Whether the report was accepted or refused, no battle stays open to be resumed.
        EXPECT_EQ(send(two, "CheckResumeRaid")["IS_PLAYING"].whole(), 0);
    }
}

TEST_F(RaidsServer, ADayAllowsEachCardOnceAndQuestsEarnChallenges) {
    // Nothing was prepared, so this is refused as a request and has no raid outcome.
    EXPECT_EQ(code(send(one, "StartGuildRaid")), 300);
    EXPECT_EQ(outcome(send(one, "PrepareGuildRaid", 7)), LOGIC_ERROR_1);
    // Neither he himself nor a neighbour from outside the guild can be his helper; the other
    // member can.
    for (int stranger : {one.userId, 900001}) EXPECT_EQ(outcome(send(one, "PrepareGuildRaid", 1, stranger)), LOGIC_ERROR_4);
    EXPECT_EQ(send(one, "PrepareGuildRaid", 1, two.userId)["L_TEMP_FRIEND"].size(), 1);
    ++boss;
    EXPECT_EQ(outcome(send(one, "PrepareGuildRaid")), LOGIC_ERROR_5);
    --boss;
    setOut(one);
    EXPECT_EQ(outcome(send(one, "PrepareGuildRaid")), LOGIC_ERROR_2);
    setOut(one, 2), setOut(one, 3);
    // The first deck is used as well, but with three challenges gone their lack is what gets
    // reported.
    EXPECT_EQ(outcome(send(one, "PrepareGuildRaid")), LOGIC_ERROR_3);

    // The clears add up to 0, 1 and 6. The first brings one challenge, but six bring no more than
    // two, and then the limit is flagged.
    for (auto [clears, left, isLimit] : {std::tuple{0, 0, 0}, {1, 1, 0}, {5, 2, 1}}) {
        with(one, [clears](Player& player) { Deeds::count(player, "quest.clear.1", clears); });
        const JsonValue status = first(look(one)["L_GUILD_RAID_STATUS"]);
        EXPECT_EQ(status["BATTLE_CNT"].whole(), left);
        EXPECT_EQ(status["IS_BATTLE_LIMIT"].whole(), isLimit);
    }
    pass("1d");
    // The new day frees the used cards, so the first deck can set out again.
    EXPECT_EQ(look(one)["L_GUILD_RAID_USE_CARD"].size(), 0);
    setOut(one);
}

TEST_F(RaidsServer, NeighboursHitAlikeHoweverOftenSomebodyLooks) {
    // Gives the step, the hit points left and the number of hits after 72 hours, seen in the given
    // number of looks. The guild's raid is cleared first, so that each run begins anew.
    const auto progress = [&](int looks) {
        std::tuple<int, int, size_t> reached;
        game_->change([&] {
            const GuildHall guild = *Guilds::find(*game_, 108);
            guild.tables.rows<W_RAID>().clear();
        });
        for (int i = 1; i <= looks; ++i) {
            // The looks are spread evenly and the last one falls on the full 72 hours: 24 looks
            // come every three hours, a single one at the end. The clock is set and not passed, as
            // the second run goes back to the beginning.
            game_->clock.set(DateTime(2020, 5, 6, 12) + TimeSpan::ofSeconds(72 * 3600. * i / looks));
            game_->change([&] {
                const RaidRoad road(*Guilds::find(*game_, 108));
                reached = {road.state.STEP, road.hpLeft(), road.guild.tables.rows<W_RAID_HIT>().size()};
            });
        }
        return reached;
    };
    const auto byLooks = progress(24);
    EXPECT_GT(std::get<0>(byLooks), 1);
    // One look must catch up with all that happened in between and end exactly where 24 looks did.
    EXPECT_EQ(progress(1), byLooks);

    // Who joins them shares the victories from then on only.
    step(two, "expelled", "now");
    step(two, "guildJoined", "107");
    look(two);
    EXPECT_EQ(presents(two, "討伐"), 0);
    pass("1d12h"), look(two);
    EXPECT_GT(presents(two, "討伐"), 0);
}

TEST_F(RaidsServer, TheLastDayLocksTheGuildAndItsFightersGetThePrizeOfItsRank) {
    const auto isLocked = [&] {
        bool locked = false;
        with(one, [&](Player& player) { locked = Guilds::of(player)->isLocked(); });
        return locked;
    };
    setOut(one);
    EXPECT_FALSE(isLocked());
    // Four days on it is Sunday, the last day of the round.
    pass("4d"), look(one), setOut(one);
    EXPECT_TRUE(isLocked());
    report(one, 1234, {0});
    EXPECT_EQ(first(look(one)["L_GUILD_RAID_STATUS"])["GUILD_RANK"].whole(), 9);

    // Both pages ask for the first account's id. The guild's total is shown either way, but the
    // members' names appear only with the uuid that belongs to it.
    for (auto [uuid, showsMembers] : {std::pair{one.uuid, true}, {two.uuid, false}}) {
        const std::string page = WebPages::answer(*game_, "raid/ranking", {{"id", ZT_User::ConvertDispUserID(one.userId)}, {"uuid", uuid}}).body;
        EXPECT_NE(page.find("1,234"), page.npos);
        EXPECT_EQ(page.find("ほしの") != page.npos, showsMembers);
    }

    pass("1d");
    EXPECT_FALSE(isLocked());
    // The new round starts without a rank. The second account belonged to the guild but did not
    // fight, so its look brings no prize.
    EXPECT_EQ(first(look(two)["L_GUILD_RAID_STATUS"])["GUILD_RANK"].whole(), 0);
    look(one);
    EXPECT_EQ(presents(one, "9位"), 1);
    EXPECT_EQ(presents(two, "9位"), 0);
}
TEST_F(RaidsServer, PrizesReachWhoWasThereAtTheEndThoughNobodyOpensTheMap) {
    // The guild's id is looked up before the request, since leaving or dissolving ends the
    // membership it is read from.
    const auto act = [&](const Device& device, const char* name, int userId = 0) {
        int guildId = 0;
        game_->change([&] { guildId = Guilds::idOf(*game_, device.userId); });
        const JsonValue reply = ask(device, format("guild/{0}GuildAPI", name), format(R"("GUILD_ID":{0},"DISMISSAL_USER_ID":{1})", guildId, userId));
        EXPECT_EQ(reply["RESULT"]["GUILD_CODE"].whole(), 200) << name;
    };
    // After the first fight he joins another guild and fights there too, with his second deck.
    const auto moveOn = [&] { step(two, "expelled", "now"), step(two, "guild", "other c"), look(two), setOut(two, 2), report(two, 10, {0}); };
    const auto comeBack = [&] { step(two, "expelled", "now"), step(one, "guildMembers", toText(two.userId)), look(two); };
    // Each case has a name, what happens before the round ends, what happens after it, and the
    // prizes due. The middle ones take the guild away before the account has looked, so the prize
    // must be settled by then. Having fought for two guilds must not bring two prizes.
    const std::tuple<const char*, std::function<void()>, std::function<void()>, int> cases[] = {
        {"comes home", [] {}, [&] { ask(two, "setting/GetUserTableAPI"); }, 1},
        {"leaves", [] {}, [&] { act(two, "Withdrawal"); }, 1},
        {"is dismissed", [] {}, [&] { act(one, "Dismissal", two.userId); }, 1},
        {"loses his guild", [] {}, [&] { act(one, "Dissolution"); }, 1},
        {"has left before", [&] { step(two, "expelled", "now"); }, comeBack, 0},
        {"has fought for two guilds", moveOn, comeBack, 1},
    };
    for (auto& [what, before, after, prizes] : cases) {
        // A new pair for each case, so the presents counted below come from this case alone.
        begin();
        setOut(two);
        report(two, 100, {0});
        before();
        pass("7d");
        after();
        EXPECT_EQ(presents(two, "位の報酬"), prizes) << what;
    }
}

TEST_F(RaidsServer, RanksDoNotDependOnWhoLooksFirst) {
    const auto fight = [&](const Device& device, int damage) { look(device), setOut(device), report(device, damage, {0}); };
    // The look hands out the prize, and the newest present then carries its rank.
    const auto rank = [&](const Device& device) {
        Text message;
        look(device);
        with(device, [&](Player& player) { message = player.rows<P_PRESENT>().back()->PRESENT_MESSAGE; });
        return message;
    };
    step(two, "expelled", "now"), step(two, "guild", "other c"), step(two, "guildMembers", "900003");
    // By these two hits the first guild leads, 20 to 10. The neighbour's later hits must be
    // counted before the first prize is given, although the other guild has not looked since.
    fight(two, 10), fight(one, 20);
    pass("7d");
    EXPECT_EQ(rank(one), "ギルドレイド 10位の報酬です") << "the other guild's neighbour has fought on";
    EXPECT_EQ(rank(two), "ギルドレイド 9位の報酬です");
}

TEST_F(RaidsServer, ALookAheadEndsTheRoundOfNoOtherGuild) {
    options_.testers = true;
    restart();
    game_->clock.set(DateTime(2020, 5, 6, 10));
    step(two, "expelled", "now"), step(two, "guildJoined", "108");
    const Device tester = create("midway");
    step(tester, "guild", "tester c");
    for (const Device& device : {one, two}) look(device), setOut(device), report(device, 10, {0});
    // The tester sees the raid a week ahead while the others are still in their round. The game's
    // clock does not move, so their looks afterwards must succeed as before.
    const JsonValue ahead = ask(tester, "guildraid/GetGuildRaidAPI", R"("TIME_MACHINE_TIME":"2020-05-13 10:00:00")");
    EXPECT_EQ(outcome(ahead), SUCCESS);
    for (const Device& device : {one, two}) EXPECT_EQ(outcome(look(device)), SUCCESS);
}

TEST_F(RaidsServer, VictoriesReachWhoIsAwaySinceHeWasLetInWhoeverLooksMeanwhile) {
    constexpr int mighty = 108;  // it fells more than the first boss each week
    // The same 20 days pass in one leap or in 20 steps of a day. The looks come from an account in
    // another guild and must not use up what the absent one is owed.
    for (auto [monday, looks] : {std::pair{DateTime(2020, 5, 11, 1), 1}, {DateTime(2020, 6, 1, 1), 20}}) {
        game_->clock.set(monday);
        begin();
        step(two, "expelled", "now"), step(two, "rank", "60");
        ask(two, "guild/ApplyGuildAPI", format("\"GUILD_ID\":{0}", mighty));
        for (int i = 0; i < looks; ++i) pass(format("{0}d", 20 / looks).c_str()), look(one);
        // From Monday at 1 this reaches Sunday at 21, still within the third week, so three
        // victories over the first boss are due.
        pass("20h");
        ask(two, "setting/GetUserTableAPI");
        EXPECT_EQ(presents(two, "ベタベタ（1周目）"), 3) << "one a week";
    }
}
}  // namespace
