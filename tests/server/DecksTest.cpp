/*
 * Checks how cards are put into decks for quests, matches and raids and how they are strengthened,
 * with the price paid and the totals told to the client. The fixture keeps the cards of the first
 * deck in main and five loose ones in spare; tests change decks through requests or write them
 * directly when the rules would refuse the state they need. Results are compared with a fresh look
 * at the account or with the calculation the client uses. Refused requests must leave decks,
 * cards, gold and items as they were.
 */
#include "server/rules/Decks.h"

#include "GameServer.h"
#include "cards/CardGrowth.h"
#include "core/ZT_CommonText.h"
#include "data/Filler.h"
#include "data/records/System.h"
#include "engine/base/Files.h"
#include "server/decks/MatchDecks.h"
#include "server/decks/RaidDecks.h"
#include "server/rules/Cards.h"
#include "server/rules/Goods.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Prepared.h"

namespace {
class DeckServer : public GameServer {
protected:
    void SetUp() override {
        GameServer::SetUp();
        device = create();
        main = deck(1);
        // The loose cards are known by their place: spare[0] to spare[2] are three of card 101,
        // spare[3] and spare[4] two of card 107. Tests strengthen spare[3] and use the others as
        // material.
        spare = give("card:101*3, card:107*2, gold*900000, item:810*99, item:820*5, item:830*5, item:831*5, item:801*99");
    }
    std::vector<int> give(const char* goods) {
        std::vector<int> ids;
        with(device, [&](Player& player) { ids = Goods::give(player, Goods::parse(goods)).cards; });
        return ids;
    }
    std::vector<int> deck(int deckId) {
        std::vector<int> ids;
        with(device, [&](Player& player) { ids = Decks::cardIds<U_DECK>(player, deckId); });
        return ids;
    }
    // An ID of -1 stands for an empty slot, on either side. The card before must be the one that
    // really lies there.
    JsonValue place(int deckId, int order, int before, int after) {
        return ask(device, "deck/SetUserDeckAPI",
                   format(R"("BEFORE_DECK_ID":{0},"BEFORE_DECK_ORDER":{1},"BEFORE_U_CARD_ID":{2},"AFTER_U_CARD_ID":{3})", deckId, order, before, after));
    }
    // One body serves the Mix, LimitBreak and Power scripts, so the card is named under both keys.
    // Items are quoted pairs of ID and count, such as "810,3".
    JsonValue enhance(const Text& script, int id, const Text& cards, const Text& items, const Text& transaction = "") {
        return ask(device, "mix/" + script + "UserCardAPI",
                   format(R"("MIX_CARD_ID":{0},"POWER_CARD_ID":{0},"CARD_ID_LIST":[{1}],"ITEM_ID_LIST":[{2}])", id, cards, items), transaction);
    }
    Ref<UserCard> card(int id) {
        Ref<UserCard> found;
        // Builds the card as the client sees it, from the rows at this moment. It does not follow
        // later changes, so tests take one before and one after a request.
        with(device, [&](Player& player) { found = make<UserCard>(*Cards::describe(player.tables(), *Cards::find(player, id))); });
        return found;
    }
    /// Cards, gold, and some items.
    std::array<int, 5> holdings() {
        std::array<int, 5> counts;
        with(device, [&](Player& player) {
            counts = {int(player.rows<P_CARD>().size()), player.status.GOLD, Goods::owned(player, 810), Goods::owned(player, 830),
                      Goods::owned(player, 801)};
        });
        return counts;
    }

    Device device;
    std::vector<int> main, spare;
};
}  // namespace

