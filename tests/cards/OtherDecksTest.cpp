/*
 * Checks the decks outside the quests: the raid deck with its guild mates, and the match deck of
 * three groups in its editor and its smaller display. Each test stores rows, lays a prefab into
 * the canvas and reads back the cells, labels and buttons. The stored rows must be there before
 * the page is built or initialised, as it is filled from them. The last test lays out a match deck
 * from ids alone.
 */
#include "CardBox.h"
#include "data/records/Player.h"
#include "pvp/ZT_PvpMaster.h"
#include "pvp/decks/MatchSlots.h"
#include "pvp/decks/PvPDeckSelect.h"
#include "pvp/decks/ZT_PvPDeck.h"
#include "raid/UserSelectRaidInfo.h"
#include "raid/decks/GuildMateList.h"
#include "raid/decks/ZT_RaidDeck.h"
#include "social/friends/FriendRow.h"

namespace {
class OtherDecks : public CardBox {
protected:
    void SetUp() override {
        CardBox::SetUp();
        own(5);
        ZT_LocalData::saveData(data.listL_Card);
        store<U_STATUS>([](auto& status) { status.USER_ID = status.MAIN_DECK_ID = 1, status.CARD_COST_MAX = 40; });
    }
    // The chosen friend is static and would still be marked in the next test.
    void TearDown() override {
        UserSelectRaidInfo::clearFriend();
        CardBox::TearDown();
    }
    void placeForMatch(int deckId, int order, int id) {
        store<U_PVP_DECK>([=](auto& slot) { slot.DECK_ID = deckId, slot.DECK_ORDER = order, slot.ID_CARD_ID = id; });
    }
    static Ref<Object> lay(const char* path) { return instantiate(path, Object::find("UI_Canvas/Layout")); }
};
}  // namespace

TEST_F(OtherDecks, TheGuildMatesFollowTheDeckAndTheChoiceFollowsThePlayer) {
    constexpr int refused = 5;
    // The mates are stored per deck, so 11 and 12 have a row in both. State 1 marks the one
    // already chosen, and 14 is refused and must not be listed.
    for (auto [deckId, userId, state] : {std::tuple{1, 11, 1}, {1, 12, 9}, {2, 13, 9}, {2, 14, refused}, {2, 12, 9}, {2, 11, 1}})
        store<L_GUILD_FRIEND>([&](auto& mate) { mate.DECK_ID = deckId, mate.USER_ID = userId, mate.STATE_ID = state; });
    const Ref<GuildMateList> mates = lay("Graphics/Common/Prefab/Win_GuildRaidDeckSelect")->child("FriendList")->get<GuildMateList>();
    // Gives the visible rows as text, with a star behind the chosen one. Inactive rows are left
    // out, since they may remain from a longer list.
    const auto rowsOf = [&mates](int deckId) {
        mates->loadFriendData(deckId);
        std::string rows;
        for (Object* row : mates->ParentObj->children())
            if (row->active()) rows += toText(FriendRow::idOf(row->name())) + (row->child("Background/Chosen")->active() ? "* " : " ");
        return rows;
    };
    EXPECT_EQ(rowsOf(1), "11* 12 ");
    EXPECT_EQ(rowsOf(2), "13 12 11* ");
    // The row's name joins the user id and the state, here 13 and 9.
    mates->onSelectButtonClick(mates->ParentObj->child("13#9"));
    EXPECT_EQ(UserSelectRaidInfo::SelectFriendId, 13);
    // The player's own choice of 13 now outweighs the stored state, so 11 loses its star although
    // its row still has state 1.
    EXPECT_EQ(rowsOf(1), "11 12 ");
    EXPECT_EQ(rowsOf(3), "");
    EXPECT_TRUE(mates->NoFriendDialogObj->active());
}

TEST_F(OtherDecks, OnlyTheRaidDeckWithATiredCardIsKeptBack) {
    putInDeck<U_GUILD_RAID_DECK>(1, 1), putInDeck<U_GUILD_RAID_DECK>(2, 2);
    // Card 2 is tired and also has a row in deck 1, but at order 10. That row must not keep deck 1
    // back.
    store<U_GUILD_RAID_DECK>([](auto& slot) { slot.DECK_ID = 1, slot.DECK_ORDER = 10, slot.ID_CARD_ID = 2; });
    store<L_GUILD_RAID_USE_CARD>([](auto& row) { row.ID_CARD_ID = 2; });
    const Ref<Object> window = lay("Graphics/Common/Prefab/Win_GuildRaidDeckSelect");
    ZT_RaidDeck& deck = *window->child("DeckContents")->get<ZT_RaidDeck>();
    // The order of the cases matters: 0 comes after deck 2 and so must give the same answer as
    // deck 2. Deck 3 has no cards, and therefore no tired one.
    for (auto [deckId, mayGo] : {std::pair{1, true}, {2, false}, {0, false}, {3, true}}) {  // 0: the one before
        deck.Init(deckId);
        EXPECT_EQ(window->child("GotoRaidButton")->get<Button>()->interactable(), mayGo) << deckId;
    }
    // Resetting the grey must not wake the tired card.
    deck.ResetGrayOutCard();
    EXPECT_TRUE(deck.cellOf(2, 1)->get<ZT_Card>()->isGrayout());
}

