/*
 * Takes a tapped quest through its window, the choice of supporter and deck, and the checks of the
 * departure to the board. Each step starts the next one, from OnClickStage by way of
 * OnClickQuestImage and PlayStartAnimation to moveToQuestScene, and the choice travels in
 * UserSelectQuestInfo, deckId and staminause. A step that is cancelled or refused ends in
 * giveControlBack, which lifts the flags that keep the page busy. The page can be left during a
 * wait, so isLeaving is asked again before something new is shown.
 */
#include <algorithm>

#include "avatar/model/ZT_Avatar.h"
#include "cards/decks/ZT_Deck.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "home/ZT_User_limits.h"
#include "net/ZT_ApiMng.h"
#include "quest/departure/QuestDeparture.h"
#include "quest/select/QuestDecks.h"
#include "quest/select/QuestStageSelect.h"
#include "quest/select/windows/SupporterList.h"
#include "quest/select/windows/ZT_WinQuestConfirm.h"
#include "quest/select/windows/ZT_WinQuestSelect.h"
#include "quest/stamina/StaminaRecovery.h"
#include "social/friends/FriendRequests.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_WindowMng.h"

namespace {
template <class Row>
Ref<Row> rowOfChosenBoard() {
    using namespace UserSelectQuestInfo;
    // One board is named by four numbers, the last being its sub id.
    return ZT_LocalData::loadFirst<Row>({{"AREA_ID", SelectAreaId}, {"STAGE_ID", SelectStageId}, {"QUEST_ID", SelectQuestId}, {"QUEST_SUB_ID", SelectQuestSubId}});
}

template <class Row>
ListOf<Row> rowsOfChosenQuest() {
    using namespace UserSelectQuestInfo;
    // Leaves out the sub id, so it finds the records of all boards of the quest, which its
    // progress is reckoned from.
    return *ZT_LocalData::loadOrEmpty<Row>({{"AREA_ID", SelectAreaId}, {"STAGE_ID", SelectStageId}, {"QUEST_ID", SelectQuestId}});
}

template <class Row>
Ref<Row> rowOfChosenEventQuest() {
    using namespace UserSelectQuestInfo;
    // For an event the chosen numbers move up by one column: the area's place holds the event, the
    // stage's place the quest, and the quest's place the sub id.
    return ZT_LocalData::loadFirst<Row>({{"EVENT_ID", SelectAreaId}, {"EVENT_QUEST_ID", SelectStageId}, {"EVENT_QUEST_SUB_ID", SelectQuestId}});
}

template <class Row>
Text nameOf(const Ref<Row>& quest) { return quest ? quest->NAME : Text(""); }

/// None without a row that tells of the quest.
template <class Detail>
Ref<ZT_WinQuestConfirm> openConfirm(const Ref<Detail>& detail, const ZT_WindowMng::Buttons& buttons) {
    using namespace ZT_WindowMng;
    if (!detail) return {};
    const char* name = detail->DENY_CONTINUE ? "Win_QuestConfirm" : "Win_QuestConfirmNoLimit";
    const Ref<Object> window = getWindow(addLoadPrefab(CHANGE, name, COMMON_PREFAB_PATH, {}, buttons));
    if (!window) return {};
    // Both templates get the same name, because onWindowClick recognises the quest's window by it.
    window->setName("Win_QuestConfirm");
    window->get<ZT_WinQuestConfirm>()->showDetail(*detail);
    return window->get<ZT_WinQuestConfirm>();
}

/// It is about the window that is being left; what is not shown yet would light places that are no longer there.
void endGuidance() {
    ZT_Navigation::releaseLoading();
    ZT_TipsMng::closeTips();
}

// Waits for every window to be gone, not just for the one that the caller has closed.
RoutineWait windowsGone() { return until([] { return !ZT_WindowMng::isDrawWindow(); }); }
}  // namespace

// --- a tap on a quest ---

