// Which cards are shown, in which order, and what their cells show of them.
#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "cards/list/ZT_CardList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Master.h"
#include "data/records/Gains.h"
#include "engine/ui/controls/LongPress.h"
#include "ui/widgets/UiParts.h"

namespace {
// Three and four rows of five. Up to 15 cards the view doesn't scroll, yet the table gets room for
// at least 20.
constexpr int cellsWithoutScrolling = 15, leastCells = 20;
}

void ZT_CardList::setupSort() {
    // `putSelectedFirst` takes the selection's cost off this number at the end of the frame, so
    // each run has to start from the editor's own figure. From 100, with cards of 20 and 15
    // selected, 65 is left; without the fresh start the next run would go on from 65.
    if (IsCostCheck && IsMultiDeck)
        for (const char* name : {CardScreens::deckEdit, CardScreens::raidDeckSelect})
            if (CardListUser* editor = CardScreens::user(name)) AllowCardCost = editor->costToSpend();
    // 0 is the bottom. A list last saved there goes to the top while its rows change, and its
    // scroll value is recovered only if more than 15 cards remain, as fewer don't scroll.
    const bool wasAtTheEnd = lastScrollValue == 0;
    if (wasAtTheEnd) ResetScrollBarValue();
    setupCardList();
    setup();
    if (wasAtTheEnd && ShowCardList.size() > cellsWithoutScrolling) RecoveryScrollBarValue();
}

void ZT_CardList::setupCardList() {
    const ZT_CardSort& sort = *CardSortControllerInstance;
    // Filters into a new list and leaves `ActiveUserCard` whole, so that cards come back when the
    // filter is loosened.
    ShowCardList = ApplyCardTypeFilter(ActiveUserCard.value_or(UserCards()), sort.selectedCardTypes, sort.selectedCardAttributeTypes);
    ZT_CardSort::SortCardList(ShowCardList, sort.SelectedSortType, sort.SelectedSortOrder);
    showCount();
    fitRows();
}

UserCards ZT_CardList::ApplyCardTypeFilter(const UserCards& cardList, const std::optional<std::vector<CharacterType>>& characterFilters,
                                           const std::optional<std::vector<CardAttribute>>& attributeFilters) const {
    // The book passes no attribute filter on, even if one is chosen.
    return CardSortFrame::filter(cardList, characterFilters, is(CardListType::CardBook) ? std::nullopt : attributeFilters);
}

void ZT_CardList::showCount() {
    const int shown = int(ShowCardList.size());
    if (IsShowCardBookHeader) {
        // The book counts the collected among the cards shown: 30 collected out of 80 give 30 and
        // 80.
        const auto isCollected = [](auto& card) { return card->OwnType == CardOwnType::Owned || card->OwnType == CardOwnType::Owning; };
        SetStockCardNumLabelText(int(std::count_if(ShowCardList.begin(), ShowCardList.end(), isCollected)), shown);
    } else if (IsShowStockCardNumHeader) {
        // 0 means that it hasn't been read yet. An unknown maximum is -1 and isn't asked for again
        // here.
        if (stockCardMaxNum == 0) stockCardMaxNum = GetCardMaxStockCount();
        SetStockCardNumLabelText(shown, stockCardMaxNum);
    } else if (IsShowRaidUseCardNumHeader) {
        stockCardMaxNum = ActiveUserCard ? int(ActiveUserCard->size()) : 0;
        // Counts the cards that are still free: with 50 loaded and 8 used it shows 42 of 50.
        SetStockCardNumLabelText(stockCardMaxNum - useCardNum, stockCardMaxNum);
    }
}

void ZT_CardList::SetStockCardNumLabelText(int val, int max) {
    if (is(CardListType::RaidCardList)) return showStock("GuildRaidUseCardNumText", val, max, false);
    // If 120 cards are loaded and 30 are left, the two numbers differ and the header notes the
    // filter. The book is left out because its `val` counts collected cards, which may differ
    // without any filter.
    const bool isFiltered = ActiveUserCard && int(ActiveUserCard->size()) != val && !is(CardListType::CardBook) && !isMaterialTab();
    showStock("StockCardNumText", val, max, isFiltered);
}

void ZT_CardList::SetCardListMax(int nCount) {
    if (CardTableObj) CardTableObj->get<ItemControllerLimited>()->max = std::max(nCount, leastCells);
}

void ZT_CardList::fitRows() {
    // The maximum must be set before `OnPostSetupItems`, which gives the rows their height.
    SetCardListMax(int(ShowCardList.size()));
    if (CardTableObj) CardTableObj->get<ItemControllerLimited>()->OnPostSetupItems();
    SetScrollViewEnable(ShowCardList.size() > cellsWithoutScrolling);
}

/// Two of them in one frame would take the selection's cost twice.
void ZT_CardList::setup() {
    if (waitingSetup_.running()) waitingSetup_.stop();
    waitingSetup_ = setupAtEndOfFrame();
}

