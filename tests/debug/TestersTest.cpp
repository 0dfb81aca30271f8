/*
 * Asks a game server for the things that only testers may do, first without and then with that
 * option. Most tests create a player, call admit() and compare the player's data with what a
 * request should have made of it. The data is read on the server itself, not just in the reply.
 * The web pages are asked for directly and show the day that a tester chose.
 */
#include "data/records/Gains.h"
#include "data/records/System.h"
#include "server/quest/Progress.h"
#include "server/rules/Cards.h"
#include "server/rules/Costumes.h"
#include "server/rules/Decks.h"
#include "server/rules/Goods.h"
#include "server/rules/Talks.h"
#include "server/web/WebPages.h"
#include "tests/server/GameServer.h"

namespace {
class Testers : public GameServer {
protected:
    // The server starts again with the option set. Players created before that are still known
    // afterwards.
    void admit() { options_.testers = true, restart(); }
};

// The value may be a field or a function of the row, as std::invoke takes both. A function that
// gives a bool counts 1 for each row it holds for, so a sum of 0 says that no such row is left.
template <class Row, class Value>
int sumOf(const ListOf<Row>& rows, Value value) {
    int sum = 0;
    for (auto& row : rows) sum += std::invoke(value, *row);
    return sum;
}
}  // namespace

TEST_F(Testers, AreTheOnlyOnesWhomTheServerObeys) {
    const Device device = create();
    const std::pair<const char*, const char*> requests[] = {{"dev/DebugAPI", R"("DEV_ID":1)"},
                                                            {"quest/DebugUserRenewalQuestAPI", R"("KEY_ID":12)"},
                                                            {"quest/DebugUserQuestAPI", R"("AREA_ID":2,"STAGE_ID":1,"QUEST_ID":1)"}};
    for (auto [script, parameters] : requests) EXPECT_EQ(code(ask(device, script, parameters)), 300) << script;
    // The refusal must leave nothing behind: the gold is as at the start, and the quest is still
    // closed.
    with(device, [](Player& player) {
        EXPECT_EQ(player.status.GOLD, 5000);
        EXPECT_FALSE(Progress::isOpen(player, {2, 1, 1, 1}));
    });
    admit();
    for (auto [script, parameters] : requests) EXPECT_EQ(code(ask(device, script, parameters)), 200) << script;
    // DEV_IDs run from 1 to 17, so 0 and 18 lie just outside. The other requests name places or
    // quests that do not exist. Testers get another code for these than strangers get for a
    // refusal.
    for (auto [script, parameters] : {std::pair{"dev/DebugAPI", R"("DEV_ID":0)"},
                                      {"dev/DebugAPI", R"("DEV_ID":18)"},
                                      {"quest/DebugUserRenewalQuestAPI", R"("KEY_ID":-1)"},
                                      {"quest/DebugUserRenewalQuestAPI", R"("KEY_ID":9999)"},
                                      {"quest/DebugUserQuestAPI", R"("AREA_ID":2,"STAGE_ID":1,"QUEST_ID":9)"}})
        EXPECT_EQ(code(ask(device, script, parameters)), 400) << parameters;
}