TEST_F(DeckServer, CardsOfOneDeckChangePlacesAndAnEmptiedSlotIsTold) {
    // main[4] already lies in slot 5 of the same deck, so the two cards trade places and neither
    // is doubled or lost.
    place(1, 1, main[0], main[4]);
    std::swap(main[0], main[4]);
    EXPECT_EQ(deck(1), main);
    const JsonValue smaller = place(1, 5, main[4], -1);
    EXPECT_EQ(smaller["U_STATUS"]["TOTAL_POWER"].whole(),
              smaller["U_DECK_STATUS"][0]["ATT_TOTAL"].whole() + smaller["U_DECK_STATUS"][0]["DEF_TOTAL"].whole() +
                  smaller["U_DECK_STATUS"][0]["HP_TOTAL"].whole());

    place(2, 3, -1, main[0]);
    const JsonValue reply = place(2, 3, main[0], -1);
    // A deck whose last card was taken out must still be sent, with a row of -1 and a cost of 0,
    // or the client would go on showing the card.
    EXPECT_EQ(reply["U_DECK"][0]["ID_CARD_ID"].whole(), -1);
    EXPECT_EQ(reply["U_DECK_STATUS"][0]["COST_TOTAL"].whole(-1), 0);
}

TEST_F(DeckServer, ARefusedDeckStaysAsItIs) {
    // Too dear a deck, as a changed table could leave it.
    main = give("card:110*8");
    // Written past the requests, because they would refuse a deck of this cost.
    with(device, [&](Player& player) { Decks::set<U_DECK>(player, 1, main); });
    Text dear = toText(spare[0]);
    for (int id : main) dear += "," + toText(id);
    // From here on main describes all nine slots, the last one empty, as deck() will return them.
    main.push_back(-1);
    // Each row is deck, slot, card said to be there, card wanted. In turn: emptying the leader's
    // slot, moving the leader away to slot 9, a ninth card that costs too much, a wrong card
    // before (slot 2 holds main[1]), a card not owned, and a slot and a deck beyond the last.
    const std::array<int, 4> slots[] = {{1, 1, main[0], -1}, {1, 9, -1, main[0]}, {1, 9, -1, spare[0]}, {1, 2, main[2], spare[0]},
                                        {1, 2, main[1], 99999}, {1, 10, -1, spare[0]}, {10, 1, -1, spare[0]}};
    for (auto [deckId, order, before, after] : slots) EXPECT_NE(code(place(deckId, order, before, after)), 200) << order << " " << after;

    // Too high a cost has a status of its own, 100; a doubled, unknown or missing card gives 101.
    // The reply still carries the eight cards of the untouched deck, from which the client can
    // restore its view.
    const std::pair<Text, int> decks[] = {{dear, 100}, {format("{0},{0}", spare[0]), 101}, {"99999", 101}, {"", 101}};
    for (auto& [ids, status] : decks) {
        const JsonValue reply = ask(device, "deck/SetUserDeckMultiAPI", R"("DECK_ID":1,"CARD_ID_LIST":[)" + ids + "]");
        EXPECT_EQ(reply["STATUS"].whole(), status) << ids;
        EXPECT_EQ(reply["U_DECK"].size(), 8u);
    }
    EXPECT_NE(code(ask(device, "deck/ChangeDeckAPI", R"("MAIN_DECK_ID":2)")), 200);
    EXPECT_NE(code(ask(device, "deck/AutoUserDeckAPI", R"("DECK_ID":0)")), 200);
    EXPECT_EQ(deck(1), main);
    EXPECT_EQ(code(place(1, 2, main[1], -1)), 200) << "a deck above the ceiling may get cheaper";
}

TEST_F(DeckServer, AnEventsQuestTellsItsLimitsWithTheTotalsThatTheDecksHaveEverywhere) {
    with(device, [](Player& player) {
        Prepared::step(player, "dress", "1 211 312");  // which strengthens no attack
        Prepared::step(player, "characterRank", "1 5");
    });
    // The total and the share that comes from bonuses are compared together, so that two pages
    // cannot agree on a sum made up differently.
    const auto attackOf = [](const JsonValue& row) { return std::pair(row["ATT_TOTAL"].whole(), row["ATT_BONUS"].whole()); };
    const auto onPage = attackOf(ask(device, "setting/GetUserTableAPI")["U_DECK_STATUS"][0]);
    const JsonValue reply = ask(device, "deck/GetUserDeckStatusAPI", R"("AREA_ID":107,"STAGE_ID":2,"QUEST_ID":1,"EVENT_FLAG":1)");
    EXPECT_EQ(reply["L_DECK_STATUS"].size(), 9u);
    EXPECT_EQ(attackOf(reply["L_DECK_STATUS"][0]), onPage);
    EXPECT_GT(onPage.second, 0);
    EXPECT_EQ(reply["QUEST_LIMIT_CHECK_DATA"].size(), 1u);
}