Routine ZT_CardList::setupAtEndOfFrame() {
    co_await endOfFrame();
    // Comes before `putSelectedFirst`, which would otherwise move a denied favourite to the front
    // and charge its cost.
    dropDeniedFavorites();
    const size_t sorted = ShowCardList.size();
    putSelectedFirst();
    for (auto& card : {SelectedCardInDeck, SelectedCardInPvPDeck, SelectedCardInRaidDeck})
        if (card && !findCard(ShowCardList, card->Id)) ShowCardList.push_back(card);
    // Selected cards and slot cards that the filter had hidden are back by now, so the list may
    // have grown: 10 filtered cards and 2 hidden selected ones need room for 12. The header keeps
    // the filtered count, as `showCount` has already run.
    if (ShowCardList.size() != sorted) fitRows();

    // Gives the cells their cards and their first grey state, so it has to come before the checks
    // and labels below, which read them.
    for (auto& cell : CardSpriteComponentList) setupCell(*cell);
    CheckGrayOutCardToSelectLimit();
    showSortButton();
    labelCells();
    if (!is(CardListType::CardBook))
        for (auto& cell : CardSpriteComponentList) setupCardListObject(&cell->object());
    CheckCostGrayOut();
    // With the remove button on show the page still offers something to press, so an empty list
    // brings no notice.
    ShowCardList.empty() && !IsShowRemoveDeckButton ? ShowNoCardDialog() : HideNoCardDialog();
}

/// A selected card may have become a favourite in its detail.
void ZT_CardList::dropDeniedFavorites() {
    // The footers are written again only if a card was dropped, since their sums include the
    // selection.
    if (DenySelectFavoriteCards && std::erase_if(SelectedUserCardList, [](auto& card) { return card->Favorite; })) refreshFooters();
}

void ZT_CardList::putSelectedFirst() {
    selectedUserCardDic.clear();
    for (auto& card : SelectedUserCardList) {
        // Cards with the Id -1 don't lead the list, and an Id that occurs twice leads once. The
        // cost below is still taken for every entry.
        if (card->Id != -1 && !selectedUserCardDic.has(card->Id)) selectedUserCardDic.set(card->Id, card);
        if (IsCostCheck && !IsShowSelectedPvPDeckMark) AllowCardCost -= card->Cost;
    }
    // The material tab keeps its order, though the dictionary and the remaining cost are up to
    // date by now.
    if (isMaterialTab() || selectedUserCardDic.empty()) return;
    UserCards ordered;
    for (auto& [id, card] : selectedUserCardDic) ordered.push_back(card);
    // With A, B, C, D sorted, and C and a filtered-out X selected, C and X lead and A, B, D
    // follow. The check keeps C from appearing twice.
    for (auto& card : ShowCardList)
        if (!selectedUserCardDic.has(card->Id)) ordered.push_back(card);
    ShowCardList = std::move(ordered);
}

void ZT_CardList::setupCell(CardSprite& cell) {
    // The cell's name holds its index into `ShowCardList`, so whatever renames a cell also changes
    // the card it shows.
    const int number = numberInName(cell.object().name());
    const bool isShown = number < int(ShowCardList.size());
    cell.object().setActive(isShown);
    cell.SetCardData(isShown ? ShowCardList[number] : nullptr);
    // Cells are used again for other cards, so the limit mark is cleared before the early return,
    // for hidden cells too.
    CardScreens::setCaptions(&cell.object(), {{"Limit", "GuildRaidUsedCard"}});
    CardScreens::show(cell.child("Limit"), false);
    cell.IsLimited = false;
    if (!isShown) return;
    cell.CardSize = ZT_Def::CardSpriteSize::Small;
    showPicture(cell);
    _setShortAction(&cell.object());
    _setLongPressAction(&cell.object());
    setupCardSpriteComponent(cell);

    // `GetItemList` gives an empty row for what the player doesn't hold, so no check for null is
    // needed.
    const int held = GetItemList(cell.CardData->CardId)->NUM;
    const bool isHeldItem = isMaterialTab() && held > 0;
    CardScreens::show(cell.child("Num"), isHeldItem);
    if (isHeldItem) CardScreens::setLabelText(cell.child("Num"), format("x {0}", held));
    // A held item starts without grey, any other cell outside the book with it. The book's cells
    // aren't touched.
    if (isHeldItem || !is(CardListType::CardBook)) SetGrayOut(cell, !isHeldItem);  // a card's own rules come later
    showMaterialCount(cell);
}

// Does for one cell during scrolling what `setupAtEndOfFrame` does for all, without waiting.
// Labels and the limit and cost checks follow through `onCellsMoved`.
bool ZT_CardList::bindCell(int number, const Ref<Object>& go) {
    CardSprite& cell = *go->get<CardSprite>();
    // A number past the end clears the card and gives false, so no cell keeps the card it showed
    // before.
    cell.SetCardData(number < int(ShowCardList.size()) ? ShowCardList[number] : nullptr);
    if (!cell.CardData) return false;
    go->setActive(true);
    showPicture(cell);
    if (is(CardListType::CardBook))
        _setShortAction(go), _setLongPressAction(go);
    else
        setupCardListObject(go);
    return true;
}

