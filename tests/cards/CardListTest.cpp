/*
 * Drives the card list as a player would, in its different uses: deck editing, strengthening,
 * limit breaks, selling and browsing. Most tests fill the box, open a list of one type and compare
 * the string of cell signs before and after taps. ListNeighbour takes the place of the pages
 * around the list and records their callbacks. The remaining tests cover the stored sort
 * condition, the detail's experience gauge and pictures that arrive late.
 */
#include <fstream>
#include <thread>

#include "CardBox.h"
#include "cards/list/ZT_CardSell.h"
#include "cards/pages/CardDetail.h"
#include "data/records/Social.h"
#include "engine/base/Files.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "net/ZT_ApiAssetMng.h"

namespace {
using ListScene = ZT_CardList::E_CARD_SCENE;

/// Stands for a page around the list, and notes what it is asked.
class ListNeighbour : public Component, public CardListUser, public CardListWindow {
    COMPONENT(ListNeighbour)
public:
    // Shared by all neighbours, so the text keeps the order of calls across pages. It lasts beyond
    // a single list, so a test clears it before the action it checks.
    static inline std::string heard;
    void SetActive(bool) override { note("in"); }
    void onSelectCardTap(const Ref<Object>&) override { note("base"); }
    void onCardTap(const Ref<Object>&) override { note("tap"); }
    void onBackFromCardList() override { note("back"); }
    void OpenWindow() override { note("open"); }
    void CloseWindow() override { note("close"); }
    // Serves as the deck's budget in the test of the selection's cost.
    int costToSpend() override { return 10; }

private:
    void note(const char* what) { heard += object().name() + "." + what + " "; }
};
REGISTER(ListNeighbour)
}  // namespace

TEST_F(CardBox, EachListTypeReachesItsOwnScreen) {
    using enum CardListType;
    own(1);
    for (const char* name : {"CardMix", "CardLimitBreak", "CardPower", "DeckEdit", "PvPDeckEdit", "Win_GuildRaidDeckSelect", "Win_QuestSelect"})
        Object::make(name)->add<ListNeighbour>();
    // What a tap on a cell does, and then the closing of a detail that was opened with that type.
    const Dict<int, std::string> expected{
        {int(CardLimitBreak), "CardLimitBreak.base "}, {int(CardLimitBreakSelect), "CardLimitBreak.tap "},
        {int(CardLimitBreakConfirm), "CardLimitBreak.in "}, {int(CardStrengthen), "CardMix.base "},
        {int(CardStrengthenSelect), "CardMix.tap "}, {int(CardStrengthenConfirm), "CardMix.in "},
        {int(CardPower), "CardPower.base "}, {int(CardPowerSelect), "CardPower.tap "}, {int(CardPowerConfirm), "CardPower.in "},
        {int(EditDeck), "DeckEdit.tap DeckEdit.in "}, {int(EditDeckMulti), "DeckEdit.tap DeckEdit.in "},
        {int(PvPEditDeck), "PvPDeckEdit.tap PvPDeckEdit.in "}, {int(PvPEditDeckMulti), "PvPDeckEdit.tap PvPDeckEdit.in "},
        {int(RaidEditDeck), "Win_GuildRaidDeckSelect.tap "},
        {int(RaidEditDeckMulti), "Win_GuildRaidDeckSelect.tap Win_GuildRaidDeckSelect.close "},
        {int(RaidDeckSelect), "Win_GuildRaidDeckSelect.open "}, {int(DeckSelect), "Win_QuestSelect.open "},
    };
    // Walks through the types by number, so the order of the enum matters: those up to CardBox
    // open the detail on a tap. A type that is missing from the table must leave the neighbours
    // untouched.
    for (int type = 0; type <= int(RaidUseCardList); ++type) {
        open(CardListType(type), [](auto& list) { list.ActiveUserCard = GetUserCardList(); });  // also in the book
        ListNeighbour::heard.clear();
        cell(0).click();
        EXPECT_EQ(isShown("CardDetail"), type <= int(CardListType::CardBox)) << type;
        CardDetail::open(cell(0).CardData, CardListType(type), true)->OnCloseDetail();
        EXPECT_EQ(ListNeighbour::heard, expected.get(type)) << type;
    }

    open(CardStrengthenSelect);
    ListNeighbour::heard.clear();
    list->get<CardList>()->onClickBackButton();
    // Going back from a selection shows the page again and turns the list into its confirmation.
    // Only the second step back closes both.
    EXPECT_EQ(ListNeighbour::heard, "CardMix.in CardMix.back ");
    EXPECT_EQ(list->eCardListType, CardStrengthenConfirm);
    list->get<CardList>()->onClickBackButton();
    EXPECT_FALSE(isShown("CardList") || isShown("CardMix"));
}

