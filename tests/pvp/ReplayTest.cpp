/*
 * Shows matches in the real scene without a server. The tests put status and users into the local
 * store, cards and log into the lists of `PvpMain`, and then let a `PvpCardBattle` page play the
 * log frame by frame. What the page ends with is compared with the `ZT_PvpLog` that wrote the log.
 * The last tests cover the number fields, a prize that is reported twice and the battle points.
 */
#include "../quest/board/QuestScene.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "engine/base/Random.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/InputField.h"
#include "net/ZT_ApiMng.h"
#include "pvp/MatchRequests.h"
#include "pvp/ZT_PvpLog.h"
#include "pvp/menu/BattlePoints.h"
#include "pvp/scene/PvpCardBattle.h"
#include "pvp/windows/PvpWinBase.h"

namespace {
/// The match's scene without a server. No card is known to it.
class Replay : public QuestScene {
protected:
    using Issue = ZT_PvPDef::E_ISSUE_STATE;

    // Goes through the "Start" scene and waits until the match's scene has its `PvpMain`, which
    // the condition itself stores in `scene`. The bundles are added only then.
    void enterScene() {
        Scene::load("Start");
        step(3);
        ZT_GameMain::changeScene(ZT_GameMain::PVP_CARD_BATTLE);
        ASSERT_TRUE(until([this] { return bool(scene = Object::findActive<PvpMain>()); }));
        for (const char* name : {"pvp", "uiparts"}) AssetBundleMng::add(name, bundle(name));
    }
    // Status and users must be stored before the scene is entered: without a status it leaves for
    // home.
    void enterMatch() {
        store<L_TEMP_PVP_STATUS>(R"({"IS_PLAYING": 1})");
        store<L_TEMP_PVP_USER>(R"({"PLAYER_ID": 1, "TEAM_ID": 1}, {"PLAYER_ID": 2, "TEAM_ID": 2, "CHARACTER_ID": 99})");
        enterScene();
        ASSERT_TRUE(until([] { return bool(Object::find("Player")); }));
    }
    void addCard(int player, int slot, int cost, int hp, int attack, int defence) {
        L_TEMP_PVP_DECK& row = *scene->listPvpDeck->emplace_back(make<L_TEMP_PVP_DECK>());
        std::tie(row.PLAYER_ID, row.DECK_ORDER, row.COST, row.HP, row.ATT, row.DEF) = std::tie(player, slot, cost, hp, attack, defence);
        row.CARD_ID = Random::range(1, 900);
    }
    /// On a new page, with what the scene's lists hold now.
    void replay(bool fast, double frameSeconds) {
        scene->changePage(PvpMain::E_PAGE::CARD_BATTLE);
        step(4);
        page = Object::findActive<PvpCardBattle>();
        if (fast) page->onClick(page->child("SpeedButton"));
        for (int frames = 0; page->eSubPhaseDraw != PvpCardBattle::E_SUB_PHASE_DRAW::LOG_END; ++frames) {
            // Turns a replay that never reaches its end into a failure instead of a test that
            // hangs.
            ASSERT_LT(frames, 100'000);
            Frame::step(frameSeconds);
        }
    }
    static ZT_PvpDeckGroup& groupOf(ZT_PvpPlayer& sides, int number) { return sides.listPlayer[number / 3].listGroup[number % 3]; }

    Ref<PvpMain> scene;
    Ref<PvpCardBattle> page;
};

/// `--gtest_shuffle --gtest_repeat=20` makes them 10,000.
TEST_F(Replay, EndsAsTheMatchHasEnded) {
    enterMatch();
    Random::seed(testing::UnitTest::GetInstance()->random_seed() * GTEST_FLAG_GET(shuffle));
    for (int round = 0; round < (GTEST_FLAG_GET(shuffle) ? 500 : 20); ++round) {
        scene->listPvpDeck->clear();
        const int attack = round % 5 == 0 ? 0 : 1, defence = round % 7 == 0 ? 0 : 1;
        for (int i = 0; i < 18; ++i)
            addCard(1 + i / 9, 1 + i % 9, Random::range(0, 6), Random::range(0, 4000), attack * Random::range(1000, 4000), defence * Random::range(0, 1500));
        // The match is worked out first, from the same cards and users that the scene holds. The
        // page then gets the log and has to arrive at the same end.
        ZT_PvpLog match;
        match.setup(scene->listPvpDeck, scene->listPvpUser);
        while (!match.updateTurn()) {}
        scene->listPvpLog = match.listLog;
        // Every second round runs at the fast speed, and the long frames make the page cope with
        // large steps in time.
        replay(round % 2, 0.3);

        // The scene sees the match from player 1, whose team is 1: winner 1 is a win, 0 a draw and
        // anything else a defeat.
        ASSERT_EQ(scene->eIssie, match.getWinner() == 0 ? Issue::DRAW : match.getWinner() == 1 ? Issue::WIN : Issue::LOSE) << round;
        for (int number = 0; number < 6; ++number) {
            const ZT_PvpDeckGroup& shown = groupOf(page->cPlayer, number);
            ASSERT_EQ(shown.nHp, groupOf(match.player, number).nHp) << round;
            // Exactly the groups with a leader have a card on the table.
            ASSERT_EQ(bool(shown.goCard), shown.nLeaderIdx != 0) << round;
            if (!shown.goCard) continue;
            EXPECT_EQ(shown.goCard->parent()->child("Hp_Bar/Text")->get<Label>()->text(), toText(shown.nHp)) << round;
            // After its last move a card must be back at its place, not stuck on the way to an
            // opponent.
            EXPECT_LT(glm::length(shown.goCard->anchoredPosition()), 0.1f) << round;
        }
    }
}

TEST_F(Replay, PassesOverWhatADamagedLogHoldsAndEndsInADraw) {
    enterMatch();
    // The third card is in slot 5 and has no leader in slot 4, so group 4 takes no part and gets
    // no card.
    addCard(1, 1, 1, 100, 1, 1), addCard(2, 1, 1, 100, 1, 1), addCard(2, 5, 1, 100, 1, 1);
    // Among these only "0,3,30" is a hit that counts, so group 3 goes from 100 to 70. The others
    // lack fields, name a group that is not there, hold no number or a negative one, or have an
    // unknown type.
    for (auto [type, fields] : {std::pair{2, ""}, {2, "0,3"}, {2, "0,4,5"}, {3, "-3,3,5"}, {2, "0,99,5"}, {2, "0,3,x"}, {2, "0,3,-5"}, {77, "1"}, {3, "0,3,30"}, {0, ""}})
        scene->listPvpLog->push_back(make<L_TEMP_PVP_LOG>(type, fields));
    // Set to a win beforehand, so the draw below must come from the replay itself. The log names
    // no winner.
    scene->eIssie = Issue::WIN;
    replay(false, 0.1);
    EXPECT_EQ(scene->eIssie, Issue::DRAW);
    EXPECT_EQ(groupOf(page->cPlayer, 3).nHp, 70);
    EXPECT_FALSE(Object::find("Rival/Deck/Card_1"));
}

TEST_F(Replay, WithoutAStatusItLeavesForHome) {
    enterScene();
    EXPECT_TRUE(until([] { return ZT_GameMain::getPrevScene() == ZT_GameMain::PVP_CARD_BATTLE; }));
    // Nobody answers here, so requests still under way are dropped before the next test.
    ZT_ApiMng::cancelConnect_all();
}

TEST_F(Replay, TypedNumbersKeepTheirDigitsUnlessTheyAreTooLarge) {
    const Ref<Object> row = Object::make("2"), cell = Object::make("Hp", row);
    const Ref<Object> input = instantiate("Widgets/InputField", cell);
    input->setName("InputField");
    const Ref<PvpWinBase> window = row->add<PvpWinBase>();
    // The cases build on each other. "a1b2" keeps its digits and stores 12 under cell and row,
    // "Hp_2". "xy" has no digit and changes nothing; 4000000000 does not fit an int, so the field
    // goes back to 12.
    for (auto [typed, shown] : {std::pair{"a1b2", "12"}, {"xy", "xy"}, {"4000000000", "12"}}) {
        input->get<InputField>()->setText(typed);
        window->onInputParam(cell);
        EXPECT_EQ(input->get<InputField>()->text(), shown);
        EXPECT_EQ(window->dicGroupParam.get("Hp_2"), 12) << typed;
    }
}

TEST_F(Replay, APrizeThatIsToldTwiceIsStoredOnce) {
    const auto report = make<ClearPvpAPI>(1, 2, nullptr, nullptr, nullptr, L_TEMP_PVP_STATUS(), nullptr);
    // The same reply comes twice, as after a repeated request. The card with `ID` 5 must replace
    // itself rather than be added again.
    for (int i = 0; i < 2; ++i) report->onReply(json(R"({"L_CARD": [{"ID": 5, "CARD_ID": 101}], "U_STATUS": {}, "IS_HOLDING": "1"})"));
    EXPECT_EQ(ZT_LocalData::loadData<L_CARD>()->size(), 1u);
}

TEST(BattlePointsShown, FollowTheClockWithinTheirBounds) {
    // In the first case 3900 seconds hold two periods of 1800: 2 + 2 = 4 points, and 300 seconds
    // into the third period leave 1500. A full store has nothing to wait for, a clock set back by
    // 100 makes the wait 1900, and a period of 0 must not be divided by.
    const struct { double seconds; int stored, period, count, left; } cases[] = {
        {65 * 60, 2, 1800, 4, 25 * 60}, {0, 9, 1800, 5, 0}, {1e12, 0, 1800, 5, 0}, {-100, 2, 1800, 2, 1900}, {-9000, 1, 1800, 0, 1800}, {500, 3, 0, 3, 0},
    };
    for (auto& one : cases) {
        const BattlePoints points = BattlePoints::after(one.seconds, one.stored, 5, one.period);
        EXPECT_EQ(std::pair(points.count, points.secondsToNext), std::pair(one.count, one.left)) << one.seconds;
    }
}
}  // namespace
