/*
 * Plays card matches without a scene or a server. The fixture fills a list of users and a list of
 * cards, hands both to `ZT_PvpLog` and calls `updateTurn` until it reports the end. The tests then
 * compare the log as text, or apply its hits to a fresh `ZT_PvpPlayer` to see that the log alone
 * leads to the same hit points.
 */
#include <gtest/gtest.h>

#include <climits>

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "pvp/ZT_PvpLog.h"
#include "pvp/ZT_PvpMaster.h"

namespace {
using ZT_PvPDef::E_LOG;

class Match : public testing::Test {
protected:
    Match() {
        for (int id : {1, 2}) {
            auto user = users->emplace_back(make<L_TEMP_PVP_USER>());
            user->PLAYER_ID = 100 + id;
            user->TEAM_ID = id;
        }
    }
    // The script belongs to `Random` as a whole and would otherwise reach into the tests that
    // follow.
    ~Match() override { Random::script({}); }

    // The slots 1 to 9 form three groups of three, led by the slots 1, 4 and 7. `COST` to
    // `CARD_ID` are assigned by position, so both ties must keep the same order.
    void card(int team, int slot, int cost, int hp, int attack, int defence, int id = 1) {
        auto row = cards->emplace_back(make<L_TEMP_PVP_DECK>());
        row->PLAYER_ID = 100 + team;
        std::tie(row->DECK_ORDER, row->COST, row->HP, row->ATT, row->DEF, row->CARD_ID) = std::tie(slot, cost, hp, attack, defence, id);
    }
    void play() {
        // Some tests play several times on the same object, after changing the cards.
        match.reset();
        match.setup(cards, users);
        while (!match.updateTurn()) {}
    }
    /// As "type:fields", with only the attack of this number being critical.
    Text logOfPlay(int critical = 0) {
        // A draw of 0 makes a hit critical. With `critical` 3 the third draw gives 0; with 0 the
        // count starts below zero and no draw does.
        Random::script([critical]() mutable { return --critical == 0 ? 0u : UINT32_MAX; });
        play();
        std::vector<Text> entries;
        for (auto& entry : match.listLog) entries.push_back(format("{0}:{1}", entry->LOG_TYPE, entry->LOG_DATA));
        return join(entries, " ");
    }