TEST_F(CardBox, TheLastRowCanBeReachedAndNoCellOutlivesItsCard) {
    own(41);
    open(CardListType::CardBox);
    // Position 0 is the bottom of the scroll range.
    list->UiScrollView->setVerticalPosition(0);
    wait(0.1);
    const Object& view = list->UiScrollView->object();
    // A point 72 below the last cell's origin must not lie under the lower edge of the view, or
    // the row would be cut off.
    EXPECT_GE(view.toLocal(cell(40).object().toWorld({0, -72, 0})).y, view.area().y);
    EXPECT_EQ(cell(40).CardData->Id, 41);
    EXPECT_FALSE(isShown("CardSprite41"));

    list->ActiveUserCard->resize(3);  // too few to scroll back by hand
    list->setupSort();
    wait(0.1);
    EXPECT_EQ(cells(), "---");
    EXPECT_TRUE(isShown("CardSprite0/Back"));  // none of them has a master row or a picture
    list->ActiveUserCard->clear();
    list->setupSort();
    wait(0.1);
    EXPECT_EQ(cells(), "");
    EXPECT_TRUE(isShown("NoCardDialog"));
}

TEST_F(CardBox, SellingSparesFavouritesAndDecks) {
    own(8);
    owned(1).FAVORITE = 1;
    putInDeck<U_DECK>(2, 9), putInDeck<U_PVP_DECK>(3), putInDeck<U_GUILD_RAID_DECK>(4, 3);
    store<M_SETTING>([](auto& limit) { limit.SETTING_KEY = "CARD_SELL_LIMIT_NUM", limit.SETTING_VALUE = "3"; });
    ZT_CommonSetting::init();
    open(CardListType::CardSell, [](auto& list) { ZT_CardSell::configure(list, 20); });
    // The first four taps have no effect, because those cards are a favourite or in one of the
    // three kinds of deck. Cells 6, 4 and 5 then become 1, 2 and 3, and cell 7 is refused because
    // the setting allows three.
    for (int number : {0, 1, 2, 3, 6, 4, 5, 7}) cell(number).click();
    EXPECT_EQ(cells(), "xxxx231x");
    cell(4).click();
    // Taking out number 2 moves the third pick up and frees the last cell again. Two cards at 100
    // each remain.
    EXPECT_EQ(cells(), "xxxx-21-");
    EXPECT_EQ(shownNumber("CardSellPrice/Value"), 200);

    cell(6).CardData->Favorite = true;  // as its detail does it
    list->setupSort();
    wait(0.1);
    // The new favourite loses its place in the selection. Card 6, the one still selected, moves to
    // the front, and the others follow by id.
    EXPECT_EQ(cells(), "1xxxx-x-");
    EXPECT_EQ(shownNumber("CardSellPrice/Value"), 100);
}

