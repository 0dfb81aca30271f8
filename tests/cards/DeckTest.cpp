/*
 * Drives the deck page over a small stored box and checks what its labels, cells, button and mask
 * then show. The fixture writes the records first and builds the page from prefabs after that.
 * enterQuest then feeds a server reply and calls Init, so the page works from both the stored rows
 * and the last reply. The later tests merge replies into the stored rows, and the last one checks
 * the choice by cost without a page.
 */
#include "CardBox.h"
#include "cards/decks/DeckRequests.h"
#include "cards/decks/ZT_Deck.h"
#include "cards/decks/ZT_DeckSort.h"
#include "core/ZT_Master.h"
#include "data/records/Player.h"
#include "data/records/Replies.h"
#include "engine/ui/controls/PageView.h"

namespace {
class DeckScreen : public CardBox {
protected:
    /// Deck 1 holds the cards 1 to 3, of the characters 1, 1 and 2.
    void SetUp() override {
        CardBox::SetUp();
        own(5);
        // The type has to be changed before the save below, so that the stored box and the one in
        // memory agree.
        owned(3).TYPE = 2;
        ZT_LocalData::saveData(data.listL_Card);
        store<U_STATUS>([](auto& status) { status.USER_ID = status.MAIN_DECK_ID = 1, status.CARD_COST_MAX = 30, status.GOLD = 500, status.LV = 7; });
        // Card n lies in slot n, so slot and card numbers can be read alike in the tests.
        for (int id = 1; id <= 3; ++id) store<U_DECK>([id](auto& slot) { slot.DECK_ID = 1, slot.DECK_ORDER = slot.ID_CARD_ID = id; });
        const Ref<Object> page = Object::make("Page", Object::find("UI_Canvas/Layout"));
        instantiate("Graphics/Deck/Prefab/DeckContents", page);
        instantiate("Widgets/Button", page)->setName("GotoQuestButton");
        mask = instantiate("Graphics/Deck/Prefab/DeckLimitMask", page);
        mask->setName("Mask");
        deck = page->add<ZT_Deck>();
    }
    /// As a quest's page does it.
    void enterQuest(const Text& limits) {
        // The limits are spliced into the JSON object behind its last array, so they must begin
        // with a comma or be empty.
        GetUserDeckStatusAPI(0, 1, 1, 1, 1, 0, 0, {}).onReply(json(
            R"({"L_DECK_STATUS":[{"DECK_ID":1,"ATT_TOTAL":100,"ATT_BONUS":-3,"DEF_TOTAL":50,"DEF_BONUS":0,"HP_TOTAL":300,"COST_TOTAL":6}],
                "L_DECK_SPECIAL_CARD":[{"DECK_ID":1,"DECK_ORDER":2}])" + limits + "}"));
        ZT_GameMaster::getInstance().TargetMode = FriendMode::StageSelect;
        deck->Init(0);
    }
    static Text shown(const char* name) { return Object::find(name)->get<Label>()->text(); }

    Ref<ZT_Deck> deck;
    Ref<Object> mask;
};
}  // namespace

TEST_F(DeckScreen, ADeckThatBreaksALimitIsDimmedAndKeptOut) {
    struct {
        int kind;
        const char* value;
        bool passes;
    } cases[] = {{1, "1", false},  {1, "1,2", true},   {2, "102:2", false}, {2, "999,102", true}, {3, "3", true},    {3, "4", false},
                 {4, "2", false},  {5, "4", false},    {6, "3", true},      {7, "30,40", true},   {8, "5", false},   {9, "1", false},
                 {10, "8", false}, {11, "7", true},    {12, "301", false},  {13, "300", true},    {14, "100", true}, {15, "99", false},
                 {16, "51", false}, {17, "50", true},  {18, "300", false},  {19, "1", false},     {20, "501", false}, {21, "500", true},
                 {99, "1", true}};
    // The cases share one page, so a passing case after a failing one also proves that the dimming
    // is undone: "1" leaves the cells at 0.5, and "1,2" must bring them back to 1. Kind 99 shows
    // that an unknown kind keeps nobody out.
    for (auto [kind, value, passes] : cases) {
        // The first limit has an empty id and must not count. The second one is put together from
        // two strings and carries the text expected on the mask.
        enterQuest(Text(R"(,"QUEST_LIMIT_CHECK_DATA":[{"EVENT_QUEST_LIMIT_ID":""},{"EVENT_QUEST_LIMIT_TEXT":"why",)") +
                   format(R"("EVENT_QUEST_LIMIT_ID":"{0}","EVENT_QUEST_LIMIT_VALUE":"{1}")", kind, value) + "}]");
        EXPECT_EQ(Object::find("GotoQuestButton")->get<Button>()->interactable(), passes) << kind << " " << value;
        EXPECT_EQ(deck->cellOf(1, 1)->get<Image>()->color().r, passes ? 1 : 0.5f);
        // The text is read only while the mask is active, so an inactive mask is enough for a
        // passing case.
        EXPECT_EQ(mask->active() && shown("Mask/Text") == "why", !passes);
    }
    enterQuest(R"(,"QUEST_LIMIT_CHECK_DATA":[{"EVENT_QUEST_LIMIT_ID":"5","EVENT_QUEST_LIMIT_VALUE":"9"}])");
    // The friend comes after Init has judged the deck, so SetFriendCard has to apply the broken
    // limit itself.
    deck->SetFriendCard(make<UserCard>(owned(5)), false, false);
    EXPECT_EQ(deck->friendCellOf(1)->get<Image>()->color().r, 0.5f) << "a friend who is chosen later is dimmed with the rest";
    enterQuest("");
    EXPECT_FALSE(mask->active()) << "the next quest has no limits";
}