TEST_F(DeckServer, AMixGrantsWhatThePreviewPromises) {
    // The client's growth calculation reads these settings from a shared place, so it has to be
    // filled with the server's table first and put back at the end of the test.
    with(device, [](Player& player) { ZT_CommonSetting::setSettingDic(make<ListOf<M_SETTING>>(player.tables().all<M_SETTING>())); });
    // The last ones reach the limit and find the card there.
    const std::pair<int, MaterialCounts> steps[] = {{spare[0], {}}, {spare[1], {{820, 2}, {810, 1}}}, {0, {{810, 3}}}, {0, {{810, 90}}}, {spare[2], {}}};
    for (auto& [material, items] : steps) {
        const Ref<UserCard> base = card(spare[3]);
        const int gold = holdings()[1];
        // The promise is worked out from the card as it was before the request; card and items
        // give their experience separately and are added up.
        const int exp = CardGrowth::CalcMixExp(base, material ? UserCards{card(material)} : UserCards()) + CardGrowth::CalcMixExp(base, items);
        const auto promised = CardGrowth::GetLevel(*base, base->Exp + exp);
        Text list = "";
        // The price is per piece, be it a card or an item: the second step has one card and three
        // items and so costs four times MixGold.
        int pieces = material != 0;
        for (auto [itemId, count] : items) list += format(R"({0}"{1},{2}")", list.empty() ? "" : ",", itemId, count), pieces += count;

        ASSERT_EQ(code(enhance("Mix", spare[3], toText(material ? material : -1), list)), 200);
        const Ref<UserCard> after = card(spare[3]);
        EXPECT_EQ(after->Level, promised[0]);
        // At the highest level only the level is compared, as experience beyond it need not be
        // kept as promised.
        if (after->Level < after->MaxLevel) EXPECT_EQ(after->Exp, promised[3]);
        EXPECT_EQ(holdings()[1], gold - base->MixGold * pieces);
    }
    EXPECT_EQ(card(spare[3])->Level, card(spare[3])->MaxLevel);
    Files::setFolder(folder_);  // to look for stored settings in
    ZT_CommonSetting::init();
    Files::setFolder("");
}

TEST_F(DeckServer, LimitBreaksMakeRoomForLevelsAndPowerAndArePaidOnce) {
    const Ref<UserCard> before = card(spare[3]);
    // One card and two items make three breaks. The repeated transaction must not take more: 5 - 2
    // leaves 3 items, and the highest level rises by 3 * 10, not by 60. The -1 in the card list is
    // a filler and is passed over.
    for (int times = 0; times < 2; ++times) enhance("LimitBreak", spare[3], format("{0},-1", spare[4]), R"("830,2")", "same");
    EXPECT_EQ(holdings()[3], 3);
    const Ref<UserCard> broken = card(spare[3]);
    EXPECT_EQ(broken->MaxLevel, before->MaxLevel + 30);
    EXPECT_EQ(broken->SkillLevel, 4);

    // 80 pieces give 10 attack each. Counts of 0 are allowed beside a real one.
    EXPECT_EQ(enhance("Power", spare[3], "", R"("801,80","802,0","803,0")")["L_CARD_POWER"]["ATT_ADD"].whole(), 800);
    EXPECT_EQ(card(spare[3])->Attack, broken->Attack + 800);
    // 19 pieces are left, so it is the card that takes no more, not the stock that has run out.
    EXPECT_NE(code(enhance("Power", spare[3], "", R"("801,1")")), 200);
}