void QuestStageSelect::OnClickStage() {
    if (!isFree()) return;
    CloseOpenQuestDialog();
    ZT_TipsMng::closeTips();
    // Must follow CloseOpenQuestDialog, which sets isTap to false when it removes a bubble.
    isTap = true;
    DoOnClickStage();
}

Routine QuestStageSelect::DoOnClickStage() {
    using namespace UserSelectQuestInfo;
    home().playSe_Button(true);
    if (!isEvent()) {
        // The extra stage has no window to open. Its own routine takes over here and gives the
        // page back by itself.
        if (SelectQuestId == StageLists::extraStage) co_return void(OnClickEXStage());
        // Asked for areas only, since `progress` is filled by createStageData and not by an
        // event's list.
        if (!progress.isOpen(SelectStageId, SelectQuestId)) co_return showLockedBubble();
        co_await SetAvatarPositionClick();
    }
    if (isLeaving()) co_return;
    showAvatar(false);
    // False means that there is no start detail or no window for the quest. The choice of
    // supporter and deck then opens directly, without a confirmation.
    if (!OpenQuestDialog()) co_await OnClickQuestImage();
    co_await until([] { return !ZT_TipsMng::isDraw(); });
    if (!isLeaving()) home().drawTutorialNavi("QuestDetail");
}

void QuestStageSelect::showLockedBubble() {
    const int nQuestId = UserSelectQuestInfo::SelectQuestId;
    // The bubble names the quest that comes before: a tap on locked quest 5 shows the label of row
    // 4. If either row is missing there is no bubble.
    const Ref<Object> row = stageRow(nQuestId), before = stageRow(nQuestId - 1);
    questOpenDialogObj = row && before ? instantiate("Graphics/Quest/Prefab/QuestOpenDialog", row) : nullptr;
    // The page stays busy for as long as the bubble is open, and is free again at once if none
    // could be made.
    isTap = bool(questOpenDialogObj);
    if (!isTap) return;
    CardScreens::setText(questOpenDialogObj, "Text", ZT_CommonText::Get("ConfirmQuestInfoDialog", before->child("AreaId")->get<Label>()->text()));
    questOpenDialogObj->get<Button>()->onClick.add(bind(this, &QuestStageSelect::CloseOpenQuestDialog));
    questOpenDialogObj->setPosition(vec3(0));
    if (questOpenDialogObj->worldPosition().x >= 0) return;  // its template lets it open to the left
    // For a row left of the middle, where x is below 0, anchor and pivot go to the bubble's left
    // edge, so that it opens to the right. Its size is handed back unchanged.
    constexpr vec2 left{0, 0.5f};
    questOpenDialogObj->setRect({.anchorMin = left, .anchorMax = left, .pivot = left, .sizeDelta = questOpenDialogObj->sizeDelta()});
}

void QuestStageSelect::CloseOpenQuestDialog() {
    // Without a bubble isTap must stay as it is, because it may belong to another tap or show.
    if (!questOpenDialogObj) return;
    std::exchange(questOpenDialogObj, {})->destroy();
    isTap = false;
}

// --- the quest's window ---

