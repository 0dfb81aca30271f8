/*
 * Turns the options that an opener has set into a finished page of cards, then leaves filtering,
 * sorting and the filling of cells to `setupSort`. `wake` finds the parts of the page and connects
 * the buttons, `start` fetches the cards and prepares the sort, and `Init` shows title, tabs,
 * header and footers and sizes the rows. They need that order, since `Init` relies on what the
 * other two have found. `restart` repeats `start` and `Init` for a list that has already been
 * through them. The steps share the loaded cards in `ActiveUserCard`, the option flags and the tab
 * id, which is also kept in the game master.
 */
#include "cards/list/ZT_CardList.h"

#include "cards/CardLevels.h"
#include "cards/CardSprite.h"
#include "cards/list/ZT_CardSell.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Social.h"
#include "engine/draw/Screen.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/widgets/UiParts.h"

REGISTER(ZT_CardList)

namespace {
/// The title of the types that have one, after "Title_".
const char* titleOfList(CardListType type) {
    using enum CardListType;
    // A type that isn't listed gives null, and `showTitleAndTabs` then leaves the page's title
    // text alone.
    switch (type) {
        case CardBook: return "CardBook";
        case CardBox: return "CardBox";
        case CardSell: return "CardSell";
        case CardLimitBreak: return "CardLimitBreak";
        case CardStrengthen: return "CardStrengthen";
        case CardPower: return "CardPower";
        case CardLimitBreakSelect: case CardStrengthenSelect: case CardPowerSelect: return "CardSelect";
        case EditDeck: case EditDeckMulti: return "EditDeck";
        case PvPEditDeck: case PvPEditDeckMulti: return "EditPvPDeck";
        case RaidEditDeck: case RaidEditDeckMulti: return "RaidEditDeck";
        case RaidCardList: return "RaidCardList";
        default: return nullptr;
    }
}

// A set, so that a card with several rows counts once in `GetUseCardCount`.
std::unordered_set<int> raidUsedCards() {
    std::unordered_set<int> ids;
    for (auto& row : ZT_LocalData::loadData<L_GUILD_RAID_USE_CARD>()) ids.insert(row->ID_CARD_ID);
    return ids;
}
}  // namespace

void ZT_CardList::wake() {
    setTab(cardTab);
    for (const CardMaterial& material : cardMaterials) materialArray.push_back(material.cardId);
    // Added if it is missing, because `start`, `Init` and `setupCardList` use it without a check.
    // The selling part below may be absent, so `start` tests it first.
    CardSortControllerInstance = object().getOrAdd<ZT_CardSort>();
    CardSellDialogControllerInstance = get<ZT_CardSell>();
    CardTableObj = CardScreens::part(object(), "CardTable");
    // The comma puts both assignments under the one `if`: without a table neither the remove
    // button nor the scroll view is looked for.
    if (CardTableObj) removeDeckButton = CardTableObj->child("RemoveDeckButton"), UiScrollView = CardTableObj->getAbove<ScrollView>();
    if (removeDeckButton) removeDeckButton->get<Button>()->onClick.add(bind(this, &ZT_CardList::onRemoveDeckButtonClickEvent));
    // A press on the scroll view itself, rather than on a cell, closes the box that counts a
    // material.
    if (const Ref<Button> ground = UiScrollView ? UiScrollView->get<Button>() : nullptr)
        ground->onClick.add(bind(this, &ZT_CardList::CloseSelectBox));
    if (const Ref<Object> bar = CardScreens::part(object(), "CardListScrollbar")) uiScrollBar = bar->get<ScrollBar>();
    noCardDialog = CardScreens::part(object(), "NoCardDialog");
    OptionButtonObj = child("NavigationBar/OptionButton");
    SceneHeader = child("SceneHeader");
    CardInfoFooter = child("SceneFooter/CardInfoFooter");
    CardSelectFooter = child("SceneFooter/CardSelectFooter");
    CardSellFooter = child("SceneFooter/CardSellFooter");
    DeckMultiSelectFooter = child("SceneFooter/DeckMultiSelectFooter");
    CardSelectObj = child("CardSelectBox");
    BackgroundObj = child("Background");
    if (CardSelectObj) startSelectBoxPosition = CardSelectObj->child("ButtonWindow")->anchoredPosition();
    hideSelectBox();
}