TEST_F(DeckScreen, BeforeAQuestTheFriendCountsAndSlotsOnlyShow) {
    // Both names refer to one card, so the values set below reach the page too. They must be there
    // before enterQuest, as its Init fills the labels.
    const Ref<UserCard> helper = UserSelectQuestInfo::SelectFriendCardData = make<UserCard>();
    helper->Attack = 20, helper->Defense = 10, helper->BonusDefense = 5;
    enterQuest("");
    // The friend's 20 is added to the reply's 100, while the bonus stays at -3. For the defence 50
    // + 10 gives 60, and 0 + 5 gives the bonus.
    EXPECT_EQ(shown("ValueAttTotal"), "120(-3)");
    EXPECT_EQ(shown("ValueDefTotal"), "60(+5)");
    EXPECT_EQ(shown("ValueCostTotal"), "6/30");
    EXPECT_FALSE(deck->cellOf(1, 2)->interactable());
}

TEST_F(DeckScreen, WhatIsPressedWhileThePagesTurnIsMeantForTheDeckThatComes) {
    deck->Init(0);
    // No frame passes before the check, so the selected deck must change when the turn begins and
    // not when it ends.
    Object::find("DeckScrollView")->get<PageView>()->next();
    EXPECT_EQ(deck->SelectDeckId, 2);
}

TEST_F(DeckScreen, RepliesAreMergedIntoTheStoredDecksAndTheBox) {
    // A second row for slot 1, which already holds card 1. The first row has to win, as cards[0]
    // shows below.
    store<U_DECK>([](auto& slot) { slot.DECK_ID = slot.DECK_ORDER = 1, slot.ID_CARD_ID = 5; });
    store<U_DECK>([](auto& slot) { slot.DECK_ID = 1, slot.DECK_ORDER = 12, slot.ID_CARD_ID = 5; });
    // The reply raises card 2 to level 9, empties slot 3 with -1 and gives deck 2 a leader, 77,
    // who is not in the box. The cards are merged by id, so the box still has five afterwards.
    SetUserDeckAPI(1, 3, 3, -1, -1, -1, {}).onReply(json(R"({"L_CARD":[{"ID":2,"LV":9}],
        "U_DECK":[{"DECK_ID":1,"DECK_ORDER":3,"ID_CARD_ID":-1},{"DECK_ID":2,"DECK_ORDER":1,"ID_CARD_ID":77}]})"));
    deck->RegisterUserDeckList(data.listU_Deck);
    const UserCards& cards = *deck->GetUserDeckCardDatas(1);
    EXPECT_EQ(cards[0]->Id, 1);
    EXPECT_EQ(cards[1]->Level, 9);
    EXPECT_FALSE(cards[2]);
    EXPECT_FALSE(deck->CheckExistDeckLeaderCard(2)) << "he has no such card";
    EXPECT_EQ(data.listL_Card->size(), 5u);
}

TEST_F(DeckScreen, TheTotalsOfAMatchDeckAreMergedGroupByGroup) {
    for (int group : {1, 2}) store<U_PVP_DECK_STATUS>([group](auto& row) { row.DECK_ID = 1, row.GROUP_ID = group, row.ATT_TOTAL = 10; });
    // A row replaces the stored one of the same deck and group: group 2 goes from 10 to 20 and
    // group 1 keeps its 10. The row with group -1 is dropped, not added.
    deck->RegisterUserDeckStatusList(ZT_Master::convartClass_fromDics<U_PVP_DECK_STATUS>(
        json(R"([{"DECK_ID":1,"GROUP_ID":2,"ATT_TOTAL":20},{"DECK_ID":1,"GROUP_ID":-1,"ATT_TOTAL":30}])")));
    std::vector<int> attacks;
    for (auto& row : ZT_LocalData::loadData<U_PVP_DECK_STATUS>()) attacks.push_back(row->ATT_TOTAL);
    EXPECT_EQ(attacks, (std::vector{10, 20}));
}

// Cards are taken in the given order, and one that doesn't fit is passed over. With room for 30,
// 12 + 12 makes 24, 10 would make 34, 5 makes 29 and 3 would make 32, which leaves 0, 1 and 3.
// Once 20 is filled exactly, even a card of cost 0 stays out, and of eleven cheap cards nine are
// taken.
TEST(DeckFormation, TakesWhatTheCostHasRoomFor) {
    struct {
        int ceiling;
        std::vector<int> costs, taken;
    } cases[] = {{30, {12, 12, 10, 5, 3}, {0, 1, 3}}, {20, {8, 12, 0}, {0, 1}}, {99, std::vector(11, 1), {0, 1, 2, 3, 4, 5, 6, 7, 8}}, {2, {3}, {}}};
    for (auto& [ceiling, costs, taken] : cases) {
        UserCards cards;
        for (int cost : costs) cards.push_back(make<UserCard>()), cards.back()->Id = int(cards.size()) - 1, cards.back()->Cost = cost;
        EXPECT_EQ(ZT_DeckSort::takeWithinCost(cards, ceiling), taken);
    }
}