    Ref<ListOf<L_TEMP_PVP_USER>> users = make<ListOf<L_TEMP_PVP_USER>>();
    Ref<ListOf<L_TEMP_PVP_DECK>> cards = make<ListOf<L_TEMP_PVP_DECK>>();
    ZT_PvpLog match;
};

TEST_F(Match, GradesAndDamageFollowTheirFormulas) {
    for (auto [source, grade] : {std::pair{"", "SS"}, {"1", "S"}, {"7", "D"}, {"9", "A"}, {"123", "C"}})
        EXPECT_STREQ(ZT_PvPDef::CRITICAL_RANK[int(ZT_PvpMaster::gradeOf(source))], grade) << source;
    // The rows fit attack × attack / defence × both factors, rounded up, with a defence of at
    // least 1: 700 × 700 / 300 = 1633.3 gives 1634, and 10 against 0 gives 100. As a float 1.2
    // lies slightly above 1.2, hence 121. The last row stops at the largest int.
    const struct { float attack, defence, attribute, critical; int damage; } hits[] = {
        {700, 300, 1, 1, 1634}, {700, 300, 1, 1.5f, 2450}, {100, 100, 1, 1, 100}, {100, 100, 1.2f, 1, 121},
        {10, 0, 1, 1, 100},     {0, 0, 1, 1, 0},           {2e9f, 1, 1, 1, INT_MAX},
    };
    for (auto& hit : hits) EXPECT_EQ(ZT_PvpMaster::calcDamage_normal(hit.attack, hit.defence, hit.attribute, hit.critical), hit.damage);
}

TEST_F(Match, TheCheapestActFirstAndHitWhoBeganWeakest) {
    card(1, 1, 3, 300, 100, 50, 12);
    card(1, 2, 2, 200, 999, 50, 3);  // only a leader's attack counts
    card(1, 5, 1, 10, 999, 1);       // a group without its leader is out
    card(1, 10, 1, 10, 999, 1);      // no such slot
    card(2, 1, 5, 250, 100, 100, 7);
    card(2, 4, 6, 90, 999, 100, 9);  // falls before its turn
    card(2, 7, 0, 10, 999, 1);       // an empty slot
    card(2, 8, 1, 10, 999, 1);
    // Group 0 has cost 3 + 2 = 5, 300 + 200 hit points and the defence 50 + 50. It first fells
    // group 4, which began with 90, then takes 150 and 100 from the 250 of group 3. Both have cost
    // 5, and group 0 goes first.
    EXPECT_EQ(logOfPlay(3), "0:0,5,500,C,100,100 0:3,5,250,D,100,100 0:4,6,90,A,999,100 "
                            "5:1 2:0,4,100 4:4 2:3,0,100 5:2 3:0,3,150 2:3,0,100 5:3 2:0,3,100 4:3 6:1,3");
    const std::vector<Text> pages = match.toString();
    // One page for the line-up and one for each of the three turns.
    ASSERT_EQ(pages.size(), 4u);
    EXPECT_EQ(pages[3], "\n3ターン\n\nGrp0が Grp3を 通常  攻撃 100 ダメ\nGrp3 ダウン\n\n1の勝ち 決着3ターン");

    // The fifth row leads group 3, whose cost falls to 4, below the 5 of group 0, so it now
    // strikes first.
    cards->at(4)->COST = 4;
    EXPECT_NE(logOfPlay().find("5:1 2:3,0,100 2:0,4,100"), Text::npos);
}

TEST_F(Match, EndsWhereNobodyCanFight) {
    EXPECT_EQ(logOfPlay(), "5:1 7:1");
    card(2, 1, 1, 10, 0, 0);
    EXPECT_EQ(logOfPlay(), "0:3,1,10,S,0,0 5:1 6:2,1");
    // Neither side has any attack, so the match must stop as a draw instead of going on for ever.
    card(1, 1, 1, 10, 0, 0);
    EXPECT_EQ(logOfPlay(), "0:0,1,10,S,0,0 0:3,1,10,S,0,0 5:1 2:0,3,0 2:3,0,0 7:1");
    EXPECT_TRUE(match.isFinish());
    EXPECT_EQ(match.getWinner(), 0);
}

/// `--gtest_shuffle --gtest_repeat=50` makes them 10,000.
TEST_F(Match, ItsLogLeadsToTheSameHitPoints) {
    // Without shuffling the product is 0 and each run plays the same matches.
    Random::seed(testing::UnitTest::GetInstance()->random_seed() * GTEST_FLAG_GET(shuffle));
    for (int round = 0; round < 200; ++round) {
        cards->clear();
        const int attack = round % 5 == 0 ? 0 : 1, defence = round % 7 == 0 ? 0 : 1;
        // `i` = 13 gives team 2, slot 5. A cost of 0 leaves the slot empty, so groups without a
        // leader come up too.
        for (int i = 0; i < 18; ++i)
            card(1 + i / 9, 1 + i % 9, Random::range(0, 6), Random::range(0, 4000), attack * Random::range(300, 3000),
                 defence * Random::range(0, 1500), Random::range(1, 900));
        play();
        ZT_PvpPlayer replay;
        for (auto& user : users) replay.setupDeck(*user, cards);
        // Number 4 is the second side's second group. The return type has to be a reference, or
        // the damage would go to a copy.
        auto groupOf = [](ZT_PvpPlayer& side, int number) -> auto& { return side.listPlayer[number / 3].listGroup[number % 3]; };
        for (auto& entry : match.listLog) {
            if (E_LOG(entry->LOG_TYPE) != E_LOG::GROUP_ATK && E_LOG(entry->LOG_TYPE) != E_LOG::GROUP_ATK_CRI) continue;
            const std::vector<Text> fields = split(entry->LOG_DATA, ",");
            // A group that has fallen must not strike later in the log.
            ASSERT_GT(groupOf(replay, *readInt(fields[0])).nHp, 0) << round;
            groupOf(replay, *readInt(fields[1])).damage(*readInt(fields[2]));
        }
        for (int number = 0; number < 6; ++number) ASSERT_EQ(groupOf(replay, number).nHp, groupOf(match.player, number).nHp) << round;
    }
}
}  // namespace