TEST_F(CardBox, EachScreenGreysWhatItCannotUse) {
    own(7);
    owned(1).LV_MAX = 1;
    owned(2).CARD_CATEGORY = int(CardCategory::Mix);
    owned(4).CARD_ID = owned(3).CARD_ID, owned(4).LIMIT_BREAK_COUNT = 4;
    owned(5).RARE = int(CardRarity::SRare), hold(830, 1);
    // 1000 in each of the three values is the full power, so card 6 has no room left, while card 7
    // lacks a single point.
    for (auto [id, hp] : {std::pair{6, 1000}, {7, 999}}) {
        auto power = make<L_CARD_POWER>();
        power->ATT_ADD = power->DEF_ADD = 1000, power->HP_ADD = hp;
        data.dicL_CardPower->set(toText(id), power);
    }
    store<L_GUILD_RAID_USE_CARD>([](auto& used) { used.ID_CARD_ID = 7; });
    // Card 1 is at its highest level and 2 is a material. For a limit break, card 3 has its copy 4
    // and card 5 the held item 830, while 4 has used up its breaks and the rest have no material.
    // The raid greys only the card that was already used.
    for (auto [scene, signs] : {std::pair{ListScene::STRENGTHEN, "xx-----"}, {ListScene::LIMITBREAK, "xx-x-xx"},
                                {ListScene::POWER, "-x---x-"}, {ListScene::RAID, "------x"}, {ListScene::BOX, "-------"}}) {
        open(scene == ListScene::RAID ? CardListType::RaidCardList : CardListType::CardSelect, [scene = scene](auto& list) { list.eSceneId = scene; });
        EXPECT_EQ(cells(), signs) << int(scene);
        EXPECT_EQ(isShown("CardSprite6/Limit"), scene == ListScene::RAID);
    }
}

TEST_F(CardBox, ASelectionSpendsTheDecksCostOnce) {
    own(8);
    Object::make("PvPDeckEdit")->add<ListNeighbour>();
    open(CardListType::PvPEditDeckMulti, [](auto& list) {
        list.IsCostCheck = list.IsShowSelectedPvPDeckMark = true;
        list.AllowCardCost = 10, list.SelectedCardMaxCount = 3;
    });
    select(3);
    // Card 4 costs 4 of the 10 that the neighbour reports, which leaves 6: cards 7 and 8 are too
    // dear. A second tap gives the cost back.
    EXPECT_EQ(cells(), "---1--xx");
    select(3);
    EXPECT_EQ(cells(), "--------");

    open(CardListType::EditDeckMulti, [](auto& list) {
        list.IsCostCheck = true, list.AllowCardCost = 10;
        list.SelectedUserCardList = {GetUserCardList()[2]};
    });
    // The selected card 3 comes first and leaves 7 of the 10, so only card 8 is out of reach.
    EXPECT_EQ(cells(), "1------x");
    list->AllowCardCost = 10;
    // Sorting twice must subtract the selection's cost once. A repeated subtraction would leave 4.
    list->setupSort(), list->setupSort();
    wait(0.1);
    EXPECT_EQ(list->AllowCardCost, 7);
}

TEST_F(CardBox, MaterialsStopAtWhatIsHeldOrNeeded) {
    own(2);
    owned(1).RARE = int(CardRarity::SRare), owned(1).LIMIT_BREAK_COUNT = 2, owned(1).LV_MAX = 19;
    hold(820, 3), hold(810, 9), hold(811, 0), hold(830, 5), hold(831, 5);
    const auto count = [&](ListScene scene, int number, int itemId) {
        open(CardListType::CardStrengthenSelect, [&](auto& list) {
            list.eSceneId = scene, list.SelectedCardMaxCount = 20, list.IsShowCardSelectFooter = true;
            list.SelectedCardInStrengthen = GetUserCardList()[0];
        });
        list->ChangeMaterialList();
        wait(0.1);
        select(number);
        // Taps more often than any of the limits allow, so the result is the limit itself.
        for (int taps = 0; taps < 9; ++taps) list->SelectPlusTapEvent();
        return list->SelectedUserMaterialList.get(itemId);
    };
    EXPECT_EQ(count(ListScene::STRENGTHEN_SELECT, 0, 820), 3);
    EXPECT_EQ(count(ListScene::STRENGTHEN_SELECT, 2, 811), 0);
    // Nine are held, but the fourth already reaches level 19, the card's highest, and more would
    // be wasted. The expense is 100 for each of the four.
    EXPECT_EQ(count(ListScene::STRENGTHEN_SELECT, 1, 810), 4);  // 1,176 lead to level 19
    EXPECT_EQ(shownNumber("Expense/Value"), 400);
    // Five are held, but only two of the four breaks are left.
    EXPECT_EQ(count(ListScene::LIMITBREAK_SELECT, 0, 830), 2);
    EXPECT_FALSE(isShown("CardSprite1"));  // the angel of another rarity

    // Two are selected at this point: the first tap leaves one and keeps the box open, the second
    // empties the selection and closes it.
    list->SelectMinusTapEvent();
    EXPECT_TRUE(isShown("CardSelectBox"));
    list->SelectMinusTapEvent();
    EXPECT_TRUE(list->SelectedUserMaterialList.empty());
    EXPECT_FALSE(isShown("CardSelectBox") || isShown("CardSprite0/Checked"));
}

