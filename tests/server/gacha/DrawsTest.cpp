/*
 * Checks what draws cost, why they are refused, when free ones return and whether the results
 * follow the published rates. Most tests send the request a client would and compare coins and
 * cards before and after. The last one calls the drawing itself, as it needs far more draws than
 * requests allow.
 */
#include <cmath>
#include <map>

#include "../GameServer.h"
#include "data/records/Cards.h"
#include "server/gacha/DrawExtras.h"
#include "server/rules/Cards.h"
#include "server/rules/Costumes.h"
#include "server/web/WebPages.h"

class CardDraws : public GameServer {
protected:
    JsonValue draw(const Device& device, int gacha, int count, int isPaid = 0, const Text& transaction = "") {
        return ask(device, "gacha/ExecGachaAPI", format(R"("GACHA_ID":{0},"GIVEN_LIMIT":{1},"PURCHASE_FLAG":{2})", gacha, count, isPaid), transaction);
    }
    /// Coins and cards.
    std::pair<int, int> holdings(const Device& device) {
        std::pair<int, int> counts;
        with(device, [&](Player& player) { counts = {Goods::owned(player, Good::coin), int(player.rows<P_CARD>().size())}; });
        return counts;
    }
};

TEST_F(CardDraws, CostTheirPriceOrNothing) {
    struct Case {
        const char *what, *given;
        // A code of 0 means success, and coins is the price expected to be taken.
        int gacha, count, isPaid, code, coins;
    };
    // Eleven cards cost 50 coins and not 55. For the full box, 185 cards come on top of the 9 that
    // a player starts with, so eleven more would make 205.
    for (const Case& it : {Case{"single", "", 110, 1, 0, 0, 5},
                           {"eleven", "", 110, 11, 0, 0, 50},
                           {"a ticket goes first", "item:701", 110, 1, 0, 0, 0},
                           {"but not for a step", "item:701", 151, 1, 0, 0, 2},
                           {"the gift", "", 101, 11, 0, 0, 0},
                           {"a paid coin", "paidCoin", 110, 1, 1, 0, 1},
                           {"no paid coin", "", 110, 1, 1, DrawCode::tooPoor, 0},
                           {"free coins don't count", "", 200, 1, 0, DrawCode::tooPoor, 0},
                           {"no rank ticket", "item:701", 180, 1, 0, DrawCode::tooPoor, 0},
                           {"a later step", "", 154, 11, 0, DrawCode::over, 0},
                           {"no cards", "", 130, 0, 0, DrawCode::notOffered, 0},
                           {"eleven for the price of one", "", 120, 11, 0, DrawCode::notOffered, 0},
                           {"a full box", "card:101*185", 110, 11, 0, DrawCode::cardBoxFull, 0},
                           {"no such draw", "", 7, 1, 0, DrawCode::unknown, 0}}) {
        const Device device = create();
        with(device, [&](Player& player) { Goods::give(player, Goods::parse(it.given)); });
        const auto [coins, cards] = holdings(device);
        // Both attempts carry the same transaction, so the second must repeat the answer without
        // charging again. The -1 keeps a missing code from passing as 0.
        for (int attempt = 0; attempt < 2; ++attempt)  // the second as after a lost reply
            EXPECT_EQ(draw(device, it.gacha, it.count, it.isPaid, "once")["ERR_CODE"].whole(-1), it.code) << it.what;
        EXPECT_EQ(holdings(device), std::pair(coins - it.coins, cards + (it.code ? 0 : it.count))) << it.what;
    }
}

TEST_F(CardDraws, RareOnesAreReportedWithTheFaceOfWhoDrewThem) {
    const Device device = create("midway");
    draw(device, 101, 11);
    with(device, [&](Player& player) {
        const auto find = Finds::latest(*game_).find(&L_BREAKING_NEWS::USER_ID, player.id());
        // Leaves the lambda if nothing was reported, before find is used below.
        ASSERT_TRUE(find);
        EXPECT_EQ(find->CHARACTER_ID, Costumes::leader(player));
    });
}

TEST_F(CardDraws, OnlyTheDailyFreeOneComesBack) {
    const Device device = create();
    // The clock moves on a day after each round. Draw 120 is free once on both days, while 101
    // works on the first day only.
    for (int day = 0; day < 2; ++day, game_->clock.pass(*TimeSpan::parse("1d"))) {
        EXPECT_EQ(draw(device, 120, 1)["ERR_CODE"].whole(-1), 0);
        EXPECT_EQ(draw(device, 120, 1)["ERR_CODE"].whole(-1), DrawCode::limitReached);
        EXPECT_EQ(draw(device, 101, 11)["ERR_CODE"].whole(-1), day == 0 ? 0 : DrawCode::limitReached);
    }
}

TEST_F(CardDraws, FollowTheRatesOfTheirPage) {
    constexpr int draws = 100'000;
    const Text page = WebPages::answer(*game_, "notice/gacha", {{"id", "110-0"}}).body;
    game_->change([&] {
        Definitions& tables = game_->tables();
        Chance chance({1});
        std::map<int, int> drawn;
        for (int card : Draws::draw(tables, chance, *Draws::find(tables, 110), draws, false)) ++drawn[card];
        for (auto& card : tables.all(&M_CARD::CARD_CATEGORY, 0)) {
            const size_t row = page.find(Html::escaped(card->CARD_NAME));
            // Reads the number in the first table cell after the card's name. A card that isn't on
            // the page gets 0, and then even one such draw fails, as the tolerance is 0 too.
            const double percent = row == Text::npos ? 0 : std::atof(page.c_str() + page.find('>', page.find("<td", row)) + 1);
            const double expected = draws * percent / 100;
            // Allows about four standard deviations: a card at 2 percent is expected 2000 times,
            // give or take 179.
            EXPECT_NEAR(drawn[card->CARD_ID], expected, 4 * std::sqrt(expected)) << card->CARD_ID;
        }
    });
}
