/*
 * Plays matches between players through the server's requests and checks what they cost, count and
 * bring. A match is prepared, started and then reported or forfeited, and the id from its
 * preparation ties these steps together. Results and battle points are read back from the menu,
 * which is not a neutral reading: a match still running at that moment costs nothing and no longer
 * counts. The tests move the game's clock to reach new points, days and seasons.
 */
#include "GameServer.h"
#include "data/Filler.h"
#include "engine/base/Random.h"
#include "pvp/ZT_PvpLog.h"
#include "server/decks/MatchDecks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"

namespace {
class MatchServer : public GameServer {
protected:
    void SetUp() override {
        GameServer::SetUp();
        game_->clock.set(DateTime(2019, 11, 19, 12));  // early in a season
        device = contender();
    }
    Device contender(const Text& player = "") {
        const Device made = create(player);
        with(made, [](Player& one) { Prepared::step(one, "matchDeck", ""); });
        return made;
    }
    void pass(const char* span) { game_->clock.set(game_->clock.now() + *TimeSpan::parse(span)); }

    JsonValue menu() { return ask(device, "pvp/GetPvPTopDataAPI"); }
    Ref<ListOf<L_TEMP_PVP_OPPENENT>> offers() { return ZT_Master::convartClass_fromDics<L_TEMP_PVP_OPPENENT>(menu()["OPPONENT"]); }
    JsonValue prepare(int otherId, int deckId = 1) { return ask(device, "pvp/PreparePvpAPI", format(R"("DECK_ID":{0},"PLAYER_ID":{1})", deckId, otherId)); }
    JsonValue start() { return ask(device, "pvp/StartPvpAPI", R"("IS_PLAYING":1)"); }
    /// Gives the match's id.
    int begin() {
        // The menu is read before the preparation, so a match that should count must be reported
        // or forfeited before the next begin().
        const int id = int(prepare(offers()->front()->USER_ID)["L_TEMP_PVP_STATUS"]["ID"].whole());
        start();
        return id;
    }
    // The status travels as JSON text inside a JSON string, hence the escaped quotes: id 7 gives
    // "{\"ID\":7}" as the value.
    static Text naming(int id) { return format(R"("L_TEMP_PVP_STATUS":"{\"ID\":{0}}")", id); }
    // Sends a log of a single closing entry instead of a whole fight. A winner of 1 or 2 gives
    // type 6 with "1,3" or "2,3", and 0, a draw, gives type 7 with "0,3".
    JsonValue report(int id, int winner) {
        return ask(device, "pvp/ClearPvpAPI", naming(id) + format(R"(,"L_TEMP_PVP_LOG":["{\"LOG_TYPE\":{0},\"LOG_DATA\":\"{1},3\"}"])", winner ? 6 : 7, winner));
    }
    void forfeit(int id) { ask(device, "pvp/SetLoseForcePvpAPI", naming(id)); }
    // Fights on the test's side with the cards of one preparation. Nothing is started or reported,
    // so the battle points and the record stay as they are however many fights are asked for.
    int winsAgainst(int otherId, int fights) {
        const JsonValue sides = prepare(otherId);
        const auto cards = ZT_Master::convartClass_fromDics<L_TEMP_PVP_DECK>(sides["L_TEMP_PVP_DECK"]);
        const auto users = ZT_Master::convartClass_fromDics<L_TEMP_PVP_USER>(sides["L_TEMP_PVP_USER"]);
        int wins = 0;
        for (int i = 0; i < fights; ++i) {
            ZT_PvpLog match;
            match.setup(cards, users);
            // A turn returns true once the match is decided, and the winner is asked for after
            // that.
            while (!match.updateTurn()) {}
            wins += match.getWinner() == 1;
        }
        return wins;
    }
    // Puts the whole standing into one text, so that a single comparison covers it: "1-2 0/1 BP1"
    // is one win, two losses, no present streak, a best streak of one and one battle point.
    Text record() {
        const JsonValue top = menu();
        return format("{0}-{1} {2}/{3} BP{4}", top["WIN"].whole(), top["LOSE"].whole(), top["WINNING_STREAK"].whole(), top["WINNING_STREAK_MAX"].whole(), top["BP"].whole());
    }

    Device device;
};

TEST_F(MatchServer, AMatchCountsOnceAndBringsThePrizeThatWasShown) {
    // Kept from before begin(), which reads the menu again: the prize can be compared because both
    // readings put the same opponent first.
    const auto offer = offers()->front();
    const int won = begin();
    const auto prizes = ZT_Master::convartClass_fromDics<L_TEMP_PVP_RESULT_ITEM>(report(won, 1)["L_TEMP_PVP_RESULT_ITEM"]);
    ASSERT_EQ(prizes->size(), 1u);
    EXPECT_EQ(prizes->front()->ITEM_ASSET_NAME, offer->WIN_ITEM_ASSET_NAME);
    EXPECT_EQ(format("×{0}", prizes->front()->ITEM_COUNT), offer->WIN_ITEM_NUM);
    // The same match reported again brings no second prize, and giving it up afterwards takes
    // nothing from the win.
    EXPECT_EQ(report(won, 1)["L_TEMP_PVP_RESULT_ITEM"].size(), 0u);
    forfeit(won);
    EXPECT_EQ(record(), "1-0 1/1 BP4");

    // A draw costs its point, 4 to 3, but leaves wins, losses and streak alone. The settled match
    // reported in between must not be taken for the running one.
    const int drawn = begin();
    report(won, 1);
    report(drawn, 0);
    report(int(prepare(offers()->front()->USER_ID)["L_TEMP_PVP_STATUS"]["ID"].whole()), 1);  // never paid for
    EXPECT_EQ(record(), "1-0 1/1 BP3");
    // The loss ends the streak but not the best one. The match given up is the second loss,
    // counted once although it is forfeited twice and then reported as won, so two points go, 3 to
    // 1.
    report(begin(), 2);
    const int givenUp = begin();
    forfeit(givenUp), forfeit(givenUp), report(givenUp, 1);
    EXPECT_EQ(record(), "1-2 0/1 BP1");
    with(device, [](Player& player) { EXPECT_EQ(Deeds::total(player, "match.win"), 1); });

    // The last match is settled and no other is prepared, so there is nothing to start.
    EXPECT_EQ(code(start()), 300);
    EXPECT_EQ(code(prepare(device.userId)), 300);
    EXPECT_EQ(code(prepare(offers()->front()->USER_ID, 2)), 300);  // an empty deck
}

TEST_F(MatchServer, BattlePointsComeBackWithTimeOrForACoin) {
    const auto recover = [this] { return ask(device, "user/RecoveryUserBpAPI", R"("STONE_CNT":1)"); };
    const auto coins = [this] {
        int owned = 0;
        with(device, [&](Player& player) { owned = Goods::owned(player, Good::coin); });
        return owned;
    };
    const int before = coins();
    // With all points there, a recovery must not take the coin.
    recover();
    EXPECT_EQ(coins(), before);
    // Five matches use up the five points, and the next preparation answers with status 1.
    for (int i = 0; i < 5; ++i) forfeit(begin());
    EXPECT_EQ(prepare(offers()->front()->USER_ID)["STATUS"].whole(), 1);
    // The spans add up to 25, 65 and 91 minutes. That fits a point each half hour whose remainder
    // survives a reading: 26 minutes alone would not bring the third.
    for (auto [span, points] : {std::pair{"25m", 0}, {"40m", 2}, {"26m", 3}}) {
        pass(span);
        EXPECT_EQ(menu()["BP"].whole(), points) << span;
    }
    EXPECT_EQ(recover()["BP"].whole(), 5);
    EXPECT_EQ(coins(), before - 1);
    // One point is missing again, so the refusal comes from the empty purse and must leave the
    // points at 4.
    forfeit(begin());
    with(device, [](Player& player) { Prepared::step(player, "spent", "coin"); });
    EXPECT_EQ(recover()["ERR_CODE"].whole(), 103);
    EXPECT_EQ(menu()["BP"].whole(), 4);
}

TEST_F(MatchServer, AMatchThatHeNeverHeardOfCostsNothing) {
    const int lost = begin();
    // Reading the record drops the running match, as when the answer to its start was lost. The
    // win reported next comes too late to count.
    EXPECT_EQ(record(), "0-0 0/0 BP5");
    report(lost, 1);
    forfeit(begin());
    EXPECT_EQ(record(), "0-1 0/0 BP4");
}

TEST_F(MatchServer, ANewSeasonBeginsWithNothingAndWhatItCutsShortCostsNothing) {
    const auto late = [this] {
        // One minute before the end of the season that the clock is in. The two minutes that
        // follow the start carry the match one minute into the next season.
        with(device, [this](Player& player) { game_->clock.set(player.tables().period("season").end - TimeSpan::ofSeconds(60)); });
        const int match = begin();
        pass("2m");
        return match;
    };
    // A win in the old season gives the new one something to clear away.
    report(begin(), 1);
    const JsonValue reply = report(late(), 1);
    EXPECT_EQ(reply["IS_HOLDING"].whole(), 0);
    EXPECT_EQ(reply["L_TEMP_PVP_RESULT_ITEM"].size(), 0u);
    EXPECT_EQ(record(), "0-0 0/0 BP5");
    forfeit(late());
    EXPECT_EQ(record(), "0-0 0/0 BP5");
}

TEST_F(MatchServer, EverybodyMeetsThreeStrengthsAndWhoHasPlayed) {
    for (const char* player : {"", "midway", "veteran"}) {
        // The previous contender starts a match, so that the next one finds him in the fourth row,
        // behind the three strengths.
        const Device former = device;
        offers(), begin();
        device = contender(player);
        const auto rows = offers();
        ASSERT_GE(rows->size(), 4u);
        EXPECT_EQ(rows->at(3)->USER_ID, former.userId);
        for (int i = 0; i < 3; ++i) {
            const L_TEMP_PVP_OPPENENT& row = *rows->at(i);
            const auto cards = ZT_Master::convartClass_fromDics<L_TEMP_PVP_DECK>(prepare(row.USER_ID)["L_TEMP_PVP_DECK"]);
            EXPECT_EQ(row.STRENGTH, i + 1);
            int hp = 0;
            // A preparation brings the cards of both sides, so the player's own are left out of
            // the sum.
            for (auto& card : cards) hp += card->PLAYER_ID == row.USER_ID ? card->HP : 0;
            EXPECT_EQ(hp, row.HP) << player;
        }
    }
}

TEST_F(MatchServer, AStrengthMeansTheSameAtEveryLevel) {
    constexpr int days = 50, fights = 2;  // a hundred against each strength: some days' opponents are far from the average
    constexpr struct { int least, most; } WINS[] = {{90, 100}, {50, 100}, {0, 70}};  // wide: grades differ
    // A fixed seed makes the counted wins the same at each run.
    Random::seed(1);
    for (const char* player : {"", "midway", "veteran"}) {
        device = contender(player);
        int power = 0, wins[3] = {};
        with(device, [&](Player& one) { power = MatchDecks::power(MatchDecks::cards(one, 1)); });
        for (int day = 0; day < days; ++day, pass("1d"))
            for (const auto rows = offers(); auto& row : rows) {
                // Just the third strength may exceed the player's own power, whatever his level.
                EXPECT_EQ(row->HP + row->ATT + row->DEF > power, row->STRENGTH == 3) << player;
                wins[row->STRENGTH - 1] += winsAgainst(row->USER_ID, fights);
            }
        // Clamping leaves a count within its range unchanged, so the comparison holds there; 85
        // wins against the first strength would be compared with 90 and fail.
        for (int i = 0; i < 3; ++i) EXPECT_EQ(wins[i], std::clamp(wins[i], WINS[i].least, WINS[i].most)) << player << ", strength " << i + 1;
    }
}
}  // namespace
