/*
 * Runs the page for editing decks on top of DeckEditor, which opens the card list and works out
 * what was chosen. Taps and buttons end in a request to the server; its reply handler puts the
 * decks from gameData into mDeck, and after changes to cards showReply closes the list, brings the
 * page back and runs setup again. The deck to show passes from one setup to the next through
 * rememberDeck.
 */
#include "cards/decks/DeckEdit.h"

#include "cards/decks/DeckRequests.h"
#include "cards/decks/EditedDecks.h"
#include "cards/decks/ZT_Deck.h"
#include "cards/decks/ZT_DeckSort.h"
#include "cards/list/ZT_CardList.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/UserRequests.h"
#include "data/ZT_GameData.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"
#include "ui/guidance/ZT_Navigation.h"

REGISTER(DeckEdit)

DeckView& DeckEdit::view() const { return *mDeck; }

void DeckEdit::onPageStart() {
    UserSelectQuestInfo::SelectAreaId = 0;
    // view() and nearly all handlers dereference mDeck, so it has to be set before any of them
    // runs.
    mDeck = get<ZT_Deck>();
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "DeckEdit"},
                                         {"DeckContents/Buttons/FormationButton", "DeckFormationButton"},
                                         {"DeckContents/Buttons/AutoFormationButton", "DeckAutoFormationButton"}});
    get<ZT_DeckSort>()->Init();
    get<ZT_DeckSort>()->HideCardSortWindow();
    ZT_Navigation::drawNavigation("EditDeck", "");
}

Routine DeckEdit::_setupNextFrame() {
    co_await nextFrame();
    setup();
}

void DeckEdit::setup() {
    // openListForSlot sets this, which keeps OnBackButtonClick from leaving the page; setup makes
    // the button work again.
    isBackButton = false;
    OnCardShortTapEvent = OnNonCardShortTapEvent = bind(this, &DeckEdit::_onShortTap);
    OnCardLongTapEvent = bind(this, &DeckEdit::_onLongTap);
    OnCardTapEvent = OnCardMultiTapEvent = bind(this, [this](const Ref<Object>& go) { onCardTap(go); });
    LastSelectedDeckId = ZT_GameMaster::getInstance().LastSelectedDeckId;
    // Only ids from 1 up count as remembered; with 0 or -1 the main deck is shown.
    mDeck->Init(LastSelectedDeckId >= 1 ? LastSelectedDeckId : mDeck->MainDeckId);
    mDeck->TurnOnChangeMainDeckButton();
}

void DeckEdit::rememberDeck(int deckId) {
    // The three copies are set together. setup reads the game master's and overwrites the page's
    // own, so a deck noted only here would be lost at the next setup.
    ZT_GameMaster::getInstance().LastSelectedDeckId = EditedDecks::LastSelectedDeckId = LastSelectedDeckId = deckId;
}

void DeckEdit::OnBackButtonClick() {
    if (isBackButton || !canTap()) return;
    home().playSe_Button(true);
    home().changePage(Home::CARD_MENU);
}

// --- one slot ---

void DeckEdit::_onShortTap(const Ref<Object>& go) {
    if (!canTap()) return;
    home().playSe_Button(true);
    ZT_CardList& list = openListForSlot(go, CardListType::EditDeck);
    list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = list.IsShowSelectedDeckMark = true;
    showCardListScene();
}

void DeckEdit::_onLongTap(const Ref<Object>& go) {
    if (canTap()) openDetail(go, CardListType::EditDeck);
}

void DeckEdit::showCardListScene() {
    // The list and editDeckId both come from openList, so the callers above open the list first.
    // Without one there is nothing to fill.
    if (!mCardList) return;
    mCardList->SelectedDeckId = editDeckId;
    mCardList->ActiveUserCard = GetUserCardList();
}

void DeckEdit::SwitchShowCardList(bool isShowCardList) {
    if (isShowCardList) showCardListScene();
}

void DeckEdit::sendSlot(Place before, Place after) {
    ZT_ApiMng::send(make<SetUserDeckAPI>(before.deckId, before.order, before.cardId, after.deckId, after.order, after.cardId,
                                         bind(this, &DeckEdit::_onSetUserDeckAPI)));
}

