/*
 * Holds the steps that deck pages share: opening the card list for one slot or several, turning
 * what was chosen into sendSlot or sendWholeDeck, which the page carries out, and showing notices
 * for refusals. openList notes the deck and whether several cards are wanted, and openListForSlot
 * adds the slot and its card. onCardTap and the footer's OK button rely on these notes, so a list
 * has to be opened before them. Decks, costs and the main deck are read from view().
 */
#include "cards/decks/DeckEditor.h"

#include "cards/CardSprite.h"
#include "cards/decks/DeckView.h"
#include "cards/list/ZT_CardList.h"
#include "cards/pages/CardDetail.h"
#include "cards/pages/CardList.h"
#include "core/ZT_CommonText.h"
#include "engine/input/Pointer.h"

namespace {
/// The button of a refused deck's notice has all fetched anew, so the back key can't pass it by. Above a raid's decks it only
/// closes.
WinParams noticeParams(const Text& title, const Text& message, const Text& label, const Text& windowName,
                       ZT_WindowMng::E_ADD_MODE eMode = ZT_WindowMng::CHANGE) {
    using namespace ZT_WindowMng;
    const char* canEscape = windowName == "Win_Deck_Error" && eMode != ADD ? "0" : "1";
    return {{KEY_TITLE, title}, {KEY_MESSAGE, message}, {KEY_C_BTN, label}, {KEY_ENABLE_ESCAPE, canEscape}};
}
}  // namespace

int DeckEditor::costToSpend() { return view().DeckMaxCost; }

ZT_CardList& DeckEditor::openList(CardListType type, bool forSeveral) {
    SetActive(false);
    // Noted before the list opens, since the callers look up cells and totals by editDeckId.
    rememberDeck(editDeckId = view().SelectDeckId);
    isMultiSelect = forSeveral;
    mCardList = CardList::open();
    ZT_CardList& list = *mCardList;
    list.CardSortControllerInstance->CardSortConditionName = "CardList";
    list.eCardListType = type;
    list.IsCostCheck = true;
    list.IsMultiDeck = forSeveral;
    list.IsShowRemoveDeckButton = false;
    list.ClearSelectedCards();
    Pointer::ignoreRepeats();
    return list;
}

ZT_CardList& DeckEditor::openListForSlot(const Ref<Object>& cell, CardListType type) {
    ZT_CardList& list = openList(type, false);
    const Ref<UserCard> card = cell->get<CardSprite>()->CardData;
    isBackButton = true;
    mainDeckId = view().MainDeckId;
    // The slot is read from the cell's name: "Card3" gives 3, and a name without a readable number
    // gives -1.
    editDeckOrder = readInt(replaceAll(cell->name(), "Card", "")).value_or(-1);
    editDeckCardId = card ? card->Id : -1;
    const DeckStatus* totals = view().GetUserDeckStatus(editDeckId);
    list.SelectedCardMaxCount = 1;
    // The new card may cost what the deck has left plus what the replaced card frees. With a limit
    // of 100, a total of 90 and a card costing 12 that is 12 + 100 - 90 = 22. Without totals the
    // deck counts as costing 0.
    list.AllowCardCost = (card ? card->Cost : 0) + view().DeckMaxCost - (totals ? totals->TotalCost : 0);
    // An empty slot has nothing to remove, and slot 1 of the main deck must keep its leader.
    list.IsShowRemoveDeckButton = card && !(editDeckOrder == 1 && editDeckId == mainDeckId);
    // Captures this, not the values, so deck, slot and card are read when the button is tapped.
    list.OnRemoveDeckButtonClickEvent = bind(&view(), [this] { removeCardFromDeck(editDeckId, editDeckOrder, editDeckCardId); });
    list.SelectedCardInDeck = card;
    return list;
}

ZT_CardList& DeckEditor::openListForSlots(int first, int count, CardListType type) {
    ZT_CardList& list = openList(type, true);
    mainDeckId = editDeckId;
    list.SelectedCardMaxCount = count;
    // The whole limit, since all slots are chosen anew and no card outside the choice adds to the
    // cost.
    list.AllowCardCost = view().DeckMaxCost;
    list.IsShowDeckMultiSelectFooter = list.IsGrayOutCardToSelectLimit = list.IsShowStockCardNumHeader = true;
    list.SelectedCardInDeck.clear();
    // Copies: the list marks what is selected on the cards themselves.
    for (int slot = first; slot < first + count; ++slot)
        if (const Ref<CardSprite> cell = view().cellOf(editDeckId, slot); cell && cell->CardData)
            list.SelectedUserCardList.push_back(make<UserCard>(*cell->CardData));
    return list;
}

void DeckEditor::closeList() {
    // Changes made without a list, such as by the formation window, end here too.
    if (!mCardList) return;
    mCardList->object().destroy();
    Pointer::ignoreRepeats();
}

std::vector<int> DeckEditor::selectedIds() const {
    std::vector<int> ids;
    for (auto& card : mCardList->SelectedUserCardList) ids.push_back(card->Id);
    return ids;
}

