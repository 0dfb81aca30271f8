/*
 * Checks selling from the card box and enlarging it, mainly that a request is carried out
 * completely or leaves the player as he was. The fixture provides a card in a deck, a favourite
 * and a spare one, besides three pieces of item 810; holdings() takes a snapshot of what a sale
 * can change, to be compared before and after.
 */
#include "GameServer.h"
#include "server/rules/Cards.h"
#include "server/rules/Goods.h"

namespace {
class CardBoxServer : public GameServer {
protected:
    void SetUp() override {
        GameServer::SetUp();
        device = create();
        with(device, [&](Player& player) {
            inDeck = player.rows<U_DECK>().front()->ID_CARD_ID;
            const auto given = Goods::give(player, Goods::parse("card:1000010*2, item:810*3"));
            spare = given.cards[0], favourite = given.cards[1];
        });
        ask(device, "card/SetUserCardFavoriteAPI", format(R"("ID":{0},"FAVORITE":1)", favourite));
    }
    // Cards are passed as bare ids, items as quoted pairs of id and count, such as "810,2".
    JsonValue sell(const Text& cards, const Text& items, const Text& transaction = "") {
        return ask(device, "card/SellCardAPI", format(R"("CARD_ID_LIST":[{0}],"ITEM_ID_LIST":[{1}])", cards, items), transaction);
    }
    /// Cards, gold, medals, material.
    std::array<int, 4> holdings() {
        std::array<int, 4> counts;
        with(device, [&](Player& player) {
            counts = {int(player.rows<P_CARD>().size()), player.status.GOLD, Goods::owned(player, 800), Goods::owned(player, 810)};
        });
        return counts;
    }

    Device device;
    int inDeck = 0, spare = 0, favourite = 0;
};
}  // namespace

TEST_F(CardBoxServer, ASaleIsPaidOnceOrNotAtAll) {
    const auto before = holdings();
    // Besides protected and unknown cards, this covers a spare card named twice and two entries of
    // 2 for item 810, which are fine singly but add up to 4 of the 3 held. Where a valid spare
    // card stands beside a bad entry, it must stay unsold too.
    const std::pair<Text, Text> refused[] = {
        {format("{0},{1}", spare, inDeck), ""}, {format("{0},{1}", spare, favourite), ""}, {format("{0},{0}", spare), ""},
        {"99999", ""}, {toText(spare), R"("810,4")"}, {"", R"("810,2","810,2")"}, {"", R"("810,-1")"}, {"", R"("800,1")"},
        {"", R"("810")"}, {"", ""},
    };
    for (auto& [cards, items] : refused) {
        const JsonValue reply = sell(cards, items);
        EXPECT_TRUE(code(reply) == 400 || reply["STATUS"].whole() > 101) << cards << items;
        EXPECT_EQ(holdings(), before) << cards << items;
    }
    for (int tries = 0; tries < 2; ++tries) {
        EXPECT_EQ(sell(toText(spare), R"("810,2")", "sale")["STATUS"].whole(-1), 0);
        // One card brings 1000 gold and 5 medals, two items bring 50 gold each, and one of the
        // three items is left. The same transaction is sent again after a restart and must not be
        // paid a second time.
        EXPECT_EQ(holdings(), (std::array{before[0] - 1, before[1] + 1000 + 2 * 50, before[2] + 5, 1}));
        restart();
    }
}

TEST_F(CardBoxServer, GoldBeyondThePurseBecomesAPresent) {
    with(device, [](Player& player) { player.status.GOLD = 999'999'999 - 400; });
    // Of the 1000 gold for the card, 400 fill the purse up to 999,999,999 and 600 become the
    // present. Status 100 marks this sale, so the refusals above are recognised by a status over
    // 101.
    EXPECT_EQ(sell(toText(spare), "")["STATUS"].whole(), 100);
    with(device, [](Player& player) { EXPECT_EQ(player.rows<P_PRESENT>().back()->ITEM_COUNT, 600); });
}

TEST_F(CardBoxServer, TheBoxGrowsAsFarAsCoinsAndLimitGo) {
    struct Case {
        int size, coins, spent, shownSize, errCode, sizeAfter, coinsAfter;
    };
    // A coin adds 5 places: 10 coins turn 200 into 250, and 1 coin turns 995 into exactly 1000,
    // the limit. Ten coins at 995 would give 1045 and are refused with 104. Too few coins, or a
    // shown size of 200 when it is really 205, give 110.
    for (const Case& c : std::initializer_list<Case>{{200, 12, 10, 200, 0, 250, 2}, {995, 12, 1, 995, 0, 1000, 11},
                                                     {995, 12, 10, 995, 104, 995, 12}, {200, 9, 10, 200, 110, 200, 9},
                                                     {205, 12, 1, 200, 110, 205, 12}, {200, 12, -1, 200, -1, 200, 12}}) {
        with(device, [&](Player& player) { player.status.CARD_MAX = c.size, player.status.FREE_STONE = c.coins; });
        const Text asked = format(R"("STONE_CNT":{0},"POSSESSION_LIMIT":{1},"OWNED_STONE":{2})", c.spent, c.shownSize, c.coins);
        EXPECT_EQ(ask(device, "card/ExpandCardBoxAPI", asked)["ERR_CODE"].whole(-1), c.errCode) << asked;
        with(device, [&](Player& player) {
            EXPECT_EQ(std::pair(player.status.CARD_MAX, player.status.FREE_STONE), std::pair(c.sizeAfter, c.coinsAfter)) << asked;
        });
    }
}
