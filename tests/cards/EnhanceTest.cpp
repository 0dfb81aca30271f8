/*
 * Follows cards through strengthening, limit break and power items, from the server's reply to the
 * page and the closing animation. The reply tests call onReply on a request and look at the stored
 * tables. The page tests open the card list, tap the first card as the base and go back and forth
 * between list and page, which share the list's selection. The result tests show a card before and
 * after its growth and skip the animation at different moments.
 */
#include "CardBox.h"
#include "cards/enhance/CardMix.h"
#include "cards/enhance/CardPower.h"
#include "cards/enhance/EnhanceRequests.h"
#include "cards/enhance/EnhanceResult.h"
#include "data/records/Player.h"
#include "engine/ui/controls/Slider.h"

namespace {
class Enhancing : public CardBox {
protected:
    void SetUp() override {
        CardBox::SetUp();
        own(4);
    }
    // The pages keep their card in static data, which would otherwise outlive the test and be the
    // base card of the next one.
    void TearDown() override {
        CardMix::SetCardData({});
        CardPower::SetCardData({});
        CardBox::TearDown();
    }
    /// With the first card as its base card.
    template <class Page>
    Ref<Page> openPage(CardListType type) {
        // The list must be open before its page is fetched, and the first cell needs a moment to
        // exist before it can be tapped.
        open(type);
        const Ref<Page> page = CardScreens::findOrMake(CardScreens::userOf(type))->template get<Page>();
        wait(0.1);
        page->onSelectCardTap(&cell(0).object());
        return page;
    }
    /// Of the list; the page has cells of the same names.
    Ref<CardSprite> listed(int number) { return Object::find("CardTable/CardSprite" + toText(number))->get<CardSprite>(); }
    // The half second lets the page or window that the button opens appear, so that the next path
    // can be found.
    void click(std::string_view path) { Object::find(path)->get<Button>()->click(), wait(0.5); }
    static Text shown(std::string_view path) { return Object::find(path)->get<Label>()->text(); }
    // Both cards are made from the same record, so they differ only in what grow changes.
    Ref<EnhanceResult> showResult(const Text& name, CardStrengthenResultMode mode, const std::function<void(UserCard&)>& grow) {
        const auto before = make<UserCard>(owned(1)), after = make<UserCard>(owned(1));
        before->SkillName = after->SkillName = "skill", before->SkillLevel = after->SkillLevel = 1;
        grow(*after);
        const auto view = instantiate("Graphics/Card/Prefab/" + name, Object::find("UI_Canvas"))->get<EnhanceResult>();
        view->show(before, after, CardEnhanceResultType::Small, mode);
        return view;
    }
};
}  // namespace

TEST_F(Enhancing, AReplyIsTakenWholeOrNotAtAll) {
    hold(810, 5);
    // Card 77 is not in the box, and item 811 comes without a number. Neither may make the reply
    // fail.
    const Text reply = R"("L_CARD":{"ID":1,"LV":9},"ID_LIST":{"0":{"ID":2},"1":{"ID":77}},
                          "L_ITEM_LIST":{"0":{"ITEM_ID":810,"NUM":2},"1":{"ITEM_ID":811}})";
    MixUserCardAPI request(1, {2}, {}, {});
    // Each ending breaks the reply in another way: a missing key, a missing result, a result that
    // is no number, and a status of the wrong type. The cards and items before it are sound, so
    // any change to them would mean that storing began before everything was converted.
    for (const char* rest : {R"("SUCCESS":1)", R"("U_DECK_STATUS":null)", R"("U_DECK_STATUS":null,"SUCCESS":"good")", R"("U_DECK_STATUS":3,"SUCCESS":1)"}) {
        EXPECT_THROW(request.onReply(json("{" + reply + "," + rest + "}")), ConversionError) << rest;
        EXPECT_EQ(data.listL_Card->size(), 4u);
        EXPECT_EQ(ZT_LocalData::loadData<L_ITEM_LIST>()->front()->NUM, 5);
    }
    // A status of null is accepted where a missing one is not, and the result may be a number
    // written as text.
    request.onReply(json("{" + reply + R"(,"U_DECK_STATUS":null,"SUCCESS":"2"})"));
    EXPECT_EQ(ZT_LocalData::loadData<L_CARD>()->size(), 3u) << "the box had no file, and is not wiped";
    EXPECT_EQ(owned(1).LV, 9);
    // Item 811 had no number, so no row is made for it.
    EXPECT_EQ(ZT_LocalData::loadData<L_ITEM_LIST>()->size(), 1u);
    EXPECT_EQ(ZT_LocalData::loadData<L_ITEM_LIST>()->front()->NUM, 2);
    EXPECT_EQ(ZT_GameMaster::getInstance().nUserCardSuccess, 2);
}