/// The cells come right after this and call `Init`.
void ZT_CardList::start() {
    // Cards that are already set, by the opener for instance, are kept, and then neither the room
    // for the rows nor the stock's maximum is set here. `restart` empties the field so that this
    // branch loads afresh.
    if (!ActiveUserCard) {
        ActiveUserCard = is(CardListType::CardBook) ? GetCardBookList() : GetUserCardList();
        SetCardListMax(int(ActiveUserCard->size()));
        stockCardMaxNum = GetCardMaxStockCount();
    }
    if (is(CardListType::CardSell)) SelectedCardMaxCount = ZT_CardSell::limitOfSettings();
    if (is(CardListType::RaidCardList, CardListType::RaidEditDeckMulti)) loadRaidUseCards();
    // Only what is derived from the selection is emptied. `SelectedUserCardList` stays as it is,
    // and `putSelectedFirst` fills the dictionary from it again.
    selectedUserCardDic.clear();
    SelectedCardSpriteComponentList.clear();
    CardScreens::setLabelText(noCardDialog, ZT_CommonText::Get("Message_NoCard"));
    CardScreens::show(removeDeckButton, false);

    CardSortControllerInstance->Init();
    CardSortControllerInstance->SetSort();
    // Confirming a new sort works on the cards already loaded: `setupSort` filters
    // `ActiveUserCard` again and doesn't fetch anything.
    CardSortControllerInstance->OnOkButtonClickCallBackAction = bind(this, &ZT_CardList::setupSort);
    if (CardSellDialogControllerInstance) {
        if (IsShowCardSellFooter) CardSellDialogControllerInstance->Init();
        CardSellDialogControllerInstance->HideCardDialog();
    }
    loadCardModelAsset();
}

Routine ZT_CardList::restart() {
    ActiveUserCard.reset();
    if (isInit) co_return;  // it has yet to start for the first time
    // `start` and `Init` read the options after this wait, so those that the opener sets later in
    // the same frame still count.
    co_await endOfFrame();
    start();
    Init();
    ResetScrollBarValue();
}

void ZT_CardList::Init() {
    isAllowClick = true;
    loadCardModelAsset();
    showTitleAndTabs();
    if (!materialList) materialList = ZT_CardSort::getMaterialList();
    instantiateMemberVariable();
    // Done on the first `Init` alone. Clearing the flag is also what lets `restart` get past its
    // early return from then on.
    if (std::exchange(isInit, false)) settingObjects();
    hideSelectBox();
    CardSortControllerInstance->HideCardSortWindow();

    // A slot's card is kept only while the option that marks it is on. One left from an earlier
    // use would be added to the cells by `setupAtEndOfFrame`, whatever the filter says.
    if (!IsShowSelectedDeckMark) SelectedCardInDeck.clear();
    if (!IsShowSelectedPvPDeckMark) SelectedCardInPvPDeck.clear();
    if (!IsShowSelectedRaidDeckMark) SelectedCardInRaidDeck.clear();
    if (!IsShowCardSelectFooter) SelectedCardInStrengthen.clear();
    // Has to come before `layOut`, which measures the rows against the footers that are shown by
    // then.
    showHeaderAndFooters();
    layOut();
    if (IsClearSelectCards) ClearSelectedCards();
    // Without cells there is nothing to fill, so the page ends with the notice and neither filter
    // nor sort runs.
    if (CardSpriteComponentList.empty()) return ShowNoCardDialog();

    showSortButton();
    CardScreens::show(OptionButtonObj, true);
    HideNoCardDialog();
    CardScreens::show(removeDeckButton, IsShowRemoveDeckButton);
    // `hasLeadingButton` follows `IsShowRemoveDeckButton`, which may have changed since the cells
    // were last placed.
    CardTableObj->get<InfiniteScroll>()->placeAgain();
    setupSort();
}

// Clears the selection and the options below, but sets no new type and drops no loaded cards: the
// next opener sets the type itself and uses `restart` if it needs other cards. Header and footers
// follow the cleared flags when `Init` next runs.
void ZT_CardList::Initialize() {
    setTab(cardTab);
    TurnOnStockCardNumLabel();
    IsShowSelectedDeckMark = IsShowSelectedPvPDeckMark = IsShowSelectedRaidDeckMark = false;
    IsShowUsedDeckMark = IsShowUsedPvPDeckMark = IsShowUsedRaidDeckMark = false;
    DenySelectFavoriteCards = DenySelectUsedDeckCards = DenySelectUsedPvPDeckCards = DenySelectUsedRaidDeckCards = false;
    IsCostCheck = IsShowRemoveDeckButton = IsGrayOutCardToSelectLimit = IsClearSelectCards = false;
    IsShowStockCardNumHeader = IsShowCardBookHeader = false;
    IsShowCardInfoFooter = IsShowCardSelectFooter = IsShowCardSellFooter = IsShowDeckMultiSelectFooter = false;
    ClearSelectedCards();
    SetCardSelectFooterLabel();
    SetCardSellFooterLabel();
    CardScreens::show(OptionButtonObj, true);
}