TEST_F(OtherDecks, AMatchDeckShowsItsGroupsAndWhatSpecialCardsRaise) {
    // Three slots make a group, so orders 1 and 2 are in group A and order 5 is in B.
    placeForMatch(1, 1, 3), placeForMatch(1, 2, 1), placeForMatch(1, 5, 2);
    for (auto [group, attack, cost] : {std::tuple{1, 100, 12}, {3, 10, 7}})
        store<U_PVP_DECK_STATUS>([&](auto& row) {
            row.DECK_ID = 1, row.GROUP_ID = group, row.ATT_TOTAL = attack, row.DEF_TOTAL = 50, row.HP_TOTAL = 300, row.COST_TOTAL = cost;
        });
    // The second row belongs to deck 2 and must leave the labels of deck 1 alone.
    for (auto [deckId, order, type] : {std::tuple{1, 5, 5}, {2, 1, 7}})
        store<L_PVP_DECK_SPECIAL_CARD>([&](auto& row) { row.DECK_ID = deckId, row.DECK_ORDER = order, row.PVP_SP_EFFECT_TYPE = type; });
    ZT_PvPDeck& deck = *lay("Graphics/Home/Prefab/PvPDeckEdit")->get<ZT_PvPDeck>();
    deck.Init(4);
    EXPECT_EQ(deck.SelectDeckId, 1) << "without the setting there is one deck";

    const auto label = [](const Text& path) { return Object::find("Deck1/" + path)->get<Label>(); };
    // Group 1 gives 100 + 50 + 300 = 450 and group 3 gives 10 + 50 + 300 = 360, together 810. The
    // cost is 12 + 7 = 19. Group 2 has no row and counts as nothing.
    EXPECT_TRUE(label("DeckParam/Total")->text().ends_with("：810"));
    EXPECT_TRUE(label("DeckParam/Cost")->text().ends_with("：19/40"));
    std::string red;
    for (const char* group : {"A", "B", "C"})
        for (const char* value : {"Att", "Def", "HP"})
            if (label(format("DeckStatus/Deck{0}{1}/Value{0}Total", value, group))->color().r == 1) red += format("{0}{1} ", value, group);
    // The special card stands at order 5, so its type raises attack and HP of group B and nothing
    // else.
    EXPECT_EQ(red, "AttB HPB ");
    EXPECT_EQ(deck.GetCriticalValue(), ZT_PvPDef::CRITICAL_RANK[int(ZT_PvpMaster::gradeOf("103101"))]);
}

TEST_F(OtherDecks, TheDisplayOfAMatchDeckShowsTheFirstWithLargeLeaders) {
    // Card 99 is not in the box, and card 3 is in the second deck. The slots 6 and 1 of the first
    // deck must therefore stay empty.
    placeForMatch(1, 4, 1), placeForMatch(1, 5, 2), placeForMatch(1, 6, 99), placeForMatch(2, 1, 3);
    const Ref<Object> contents = lay("Graphics/Deck/Prefab/DeckContents");
    // The name has to be changed before the component is added, so that the component meets the
    // display's own naming.
    contents->child("DeckView/DeckScrollView/Content/Deck1")->setName("Deck");
    PvPDeckSelect& deck = *contents->add<PvPDeckSelect>();
    EXPECT_EQ(deck.cellOf(1, 4)->CardData->Id, 1);
    // Order 4 is the first of the second group, and so its card is drawn larger than the one
    // beside it.
    EXPECT_EQ(deck.cellOf(1, 4)->CardSize, ZT_Def::CardSpriteSize::Medium);
    EXPECT_EQ(deck.cellOf(1, 5)->CardSize, ZT_Def::CardSpriteSize::Small);
    for (int slot : {1, 6}) EXPECT_FALSE(deck.cellOf(1, slot)->CardData) << slot;
}

TEST(MatchFormation, TheBestThreeLeadTheGroups) {
    // The first three cards go to the places 0, 3 and 6, and the rest fill the groups from the
    // first on. So 1, 2 and 4 lead, and 6 stands behind 1.
    EXPECT_EQ(MatchSlots::layOut({1, 2, 4, 6}, 0), (std::vector{1, 6, 0, 2, 0, 0, 4, 0, 0}));
    EXPECT_EQ(MatchSlots::layOut({1, 2, 3, 4, 5, 6, 7, 8, 9}, 0), (std::vector{1, 4, 5, 2, 6, 7, 3, 8, 9}));
}
