/*
 * Plays quests from departure to reward and checks what the server refuses, charges, grants and
 * remembers. Most tests prepare a board, start it and clear it with a report, then look at the
 * status in the reply or at the stored player. Many steps depend on the ones before them, since
 * clearing a quest opens others, uses up tries or ends the running quest. Refusals show either as
 * a reply code such as 300 or 400, or as a STATUS other than 0 in an accepted reply to prepare.
 */
#include "Quests.h"

#include "data/records/Cards.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"

namespace {
// Both boards belong to the same quest and differ only in the sub id.
constexpr QuestId firstBoard{1, 1, 1, 1}, secondBoard{1, 1, 1, 2};
// The part goes into the quest field and sub stays 0, the order that idsOf expects for events.
constexpr QuestId eventQuest(int event, int quest, int part = 1) { return {event, quest, part, 0, true}; }
int64_t statusOf(const JsonValue& reply, const char* column) { return reply["U_STATUS"][column].whole(); }
}  // namespace

TEST_F(Quests, StaminaIsPaidOnceAndTheRewardComesOnce) {
    const Device device = create("midway");
    const JsonValue laid = prepare(device, firstBoard);
    // Read from the reply to prepare, before the start takes its 3 stamina.
    const int64_t stamina = statusOf(laid, "STM"), gold = statusOf(laid, "GOLD");
    const Text report = fullReport(laid), resume = idsOf(firstBoard) + R"(,"EVENT_FLAG":0)";
    EXPECT_EQ(code(clear(device, firstBoard, report)), 300) << "not started";
    EXPECT_EQ(ask(device, "quest/CheckResumeQuestAPI", resume)["IS_PLAYING"].whole(), 0);

    EXPECT_EQ(statusOf(start(device, firstBoard), "STM"), stamina - 3);
    // Starting the quest that is already running must not charge again.
    EXPECT_EQ(statusOf(start(device, firstBoard), "STM"), stamina - 3);
    // The running quest has to outlive the server, or a player would lose stamina already paid.
    restart();
    EXPECT_EQ(ask(device, "quest/CheckResumeQuestAPI", resume)["IS_PLAYING"].whole(), 1);
    // This refusal must leave the running quest alone, as the clear of firstBoard below still
    // needs it.
    EXPECT_EQ(code(clear(device, secondBoard, report)), 300) << "another quest";

    const int64_t richer = statusOf(clear(device, firstBoard, report, "once"), "GOLD");
    EXPECT_GT(richer, gold);
    // The repeated transaction gets the same gold back, whereas the next clear without it is
    // refused because the quest is over.
    EXPECT_EQ(statusOf(clear(device, firstBoard, report, "once"), "GOLD"), richer);
    EXPECT_EQ(code(clear(device, firstBoard, report)), 300);
    EXPECT_EQ(ask(device, "quest/CheckResumeQuestAPI", resume)["IS_PLAYING"].whole(), 0);
    with(device, [richer](Player& player) { EXPECT_EQ(player.status.GOLD, richer); });
}

TEST_F(Quests, OnlyWhatWasLaidOutIsGranted) {
    const Device device = create();
    const JsonValue laid = prepare(device, firstBoard);
    const int64_t gold = statusOf(laid, "GOLD"), coin = laid["L_TEMP_GP"][0]["GP"].whole();
    start(device, firstBoard);
    // A goal of 7 is refused, yet the quest goes on: the next clear succeeds without another
    // start.
    EXPECT_EQ(code(clear(device, firstBoard, R"("L_TEMP_GOAL":7)")), 400);
    // The report claims too much: its own EXP and GP, coin 1 twice and with a value of 9999, a
    // coin 99, a note and an item. Only the laid-out value of coin 1 counts, and once, so the gold
    // ends at gold + coin.
    const JsonValue reply = clear(device, firstBoard, R"("L_TEMP_GOAL":1,"EXP":9999,"GP":9999,
        "L_TEMP_GP":["{\"ID\":\"1\",\"GP\":9999,\"IS_GET\":1}","{\"ID\":\"1\",\"IS_GET\":1}","{\"ID\":\"2\",\"IS_GET\":0}","{\"ID\":\"99\",\"IS_GET\":1}"],
        "L_TEMP_NOTE":["{\"ID\":31,\"IS_GET\":1}"],"L_TEMP_GET_ITEM":["{\"TYPE\":201,\"ITEM_ID\":110,\"VALUE\":1}"])");
    EXPECT_EQ(statusOf(reply, "GOLD"), gold + coin);
    EXPECT_EQ(statusOf(reply, "EXP"), 0);
    EXPECT_EQ(reply["L_CARD"].size(), 0u);
    EXPECT_EQ(reply["L_STAGE_STATUS"][0]["GET_NOTE_TOTAL"].whole(), 0);
    EXPECT_EQ(reply["L_DIALOG"].size(), 1u);
    // Playing again with a full report also brings the note home, which the next layout then marks
    // as taken.
    EXPECT_EQ(play(device, firstBoard)["L_DIALOG"].size(), 0u) << "the first clear only";
    EXPECT_EQ(prepare(device, firstBoard)["L_TEMP_NOTE"][0]["IS_GET"].whole(), 1) << "a note comes home once";
}

