/*
 * Drives the deck window before a raid. start() waits for the asset bundles, then asks the server
 * for the decks, and the answer leads through Init() to the filled window. Taps on cards open the
 * card list after makeRoom() has cleared the screen; a change made there is sent and ends in
 * reload(), which takes the same path from the request on. isReload tells the two passes apart and
 * blocks short taps meanwhile. The remembered deck id and the chosen guild mate are shared through
 * ZT_GameMaster and UserSelectRaidInfo.
 */
#include "raid/decks/RaidDeckEdit.h"

#include "cards/CardSprite.h"
#include "cards/list/ZT_CardList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "home/HomePages.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "raid/UserSelectRaidInfo.h"
#include "raid/decks/GuildMateList.h"
#include "raid/decks/RaidDeckRequests.h"
#include "raid/decks/ZT_RaidDeck.h"
#include "raid/decks/ZT_WinGuildRaidDeckSelect.h"
#include "raid/map/RaidDeparture.h"

REGISTER(RaidDeckEdit)

namespace {
constexpr int raidEventId = 1;

// Does nothing when the page does not exist. Hiding only switches its view off by SetNormalView
// and leaves the object active, while showing also activates it in case it was hidden.
void showRaidMap(bool isShown) {
    const Ref<Object> page = Object::findEvenHidden("Layout/RaidAreaSelect");
    if (!page) return;
    if (isShown) page->setActive(true);
    page->call("SetNormalView", isShown);
}
}  // namespace

DeckView& RaidDeckEdit::view() const { return *mDeck; }
ZT_WinGuildRaidDeckSelect& RaidDeckEdit::window() const { return *get<ZT_WinGuildRaidDeckSelect>(); }

void RaidDeckEdit::start() {
    deckId = ZT_GameMaster::getInstance().LastSelectedRaidDeckId;
    mDeck = child("DeckContents")->get<ZT_RaidDeck>();
    mates = child("FriendList")->get<GuildMateList>();
    // Choosing another mate redraws the friend card at once, with no request to the server.
    mates->onChange = bind(this, &RaidDeckEdit::showFriend);
    mates->onSpecialMark = bind(this, [this](Object* mark) { SetSpecialAnimation(mark->get<ClipPlayer>()); });
    GetAssetBundle();
}

Routine RaidDeckEdit::GetAssetBundle() {
    const std::vector<Text> bundles{"questselect", "uiparts"};
    // The deck is requested only after both bundles have arrived, so nothing is built before its
    // pictures are there.
    co_await ZT_ApiAssetMng::arrival(this, bundles);
    setupDeck();
}

void RaidDeckEdit::setupDeck() {
    ZT_ApiMng::send(make<GetUserRaidDeckStatusAPI>(UserSelectRaidInfo::SelectFriendId, raidEventId,
                                                   bind(this, &RaidDeckEdit::_onGetRaidUserDeckStatusAPI)));
}

// Without a connection nothing is built or changed.
void RaidDeckEdit::_onGetRaidUserDeckStatusAPI(bool bConnect) {
    if (bConnect) Init();
}

void RaidDeckEdit::Init() {
    ZT_GameMaster::getInstance().RaidTargetMode = TargetMode = FriendMode::RaidSelect;
    CardScreens::setCaptions(&object(), {{"DeckTitle", "QuestSelectDeckTitle"}, {"FriendTitle", "QuestSelectFriendTitle"}});
    CardScreens::setText(&object(), "RaidName", NextBossName);
    // Must come before InitDeckLoad(), which clears isReload: loadFriendData() still needs it to
    // know whether to open the dialog.
    loadFriendData();
    InitDeckLoad();
}

void RaidDeckEdit::InitDeckLoad() {
    settingObjects();
    // Has to follow settingObjects(), which ends by turning this button on.
    mDeck->TurnOffChangeMainDeckButton();
    showFriend();
    // Reads and clears the flag in one step. A first load stops here, since ShowDeckDialog() opens
    // the window; after a change, the map, filter and footer come back and the window slides in
    // again.
    if (!std::exchange(isReload, false)) return;
    SetEndTap();
    SetWindowActive(true);
}

// A short tap opens the list for the whole deck, a long tap the card's detail; the other taps go
// to the base's onCardTap().
void RaidDeckEdit::settingObjects() {
    isBackButton = false;
    OnCardShortTapEvent = OnNonCardShortTapEvent = bind(this, [this](const Ref<Object>& go) { OnMultiSelectButtonClick(go); });
    OnCardLongTapEvent = bind(this, [this](const Ref<Object>& go) { _onLongTap(go); });
    OnCardTapEvent = OnCardMultiTapEvent = bind(this, [this](const Ref<Object>& go) { onCardTap(go); });
    mDeck->Init(ZT_GameMaster::getInstance().LastSelectedRaidDeckId);
    mDeck->TurnOnChangeMainDeckButton();
}