TEST_F(CardBox, TheSortConditionIsKeptConvertedOrForgotten) {
    using enum CharacterType;
    const auto charactersAtNextStart = [&] {
        // A fresh configuration stands for a restart of the program, so whatever survives must
        // come from the preferences.
        ZT_Config::getInstance() = ZT_Config();
        open(CardListType::CardBox);
        return list->CardSortControllerInstance->selectedCardTypes;
    };
    const auto everybody = charactersAtNextStart();
    EXPECT_EQ(everybody.size(), 8u);
    ZT_CardSort& sort = *list->CardSortControllerInstance;
    sort.selectedCardTypes = {Juv, Sadia};
    sort.ShowCardSortWindow();
    sort.OnOkButtonClick();
    EXPECT_EQ(charactersAtNextStart(), (std::vector{Juv, Sadia}));
    // A list with a condition name of its own must not pick up what was chosen for the box.
    open(CardListType::RaidCardList, [](auto& list) { list.template get<ZT_CardSort>()->CardSortConditionName = "RaidCardList"; });
    EXPECT_EQ(list->CardSortControllerInstance->selectedCardTypes, everybody);

    Preferences::remove("cardBoxSortSet");
    Preferences::setText("cardBoxSort", "[[1,2,3,4,6,5,20],null,9,1]");
    // The first start reads the older form of the entry. The second must come to the same result
    // from whatever the first one left in the preferences.
    for (int starts = 0; starts < 2; ++starts) EXPECT_EQ(charactersAtNextStart(), everybody);
    EXPECT_EQ(list->CardSortControllerInstance->SelectedSortType, CardSortType::Level);  // the book's key is none of the box's

    for (const char* damaged : {"???", "[1,2]", "[null,null,77,5]"}) {
        Preferences::setText("cardBoxSort", damaged);
        EXPECT_EQ(charactersAtNextStart(), everybody) << damaged;
        EXPECT_EQ(list->CardSortControllerInstance->SelectedSortType, CardSortType::Level) << damaged;
    }
    // The sort window hangs on the canvas and not below the list, so it has to disappear
    // separately when the list is destroyed.
    list->object().destroy();
    step();
    EXPECT_FALSE(Object::find("UI_Canvas")->child("CardSortWindowLarge"));
}

TEST_F(CardBox, AListThatIsOpenedAgainStartsAnew) {
    own(3);
    owned(1).FAVORITE = 1;
    open(CardListType::CardSell, [](auto& list) { ZT_CardSell::configure(list, 3); });
    select(1);
    data.listL_Card->pop_back();
    // The page hands out the same list object again, so limits, selection and footer of the sale
    // must be reset. Even the favourite is no longer grey, and the card removed from the box is
    // gone.
    EXPECT_EQ(CardList::open(), list);
    list->eCardListType = CardListType::CardBox;
    wait(0.1);
    EXPECT_EQ(cells(), "--");
    EXPECT_FALSE(isShown("CardSellFooter"));
}