TEST_F(Quests, WhatFoundNoRoomIsToldOnce) {
    const Device device = create();
    // The first clear has a dialog of its own, so it is done beforehand; the single dialog below
    // then comes from the reward that found no room.
    play(device, firstBoard);
    with(device, [](Player& player) { player.status.GOLD = 999'999'999; });
    const auto told = rowsOf<L_DIALOG>(play(device, firstBoard));
    ASSERT_EQ(told.size(), 1u);
    EXPECT_NE(told.front()->DESCRIPTION.find("プレゼントに届きました"), Text::npos);
}

TEST_F(Quests, WhatIsFreeCannotBeFarmed) {
    const Device device = create("veteran");
    constexpr QuestId cave{3, 1, 3, 2}, lesson{1, 1, Progress::lesson, 0};
    // Gives the treasure rows as text, so that two layouts can be compared as a whole.
    const auto chests = [&] { return taken(prepare(device, cave), &L_TEMP_TREASURE::IS_GET); };
    const Text first = chests();
    EXPECT_EQ(chests(), first) << "asking again draws nothing anew";
    const int64_t gold = statusOf(start(device, cave), "GOLD");
    // Only a start, which costs stamina, lets the next prepare draw other chests.
    EXPECT_NE(chests(), first);

    // The lesson can be played again, but it brings no gold, yell points or items.
    const JsonValue again = play(device, lesson);
    EXPECT_EQ(statusOf(again, "GOLD"), gold);
    EXPECT_EQ(again["YELL_POINT"].whole(-1), 0);
    EXPECT_EQ(again["L_TEMP_RESULT_ITEM"].size(), 0u);
}

TEST_F(Quests, NotesOpenQuestsAndTheStoryOpensTheNextIslandWithoutAnyWaiting) {
    const Device device = create();
    EXPECT_EQ(code(prepare(device, secondBoard)), 300);
    play(device, {1, 1, Progress::lesson, 0});
    for (int quest = 1; quest <= Progress::bossQuest; ++quest)
        for (int board : {1, 2}) {
            // The next quest is still closed before each of the two boards, so one board alone
            // does not open it. The comparison gives sub 1 for an ordinary quest and 0 for the
            // story that follows the boss.
            EXPECT_EQ(code(prepare(device, {1, 1, quest + 1, quest < Progress::bossQuest})), 300);
            const JsonValue reply = play(device, {1, 1, quest, board});
            ASSERT_EQ(code(reply), 200) << quest << "-" << board;
            // The first board leaves the player at this quest and the second moves him on: for
            // quest 2 the values are 2 and 3.
            EXPECT_EQ(reply["U_QUEST"]["QUEST_ID"].whole(), quest + board - 1);
            EXPECT_EQ(bool(rowsOf<L_DIALOG>(reply).find(&L_DIALOG::TITLE, "音符がそろった！")), board == 2) << "the next stage is announced";
            EXPECT_EQ(reply["BOSS_ANIMATION_FLAG"].whole(), quest == 3 && board == 2);
            // After board 1 the other one is offered, 3 - 1 = 2; after board 2 it is board 1
            // again.
            EXPECT_EQ(reply["L_STAGE_STATUS"][quest - 1]["QUEST_SUB_ID"].whole(), 3 - board) << "the board that is offered next";
        }
    const QuestId story{1, 1, Progress::storyQuest, 0}, nextIsland{2, 1, 1, 1};
    EXPECT_EQ(code(prepare(device, nextIsland)), 300);
    EXPECT_GT(prepare(device, story)["EX_TALK_ID"].whole(), 0);
    // A story is cleared without a start, and a null table in the report must be accepted.
    const JsonValue told = clear(device, story, R"("L_TEMP_GOAL":0,"L_TEMP_GP":null)");
    EXPECT_EQ(told["U_QUEST"]["AREA_ID"].whole(), 2);
    EXPECT_EQ(told["L_AREA_BGM"][0]["BGM_LV"].whole(), 4);
    EXPECT_EQ(prepare(device, nextIsland)["STATUS"].whole(-1), 0);
}