// The shared tab id goes back to the cards whether the list slides in or out.
void ZT_CardList::SetActive(bool isActive) {
    BoxList::SetActive(isActive);
    setTab(cardTab);
}

/// A card whose picture is not there lies face down, so that it can be seen and chosen all the same.
void ZT_CardList::lateUpdate() {
    BoxList::lateUpdate();
    // `showPicture` switches the image off before it asks for a new picture, so the back also
    // covers the cell in between. Checking every frame takes the back away as soon as the image is
    // on.
    for (auto& cell : CardSpriteComponentList) CardScreens::show(cell->child("Back"), !cell->get<Image>()->enabled());
}

void ZT_CardList::onDestroy() {
    disposeMemberVariable();
    SaveScrollBarValue();
}

// Cells that are already known are kept; the table is searched on the first call and again after
// `disposeMemberVariable`.
void ZT_CardList::instantiateMemberVariable() {
    if (CardSpriteComponentList.empty() && CardTableObj) CardSpriteComponentList = CardTableObj->getBelow<CardSprite>();
    IsTempMoveScene = false;
}

void ZT_CardList::disposeMemberVariable() {
    SelectedCardSpriteComponentList.clear();
    // The member is emptied before the first cell is destroyed, so nothing that runs meanwhile can
    // find a dying cell in it. A cell may be gone already, hence the check.
    for (auto& cell : std::exchange(CardSpriteComponentList, {}))
        if (cell) cell->object().destroy();
}

void ZT_CardList::setTab(int tab) { ZT_GameMaster::getInstance().nTabId = nTabId = tab; }

void ZT_CardList::loadCardModelAsset() {
    // Each pair refers to the member itself, so that assigning to `mark` in the loop fills the
    // field.
    const std::pair<Ref<Sprite>&, const char*> marks[] = {
        {NewMark, "_UI_StatusIcon_New"},
        {FavoriteMark, "Costume_Recycle_Icon_Lock"},
        {UsedInDeckMark, "_UI_StatusIcon_Active"},
        {SelectUsedInDeckMark, "_UI_StatusIcon_Select"},
        {CheckedMark, "Card_Enhance_Select_CardFrame"},
        {CheckedMarkMaterial, "Card_Enhance_Select_CardFrame_Material"},
    };
    // A mark that is there isn't fetched again, which is why both `start` and `Init` can call
    // this.
    for (auto& [mark, name] : marks)
        if (!mark) mark = UiParts::sprite(name);
}

void ZT_CardList::loadRaidUseCards() { listRaidUseCardList = raidUsedCards(); }
int ZT_CardList::GetUseCardCount() { return int(raidUsedCards().size()); }

int ZT_CardList::GetCardMaxStockCount() {
    const auto status = ZT_LocalData::loadFirst<U_STATUS>();
    return status ? status->CARD_MAX : -1;
}

void ZT_CardList::ShowNoCardDialog() { CardScreens::show(noCardDialog, true); }
void ZT_CardList::HideNoCardDialog() { CardScreens::show(noCardDialog, false); }

// --- around the cells ---

Text ZT_CardList::getCardListTitle(const Text& listType) { return ZT_CommonText::Get("Title_" + listType); }

void ZT_CardList::showTitleAndTabs() {
    using enum ::CardListType;
    // The raid's card list has its title in another place and no tabs, so it leaves right after
    // this.
    if (const char* title = titleOfList(eCardListType))
        CardScreens::setLabelText(child(is(RaidCardList) ? "Title/Text" : "NavigationBar/Text"), getCardListTitle(title));
    if (is(RaidCardList)) return;
    showOpenTab();
    // Types in this row show cards alone. `CardSell` isn't among them and gets both tab buttons;
    // `EditDeck` is and gets none.
    const bool hasTabs = !is(CardBook, CardBox, CardLimitBreak, CardStrengthen, CardPower, EditDeck, EditDeckMulti, PvPEditDeck,
                             PvPEditDeckMulti, RaidEditDeck, RaidEditDeckMulti);
    CardScreens::show(child("CardButton"), hasTabs);
    CardScreens::show(child("MaterialButton"), hasTabs);
}