bool QuestStageSelect::OpenQuestDialog() {
    const ZT_WindowMng::OnButtonClick onClick = bind(this, &QuestStageSelect::onWindowClick);
    // Both buttons report to onWindowClick, which tells them apart by their type.
    const ZT_WindowMng::Buttons buttons{.right = onClick, .left = onClick};
    if (UserSelectQuestInfo::isEvent()) {
        const Ref<ZT_WinQuestConfirm> window = openConfirm(rowOfChosenEventQuest<L_EVENT_QUEST_START_DETAIL_DATE>(), buttons);
        const Ref<M_EVENT_QUEST> quest = rowOfChosenEventQuest<M_EVENT_QUEST>();
        const Ref<M_EVENT> event = ZT_LocalData::loadFirst<M_EVENT>({{"EVENT_ID", UserSelectQuestInfo::SelectAreaId}});
        if (!window) return false;
        staminause = quest ? quest->STM_USE : 0;
        // An event's quest has no limit by level, so the cost to pay and the usual cost are the
        // same.
        window->showStamina(staminause, staminause);
        if (event) window->showEventTitle(event->TITLE);
        return true;
    }
    const Ref<ZT_WinQuestConfirm> window = openConfirm(rowOfChosenBoard<L_QUEST_START_DETAIL_DATE>(), buttons);
    if (!window) return false;
    const Ref<M_QUEST> board = rowOfChosenBoard<M_QUEST>();
    const Ref<U_QUEST_DETAIL> done = rowOfChosenBoard<U_QUEST_DETAIL>();
    staminause = board ? board->STM_USE : 0;
    // The first number is what is paid now, the second the usual cost. A board of 8 is shown as 0
    // and 8 while isStmUse is false, and as 8 and 8 otherwise.
    window->showStamina(isStmUse ? staminause : 0, staminause);
    window->showProgress(StageLists::boardProgress(rowsOfChosenQuest<U_QUEST_DETAIL>(), rowsOfChosenQuest<M_QUEST>()));
    const Ref<L_STAGE_STATUS> status = progress.find(UserSelectQuestInfo::SelectStageId, UserSelectQuestInfo::SelectQuestId);
    // Notes are shown while the stage still has some to collect. A board without a detail record
    // of the player counts as 0 collected.
    if (status && status->GET_NOTE_TOTAL != status->NOTE_TOTAL) window->showNotes(done ? done->NOTE_COUNT : 0, board ? board->NOTE_APPEAR : 0);
    return true;
}

/// Whoever has opened a window waits for it to be gone, and then gives the page back.
void QuestStageSelect::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    ZT_WindowMng::closeWindow(0);
    if (!go) return onQuestConfirm(false);  // the title of the quest's window reports no object
    if (go->name() == "Win_QuestConfirm") onQuestConfirm(eBtnType == ZT_WindowMng::ONE);
}

void QuestStageSelect::onQuestConfirm(bool goesOn) {
    endGuidance();
    home().playSe_Button(goesOn);
    if (!goesOn) return void(giveControlBack());
    ZT_User::GetUserStamina() < staminause ? OpenStaminaLackWindow(true) : OnClickQuestImage();
}

// --- too little stamina ---

Routine QuestStageSelect::OpenStaminaLackWindow(bool isFriend) {
    showAvatar(false);
    // The quest's window has to be gone before the question opens its own.
    co_await windowsGone();
    // isFriend tells where the player was stopped: true before the choice of supporter and deck,
    // false at the departure itself. It selects the window as well as the step that follows the
    // recovery.
    const StaminaRecovery::Offer how{.sWindow = isFriend ? "Win_Stm_Lack_RecoveryFriend" : "Win_Stm_Lack_Recovery"};
    const StaminaRecovery::E_ANSWER answer = co_await StaminaRecovery::ask(*this, how);
    if (answer == StaminaRecovery::WANTED) co_return void(isFriend ? RecoveryUserStaminaAPIFriend() : RecoveryUserStaminaAPI());
    if (answer == StaminaRecovery::TO_SHOP) home().changePage(Home::NOZACOIN_SHOP);
    giveControlBack();
}

Routine QuestStageSelect::recoverStamina() {
    co_await StaminaRecovery::recover(*this);
    // The page has a header of its own beside that of home, and both show the stamina.
    home().UpdateUserStatus();
    UpdateUserStatus();
}

Routine QuestStageSelect::RecoveryUserStaminaAPI() {
    co_await recoverStamina();
    // Still true from the departure that was broken off. Without this PlayStartAnimation would
    // return at its first line.
    isQuestStart = false;
    PlayStartAnimation();
}

Routine QuestStageSelect::RecoveryUserStaminaAPIFriend() {
    co_await recoverStamina();
    OnClickQuestImage();
}

// --- supporter and deck ---

