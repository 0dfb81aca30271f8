/*
 * Turns taps on the page into requests, and brings the replies back into the deck view. A tap
 * fixes the slot or group to edit and opens the card list with the cost it may spend; the chosen
 * ids then go out for one slot or as a whole deck. Successful replies end in _onSetUserPvPDeckAPI,
 * which closes the list and runs setup again, except for a change of main deck and for a page that
 * was never shown. A reply to a whole deck passes through takeOverDeck first, because it brings
 * one deck only.
 */
#include "pvp/decks/PvPDeckEdit.h"

#include "cards/decks/EditedDecks.h"
#include "cards/list/ZT_CardList.h"
#include "core/Debug.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/UserRequests.h"
#include "data/ZT_GameData.h"
#include "engine/ui/OpacityGroup.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"
#include "pvp/decks/MatchSlots.h"
#include "pvp/decks/PvPDeckRequests.h"
#include "pvp/decks/ZT_PvPDeck.h"
#include "pvp/decks/ZT_PvPDeckSort.h"
#include "ui/guidance/ZT_Navigation.h"

REGISTER(PvPDeckEdit)

namespace {
// Gives 1 to 3 for the buttons A to C, and 0 for another name, which the callers raise to 1 when
// they count slots.
int groupOfButton(std::string_view name) {
    constexpr std::string_view buttons[] = {"MultiSelectButtonA", "MultiSelectButtonB", "MultiSelectButtonC"};
    const auto found = std::ranges::find(buttons, name);
    return found == std::end(buttons) ? 0 : int(found - buttons) + 1;
}
}  // namespace

DeckView& PvPDeckEdit::view() const { return *mDeck; }

void PvPDeckEdit::onPageStart() {
    mDeck = get<ZT_PvPDeck>();
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_EditPvPDeck"}, {"NavigationBar/OptionButton", "DeckFormationButton"}});
}

Routine PvPDeckEdit::_load() {
    // The totals that the deck view shows come from the tables this reply stores, so setup has to
    // wait for it.
    co_await ZT_ApiMng::answer<GetUserPvPDeckStatusAPI>(this);
    setup();
}

// Runs on loading and again after each accepted change, so it takes the deck to show from
// ZT_GameMaster, where rememberDeck and the deck view's swipes leave it.
void PvPDeckEdit::setup() {
    isBackButton = false;
    LastSelectedPvPDeckId = ZT_GameMaster::getInstance().LastSelectedPvPDeckId;
    mDeck->Init(std::max(LastSelectedPvPDeckId, 0));
    get<ZT_PvPDeckSort>()->Init();
    get<ZT_PvPDeckSort>()->HideCardSortWindow();
    get<OpacityGroup>()->setAlpha(1);
}

void PvPDeckEdit::rememberDeck(int deckId) { ZT_GameMaster::getInstance().LastSelectedPvPDeckId = LastSelectedPvPDeckId = deckId; }

void PvPDeckEdit::OnBackButtonClick() {
    if (isBackButton || !canTap()) return;
    home().playSe_Button(true);
    home().changePage(Home::PVP_MENU);
}

void PvPDeckEdit::_changeAsset(const Text& sKey, const Ref<Bundle>& assetBundle) {
    if (!assetBundle) Debug::Log("ASSET BUNDLE NULL ERROR : " + sKey);
}

// --- the card list ---

std::vector<int> PvPDeckEdit::storedSlots() const {
    std::vector<int> ids(ZT_PvPDef::PVP_DECK_CARD_MAX, 0);
    // The cast turns order 0 into a huge number, so one comparison keeps out orders below 1 as
    // well as those above the deck's size.
    for (auto& row : ZT_LocalData::loadData<U_PVP_DECK>({{"DECK_ID", editDeckId}}))
        if (size_t(row->DECK_ORDER - 1) < ids.size()) ids[row->DECK_ORDER - 1] = std::max(row->ID_CARD_ID, 0);
    return ids;
}

// False for each slot while a single one is edited. With group 2 being edited, it holds for slots
// 4 to 6.
bool PvPDeckEdit::isInEditedGroup(int slot) const { return isMultiSelect && MatchSlots::groupOf(slot) == std::max(editGroupId, 1); }

bool PvPDeckEdit::holdsCard(int id) const { return mDeck && std::ranges::count(mDeck->UserPvPDeckCardIds, id) > 0; }

/// What is selected stands for the edited group, whatever that held before.
void PvPDeckEdit::SetDeckCost() {
    // Counted from the full limit each time, so repeated calls don't add up. With a limit of 100,
    // 60 in the other groups and 15 selected, 25 is left.
    DeckCost = mDeck->DeckMaxCost;
    const UserCards* cards = mDeck->GetUserDeckCardDatas(editDeckId);
    for (int slot = 1; cards && slot <= int(cards->size()); ++slot)
        if ((*cards)[slot - 1] && !isInEditedGroup(slot)) DeckCost -= (*cards)[slot - 1]->Cost;
    if (!mCardList) return;
    for (auto& card : mCardList->SelectedUserCardList) DeckCost -= card->Cost;
    mCardList->AllowCardCost = DeckCost;
}

