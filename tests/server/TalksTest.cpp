/*
 * Checks when a talk comes up and that a watched one doesn't come again, asking through the talk
 * requests, the map's table and the quest board. Watching is recorded either by SetUserTalkAPI or
 * by the report of a cleared quest, and later answers depend on both. A talk number of 0 means
 * that none is due.
 */
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "quest/Quests.h"

namespace {
class TalkServer : public Quests {};
}

TEST_F(TalkServer, ATalkIsDueAfterItsCueUntilItIsWatched) {
    const Device device = create();
    auto dueAtHome = [&] { return ask(device, "talk/CheckUserTalkAPI", R"("SCENE_TYPE":1,"AREA_ID":0)")["NEXT_TALK_ID"].whole(); };
    auto watch = [&](int id) { return code(ask(device, "talk/SetUserTalkAPI", format("\"TALK_ID\":{0}", id))); };
    EXPECT_EQ(dueAtHome(), 0);
    // Talk 2 waits for talk 151: it is refused here and becomes due once 151 is watched.
    EXPECT_EQ(watch(2), 400) << "before the first island is done";
    EXPECT_EQ(watch(98765), 400);
    EXPECT_EQ(watch(151), 200);
    EXPECT_EQ(dueAtHome(), 2);
    EXPECT_EQ(watch(2), 200);
    // Watching again is accepted but adds no second entry to the list below.
    EXPECT_EQ(watch(2), 200);
    EXPECT_EQ(dueAtHome(), 0);

    Text listed;
    for (JsonValue row : ask(device, "talk/GetUserTalkListAPI")["U_TALK"]) listed += format("{0}@{1} ", row["TALK_ID"].whole(), row["AREA_ID"].whole());
    EXPECT_EQ(listed, "1@1 151@1 2@1 ");
}

TEST_F(TalkServer, TheMapsAndAClearedQuestKeepTheirTalksFromComingTwice) {
    const Device device = create("new");
    auto dueOnMaps = [&] {
        Text due;
        with(device, [&](Player& player) {
            for (auto& row : player.table<L_STAGE_TALK>()) due += format("{0}@{1} ", row->TALK_ID, row->AREA_ID);
        });
        return due;
    };
    EXPECT_EQ(dueOnMaps(), "100@1 ");
    ask(device, "talk/SetUserTalkAPI", R"("TALK_ID":100)");
    // The area keeps its row, with 0 for the talk.
    EXPECT_EQ(dueOnMaps(), "0@1 ");

    const QuestId board{1, 1, 1, 1};
    const JsonValue laid = prepare(device, board);
    EXPECT_EQ(laid["L_TEMP_STAGE"]["START_TALK_ID"].whole(), 101);
    // The list holds objects written as strings, hence the escaped quotes.
    const Text report = fullReport(laid) + R"(,"L_TEMP_TALK":["{\"TALK_ID\":101}"])";
    start(device, board);
    ASSERT_EQ(code(clear(device, board, report)), 200);
    EXPECT_EQ(prepare(device, board)["L_TEMP_STAGE"]["START_TALK_ID"].whole(), 0);
    with(device, [](Player& player) { EXPECT_TRUE(player.table<L_TALK>().find(&L_TALK::TALK_ID, 101)); });
    EXPECT_EQ(ask(device, "talk/CheckUserTalkAPI", R"("SCENE_TYPE":1,"AREA_ID":0)")["NEXT_TALK_ID"].whole(), 4);
}