void ZT_CardList::showPicture(CardSprite& cell) {
    if (is(CardListType::CardBook)) return setupCardListBook(numberInName(cell.object().name()), &cell.object());
    cell.sSceneName = "CardList";
    cell.setInteractable(true);
    cell.get<LongPress>()->setEnabled(true);
    // Off until the new picture is there, or the cell would go on showing the previous card;
    // `lateUpdate` shows the back meanwhile.
    cell.get<Image>()->setEnabled(false);
    cell.get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, cell.CardData->pictureId());
    ZT_Master::createAttributeIcon(int(cell.CardData->Attribute), "s", cell.object(), Align::upperLeft, vec2(0), 26);
}

void ZT_CardList::setupCardListBook(int, const Ref<Object>& cardObject) {
    const Ref<CardSprite> cell = cardObject->get<CardSprite>();
    if (!is(CardListType::CardBook) || !cell || !cell->CardData) return;
    // A card that the player has never owned can't be tapped or held, and its picture is replaced
    // by the secret one below.
    const bool isKnown = cell->CardData->OwnType != CardOwnType::None;
    cell->sSceneName = "CardBook";
    cell->setInteractable(isKnown);
    cell->get<LongPress>()->setEnabled(isKnown);
    CardScreens::show(cell->child("AttributeIcon"), false);
    const Ref<Image> image = cell->get<Image>();
    image->setEnabled(false);
    cell->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, isKnown ? cell->CardData->pictureId() : 0);
    if (isKnown) return;
    image->setSprite(UiParts::sprite("Card_Card_Box_Secret"));
    // Being on also keeps `lateUpdate` from laying the back over the secret picture.
    image->setEnabled(true);
    image->setAlpha(1);
}

// --- labels ---

void ZT_CardList::labelCells() {
    SetCardSpriteComponents(CardSpriteComponentList, IsShowRemoveDeckButton ? removeDeckButton : nullptr,
                            ZT_CardSort::GetCardViewLabelType(CardSortControllerInstance->SelectedSortType));
}

void ZT_CardList::setupCardListComponent() {
    labelCells();
    CheckGrayOutCardToSelectLimit();
    CheckCostGrayOut();
}

void ZT_CardList::SetCardSpriteComponents(const std::vector<Ref<CardSprite>>& cells, const Ref<Object>& removeButton,
                                          CardViewLabelType type) {
    // This can only show the button: `labelCells` passes null when the option is off, and hiding
    // it is left to `Init`.
    CardScreens::show(removeButton, true);
    const bool isBook = is(CardListType::CardBook), hasKey = type != CardViewLabelType::None;
    for (auto& cell : cells) {
        if (!cell) continue;
        const Ref<UserCard>& card = cell->CardData;
        const Ref<Object> key = cell->child("Text"), level = cell->child("Lv");
        // Outside the book `Text` carries the sort key and `Lv` the level. The book hides `Text`
        // and writes the key into `Lv`, which is hidden too if the sort has no key.
        CardScreens::show(key, hasKey && !isBook);
        CardScreens::setLabelText(key, isMaterialTab() ? "" : getUserCardLabelText(card, type));
        CardScreens::show(level, card && !isMaterialTab() && (hasKey || !isBook));
        if (card) CardScreens::setLabelText(level, isBook ? getUserCardLabelText(card, type) : Text("<size=12>Lv.</size>" + toText(card->Level)));
    }
}

Text ZT_CardList::getUserCardLabelText(const Ref<UserCard>& card, CardViewLabelType viewLabelType) {
    if (!card) return "";
    // Values of a card that isn't owned stay secret, but its book number is shown.
    if (card->OwnType == CardOwnType::None && viewLabelType != CardViewLabelType::BookId) return "???";
    switch (viewLabelType) {
        case CardViewLabelType::Attack: return toText(card->Attack);
        case CardViewLabelType::Defense: return toText(card->Defense);
        case CardViewLabelType::HP: return toText(card->Hp);
        case CardViewLabelType::Cost: return toText(card->Cost);
        case CardViewLabelType::BookId: return "No." + toText(card->BookId);
        case CardViewLabelType::Id: return "No." + toText(card->CardId);
        case CardViewLabelType::Name: return card->Name;
        case CardViewLabelType::Type: return ZT_Card::ConvertCardType(card->Type);
        default: return "";
    }
}

Ref<CardSprite> ZT_CardList::getCardSpriteObjectFromPosition(vec2 worldPos) const {
    // Hidden cells keep their place and must not be hit. The point is converted for each cell
    // because `area` is in the cell's own coordinates; the first match wins, and a miss gives an
    // empty reference.
    for (auto& cell : CardSpriteComponentList)
        if (cell->object().active() && cell->object().area().contains(vec2(cell->object().toLocal(vec3(worldPos, 0))))) return cell;
    return {};
}