TEST_F(Enhancing, ALimitBreakMayTellNoPowerOfTheCard) {
    store<L_CARD_POWER>([](auto& power) { power.ID_CARD_ID = 2, power.ATT_ADD = 10; });
    LimitBreakUserCardAPI request(1, {2}, {}, {});
    // Empty arrays stand where objects could be. They mean that nothing is told, so the stored
    // power of card 2 has to survive.
    request.onReply(json(R"({"L_CARD":{"ID":1,"LIMIT_BREAK_COUNT":1},"ID_LIST":[],"L_CARD_POWER":[],"L_BOOK":[],"U_DECK":[],"U_DECK_STATUS":[],"SUCCESS":1})"));
    EXPECT_EQ(owned(1).LIMIT_BREAK_COUNT, 1);
    EXPECT_EQ(ZT_LocalData::loadData<L_CARD_POWER>()->size(), 1u);
}

TEST_F(Enhancing, OnlyWhatStandsOnThePageIsFed) {
    hold(810, 5);
    const auto page = openPage<CardMix>(CardListType::CardStrengthen);
    click("Cards/CardSprite1");
    listed(0)->click();
    // Each piece costs 100, so one card and two of item 810 make 300. Item 811 is chosen zero
    // times and adds nothing.
    list->SelectedUserMaterialList = {{810, 2}, {811, 0}};
    page->onCardSelectFooterOkButtonClick();
    EXPECT_EQ(list->SelectedUserCardList.size(), 2u);
    EXPECT_EQ(shown("CardMixFooter/Expense/Value"), "300");

    click("Cards/CardSprite1");
    listed(1)->click();
    EXPECT_EQ(listed(1)->child("Checked/Text")->get<Label>()->text(), "2") << "items have no number";
    click("CardList/NavigationBar/BackButton");
    EXPECT_EQ(shown("CardMixFooter/Expense/Value"), "300") << "the back button drops what was not confirmed";

    // The card on the page is marked directly, and showing the page again has to sort it out. The
    // two items remain, at 200.
    Object::find("Cards/CardSprite1")->get<CardSprite>()->CardData->Favorite = true;
    page->SetActive(true);
    EXPECT_EQ(shown("CardMixFooter/Expense/Value"), "200") << "it has become a favourite in its detail";

    click("Cards/CardSprite1");
    listed(2)->click();
    // The back button behaves differently by tab: from the items' tab the choice is kept, so the
    // card just tapped raises 200 to 300.
    ZT_GameMaster::getInstance().nTabId = ZT_CardList::materialTab;
    click("CardList/NavigationBar/BackButton");
    EXPECT_EQ(shown("CardMixFooter/Expense/Value"), "300");
    EXPECT_GT(Object::find("Cards/CardSprite1")->get<CardSprite>()->CardData->Id, 0) << "from the items' tab a card stays chosen, and shows";
    ZT_GameMaster::getInstance().nTabId = ZT_CardList::cardTab;

    click("Cards/CardSprite1");
    // The copy is made before the record becomes a favourite, so the copy itself knows nothing of
    // it. The page must look at the record when the choice is confirmed.
    list->SelectedUserCardList = {make<UserCard>(owned(3))};
    owned(3).FAVORITE = 1;
    page->onCardSelectFooterOkButtonClick();
    EXPECT_EQ(shown("CardMixFooter/Expense/Value"), "200") << "it has become a favourite after it was chosen in the list";

    // Leaving the page and tapping another base card must also clear the items. Opening the list
    // and going back shows that no old choice returns.
    click("CardMix/NavigationBar/BackButton");
    listed(2)->click();
    click("Cards/CardSprite1");
    click("CardList/NavigationBar/BackButton");
    EXPECT_EQ(shown("CardMixFooter/Expense/Value"), "0") << "another base card begins with nothing";
}