int PvPDeckEdit::costToSpend() {
    SetDeckCost();
    return DeckCost;
}

void PvPDeckEdit::showCardListScene() {
    if (!mCardList) return;
    home().setHeaderUI(true);
    // holdsCard reads this same list. The edited group's own cards are left out, so they don't
    // count as held while that group is being chosen again.
    std::vector<int>& marked = mDeck->UserPvPDeckCardIds;
    marked.clear();
    const std::vector<int> ids = storedSlots();
    for (int slot = 1; slot <= int(ids.size()); ++slot)
        if (ids[slot - 1] > 0 && !isInEditedGroup(slot)) marked.push_back(ids[slot - 1]);
    mCardList->IsShowUsedPvPDeckMark = mCardList->IsShowSelectedPvPDeckMark = true;
    mCardList->SelectedPvPDeckId = editDeckId;
    mCardList->ActiveUserCard = GetUserCardList();
}

void PvPDeckEdit::SwitchShowCardList(bool isShowCardList) {
    if (isShowCardList) showCardListScene();
}

// --- one slot ---

void PvPDeckEdit::_onShortTap(const Ref<Object>& go) {
    if (!canTap()) return;
    home().playSe_Button(true);
    ZT_CardList& list = openListForSlot(go, CardListType::PvPEditDeck);
    const Ref<UserCard> card = list.SelectedCardInDeck;
    // The card in the slot would be replaced, so its cost is free again: with a limit of 100, a
    // deck of 90 and a card of 20, the new one may cost 30.
    list.AllowCardCost = mDeck->DeckMaxCost + (card ? card->Cost : 0) - mDeck->GetUserDeckCost(editDeckId);
    // Slot 1 leads the first group and can't be emptied here; an empty slot has nothing to remove.
    list.IsShowRemoveDeckButton = card && editDeckOrder != 1;
    showCardListScene();
}

void PvPDeckEdit::_onLongTap(const Ref<Object>& go) {
    if (canTap()) openDetail(go, CardListType::PvPEditDeck);
}

void PvPDeckEdit::sendSlot(Place before, Place after) {
    ZT_ApiMng::send(make<SetUserPvPDeckAPI>(before.deckId, before.order, before.cardId, after.deckId, after.order, after.cardId,
                                            bind(this, &PvPDeckEdit::_onSetUserPvPDeckAPI)));
}

// --- a group, or all ---

void PvPDeckEdit::OnMultiSelectButtonClick(Object* obj) {
    if (!canTap()) return;
    // Set before the list is opened and the cost is counted, since both depend on which group is
    // edited.
    editGroupId = groupOfButton(obj->name());
    home().playSe_Button(true);
    ZT_Navigation::drawNavigation("EditDeckMulti", "");
    ZT_CardList& list =
        openListForSlots(MatchSlots::leaderOf(std::max(editGroupId, 1)), ZT_PvPDef::PVP_DECK_GROUP_CARD_MAX, CardListType::PvPEditDeckMulti);
    list.eSceneId = ZT_CardList::E_CARD_SCENE::EDIT;
    list.ListType = "PvPEditDeckMulti";
    list.SelectedPvPGroupId = editGroupId;
    list.DenySelectUsedPvPDeckCards = true;
    SetDeckCost();
    showCardListScene();
}

void PvPDeckEdit::onDeckMultiSelectFooterOkButtonClick() {
    CardScreens::playClick();
    std::vector<int> group = selectedIds(), ids = storedSlots();
    // An empty choice is refused for group 1. For group 2 or 3 it clears the group, as the padding
    // below writes zeros.
    if (group.empty() && editGroupId == 1) return refuse("Message_Deck_SelectCardAbsolutely", "Win_Deck_Error_No_Select");
    group.resize(ZT_PvPDef::PVP_DECK_GROUP_CARD_MAX, 0);
    // The request carries the whole deck, so the other slots keep their stored ids. For group 2,
    // the choice 7 and 9 becomes 7, 9, 0 at indices 3 to 5.
    std::ranges::copy(group, ids.begin() + MatchSlots::leaderOf(std::max(editGroupId, 1)) - 1);
    sendWholeDeck(ids);
}