/// The open one can't be pressed, and that is what makes it look open.
void ZT_CardList::showOpenTab() {
    if (nTabId != cardTab && nTabId != materialTab) return;
    if (const Ref<Object> tab = child("CardButton")) tab->get<Button>()->setInteractable(nTabId != cardTab);
    if (const Ref<Object> tab = child("MaterialButton")) tab->get<Button>()->setInteractable(nTabId != materialTab);
}

void ZT_CardList::showSortButton() {
    if (!OptionButtonObj) return;
    const Text key = ZT_CardSort::GetCardSortLabelText(CardSortControllerInstance->SelectedSortType);
    CardScreens::setLabelText(OptionButtonObj->child("Text"), ZT_CommonText::Get("SortButtonText", key));
}

void ZT_CardList::showHeaderAndFooters() {
    // The raid's count gives way to the other two headers, as it does in `showCount`.
    const bool countsRaid = IsShowRaidUseCardNumHeader && !IsShowStockCardNumHeader && !IsShowCardBookHeader;
    CardScreens::show(StockCardNumLabelsObject, IsShowStockCardNumHeader || IsShowCardBookHeader || countsRaid);
    // The book needs no maximum from here, since `showCount` uses the number of cards shown. For
    // the raid this value lasts until `showCount` replaces it with the number of loaded cards.
    if (IsShowStockCardNumHeader || countsRaid) stockCardMaxNum = GetCardMaxStockCount();
    if (countsRaid) useCardNum = GetUseCardCount();
    CardScreens::show(CardInfoFooter, IsShowCardInfoFooter);
    CardScreens::show(CardSelectFooter, IsShowCardSelectFooter);
    CardScreens::show(CardSellFooter, IsShowCardSellFooter);
    CardScreens::show(DeckMultiSelectFooter, IsShowDeckMultiSelectFooter);
}

/// The rows take the room that the footers leave. The raid's pages have no status header, so all moves up there.
void ZT_CardList::layOut() {
    using enum ::CardListType;
    const Ref<Object> mask = child("Content/Mask"), bar = child("NavigationBar");
    if (is(RaidCardList) || !mask || !bar) return;
    const bool isRaid = is(RaidEditDeck, RaidEditDeckMulti);
    fitAbove(*mask, {CardInfoFooter, CardSelectFooter, CardSellFooter, DeckMultiSelectFooter});
    // Follows `fitAbove` so that the raid's fixed size and position are the ones that last.
    if (isRaid) mask->setSizeDelta({640, -425}), mask->setAnchoredPosition({0, 61.8f});
    bar->setAnchoredPosition({0, isRaid ? -80 : -160});
    // In a raid deck editor `heightCut` gives at least 36, so the view's height changes by -36 -
    // 14 = -50 and its position is -14.
    const float headerRoom = isRaid ? 14 : 0;
    if (UiScrollView) {
        // What `heightCut` takes from the rows still shows below the view.
        UiScrollView->object().setSizeDelta({0, -heightCut() - headerRoom});
        UiScrollView->object().setAnchoredPosition({0, -headerRoom});
    }

    if (!SceneHeader) return;
    // The cast keeps the fraction: 1280 by 720 gives 1.78, where whole numbers would give 1.
    const bool isTall = float(Screen::height()) / Screen::width() > ZT_Def::SCREEN_SIZE_ASPECT_MAX;
    const vec2 besideTabs{238, 187}, inTheMiddle{114, isTall ? 188 : 187}, belowTheBar{114, 278};
    const Ref<Object> tab = child("CardButton");
    // The raid's place comes first, whatever the tabs do. For the others `showTitleAndTabs` must
    // have run, as it decides whether the tab is active.
    SceneHeader->setAnchoredPosition(isRaid ? belowTheBar : tab && tab->active() ? besideTabs : inTheMiddle);
}

// The two cuts add up: a raid deck editor with the raid's card list present loses 72, either one
// alone 36.
float ZT_CardList::heightCut() const {
    const bool isRaidDeck = is(CardListType::RaidEditDeck, CardListType::RaidEditDeckMulti);
    return (Object::find(CardScreens::raidUseCardList) ? 36 : 0) + (isRaidDeck ? 36 : 0);
}