TEST_F(Quests, TheRewardOfAStoryComesAsOnePresent) {
    const Device device = create();
    constexpr QuestId story{1, 1, Progress::storyQuest, 0};
    with(device, [](Player& player) { Prepared::step(player, "quests", "1-1-0 1-1-1 1-1-2 1-1-3 1-1-4"); });
    const int64_t coins = statusOf(prepare(device, story), "FREE_STONE");
    // Covers both a repeated transaction and a new one: the count of presents stays at 1, and the
    // coins stay the same because the reward waits among the presents.
    for (const char* transaction : {"first", "first", "again"}) {
        const JsonValue reply = clear(device, story, R"("L_TEMP_GOAL":0)", transaction);
        EXPECT_EQ(statusOf(reply, "PRESENT_COUNT"), 1) << transaction;
        EXPECT_EQ(statusOf(reply, "FREE_STONE"), coins) << transaction;
        EXPECT_EQ(reply["L_DIALOG"].size(), 0u) << "no result shows it";
        prepare(device, story);
    }
}

// Neither a name given before the lesson nor the lesson alone ends the tutorial. A name with 公式
// (official) in front does not end it either; the plain name, sent after the lesson, does.
TEST_F(Quests, TheTutorialEndsWithTheNameThatIsTakenAfterTheLesson) {
    const Device device = create();
    const auto isDoneWith = [&](const Text& name) {
        return ask(device, "user/SetUserNameAPI", "\"USER_NAME\":\"" + name + "\"")["U_STATUS"]["IS_TUTORIAL_DONE"].whole() == 1;
    };
    EXPECT_FALSE(isDoneWith("ほしの"));
    EXPECT_EQ(play(device, {1, 1, Progress::lesson, 0})["U_STATUS"]["IS_TUTORIAL_DONE"].whole(-1), 0);
    EXPECT_FALSE(isDoneWith("公式ほしの"));
    EXPECT_TRUE(isDoneWith("ほしの"));
}

TEST_F(Quests, DeparturesAreRefusedWithTheirReason) {
    options_.clock = sunday;
    const Device device = create("midway");
    // STATUS gives the reason in a reply that is otherwise accepted, and 0 lets him go.
    const auto status = [&](const QuestId& id) { return prepare(device, id)["STATUS"].whole(-1); };
    EXPECT_EQ(status(eventQuest(107, 2)), 5) << "too many cards";
    EXPECT_EQ(prepare(device, eventQuest(107, 2))["QUEST_LIMIT_FLAG"].whole(), 2);
    EXPECT_EQ(code(prepare(device, eventQuest(108, 2))), 300) << "no key";
    // Clearing quest 1 of the event brings the key, so quest 2 changes from a refusal to STATUS 0.
    EXPECT_EQ(play(device, eventQuest(108, 1))["KEY_UNLOCK_FLAG"].whole(), 1);
    EXPECT_EQ(status(eventQuest(108, 2)), 0);
    // These two plays use up the day's tries for event 104, and the third departure gets 6.
    for (int i = 0; i < 2; ++i) play(device, eventQuest(104, 1));
    EXPECT_EQ(status(eventQuest(104, 1)), 6) << "twice a day";
    // Pays away whatever stamina is left, so that even the first board is out of reach.
    with(device, [](Player& player) { EXPECT_TRUE(Goods::pay(player, Good{Good::stamina, player.status.STM})); });
    EXPECT_EQ(status(firstBoard), 1);

    options_.clock = DateTime(2024, 6, 4);
    // The server is started again with the Tuesday before the weekend events are asked for.
    restart();
    EXPECT_EQ(status(eventQuest(102, 1)), 2) << "on Sundays only";
    EXPECT_EQ(status(eventQuest(104, 1)), 2) << "the weekend is over";
}