TEST_F(Testers, ChangeWhatEachIdNames) {
    const Device device = create("veteran");
    admit();
    // Gives the cases below something to change: stamina that is not full, a present that waits
    // and talks that were watched.
    with(device, [](Player& player) {
        player.status.STM = 1;
        Goods::givePresent(player, {Good::gold}, "");
        for (auto& talk : player.tables().all<M_TALK>()) Talks::watch(player, talk->TALK_ID);
    });
    struct Case {
        const char* told;           // in the reply
        int (*look)(Player& p);     // is another number before, and this afterwards:
        int expected;
    };
    // A row's place is its DEV_ID, counted from 1, so a row put in between would shift all ids
    // after it. Each case also starts from what the ones before it left: gold has to rise to
    // 999'999'999 before it can drop to 0, and materials are filled up before they are emptied.
    const Case cases[] = {
        {"GOLD", [](Player& p) { return p.status.GOLD; }, 999'999'999},
        {"GOLD", [](Player& p) { return p.status.GOLD; }, 0},
        {"YELL", [](Player& p) { return p.status.YELL_POINT; }, 0},
        {"STM", [](Player& p) { return p.status.STM_MAX - p.status.STM; }, 0},
        {"STM", [](Player& p) { return p.status.STM; }, 0},
        {"L_USER_AVATAR_MATERIAL", [](Player& p) { return Goods::owned(p, Good::material, 20); }, 9999},
        {"L_USER_AVATAR_MATERIAL", [](Player& p) { return sumOf(p.table<L_USER_AVATAR_MATERIAL>(), &L_USER_AVATAR_MATERIAL::MATERIAL_CNT); }, 0},
        {"L_CARD", [](Player& p) { return sumOf(p.table<L_CARD>(), [](auto& card) { return card.LV != card.LV_MAX; }); }, 0},
        {"L_CARD", [](Player& p) { return sumOf(p.rows<P_CARD>(), [&p](auto& card) { return !Decks::holdsAnywhere(p, card.ID); }); }, 0},
        {"L_USER_AVATAR_ITEM", [](Player& p) { return sumOf(p.table<L_USER_AVATAR_ITEM>(), [](auto& item) { return item.RANK != item.MAX_RANK; }); }, 0},
        {"L_ITEM_LIST", [](Player& p) { return Goods::owned(p, 833); }, 9999},
        {"L_ITEM_LIST", [](Player& p) { return Goods::owned(p, 415); }, 9999},
        {"PRESENT_COUNT", [](Player& p) { return p.currentStatus().PRESENT_COUNT; }, 0},
        {"U_QUEST_DETAIL", [](Player& p) { return sumOf(p.table<U_QUEST_DETAIL>(), &U_QUEST_DETAIL::TREASURE_COUNT); }, 0},
        {"U_EVENT_DETAIL", [](Player& p) { return sumOf(p.table<U_EVENT_DETAIL>(), &U_EVENT_DETAIL::TREASURE_COUNT); }, 0},
        {"U_TALK", [](Player& p) { return sumOf(p.table<U_TALK>(), [](auto& talk) { return talk.EVENT_ID == 0; }); }, 0},
        {"U_TALK", [](Player& p) { return int(p.table<U_TALK>().size()); }, 0},
    };
    for (int id = 1; const Case& one : cases) {
        // A case that already had its final number would prove nothing.
        with(device, [&](Player& player) { EXPECT_NE(one.look(player), one.expected) << id; });
        // The reply has to bring the changed part along, under the name given in the case.
        EXPECT_FALSE(ask(device, "dev/DebugAPI", format(R"("DEV_ID":{0})", id))[one.told].isNone()) << id;
        with(device, [&](Player& player) { EXPECT_EQ(one.look(player), one.expected) << id; });
        ++id;
    }
    // Case 9 took away the cards that are in no deck. The first card of deck 1 has to be there
    // still.
    with(device, [](Player& player) { EXPECT_TRUE(Cards::find(player, Decks::cardIds<U_DECK>(player, 1).front())); });
}

TEST_F(Testers, MoveTheirProgressForthAndBack) {
    const Device device = create();
    admit();
    const ListOf<M_QUEST> quests = game_->tables().all<M_QUEST>();
    // Goes to the last quest, back to place 3 and forward again to 11. KEY_ID is the place in
    // M_QUEST, counted from 0.
    for (const int place : {int(quests.size()) - 1, 3, 11}) {
        const JsonValue reply = ask(device, "quest/DebugUserRenewalQuestAPI", format(R"("KEY_ID":{0})", place));
        EXPECT_EQ(reply["U_QUEST"]["AREA_ID"].whole(), quests[place]->AREA_ID);
        EXPECT_EQ(reply["U_QUEST"]["QUEST_ID"].whole(), quests[place]->QUEST_ID);
        with(device, [&](Player& player) {
            // Place 3 opens the quests 0 to 3 and no others, so going back has to close those that
            // were open before.
            for (int i = 0; i < int(quests.size()); ++i) EXPECT_EQ(Progress::isOpen(player, Progress::idOf(*quests[i])), i <= place) << place << " " << i;
        });
    }
}

TEST_F(Testers, ReadWebPagesOfTheirOwnDay) {
    const auto page = [this] { return Text(WebPages::answer(*game_, "notice", {{"time_machine_time", "2040-03-17 10:00:00"}}).body); };
    // For other players the chosen time plays no part, and the page is the same as without it.
    EXPECT_EQ(page(), Text(WebPages::answer(*game_, "notice", {}).body));
    admit();
    EXPECT_NE(page().find("03/17 から"), Text::npos);  // a Saturday
    // Links carry the time on, with its space written as %20, so that the next page stays in the
    // same day.
    EXPECT_NE(page().find(R"(href="notice/weekend?time_machine_time=2040-03-17%2010:00:00")"), Text::npos);
}