RoutineWait QuestStageSelect::viewSelectDeck() {
    using namespace UserSelectQuestInfo;
    // Stays set while supporter and deck are chosen; giveControlBack turns it back to List.
    ZT_GameMaster::getInstance().TargetMode = FriendMode::StageSelect;
    return ZT_ApiMng::answer<GetUserFriendQuestAPI>(this, SelectAreaId, SelectStageId, SelectQuestId, int(QuestType));
}

/// The window opens when all that it shows is there.
Routine QuestStageSelect::OnClickQuestImage() {
    showAvatar(false);
    enableFooter(false);
    co_await viewSelectDeck();
    // Each time the choice opens it begins with the main deck, whatever was chosen before. The
    // candidates in the next line are already looked up for this deck.
    deckId = ZT_GameMaster::getInstance().LastSelectedDeckId = ZT_User::Status()->MAIN_DECK_ID;
    SupporterList::keepChoice(SupporterList::candidates(deckId));
    co_await QuestDecks::setupDeck(this);
    // The quest's window may still be closing while the data is fetched, and the next one must not
    // open before it is gone.
    co_await windowsGone();
    enableFooter(true);
    if (!isLeaving()) drawQuesetSelect();
}

void QuestStageSelect::drawQuesetSelect() {
    using namespace ZT_WindowMng;
    // Turns a method of the page without parameters into a window's callback. The object and
    // button type are dropped, since each button has its own method here.
    const auto onButton = [this](auto act) { return bind(this, [this, act](const Ref<Object>&, E_BTN_TYPE) { (this->*act)(); }); };
    questDialogObj = getWindow(addLoadPrefab(CHANGE, CardScreens::questSelect, COMMON_PREFAB_PATH, {},
                                             {.right = onButton(&QuestStageSelect::PlayStartAnimation),
                                              .left = onButton(&QuestStageSelect::OnCancelButtonClick),
                                              .center = onButton(&QuestStageSelect::OnCostumeChangeButtonClick)}));
    if (!questDialogObj) return void(giveControlBack());
    CardScreens::setCaptions(questDialogObj, {{"DeckTitle", "QuestSelectDeckTitle"}, {"FriendTitle", "QuestSelectFriendTitle"}});
    CardScreens::setText(questDialogObj, "QuestName/Text",
                         UserSelectQuestInfo::isEvent() ? nameOf(rowOfChosenEventQuest<M_EVENT_QUEST>()) : nameOf(rowOfChosenBoard<M_QUEST>()));
    // Emptied before the new list is loaded, because the old marks belong to an earlier window.
    // The two callbacks are likewise set before loadFriendData, so that nothing reported during
    // loading is missed.
    SpecialAnimationList.clear();
    supporters = questDialogObj->child("FriendList")->get<SupporterList>();
    supporters->onChange = bind(this, &QuestStageSelect::onSupporterChange);
    supporters->onSpecialMark = bind(this, &QuestStageSelect::SetSpecialAnimation);
    supporters->loadFriendData(deckId);
    deck = questDialogObj->child("DeckContents")->get<ZT_Deck>();
    QuestDecks::InitDeckLoad(*deck);
    // Comes after both the supporters and the deck are set up, so the marks of both start
    // together.
    ResetSpecialAnimation();
    home().drawTutorialNavi("FriendSelect");
}

void QuestStageSelect::onSupporterChange() {
    QuestDecks::showSupporter(*deck);
    ResetSpecialAnimation();
}

void QuestStageSelect::resetFriendData() {
    if (!supporters || !deck || std::exchange(deckId, deck->SelectDeckId) == deckId || !UserSelectQuestInfo::isEvent()) return;
    supporters->loadFriendData(deckId);
    QuestDecks::showSupporter(*deck);
}

void QuestStageSelect::SetSpecialAnimation(Object* mark) { SpecialAnimationList.add(mark->get<ClipPlayer>()); }

void QuestStageSelect::ResetSpecialAnimation() { SpecialAnimationList.restart(); }

void QuestStageSelect::OnCancelButtonClick() {
    // Tips and guidance point at places in this window, so they end before it closes.
    endGuidance();
    questDialogObj->get<ZT_WinQuestSelect>()->CloseDialog();
    giveControlBack();
}