TEST_F(Quests, AContinueCostsACoinWhereItIsAllowed) {
    const Device device = create();
    const auto goOn = [&] { return ask(device, "battle/ContinueBattleAPI", R"("STONE_CNT":1)"); };
    // Exactly one coin: the two refusals below must not spend it, or the first allowed continue
    // would fail.
    with(device, [](Player& player) { player.status.FREE_STONE = 1; });
    EXPECT_EQ(code(goOn()), 300);
    prepare(device, eventQuest(106, 1)), start(device, eventQuest(106, 1));
    // A quest is running now, but this event does not allow a continue.
    EXPECT_EQ(code(goOn()), 300);
    prepare(device, firstBoard), start(device, firstBoard);
    EXPECT_EQ(goOn()["ERR_CODE"].whole(-1), 0);
    // The coin went with the continue before, so this one fails with 103.
    EXPECT_EQ(goOn()["ERR_CODE"].whole(), 103);
}

TEST_F(Quests, ASupporterIsAnAccountOrANeighbour) {
    const Device veteran = create("veteran"), device = create();
    // The supporter may be another account on the server or the neighbour 900060; an id that is
    // neither, such as 4711, is refused with 400.
    for (auto [id, name] : {std::pair{veteran.userId, "すばる"}, {900060, "うたひめ"}}) {
        const JsonValue laid = prepare(device, firstBoard, id);
        EXPECT_EQ(laid["L_TEMP_FRIEND"][0]["FRIEND_NAME"].text(), name);
        const auto deck = rowsOf<L_TEMP_DECK>(laid);
        // The lent card is found by its flag. It must not count as a leader, although it is more
        // than three times as strong as the player's first card.
        const auto lent = deck.find(&L_TEMP_DECK::IS_FRIEND, 1);
        ASSERT_TRUE(lent);
        EXPECT_EQ(lent->IS_LEADER, 0);
        EXPECT_GT(lent->ATT, 3 * deck.front()->ATT);
    }
    EXPECT_EQ(code(prepare(device, firstBoard, 4711)), 400);
}

TEST_F(Quests, WhatHeWearsStrengthensTheDeckAndGivesSkillsToCall) {
    const Device device = create();
    const int64_t attack = prepare(device, firstBoard)["L_TEMP_DECK"][0]["ATT"].whole();
    with(device, [](Player& player) { Prepared::step(player, "dress", "1 311 9401"); });  // more attack for the leader; a wand
    const JsonValue laid = prepare(device, firstBoard);
    EXPECT_GT(laid["L_TEMP_DECK"][0]["ATT"].whole(), attack);
    const auto calls = rowsOf<L_TEMP_BATTLE_SKILL>(laid);
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_GT(calls[0]->COUNT_TOTAL, 0);
    // The call names its skill as text, so it is read as a number before its row is looked up. A
    // call without that row would have no skill behind it.
    EXPECT_TRUE(rowsOf<L_TEMP_SKILL>(laid).find(&L_TEMP_SKILL::SKILL_ID, *readFloat(calls[0]->SKILL_ID)));
}

TEST_F(Quests, PassiveSkillsChangeTheValuesThatTheyName) {
    const struct {
        const char* dress;               // a rank of 5 adds the second skill
        int leader, attack, defence, hp;  // the signs of what changes against the bare cards
    } cases[] = {
        {"1 111 212", 1, 1, 0, 1},     {"1 211 112", 0, 0, 1, 0},    {"1 311 312", 1, 0, 0, 0},
        {"1 411:5 312", 1, 1, -1, 0}, {"1 211 412", 0, 0, 1, 1},
    };
    const Device device = create("veteran");
    const auto dressed = [&](const char* dress) {
        with(device, [dress](Player& player) { Prepared::step(player, "dress", dress); });
        return rowsOf<L_TEMP_DECK>(prepare(device, firstBoard));
    };
    // Only the direction matters, so the cases do not depend on exact values: 120 against 100
    // gives 1, 80 gives -1 and equal values give 0.
    const auto sign = [](int now, int before) { return (now > before) - (now < before); };
    // The reference for each case, taken on the same device and board so that only the dress
    // differs.
    const auto bare = dressed("1 211 312");
    for (auto& [dress, leader, attack, defence, hp] : cases) {
        const auto deck = dressed(dress);
        // The first sign is the attack of the first card; the other three belong to the second
        // card.
        EXPECT_EQ(std::tuple(sign(deck[0]->ATT, bare[0]->ATT), sign(deck[1]->ATT, bare[1]->ATT), sign(deck[1]->DEF, bare[1]->DEF),
                             sign(deck[1]->HP, bare[1]->HP)),
                  std::tuple(leader, attack, defence, hp))
            << dress;
    }
}
