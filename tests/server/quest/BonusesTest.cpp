#include "Quests.h"
#include "data/records/Cards.h"
#include "server/quest/Bonuses.h"
#include "server/rules/Decks.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"

TEST_F(Quests, ACoinBringsAWholeBarOfStamina) {
    const Device device = create("midway");
    with(device, [](Player& player) {
        Prepared::step(player, "spent", "coin, stamina");
        Prepared::step(player, "give", "coin, stamina*2");
    });
    const auto recover = [&](const char* transaction) { return ask(device, "user/RecoveryUserStaminaAPI", R"("STONE_CNT":1)", transaction); };
    EXPECT_EQ(recover("first")["ERR_CODE"].whole(), 0);
    EXPECT_EQ(recover("first")["ERR_CODE"].whole(), 0) << "the same answer again";
    EXPECT_NE(recover("second")["ERR_CODE"].whole(), 0) << "he had one coin";
    with(device, [](Player& player) { EXPECT_EQ(player.status.STM, player.status.STM_MAX + 2); });
}

TEST_F(Quests, OnlyAnOpenedQuestIsNotedAsUnlocked) {
    const Device device = create("midway");
    const auto note = [&] { return code(ask(device, "quest/SetEventQuestUnlockAPI", R"("EVENT_ID":108,"EVENT_QUEST_ID":2)")); };
    EXPECT_EQ(note(), 300);
    play(device, {108, 1, 1, 0, true});
    EXPECT_EQ(note(), 200);
    with(device, [](Player& player) { EXPECT_EQ(Progress::of(player, {108, 2, 1, 0, true}).UNLOCK_PRODUCTION_FLAG, 1); });
}

TEST_F(Quests, ACampaignDoublesWhatItNamesWhileItRuns) {
    const auto goldOfCoins = [&](const DateTime& day) {
        options_.clock = day;
        restart();
        const Device device = create("midway");
        constexpr QuestId board{2, 1, 1, 1};
        const JsonValue laid = prepare(device, board);
        int64_t worth = 0;
        for (auto& coin : rowsOf<L_TEMP_GP>(laid)) worth += coin->GP;
        const Text report = R"("L_TEMP_GOAL":1)" + taken(laid, &L_TEMP_GP::IS_GET);
        const int64_t before = start(device, board)["U_STATUS"]["GOLD"].whole();
        return double(clear(device, board, report)["U_STATUS"]["GOLD"].whole() - before) / double(worth);
    };
    EXPECT_NEAR(goldOfCoins(sunday), 2, 0.2);  // his character's rank adds a little
    EXPECT_NEAR(goldOfCoins(DateTime(2024, 6, 4)), 1, 0.1);
}

TEST_F(Quests, AnEventsCardsHitHarderAndEarnMoreThere) {
    const Device device = create("midway");
    with(device, [](Player& player) {
        std::vector<int> ids(Decks::slots, Decks::empty);
        ids[0] = Goods::give(player, Good{Good::card, 1, 117}).cards.front();
        Decks::set<U_DECK>(player, 1, ids);
    });
    constexpr QuestId carnival{101, 1, 1, 0, true};
    const int plain = rowsOf<L_TEMP_DECK>(prepare(device, {106, 1, 1, 0, true})).front()->ATT;
    const JsonValue laid = prepare(device, carnival);
    EXPECT_EQ(rowsOf<L_TEMP_DECK>(laid).front()->ATT, plain * 220 / 100);

    int candies = 0, before = 0;
    for (auto& point : rowsOf<L_TEMP_EVENT_POINT>(laid)) candies += point->ITEM_ID == 1001 ? point->EVENT_POINT_VALUE : 0;
    const Text report = R"("L_TEMP_GOAL":1)" + taken(laid, &L_TEMP_EVENT_POINT::IS_GET);
    with(device, [&](Player& player) { before = Goods::owned(player, Good::eventPoint, 1001); });
    start(device, carnival);
    clear(device, carnival, report);
    with(device, [&](Player& player) {
        EXPECT_GE(Goods::owned(player, Good::eventPoint, 1001) - before, candies + candies * 30 / 100) << "a supporter may add more";
        for (auto& bonus : player.tables().all<S_EVENT_CARD>()) {
            const Ref<M_CARD> card = player.tables().find(&M_CARD::CARD_ID, bonus->CARD_ID);
            for (auto [percent, text] : {std::pair{bonus->ATTACK, card->NORMAL_SP_EFFECT_TEXT}, {bonus->POINTS, card->NORMAL_SP_EFFECT_TEXT},
                                         {bonus->LEADER_ATTACK, card->LEADER_SP_EFFECT_TEXT}})
                EXPECT_TRUE(percent == 0 || text.find(format("が{0}%", percent)) != Text::npos) << bonus->CARD_ID;
        }
    });
}
