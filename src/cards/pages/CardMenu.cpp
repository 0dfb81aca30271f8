/*
 * Runs the card menu, whose buttons either change to another page or open a card list on top of
 * the menu. For a list, makeWay() checks that the menu has been drawn and hides it, openList()
 * gets the list from CardList::open() and sets its type and sort condition, and the handler adds
 * the options of its own kind. openStrengthening() and openSale() are static and do without
 * makeWay(), so they need no menu object.
 */
#include "cards/pages/CardMenu.h"

#include "cards/list/ZT_CardList.h"
#include "cards/list/ZT_CardSell.h"
#include "cards/pages/CardList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "home/HomePages.h"
#include "ui/guidance/ZT_Navigation.h"

REGISTER(CardMenu)

namespace {
using CardScene = ZT_CardList::E_CARD_SCENE;

// The common start of the strengthening, limit break, power, sale and box lists. It writes its
// options without regard to earlier values, so a caller that wants one of them different must set
// it after this call.
void showOwnedCards(ZT_CardList& list) {
    list.SelectedDeckId = list.SelectedPvPDeckId = list.SelectedRaidDeckId = -1;
    list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = list.IsShowUsedRaidDeckMark = list.IsShowSelectedPvPDeckMark = true;
    list.IsShowStockCardNumHeader = list.IsShowCardDetailFavoriteButton = true;
}
}  // namespace

void CardMenu::onPageStart() {
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
    CardScreens::takeFooter(bind(this, &CardMenu::OnEndTap));
    SetMenu();
}

void CardMenu::SetMenu() {
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_CardMenu"},
                                         {"Deck_Button/Text", "DeckEdit"},
                                         {"Mix_Button/Text", "CardStrengthen"},
                                         {"Limit_Button/Text", "CardLimitBreak"},
                                         {"Power_Button/Text", "CardPower"},
                                         {"Sell_Button/Text", "CardSell"},
                                         {"Book_Button/Text", "CardBook"},
                                         {"Box_Button/Text", "CardBox"},
                                         {"ExpandOne_Button/Text", "Title_CardBoxExpand"}});
    CardScreens::setLabelText(child("ExpandTen_Button/Text"), "カードBOX50枚拡張");
}

void CardMenu::leaveFor(int page) {
    home().playSe_Button(true);
    home().changePage(Home::E_PAGE(page));
}

void CardMenu::OnBackButtonClick() { leaveFor(Home::MY_PAGE); }

void CardMenu::OnEditDeckButtonClick() {
    // A tap that comes before the menu is drawn is dropped. The back button has no such condition.
    if (isDraw()) leaveFor(Home::DECK_EDIT);
}

void CardMenu::OnCardBoxExpandOneButtonClick() {
    if (isDraw()) leaveFor(Home::CARD_BOX_EXPAND_CONFIRM);
}

// When this returns true, the click has sounded and the menu's parts are hidden, so the caller
// must go on to open something on top. On false nothing has changed and the caller has to stop.
bool CardMenu::makeWay() {
    // Until the page has wholly come, the scene would wait for it for ever once it is hidden.
    if (!isDraw() || !home().isPageDrawComplete()) return false;
    home().playSe_Button(true);
    hideNatural();
    return true;
}

Ref<ZT_CardList> CardMenu::openList(CardListType type, const Text& conditionName) {
    // The list is opened before any option is set, because open() resets a list that is already
    // there and would wipe what was set earlier.
    const Ref<ZT_CardList> list = CardList::open();
    list->eCardListType = type;
    list->CardSortControllerInstance->CardSortConditionName = conditionName;
    return list;
}

/// The page that goes on with the chosen card waits beside the screen.
Ref<ZT_CardList> CardMenu::openBaseCards(CardListType type, const Text& conditionName) {
    const Ref<ZT_CardList> list = openList(type, conditionName);
    showOwnedCards(*list);
    list->SelectedCardMaxCount = 1;
    list->IsShowCardInfoFooter = true;
    // The page is made now, so that CardList::backToBaseCard() can find it by name later. Until
    // then it is kept 1000 units off to the side.
    if (const Ref<Object> page = CardScreens::findOrMake(CardScreens::userOf(type))) page->setPosition({1000, 0, 0});
    return list;
}

void CardMenu::openStrengthening() {
    const Ref<ZT_CardList> list = openBaseCards(CardListType::CardStrengthen, "CardStrengthen");
    list->eSceneId = CardScene::STRENGTHEN;
    // The selection is emptied before the footer label is set to 0, so that the two agree from the
    // start.
    list->ClearSelectedCards();
    list->SetCardSelectFooterLabel(0);
    list->SetCardInfoFooterMessage(ZT_CommonText::Get("Message_Card_FooterInfo", "強化"));
}

void CardMenu::OnMixCardButtonClick() {
    if (!makeWay()) return;
    openStrengthening();
    ZT_Navigation::drawNavigation("CardStrengthen", "");
}

void CardMenu::OnLimitBreakCardButtonClick() {
    if (!makeWay()) return;
    const Ref<ZT_CardList> list = openBaseCards(CardListType::CardLimitBreak, "CardLimitBreak");
    list->eSceneId = CardScene::LIMITBREAK;
    ZT_Navigation::drawNavigation("CardLimitBreak", "");
}

void CardMenu::OnPowerCardButtonClick() {
    if (makeWay()) openBaseCards(CardListType::CardPower, "CardPower")->eSceneId = CardScene::POWER;
}

void CardMenu::OnSellCardButtonClick() {
    if (makeWay()) openSale();
}

void CardMenu::openSale() {
    const Ref<ZT_CardList> list = openList(CardListType::CardSell, "CardSell");
    showOwnedCards(*list);
    ZT_CardSell::configure(*list, 20);
}

void CardMenu::OnCardBoxButtonClick() {
    if (!makeWay()) return;
    const Ref<ZT_CardList> list = openList(CardListType::CardBox, "CardBox");
    showOwnedCards(*list);
    // open() leaves a reused list with the scene None and an empty ListType, so both are set anew
    // here.
    list->eSceneId = CardScene::BOX;
    list->ListType = "CardBox";
}

void CardMenu::OnCardBookButtonClick() {
    using enum CardSortType;
    if (!makeWay()) return;
    const Ref<ZT_CardList> list = openList(CardListType::CardBook, "CardBook");
    list->ListType = "CardBook";
    list->IsShowCardBookHeader = true;
    // showOwnedCards() is not called for the book, so the deck marks and the stock header keep the
    // values the list starts with. The favorite button is turned off explicitly.
    list->IsShowCardDetailFavoriteButton = false;
    ZT_CardSort& sort = *list->CardSortControllerInstance;
    // The starting order is by BookId, ascending, and BookId is also the first of the six sort
    // buttons offered.
    sort.FirstSortType = BookId, sort.FirstSortOrder = ZT_Def::SortOrder::Asc;
    sort.CardSortButtons = {BookId, Attack, Defense, HP, Cost, Rarity};
}
