/*
 * Plays box draws against a server whose clock stands in April 2020, checking that tickets, prizes
 * and box numbers agree after draws, refusals, repeats and resets. Most checks go through state(),
 * which condenses the list reply into box number, prizes drawn and tickets left, so that a whole
 * situation compares in one line. Tickets are given directly to the player and afterwards change
 * through draws alone.
 */
#include <map>

#include "GameServer.h"
#include "server/rules/Goods.h"

namespace {
constexpr int endlessBox = 10001, threeTrunks = 10002, boxTicket = 760;

class BoxRules : public GameServer {
protected:
    void SetUp() override {
        GameServer::SetUp();
        // The clock is an option read when the server starts, hence the restart, and the player is
        // created after it so that he belongs to the new instance.
        options_.clock = DateTime(2020, 4, 1, 12);
        restart();
        device = create();
    }
    void giveTickets(int count) {
        with(device, [&](Player& player) { Goods::give(player, Good::item(boxTicket, count)); });
    }
    JsonValue list(int id) { return ask(device, "gacha/GetBoxGachaListAPI", format("\"BOX_GACHA_ID\":{0}", id)); }
    // The ticket count sent is 999 whatever the player holds. Six draws with five tickets are
    // still refused with 503, so the server goes by its own count.
    JsonValue draw(int id, int times, const Text& transaction = "") {
        return ask(device, "gacha/ExecBoxGachaAPI", format(R"("BOX_GACHA_ID":{0},"GIVEN_LIMIT":{1},"TICKET_COUNT":999)", id, times), transaction);
    }
    JsonValue reset(int id, int number) { return ask(device, "gacha/ResetBoxGachaAPI", format(R"("BOX_GACHA_ID":{0},"BOX_COUNT":{1})", id, number)); }

    struct State {
        int64_t number, drawn, tickets;
        bool operator==(const State&) const = default;
    };
    // The box number is taken from the first row, so the reply must list at least one; the prizes
    // drawn are summed over all rows.
    State state(int id) {
        const JsonValue reply = list(id);
        State state{reply["L_BOX_GACHA"][0]["BOX_COUNT"].whole(), 0, reply["L_CONFIRM_BOX_GACHA_TICKET"].whole()};
        for (auto [key, row] : reply["L_BOX_GACHA"]) state.drawn += row["GET_COUNT"].whole();
        return state;
    }

    Device device;
};

TEST_F(BoxRules, ABoxDrawnEmptyHasGivenJustWhatItListedAndTheNextFollows) {
    giveTickets(1000);
    int64_t tickets = 1000;
    for (auto [id, boxes] : {std::pair{endlessBox, 5}, {threeTrunks, 3}})
        for (int number = 1; number <= boxes; ++number) {
            ASSERT_EQ(state(id), (State{number, 0, tickets}));
            std::map<Text, int64_t> listed, won;
            for (auto [key, row] : list(id)["L_BOX_GACHA"]) listed[row["ITEM_NAME"].text()] += row["MAX_COUNT"].whole() * row["ITEM_NUM"].whole();
            // A request may draw at most 100, so a box is emptied in two steps. Tickets are
            // counted down by prizes received, not by draws asked for, as the second request may
            // find fewer left.
            for (int times : {7, 100}) {
                const JsonValue reply = draw(id, times);
                for (auto [key, row] : reply["ITEM_ID_LIST"]) won[row["ITEM_NAME"].text()] += row["ITEM_NUM"].whole(), --tickets;
                // The flag is due when a box has just been emptied and another follows: after
                // every box of the endless one, but not after the third of threeTrunks.
                EXPECT_EQ(reply["NEXT_BOX_DIALOG_FLAG"].whole(), times == 100 && (id == endlessBox || number < boxes));
            }
            EXPECT_EQ(won, listed) << id << " " << number;
        }
    EXPECT_EQ(list(threeTrunks)["NEXT_BOX_FLAG"].whole(), 0);
    EXPECT_EQ(draw(threeTrunks, 1)["ERR_CODE"].whole(), 500);

    game_->clock.set(DateTime(2020, 5, 2, 12));
    EXPECT_EQ(draw(endlessBox, 1)["ERR_CODE"].whole(), 502) << "the box that he was shown has gone";
    for (int id : {endlessBox, threeTrunks}) EXPECT_EQ(state(id), (State{1, 0, tickets})) << "a new round";
}

TEST_F(BoxRules, ARefusedDrawCostsNothingAndARepeatedOneIsPaidOnce) {
    giveTickets(5);
    for (auto [id, times, refusal] : {std::tuple{endlessBox, 6, 503}, {endlessBox, 0, 500}, {endlessBox, -1, 500}, {endlessBox, 101, 500}, {7, 1, 501}}) {
        const JsonValue reply = draw(id, times);
        EXPECT_EQ(reply["ERR_CODE"].whole(), refusal) << times;
        EXPECT_EQ(reply["ITEM_ID_LIST"].size(), 0u);
    }
    // Both requests carry the same transaction and both answer with two prizes, yet just two of
    // the five tickets are spent, leaving 3.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(draw(endlessBox, 2, "again")["ITEM_ID_LIST"].size(), 2u);
    EXPECT_EQ(state(endlessBox), (State{1, 2, 3}));

    giveTickets(97);
    // With no room for cards the draw of 100 is refused as a whole, although the 3 + 97 tickets
    // would pay for it.
    with(device, [](Player& player) { player.status.CARD_MAX = 0; });
    EXPECT_EQ(draw(endlessBox, 100)["ERR_CODE"].whole(), 504);
    EXPECT_EQ(state(endlessBox), (State{1, 2, 100}));
}

TEST_F(BoxRules, ABoxIsLeftOnlyAfterItsTargetsAndOnlyOnce) {
    giveTickets(100);
    EXPECT_EQ(code(reset(endlessBox, 1)), int(Code::parameter));
    while (!list(endlessBox)["RESET_BOX_FLAG"].whole()) ASSERT_EQ(draw(endlessBox, 1)["ERR_CODE"].whole(), 0);
    for (auto [key, row] : list(endlessBox)["L_BOX_GACHA"])
        if (row["RESET_TARGET"].whole()) EXPECT_EQ(row["GET_COUNT"].whole(), row["MAX_COUNT"].whole());
    const State before = state(endlessBox);
    // The second request still names the old box number, so it must answer with the same next box
    // and not move on by two.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(reset(endlessBox, int(before.number))["L_BOX_GACHA"][0]["BOX_COUNT"].whole(), before.number + 1);
    EXPECT_EQ(state(endlessBox), (State{before.number + 1, 0, before.tickets}));
}
}  // namespace