// --- the whole deck ---

void DeckEdit::OnMultiSelectButtonClick() {
    if (!canTap()) return;
    home().playSe_Button(true);
    ZT_Navigation::drawNavigation("EditDeckMulti", "");
    ZT_CardList& list = openListForSlots(mDeck->DeckCardIdStartNum, mDeck->DeckCardMaxCount, CardListType::EditDeckMulti);
    list.eSceneId = ZT_CardList::E_CARD_SCENE::EDIT;
    list.ListType = "EditDeckMulti";
    list.IsShowSelectedDeckMark = true;
    list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = false;
    showCardListScene();
}

void DeckEdit::sendWholeDeck(const std::vector<int>& cardIds) {
    ZT_ApiMng::send(make<SetUserDeckMultiAPI>(editDeckId, cardIds, bind(this, &DeckEdit::_onSetUserDeckMultiAPI)));
}

void DeckEdit::OnAutoFormationButtonClick() {
    if (!canTap()) return;
    home().playSe_Button(true);
    // The reply runs setup, which shows the remembered deck. Without this the page could jump to
    // one remembered earlier instead of the deck just formed.
    rememberDeck(mDeck->SelectDeckId);
    ZT_ApiMng::send(make<AutoUserDeckAPI>(mDeck->SelectDeckId, bind(this, &DeckEdit::_onSetUserDeckAPI)));
}

void DeckEdit::OnChangeMainDeckClick() {
    // canBecomeMainDeck shows its own notice when it refuses, so nothing more needs to be said
    // here.
    if (!canTap() || !canBecomeMainDeck()) return;
    home().playSe_Button(true);
    mDeck->DisaleChangeMainDeckButton();
    ZT_ApiMng::send(make<ChangeDeckAPI>(mDeck->SelectDeckId, bind(this, &DeckEdit::_onChangeDeckAPI)));
}

// --- replies ---

void DeckEdit::_onChangeDeckAPI(bool bConnect) {
    if (!bConnect) return;
    mDeck->UpdateMainDeck(ZT_Config::getInstance().MAIN_DECK_ID);
    rememberDeck(mDeck->MainDeckId);
}

void DeckEdit::_onSetUserDeckAPI(bool bConnect) {
    // Without a connection the decks, the list and the page stay as they are.
    if (!bConnect) return;
    mDeck->RegisterUserDeckList(gameData().listU_Deck);
    showReply();
}

void DeckEdit::_onSetUserDeckMultiAPI(bool bConnect) {
    if (!bConnect) return;
    const int status = ZT_Config::getInstance().STATUS;
    const bool isRefused = status != SetDeckSuccessApiResponse;
    // The notice isn't waited for: the steps below go on while it is open.
    if (isRefused) _tellRefusal(status);
    // A refusal may come without decks, and then the view keeps the ones it has. An accepted reply
    // is registered even when its list is empty. Only the edited deck is registered here, while
    // _onSetUserDeckAPI takes over the whole list.
    if (!isRefused || !gameData().listU_Deck->empty()) mDeck->RegisterUserDeckList(editDeckId, gameData().listU_Deck);
    showReply();
}

// The common end of changes to cards. SetActive(true) undoes the hiding done by openList, and
// setup comes last, so it starts from the decks and totals just registered.
void DeckEdit::showReply() {
    mDeck->RegisterUserDeckStatusList(gameData().listU_DeckStatus);
    closeList();
    SetActive(true);
    setup();
}

/// The device's idea of his cards or his cost was wrong, so all is fetched anew.
Routine DeckEdit::_tellRefusal(int status) {
    // The reload waits until the notice has been answered. Its reply goes through
    // _onSetUserDeckAPI, so the page is refreshed as after a change of one slot.
    co_await showDeckSelectErrorDialog(*this, messageOfRefusal(status), "Win_Deck_Error");
    ZT_ApiMng::send(make<GetUserTableAPI>("", bind(this, &DeckEdit::_onSetUserDeckAPI)));
}