// --- guild mates ---

const ListOf<L_FRIEND>& RaidDeckEdit::listGuildFriend() const { return mates->listFriend; }

void RaidDeckEdit::loadFriendData() {
    mates->loadFriendData(deckId);
    if (!isReload) ShowDeckDialog();
}

// The exchange stores the new deck and returns the old one. If deck 1 is listed and deck 2 is
// shown, it gives 1, so the mates of deck 2 are loaded; a second call gives 2 and stops. Before
// start() has found the list, deckId is left alone.
void RaidDeckEdit::resetFriendData() {
    const int shown = ZT_GameMaster::getInstance().LastSelectedRaidDeckId;
    if (!mates || std::exchange(deckId, shown) == shown) return;
    mates->loadFriendData(deckId);
    showFriend();
}

void RaidDeckEdit::onSelectButtonClick(const Ref<Object>& row) { mates->onSelectButtonClick(row); }

// Shows the mate from the shared choice, not from the list, so one chosen earlier appears too. The
// totals are reloaded after the card is set.
void RaidDeckEdit::showFriend() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    mDeck->SetFriendCard(UserSelectRaidInfo::SelectFriendCardData, master.nUserDeckStatusFriendSpecialCard == 1, false);
    mDeck->ReloadDeckTotalParameter();
    ResetSpecialAnimation();
}

// The list is scrolled to its top first, and the window opens only at the end of the frame.
Routine RaidDeckEdit::ShowDeckDialog() {
    mates->child("ScrollView/Content")->setAnchoredPosition(vec2(0));
    co_await endOfFrame();
    window().OpenWindow();
}

// --- the card list ---

void RaidDeckEdit::SetWindowActive(bool isActive) {
    if (isActive) window().OpenWindow();  // a card's detail may have hidden it meanwhile
    CardScreens::slide(object(), isActive);
}

// Clears filter, map and footer out of the card list's way. SetEndTap() is its counterpart; each
// path that calls this must reach that in the end, or the screen stays bare.
void RaidDeckEdit::makeRoom() {
    window().SetFilter(false);
    showRaidMap(false);
    CardScreens::enableFooter(false);
}

void RaidDeckEdit::SetEndTap() {
    isBackButton = false;
    showRaidMap(true);
    window().SetFilter(true);
    CardScreens::enableFooter();
}

void RaidDeckEdit::rememberDeck(int id) { ZT_GameMaster::getInstance().LastSelectedRaidDeckId = id; }

// Ignored until the window is ready, and during a reload, when the decks shown may be about to be
// replaced.
void RaidDeckEdit::OnMultiSelectButtonClick(Object*) {
    if (!window().isReady() || isReload) return;
    CardScreens::playClick();
    makeRoom();
    // Covers all slots of the shown deck, from its first card id on.
    ZT_CardList& list = openListForSlots(mDeck->DeckCardIdStartNum, mDeck->DeckCardMaxCount, CardListType::RaidEditDeckMulti);
    list.eSceneId = ZT_CardList::E_CARD_SCENE::RAID_EDIT;
    list.ListType = "RaidEditDeckMulti";
    list.IsShowSelectedDeckMark = list.IsShowSelectedRaidDeckMark = true;
    list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = list.IsShowUsedRaidDeckMark = false;
    showCardListScene();
}

void RaidDeckEdit::_onShortTap(Object* go) {
    if (!window().isReady() || isReload) return;
    CardScreens::playClick();
    makeRoom();
    // Raids have no main deck. The one that was last filled as a whole keeps its leader, and so does the first.
    const int lastFilled = mainDeckId;
    ZT_CardList& list = openListForSlot(go, CardListType::RaidEditDeck);
    // Put back right after the list is opened, before anything reads it.
    mainDeckId = lastFilled;
    // No removal when the slot has no card (-1), nor for the leader of the first deck: order 1 in
    // deck 1 hides the button, while order 2 in deck 1 or order 1 in deck 2 shows it.
    list.IsShowRemoveDeckButton = editDeckCardId != -1 && !(editDeckOrder == 1 && editDeckId == 1);
    list.IsShowUsedDeckMark = list.IsShowUsedPvPDeckMark = list.IsShowUsedRaidDeckMark = true;
    list.IsShowSelectedDeckMark = list.IsShowSelectedRaidDeckMark = true;
    showCardListScene();
}

// An empty slot has no detail to open, so it is left before the screen is cleared.
void RaidDeckEdit::_onLongTap(Object* go) {
    if (!window().isReady() || !go->get<CardSprite>()->CardData) return;
    makeRoom();
    openDetail(go, CardListType::RaidEditDeck);
}

// Both ids get the edited deck, so the list marks the same deck whichever it reads. Without an
// open list there is nothing to do.
void RaidDeckEdit::showCardListScene() {
    if (!mCardList) return;
    mCardList->SelectedDeckId = mCardList->SelectedRaidDeckId = editDeckId;
    mCardList->ActiveUserCard = GetUserCardList();
}