TEST_F(DeckServer, ARefusedStrengtheningCostsNothing) {
    // One card is locked as a favourite and one lies in a raid deck only, to show that both kinds
    // of hold are respected just like a place in the main deck. This has to happen before the
    // holdings are noted.
    ask(device, "card/SetUserCardFavoriteAPI", format(R"("ID":{0},"FAVORITE":1)", spare[1]));
    with(device, [&](Player& player) { Decks::set<U_GUILD_RAID_DECK>(player, 1, {spare[2]}); });
    const auto before = holdings();
    const Text loose = toText(spare[0]);
    struct Case {
        Text script;
        int id;
        Text cards, items;
    } cases[] = {
        {"Mix", spare[3], loose + "," + toText(main[1]), ""}, {"Mix", spare[3], toText(spare[1]), ""}, {"Mix", spare[3], toText(spare[2]), ""},
        {"Mix", spare[0], loose, ""}, {"Mix", spare[3], loose + "," + loose, ""}, {"Mix", 99999, loose, ""}, {"Mix", spare[3], "-1", ""},
        {"Mix", spare[3], loose, R"("810,100")"}, {"Mix", spare[3], loose, R"("810,-1")"}, {"Mix", spare[3], "", R"("830,1")"},
        {"Mix", spare[3], "", R"("801,1")"}, {"Mix", spare[3], "", R"("810")"},
        {"LimitBreak", spare[3], loose, ""}, {"LimitBreak", spare[0], toText(spare[1]), ""}, {"LimitBreak", spare[0], toText(spare[2]), ""},
        {"LimitBreak", spare[3], "", R"("831,1")"}, {"LimitBreak", spare[3], toText(spare[4]), R"("830,4")"},
        {"Power", spare[3], "", R"("801,21")"}, {"Power", spare[3], "", R"("801,0")"}, {"Power", spare[3], "", R"("810,1")"},
    };
    for (auto& [script, id, cards, items] : cases) {
        EXPECT_NE(code(enhance(script, id, cards, items)), 200) << script << " " << cards << " " << items;
        EXPECT_EQ(holdings(), before);
    }
    // With 499 gold even a single piece is beyond reach in all three scripts, although the items
    // are there.
    with(device, [](Player& player) { player.status.GOLD = 499; });
    for (auto [script, items] : {std::pair{"Mix", R"("810,1")"}, {"LimitBreak", R"("830,1")"}, {"Power", R"("801,1")"}})
        EXPECT_NE(code(enhance(script, spare[3], "", items)), 200) << script;
}

TEST_F(DeckServer, AMatchDeckFightsWithWhatItsGroupsTell) {
    const int special = give("card:209").front();  // a fifth more attack and defence
    const auto save = [this](int deckId, const Text& ids) {
        return ask(device, "deck/SetUserPvPDeckMultiAPI", format(R"("DECK_ID":{0},"CARD_ID_LIST":[{1}])", deckId, ids));
    };
    save(2, format("{0},0,0,0,0,0,0,0,0", main[0]));
    // Here 0 marks an empty slot. main[0] leads the first group and the special card, in slot 4,
    // the second, so the latter has status row 1 to itself.
    const JsonValue reply = save(1, format("{0},0,0,{1},0,0,0,0,0", main[0], special));
    EXPECT_EQ(reply["U_PVP_DECK"].size(), 2u) << "the client appends these to the other decks";
    EXPECT_EQ(reply["L_PVP_DECK_SPECIAL_CARD"][0]["DECK_ORDER"].whole(), 4);
    const int attack = int(reply["U_PVP_DECK_STATUS"][1]["ATT_TOTAL"].whole());
    // Multiplied before dividing, in whole numbers, so the fraction is dropped just as in the
    // server's total. Health gets no share, as the next check shows.
    EXPECT_EQ(attack, card(special)->Attack * 120 / 100);
    EXPECT_EQ(reply["U_PVP_DECK_STATUS"][1]["HP_TOTAL"].whole(), card(special)->Hp);
    with(device, [&](Player& player) { EXPECT_EQ(MatchDecks::defenders(player).back()->ATT, attack); });

    const JsonValue all = ask(device, "deck/SetUserPvPDeckAPI",
                              format(R"("BEFORE_DECK_ID":1,"BEFORE_DECK_ORDER":9,"BEFORE_U_CARD_ID":-1,"AFTER_U_CARD_ID":{0})", main[1]));
    // Three cards of deck 1 and the one of deck 2: this script answers with every match deck, the
    // other one with the saved deck only.
    EXPECT_EQ(all["U_PVP_DECK"].size(), 4u) << "the client keeps nothing but these";
    EXPECT_EQ(save(1, format("{0},0,0,{0},0,0,0,0,0", main[0]))["STATUS"].whole(), 101);
    EXPECT_EQ(save(1, "0,0,0,0,0,0,0,0,0")["STATUS"].whole(-1), 0);
    with(device, [&](Player& player) { EXPECT_EQ(MatchDecks::defenders(player).size(), 9u) << "his deck for quests steps in"; });
}

