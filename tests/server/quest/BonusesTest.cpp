/*
 * Checks the extras that come on top of a quest's plain reward: campaigns, event cards, drops and
 * recovered stamina. The longer tests take the layout from prepare, work out from its rows what
 * should be earned, then start and clear the quest. They compare that figure with the player's
 * record, which is read directly on the server through with(), so a reply that merely claims a
 * reward does not pass.
 */
#include "Quests.h"
#include "data/records/Cards.h"
#include "data/records/Social.h"
#include "server/quest/Bonuses.h"
#include "server/rules/Decks.h"
#include "server/rules/Goods.h"
#include "server/rules/Prepared.h"

// The player holds one coin and 2 stamina. The final STM_MAX + 2 shows that recovery adds a full
// bar to what is left instead of filling up to the maximum, and that three requests added it just
// once.
TEST_F(Quests, ACoinBringsAWholeBarOfStamina) {
    const Device device = create("midway");
    with(device, [](Player& player) {
        Prepared::step(player, "spent", "coin, stamina");
        Prepared::step(player, "give", "coin, stamina*2");
    });
    const auto recover = [&](const char* transaction) { return ask(device, "user/RecoveryUserStaminaAPI", R"("STONE_CNT":1)", transaction); };
    EXPECT_EQ(recover("first")["ERR_CODE"].whole(), 0);
    // The only coin is already gone here, so success means that the repeated transaction was
    // answered without paying again.
    EXPECT_EQ(recover("first")["ERR_CODE"].whole(), 0) << "the same answer again";
    EXPECT_NE(recover("second")["ERR_CODE"].whole(), 0) << "he had one coin";
    with(device, [](Player& player) { EXPECT_EQ(player.status.STM, player.status.STM_MAX + 2); });
}

TEST_F(Quests, OnlyAnOpenedQuestIsNotedAsUnlocked) {
    const Device device = create("midway");
    const auto note = [&] { return code(ask(device, "quest/SetEventQuestUnlockAPI", R"("EVENT_ID":108,"EVENT_QUEST_ID":2)")); };
    EXPECT_EQ(note(), 300);
    // Clearing quest 1 of event 108 opens quest 2, which turns the refusal 300 into 200.
    play(device, {108, 1, 1, 0, true});
    EXPECT_EQ(note(), 200);
    with(device, [](Player& player) { EXPECT_EQ(Progress::of(player, {108, 2, 1, 0, true}).UNLOCK_PRODUCTION_FLAG, 1); });
}

TEST_F(Quests, WhatTheBoardTellsArrivesDoubledByTheCampaignInWhichHeSetOut) {
    constexpr QuestId boss{2, 1, 4, 2};
    const DateTime tuesday(2024, 6, 4), nextSunday(2024, 6, 9);
    const Device device = create("veteran");  // whose character's rank adds to all of it
    const auto owned = [&] {
        std::array<int64_t, 3> counts;
        with(device, [&](Player& player) { counts = {player.status.GOLD, player.status.EXP, player.status.YELL_POINT}; });
        return counts;
    };
    // Each run sets out in one campaign and comes home in the other. Leaving on Sunday doubles
    // gold even though the clear is on Tuesday; leaving on Tuesday doubles experience, and the
    // clear on the next Sunday must not double gold.
    for (auto& [start, end, gold, experience] : {std::tuple{sunday, tuesday, 2, 1}, {tuesday, nextSunday, 1, 2}}) {
        game_->clock.set(start);
        const JsonValue laid = prepare(device, boss);
        std::array<int64_t, 3> told{};
        // The layout holds undoubled values, so the factor is applied here: a coin of 10 GP counts
        // as 20 in the Sunday run.
        for (auto& coin : rowsOf<L_TEMP_GP>(laid)) told[0] += coin->GP * gold;
        for (auto& enemy : rowsOf<L_TEMP_ENEMY_DETAIL>(laid)) told[1] += enemy->EXP * experience;
        const Text report = fullReport(laid);
        this->start(device, boss);
        // Read after the start, so that the difference holds only what the clear grants.
        const auto before = owned();
        game_->clock.set(end);
        const JsonValue reply = clear(device, boss, report);
        told[2] = reply["YELL_POINT"].whole();
        // Drops add to the same totals: gold to index 0, yell points to index 2, and other types
        // add 0.
        for (auto& item : rowsOf<L_TEMP_RESULT_ITEM>(reply))
            for (auto [type, place] : {std::pair{Good::gold, 0}, {Good::yell, 2}}) told[place] += item->ITEM_TYPE == type ? item->VALUE : 0;
        const auto after = owned();
        for (int i = 0; i < 3; ++i) EXPECT_EQ(after[i] - before[i], told[i]) << start.text() << ", " << i;
    }
}