TEST_F(CardBox, AFullSelectionLeavesNothingGrey) {
    own(3);
    open(CardListType::CardStrengthenSelect, [](auto& list) { list.IsGrayOutCardToSelectLimit = true, list.SelectedCardMaxCount = 1; });
    select(1);
    // With one card allowed, the first pick fills the selection and greys the others.
    EXPECT_EQ(cells(), "x1x");
    list->Initialize();
    list->Init();
    wait(0.1);
    EXPECT_EQ(cells(), "---");
}

TEST_F(CardBox, TheDetailsGaugeNeedsNoBounds) {
    // 2 of 8 is 25 percent. At the highest level both bounds are 0 and the gauge must be full, not
    // a division by zero. In the last case both bounds are -1 and the gauge stays empty.
    for (auto [level, exp, end, value] : {std::tuple{3, 2, 8, 25.f}, {140, 0, 0, 100.f}, {3, 5, -1, 0.f}}) {
        auto card = make<UserCard>();
        card->Level = level, card->MaxLevel = 140, card->Exp = exp, card->LevelBeginExp = std::min(end, 0), card->LevelEndExp = end;
        const Ref<CardDetail> detail = CardDetail::open(card, CardListType::PvPMenu, true);
        wait(0.2);
        EXPECT_EQ(detail->child("ExpTexts/ExpBar")->get<Slider>()->value(), value) << level;
        detail->OnCloseDetail();
    }
}

TEST_F(CardBox, APictureThatComesLateStaysOutOfAReusedCell) {
    auto master = make<M_CARD>();
    master->ASSET_PATH = "Card_Late";
    data.dicM_Card->set("1", master);
    auto bundle = make<M_ASSET_BUNDLE_LIST_2>();
    bundle->ASSET_BUNDLE_NAME = bundle->ASSET_BUNDLE_PATH = "card_late_s", bundle->VERSION = 1;
    data.dicM_AssetBundleList2->set("card_late_s", bundle);
    std::ifstream pictures(App::folder() + "../content/bundles/card_s", std::ios::binary);
    ASSERT_TRUE(Files::write("card_late_s.pack", std::string(std::istreambuf_iterator<char>(pictures), {})));
    // The stored version equals the one in the bundle list, so the file just written counts as
    // present and no download is needed.
    Preferences::setText("card_late_s", "1");

    std::vector<Ref<ZT_Card>> cells;
    for (int i = 0; i < 3; ++i) {
        const Ref<Object> go = Object::make("Cell", canvas);
        go->add<CardSprite>();
        cells.emplace_back(go->add<ZT_Card>())->setup(ZT_Def::E_CARD_TYPE::CARD_S, 1);
    }
    // Cells 1 and 2 are given something else while their picture is still loading. Its arrival
    // must change only cell 0.
    cells[1]->setup(ZT_Def::E_CARD_TYPE::CARD_S, 999);  // a card without a master row
    cells[2]->get<CardSprite>()->SetNoSelectCardbackground();
    // Three cells asked for the same bundle, but a single load is under way.
    EXPECT_EQ(ZT_ApiAssetMng::getConnectCount(), 1);
    // Drives the loading by hand and gives up after 5000 rounds, so a picture that never arrives
    // fails the test and doesn't hang it.
    for (int frames = 0; frames < 5000 && cells[0]->getState() != ZT_Card::DRAW; ++frames)
        ZT_ApiAssetMng::update(), step(), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const Ref<Sprite> picture = cells[0]->get<Image>()->sprite();
    ASSERT_TRUE(picture);
    EXPECT_NE(cells[1]->get<Image>()->sprite(), picture);
    EXPECT_NE(cells[2]->get<Image>()->sprite(), picture);
    // Takes the bundle out of memory again, so that it isn't left over for later tests.
    AssetBundleMng::unload("card_late_s");
}