TEST_F(Enhancing, WarningsComeOneAfterAnother) {
    owned(1).LV = 20, owned(2).CARD_CATEGORY = int(CardCategory::LimitBreak), owned(2).LV = 2;
    store<U_STATUS>([](auto& status) { status.GOLD = 100; });
    const auto page = openPage<CardMix>(CardListType::CardStrengthen);
    // Two materials cost more than the 100 gold, so the budget is complained of first. After one
    // is taken away the price can be paid, and the remaining warnings get their turn.
    list->SelectedUserCardList = {make<UserCard>(owned(2)), make<UserCard>(owned(3))};
    ZT_ApiMng::cancelConnect_all();  // the home scene's own
    click("MixCardButton");
    click("Message_OverBudget/Button/CenterButton/Button");
    list->SelectedUserCardList.pop_back();
    click("MixCardButton");
    click("Message_ConfirmChechkLvMax/Button/RightButton/Button");
    // The second warning opens only after the first has closed, which takes longer than the wait
    // within click.
    wait(0.5);
    // Declining the last warning must end the whole chain, with no window left and no request
    // sent.
    click("Message_ConfirmChechkLimit/Button/LeftButton/Button");
    EXPECT_FALSE(ZT_WindowMng::isDrawWindow());
    EXPECT_FALSE(ZT_ApiMng::isConnect());
}

TEST_F(Enhancing, PowerItemsAreBoundByStockAndRoom) {
    owned(1).LIMIT_BREAK_COUNT = 4, owned(1).ATT = 2000;
    for (auto [itemId, count] : {std::pair{801, 30}, {802, 9}}) store<L_ITEM_LIST>([=](auto& item) { item.ITEM_ID = itemId, item.NUM = count; });
    auto power = make<L_CARD_POWER>();
    power->ATT_ADD = 950, power->DEF_ADD = 1000;
    data.dicL_CardPower->set("1", power);
    // A reference into the shared data, so that the owner of this full record can be changed
    // further down.
    L_CARD_POWER& last = *data.cL_CardPower;
    last.ID_CARD_ID = 2, last.ATT_ADD = last.DEF_ADD = last.HP_ADD = 1000;
    const auto page = openPage<CardPower>(CardListType::CardPower);
    EXPECT_EQ(list->eCardListType, CardListType::CardPowerConfirm) << "it is another card that is full";
    for (const char* unusable : {"802", "803"}) EXPECT_FALSE(Object::find(unusable)->get<Button>()->interactable());

    click("801");
    // The slider is pushed to the whole stock of 30, but 950 of 1000 are used, so the attack rises
    // by the remaining 50 only, from 2000 to 2050.
    Object::find("SelectWindow/Slider")->get<Slider>()->setValue(30);
    EXPECT_EQ(shown("CardDataTexts/Attack/Value"), "2050");
    click("SelectWindow/CancelButton");
    EXPECT_EQ(shown("CardDataTexts/Attack/Value"), "2000");

    // The same full record now belongs to the base card, and so the page falls back to choosing a
    // card.
    last.ID_CARD_ID = 1;
    page->Init();
    EXPECT_EQ(list->eCardListType, CardListType::CardPower);
}

TEST_F(Enhancing, AResultEndsOnTheNewValuesWatchedOrSkipped) {
    // The first three times tap in the middle of the animation, and at 15 seconds it has ended by
    // itself. The labels must agree in every case.
    for (double watched : {0.1, 0.9, 2.0, 15.0}) {
        const auto view = showResult("CardLimitBreakResult", CardStrengthenResultMode::LimitBreak, [](UserCard& card) {
            card.LimitBreakCount = 2, card.MaxLevel = 40, card.SkillLevel = 4, card.Level = 3;
            card.CardId = 999, card.Name = "other";
        });
        wait(watched);
        if (watched < 15) view->OnOkButtonClick();
        wait(2);
        const Text values = shown("LimitBreakValue") + shown("MaxLevelValue") + shown("CardDetail_SkillLv") + shown("LevelValue");
        // The four labels are read in one string: limit break 2, highest level 40, skill LV.4 and
        // level 3.
        EXPECT_EQ(values, "240LV.43") << watched;
        EXPECT_EQ(shown("CardName/Text"), "other");
        // The first tap only skips to the end, and this one closes the view. The reference turns
        // empty once the object is gone.
        view->OnOkButtonClick();
        wait(0.1);
        EXPECT_FALSE(view);
    }
}