TEST_F(DeckServer, TheFirstRaidDeckIsGivenAndItsSpecialCardsAreTold) {
    const auto look = [this] { return ask(device, "deck/GetUserRaidDeckStatusAPI", R"("FRIEND_ID":0,"EVENT_ID":1)"); };
    // Nothing was saved yet; looking is enough to fill the first raid deck.
    EXPECT_EQ(look()["U_GUILD_RAID_DECK"].size(), 9u);

    const std::vector<int> special = give("card:109*2");  // twice the attack, and a fifth more for all when it leads
    ask(device, "deck/SetUserRaidDeckMultiAPI", format(R"("DECK_ID":2,"CARD_ID_LIST":[{0},{1}])", special[0], special[1]));
    int attack = 0;  // with what he wears
    with(device, [&](Player& player) { attack = Party(player, RaidDecks::cardIds(player, 2)).deck.front()->ATT; });
    const JsonValue reply = look();
    // The fraction is dropped per card, before the two are added: an attack of 103 gives 226 each
    // and 452 together, where rounding the sum would give 453.
    EXPECT_EQ(reply["U_GUILD_RAID_DECK_STATUS"][1]["ATT_TOTAL"].whole(), 2 * (attack * 220 / 100));
    EXPECT_EQ(reply["L_GUILD_RAID_DECK_SPECIAL_CARD"].size(), 2u);
    // Both cards are special, but only the one in front strengthens the others, so the leader's
    // list has one row, for deck 2.
    EXPECT_EQ(reply["L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD"].size(), 1u);
    EXPECT_EQ(reply["L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD"][0]["DECK_ID"].whole(), 2);
    EXPECT_NE(code(ask(device, "deck/SetUserRaidDeckMultiAPI", format(R"("DECK_ID":4,"CARD_ID_LIST":[{0}])", special[0]))), 200);
}

TEST_F(DeckServer, AGuildMateIsShownAsStrongAsHeFightsInTheRaid) {
    with(create("veteran"), [](Player& player) {
        Decks::set<U_GUILD_RAID_DECK>(player, 1, Goods::give(player, Good{Good::card, 1, 109}).cards);  // strengthens all when it leads
        const ListOf<L_GUILD_FRIEND> mates = RaidDecks::supporters(player);
        EXPECT_FALSE(mates.empty());
        for (auto& mate : mates) {
            // Builds the party as a raid would, with the mate as its helper, and compares his
            // attack there with the one on the list. The neighbour that was read has to live until
            // the party is made, which the single statement ensures.
            const Party party = RaidDecks::party(player, mate->DECK_ID, Neighbours::read(player.game, mate->USER_ID).get());
            EXPECT_EQ(party.deck.find(&L_TEMP_DECK::IS_FRIEND, 1)->ATT, mate->ATT) << mate->DECK_ID << " " << mate->USER_ID;
        }
    });
}