TEST_F(Quests, AnEventsCardsHitHarderAndEarnMoreThere) {
    const Device device = create("midway");
    with(device, [](Player& player) {
        // Card 117 is the player's only card in deck 1, the deck that prepare asks for.
        std::vector<int> ids(Decks::slots, Decks::empty);
        ids[0] = Goods::give(player, Good{Good::card, 1, 117}).cards.front();
        Decks::set<U_DECK>(player, 1, ids);
    });
    constexpr QuestId carnival{101, 1, 1, 0, true};
    const int plain = rowsOf<L_TEMP_DECK>(prepare(device, {106, 1, 1, 0, true})).front()->ATT;
    // The attack shown in the list of friends must equal the one the same friend brings once
    // chosen, event bonus included.
    for (auto& row : rowsOf<L_FRIEND>(ask(device, "friend/GetUserFriendQuestAPI", R"("AREA_ID":101,"STAGE_ID":1,"QUEST_ID":1,"EVENT_TYPE":1)")))
        if (row->DECK_ID == 1)
            EXPECT_EQ(row->ATT, rowsOf<L_TEMP_DECK>(prepare(device, carnival, row->USER_ID)).find(&L_TEMP_DECK::IS_FRIEND, 1)->ATT) << row->USER_ID;
    const JsonValue laid = prepare(device, carnival);
    // Multiplying before dividing cuts off only the last fraction: a plain attack of 333 gives
    // 73260 / 100 = 732.
    EXPECT_EQ(rowsOf<L_TEMP_DECK>(laid).front()->ATT, plain * 220 / 100);

    int candies = 0, before = 0;
    for (auto& point : rowsOf<L_TEMP_EVENT_POINT>(laid)) candies += point->ITEM_ID == 1001 ? point->EVENT_POINT_VALUE : 0;
    const Text report = R"("L_TEMP_GOAL":1)" + taken(laid, &L_TEMP_EVENT_POINT::IS_GET);
    with(device, [&](Player& player) { before = Goods::owned(player, Good::eventPoint, 1001); });
    start(device, carnival);
    const auto told = rowsOf<L_TEMP_RESULT_ITEM>(clear(device, carnival, report)).find(&L_TEMP_RESULT_ITEM::ITEM_ASSET_NAME, "Point_Candy");
    ASSERT_TRUE(told);
    with(device, [&](Player& player) {
        EXPECT_EQ(Goods::owned(player, Good::eventPoint, 1001) - before, told->VALUE);
        // The 30 percent is rounded down: 7 candies make 7 + 210 / 100 = 9 as the lower bound.
        EXPECT_GE(told->VALUE, candies + candies * 30 / 100) << "a supporter may add more";
        for (auto& bonus : player.tables().all<S_EVENT_CARD>()) {
            const Ref<M_CARD> card = player.tables().find(&M_CARD::CARD_ID, bonus->CARD_ID);
            // Ties the bonus table to the card texts: a bonus of 30 must appear as "が30%" in the
            // matching text, while 0 means no bonus and needs no mention.
            for (auto [percent, text] : {std::pair{bonus->ATTACK, card->NORMAL_SP_EFFECT_TEXT}, {bonus->POINTS, card->NORMAL_SP_EFFECT_TEXT},
                                         {bonus->LEADER_ATTACK, card->LEADER_SP_EFFECT_TEXT}})
                EXPECT_TRUE(percent == 0 || text.find(format("が{0}%", percent)) != Text::npos) << bonus->CARD_ID;
        }
    });
}