void PvPDeckEdit::onDeckAutoSelectOkButtonClick(const std::vector<int>& cardIdList) {
    // Without a selected deck the view hasn't been set up, as when the menu uses this page unseen.
    // Deck 1 is then filled directly, and an empty list sends nothing.
    if (mDeck && mDeck->SelectDeckId > 0) return DeckEditor::onDeckAutoSelectOkButtonClick(cardIdList);
    rememberDeck(editDeckId = 1);
    if (!cardIdList.empty()) sendWholeDeck(cardIdList);
}

void PvPDeckEdit::sendWholeDeck(const std::vector<int>& cardIds) {
    ZT_ApiMng::send(make<SetUserPvPDeckMultiAPI>(editDeckId, cardIds, bind(this, &PvPDeckEdit::_onSetUserPvPDeckMultiAPI)));
}

void PvPDeckEdit::OnChangeMainDeckClick() {
    if (!canTap() || !canBecomeMainDeck()) return;
    home().playSe_Button(true);
    mDeck->DisaleChangeMainDeckButton();
    ZT_ApiMng::send(make<ChangePvPDeckAPI>(mDeck->SelectDeckId, bind(this, &PvPDeckEdit::_onChangePvPDeckAPI)));
}

// --- replies ---

void PvPDeckEdit::_onChangePvPDeckAPI(bool bConnect) {
    if (!bConnect) return;
    // The id is read from the configuration, where ChangePvPDeckAPI puts the server's answer, and
    // not from the deck that was tapped.
    mDeck->UpdateMainDeck(ZT_Config::getInstance().MAIN_PVP_DECK_ID);
    rememberDeck(EditedDecks::LastSelectedPvPDeckId = mDeck->MainDeckId);
}

void PvPDeckEdit::_onSetUserPvPDeckAPI(bool bConnect) {
    // Without a connection the list stays open with its selection, so the player can try again.
    if (!bConnect) return;
    closeList();
    SetActive(true);
    home().setHeaderUI(false);
    setup();
}

void PvPDeckEdit::_onSetUserPvPDeckMultiAPI(bool bConnect) {
    if (!bConnect) return;
    // Has to come before both ways on: the menu looks for the decks in the registry, and setup
    // rebuilds the view.
    takeOverDeck();
    if (ePhase == NONE) {  // never shown: the menu has asked for a first deck, and may have gone since
        if (const Ref<Object> menu = Object::find("PvPMenu")) menu->call("_onSetUserPvPDeckMultiAPIEnd");
        return object().destroy();
    }
    // A refusal doesn't end the method: the notice opens, and the page still goes back to the
    // decks as they are stored.
    if (const int status = ZT_Config::getInstance().STATUS; status != SetDeckSuccessApiResponse)
        refuse(messageOfRefusal(status), "Win_Deck_Error");
    _onSetUserPvPDeckAPI(true);
}

/// The reply has left one deck in the registry, where the menu looks for any of them.
void PvPDeckEdit::takeOverDeck() {
    ZT_GameData& data = gameData();
    if (ZT_Config::getInstance().STATUS == SetDeckSuccessApiResponse) {
        // Rows of other decks must not be registered under this deck's id. After a refusal the
        // whole block is skipped, so nothing from the reply reaches the view.
        if (data.listU_PvPDeck) std::erase_if(*data.listU_PvPDeck, [this](auto& row) { return row->DECK_ID != editDeckId; });
        get<ZT_PvPDeck>()->RegisterUserDeckList(editDeckId, data.listU_PvPDeck);
        get<ZT_PvPDeck>()->RegisterUserDeckStatusList(data.listU_PvPDeckStatus);
    }
    // Replaces the reply's single deck in the registry with all stored ones, after a refusal too.
    data.listU_PvPDeck = ZT_LocalData::loadData<U_PVP_DECK>();
    data.listU_PvPDeckStatus = ZT_LocalData::loadData<U_PVP_DECK_STATUS>();
}

// --- notices ---

void PvPDeckEdit::refuse(const Text& messageId, const Text& windowName) {
    showDeckSelectErrorDialog("", ZT_CommonText::Get(messageId), ZT_CommonText::Get("Close"), windowName);
}

void PvPDeckEdit::showDeckSelectErrorDialog(const Text& titleText, const Text& message, const Text& yesButtonLabelText, const Text& error) {
    openNotice(ZT_WindowMng::CHANGE, titleText, message, yesButtonLabelText, error, bind(this, &PvPDeckEdit::onWindowClick));
}

/// After a refused deck the device's idea of his cards or his cost was wrong, so all is fetched anew.
void PvPDeckEdit::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    ZT_WindowMng::closeWindow(0);
    // The window's name tells the notices apart: others, such as the one for an empty first group,
    // just close. The reload ends in the same callback as a changed slot, and so in setup.
    if (go && go->name() == "Win_Deck_Error") ZT_ApiMng::send(make<GetUserTableAPI>("", bind(this, &PvPDeckEdit::_onSetUserPvPDeckAPI)));
}