void QuestStageSelect::OnCostumeChangeButtonClick() {
    home().playSe_Button(true);
    ZT_WindowMng::closeWindow(0);
    home().isPlayQuestBGM = true;
    home().changePage(Home::AVATAR_CHANGE);
}

// --- the departure ---

Routine QuestStageSelect::PlayStartAnimation() {
    // A second tap on the start button ends here. giveControlBack and RecoveryUserStaminaAPI reset
    // the flag.
    if (std::exchange(isQuestStart, true)) co_return;
    home().playSe_Button(true);
    ePhase = WAIT;
    // Read before the window is closed, because the deck view is a part of it. When the departure
    // is repeated after a recovery and the view is gone, deckId keeps the earlier choice.
    if (deck) deckId = ZT_GameMaster::getInstance().LastSelectedDeckId = deck->SelectDeckId;
    ZT_WindowMng::closeWindow(0);
    endGuidance();
    enableFooter(false);
    // Without a character there is nothing to wait for, and the departure goes on as soon as the
    // windows are gone.
    if (userAvatar) {
        showAvatar(true);
        userAvatar->playAnim(ZT_Avatar::QUEST_START);
        ZT_Sound::loadPlayCharaSE("vo_departure");
        co_await seconds(1.5f);
    }
    co_await windowsGone();
    OnClickQuestStart();
}

Routine QuestStageSelect::OnClickQuestStart() {
    road->chooseSelected(deckId);
    // Cleared so that prepareQuest can't read the reason of an earlier attempt.
    road->sRefusal = {};
    // The limit is checked only once the deck has passed, so at most one of the two can stop an
    // attempt.
    if (!road->checkDeck() || !ZT_User::CheckLimitOver()) co_return void(giveControlBack());

    const QuestDeparture::E_MATCH match = co_await road->checkCharacter();
    if (match == QuestDeparture::CHANGE_CHARACTER) home().changePage(Home::AVATAR_CHARACTER_CHANGE);
    // CHANGE_CHARACTER also passes through here after the page change. giveControlBack then stops
    // at isLeaving and doesn't bring the character back.
    if (match != QuestDeparture::GO_ON) co_return void(giveControlBack());
    prepareQuest();
}

Routine QuestStageSelect::prepareQuest() {
    road->rememberChoice();
    const QuestDeparture::E_OUTCOME outcome = co_await road->prepare();
    if (outcome == QuestDeparture::REFUSED) {
        // Awaited, unlike elsewhere, so that the windows are closed before the page changes to the
        // map.
        co_await giveControlBack();
        if (road->sRefusal == QuestDeparture::extraEventEnded) home().changePage(Home::QUEST_AREA_SELECT);
    } else if (outcome == QuestDeparture::NO_STAMINA) {
        // False, because supporter and deck are already chosen: after a recovery the departure is
        // repeated from PlayStartAnimation.
        OpenStaminaLackWindow(false);
    } else {
        road->rememberPlace();
        co_await road->startApi();
        moveToQuestScene();
    }
}

Routine QuestStageSelect::moveToQuestScene() { return road->leave(home(), UserSelectQuestInfo::isEvent()); }

/// When the open windows have closed, by a button or the back key, unless they have led elsewhere.
Routine QuestStageSelect::giveControlBack() {
    isQuestStart = false;
    // Undoes the WAIT of PlayStartAnimation and leaves any other phase alone.
    if (ePhase == WAIT) ePhase = DRAW;
    enableFooter(true);
    // The character is hidden for as long as a window is open.
    if (ZT_WindowMng::isDrawWindow()) showAvatar(false);
    co_await windowsGone();
    // When the page is being left, isTap is not reset here and the character is not shown again.
    if (isLeaving()) co_return;
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
    isTap = false;
    // Has to follow the reset of isTap, since SetAvatarActive shows her only on a page that isn't
    // busy.
    SetAvatarActive();
}