void DeckEditor::openDetail(const Ref<Object>& cell, CardListType type) {
    const Ref<UserCard> card = cell->get<CardSprite>()->CardData;
    // An empty slot has no detail, so the page must not be hidden for it.
    if (!card) return;
    CardScreens::playClick();
    SetActive(false);
    rememberDeck(view().SelectDeckId);
    CardDetail::open(card, type, true, true);
}

// --- what was chosen ---

DeckEditor::Place DeckEditor::placeOf(const UserCard& card) const {
    const int deckId = view().SelectDeckId;
    const UserCards* slots = view().GetUserDeckCardDatas(deckId);
    for (size_t i = 0; slots && i < slots->size(); ++i)
        if ((*slots)[i] && (*slots)[i]->Id == card.Id) return {deckId, int(i) + view().DeckCardIdStartNum, card.Id};
    return {.cardId = card.Id};
}

void DeckEditor::onCardTap(const Ref<Object>& go) {
    CardScreens::playClick();
    const Ref<CardSprite> cell = go->get<CardSprite>();
    if (!cell->AllowSelect || !cell->CardData) return;
    // With several to choose, a tap only changes the selection; it is sent by the footer's OK
    // button.
    if (isMultiSelect) return mCardList->SelectCardTapEvent(cell);
    if (skipsSameCard && cell->CardData->Id == editDeckCardId) return;

    const Place chosen = placeOf(*cell->CardData);
    // The chosen card leads the main deck and the slot to fill is empty (-1), so no card could
    // take the leader's place if it moved.
    const bool wouldLoseLeader = chosen.order == 1 && editDeckId == mainDeckId && editDeckCardId == -1;
    if (wouldLoseLeader) return refuse("Message_Deck_NotRemoveLeaderCard", "Win_Deck_Error_Change_Leader");
    sendSlot({view().SelectDeckId, editDeckOrder, editDeckCardId}, chosen);
}

void DeckEditor::removeCardFromDeck(int deckId, int deckOrder, int cardId) {
    CardScreens::playClick();
    // The empty second Place stands for no new card: the slot is cleared, not exchanged.
    sendSlot({deckId, deckOrder, cardId}, {});
}

void DeckEditor::onDeckMultiSelectFooterOkButtonClick() {
    CardScreens::playClick();
    // An empty choice is refused, so a deck can't be emptied this way.
    if (const std::vector<int> ids = selectedIds(); !ids.empty()) return sendWholeDeck(ids);
    refuse("Message_Deck_SelectCardAbsolutely", "Win_Deck_Error_No_Select");
}

void DeckEditor::onDeckAutoSelectOkButtonClick(const std::vector<int>& cardIdList) {
    // No list was opened on this way, so editDeckId is set here, before sendWholeDeck relies on
    // it.
    rememberDeck(editDeckId = view().SelectDeckId);
    if (!cardIdList.empty() && editDeckId != -1) sendWholeDeck(cardIdList);
}

// --- refusals ---

bool DeckEditor::canBecomeMainDeck() {
    // The present main deck is turned down silently, as nothing would change; only a missing
    // leader brings up a notice.
    if (view().SelectDeckId == view().MainDeckId) return false;
    if (view().CheckExistDeckLeaderCard(view().SelectDeckId)) return true;
    refuse("Message_Deck_NotExistLeaderCard", "Win_Deck_Error_Leader");
    return false;
}

void DeckEditor::refuse(const Text& messageId, const Text& windowName) { showDeckSelectErrorDialog(view(), messageId, windowName); }

// The texts are taken by value because a coroutine can outlive its caller's strings. The owner is
// only referenced and has to last until the window is answered.
Routine DeckEditor::showDeckSelectErrorDialog(Tracked& owner, Text messageId, Text windowName) {
    const WinParams params = noticeParams("", ZT_CommonText::Get(messageId), ZT_CommonText::Get("Close"), windowName);
    co_await ZT_WindowMng::ask(owner, windowName, params, ZT_WindowMng::ONE);
}

Ref<Object> DeckEditor::openNotice(ZT_WindowMng::E_ADD_MODE eMode, const Text& title, const Text& message, const Text& label,
                                   const Text& windowName, const ZT_WindowMng::OnButtonClick& onClick) {
    using namespace ZT_WindowMng;
    const WinParams params = noticeParams(title, message, label, windowName, eMode);
    // The same handler goes in for all four buttons, so it runs whichever one the window uses.
    // Unlike showDeckSelectErrorDialog this doesn't wait; the caller gets the window back at once.
    return getWindow(addCommonPrefab(eMode, windowName, params, ONE, {onClick, onClick, onClick, onClick}));
}

const char* DeckEditor::messageOfRefusal(int status) {
    // Any status other than the cost error gets the general message, even success, so ask only
    // after a refusal.
    return status == CostOverErrorApiResponse ? "Message_Deck_DeckCostOver" : "Message_Deck_SetDeckError";
}