// --- changes ---

void RaidDeckEdit::sendSlot(Place before, Place after) {
    ZT_ApiMng::send(make<SetUserRaidDeckAPI>(before.deckId, before.order, before.cardId, after.deckId, after.order, after.cardId,
                                             bind(this, &RaidDeckEdit::_onSetUserRaidDeckAPI)));
}

void RaidDeckEdit::sendWholeDeck(const std::vector<int>& cardIds) {
    ZT_ApiMng::send(make<SetUserRaidDeckMultiAPI>(editDeckId, cardIds, bind(this, &RaidDeckEdit::_onSetUserRaidDeckMultiAPI)));
}

// The fresh tables are registered with the deck view first; reload() then fetches the status anew.
void RaidDeckEdit::_onSetUserRaidDeckAPI(bool bConnect) {
    if (!bConnect) return;
    mDeck->RegisterUserDeckList(gameData().listU_GuildRaidDeck);
    mDeck->RegisterUserDeckStatusList(gameData().listU_GuildRaidDeckStatus);
    reload();
}

void RaidDeckEdit::_onSetUserRaidDeckMultiAPI(bool bConnect) {
    if (!bConnect) return;
    // A refusal comes over a working connection and shows only in the status. After the notice the
    // reload still runs, so the window returns to the decks as the server has them.
    if (const int status = ZT_Config::getInstance().STATUS; status != SetDeckSuccessApiResponse)
        refuse(messageOfRefusal(status), "Win_Deck_Error");
    reload();
}

void RaidDeckEdit::reload() {
    window().OpenWindow();
    window().SetFilter(true);
    closeList();
    // Set before the request goes out, so that its answer finds it: loadFriendData() then skips
    // the dialog and InitDeckLoad() brings the window back.
    isReload = true;
    setupDeck();
}

// --- notices ---

void RaidDeckEdit::refuse(const Text& messageId, const Text& windowName) {
    showDeckSelectErrorDialog("", ZT_CommonText::Get(messageId), ZT_CommonText::Get("Close"), windowName);
}

// The button of the notice is answered by onWindowClick() below.
void RaidDeckEdit::showDeckSelectErrorDialog(const Text& titleText, const Text& message, const Text& yesButtonLabelText, const Text& error) {
    ZT_WinGuildRaidDeckSelect::SetFilterColor(true);
    openNotice(ZT_WindowMng::ADD, titleText, message, yesButtonLabelText, error, bind(this, &RaidDeckEdit::onWindowClick));
}

// The answer is left to RaidDeparture; if none is found, the click has no further effect.
void RaidDeckEdit::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    if (const Ref<RaidDeparture> road = RaidDeparture::find()) road->onWindowClick(go, eBtnType);
}

/// Any dialog above the card list brings the darkness back, and this window would keep it there: the list would take no touch again.
void RaidDeckEdit::update() {
    const bool isListOpen = mCardList && !mCardList->object().destroyed();  // one that has closed lasts to the end of the frame
    // Acts only while this window is the current one, so a dialog still open above the list keeps
    // its darkness.
    if (!isListOpen || ZT_WindowMng::getCurrentWindowId() != window().nEntryId) return;
    window().SetFilter(false);
    CardScreens::enableFooter(false);
}

// --- ways out ---

void RaidDeckEdit::PlayStartAnimation() {
    const Ref<RaidDeparture> road = RaidDeparture::find();
    if (!road || !window().isReady()) return;
    CardScreens::playClick();
    road->OnClickQuestStart(mDeck->SelectDeckId, mDeck->CheckExistDeckLeaderCard(mDeck->SelectDeckId));
}

void RaidDeckEdit::OnCancelButtonClick() {
    if (const Ref<Home> home = Object::findActive<Home>()) home->setEnableMenuBtn(true);
    CardScreens::enableFooter();
}

// Needs Home and a ready window, checked before anything is changed. The deck window is closed and
// the footer restored before the page changes.
void RaidDeckEdit::OnCostumeChangeButtonClick() {
    const Ref<Home> home = Object::findActive<Home>();
    if (!home || !window().isReady()) return;
    home->playSe_Button(true);
    ZT_WindowMng::closeWindow(0);
    ZT_WinGuildRaidDeckSelect::SetFilterColor(false);
    CardScreens::enableFooter();
    home->isPlayQuestBGM = true;
    home->changePage(Home::AVATAR_CHANGE);
}

// While isBackButton is set, further presses are ignored; settingObjects() and SetEndTap() clear
// it.
void RaidDeckEdit::OnBackButtonClick() {
    const Ref<Home> home = Object::findActive<Home>();
    if (!home || isBackButton) return;
    home->playSe_Button(true);
    home->changePage(Home::RAID_AREA_SELECT);
}
