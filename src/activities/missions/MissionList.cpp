/*
 * Runs the mission page: it asks for events' banners or for missions, shows the reply, collects
 * rewards and follows a mission to where it leads. Tab, log state, kind of list and banner id are
 * shared through ZT_GameMaster, and InitializeScene reads the first three back, so a handler
 * writes them there before it calls reopen or ListReload. A reply is shown by a routine kept in
 * listBuild. Two flags hold back presses meanwhile: isSwitching for the change to or from the log,
 * isReceiveWait for a reward or clear request.
 */
#include "activities/missions/MissionList.h"

#include "activities/EventBanner.h"
#include "activities/missions/MissionRequests.h"
#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "engine/app/Device.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(MissionList)

namespace {
ZT_GameMaster& missionBoard() { return ZT_GameMaster::getInstance(); }
}  // namespace

// --- tabs and lists ----------------------------------------------------------------------------------------------------------

void MissionList::onPageStart() {
    // A setting that is no number leaves the member's own default in force.
    displayLogListMax = readInt(ZT_CommonSetting::Get("MISSION_LOG_LIST_MAX")).value_or(displayLogListMax);
    CardScreens::setCaptions(&object(), {{"Batch/MissionBatchButton/Text", "Mission_BatchReceive_ButtonText"}});
    pageInfoAreaObj = child("MissionListPageInfo");
    InitObject();
    connect(loadBundles({MaterialAssetPath, EventPointAssetPath, EventBanner::BannerAssetPath}));
}

void MissionList::InitializeScene() {
    const ZT_GameMaster& master = missionBoard();
    nMissionEventType = master.eMissionEventType;
    nMissionDisplayStatusCode = master.eMissionDisplayStatusCode;
    // Banners exist on the event tab outside the log and nowhere else. A Banner left over in
    // ZT_GameMaster is therefore turned into Item on the other tabs, and callers may pass it
    // without looking at the tab.
    nMissionListType = nMissionEventType != MissionEventType::Event || isLog() ? MissionListType::Item : master.eMissionListType;
    // Starts without the batch button; whether it is due is known when the missions have arrived.
    changeRayout(false);
    changeTab();
    ListInitialize();
}

void MissionList::ListInitialize() {
    setListInfoButtonLabel(nMissionDisplayStatusCode);
    showMissionListScene();
}

void MissionList::ListReload() {
    // InitializeScene overwrites both members from ZT_GameMaster, so without these two lines the
    // new choice would be lost.
    missionBoard().eMissionEventType = nMissionEventType;
    missionBoard().eMissionDisplayStatusCode = nMissionDisplayStatusCode;
    InitializeScene();
}

void MissionList::showMissionListScene() {
    const int tab = int(nMissionEventType);
    // Ends a build that is still waiting, which would otherwise show its list over the one now
    // asked for.
    listBuild.stop();
    if (nMissionListType == MissionListType::Banner) {
        InitBanner();
        askList<GetMissionEventGroupListAPI>(bind(this, &MissionList::_onGetMissionEventGroupListAPI), tab);
    } else {
        InitObject();
        askList<GetMissionListAPI>(bind(this, &MissionList::_onGetMissionListAPI), tab, missionBoard().nMissionBannerId);
    }
}

void MissionList::loadTemplate(const char* path, Loaded& place) {
    // `place` is caught by reference and filled later, so it must be a member of this page and not
    // a local variable. A template that is already there is not loaded again.
    if (!place) Resources::loadLater<Template>(path, bind(this, [&place](Ref<Template> loaded) { place = loaded; }));
}

RoutineWait MissionList::InitView() {
    pageInfoAreaObj->setActive(false);
    return InitloadSprite();
}

RoutineWait MissionList::InitBannerView() {
    pageInfoAreaObj->setActive(false);
    // The reply can arrive before the banner's template has loaded, and the rows cannot be made
    // without it.
    return until([this] { return bannerBaseObj.has_value(); });
}

void MissionList::setListInfoButtonLabel(MissionDisplayStatusCode status) {
    CardScreens::setText(&object(), "NavigationBar/OptionButton/Text", status == MissionDisplayStatusCode::Log ? "一覧" : "履歴");
}

// True on the level below the banners, where one event's missions are shown and going back leads
// to the banners.
bool MissionList::showsGroup() const {
    return nMissionEventType == MissionEventType::Event && !isLog() && nMissionListType == MissionListType::Item;
}

void MissionList::changeTab() {
    showTab(nMissionEventType == MissionEventType::Daily ? "daily" : nMissionEventType == MissionEventType::Event ? "event" : "normal");
    child("TabContainer/Tab/event_on")->get<Button>()->setInteractable(showsGroup());  // back to the banners
}

/// These are the places on the usual screen. A higher one makes the list longer.
void MissionList::changeRayout(bool hasBatchButton) {
    const Ref<Object> list = child("ScrollView");
    const vec3 place(-5, hasBatchButton ? -32 : 3, 0);
    child("Batch/MissionBatchButton")->setActive(hasBatchButton);
    // Gives -429 with the button and -356 without it, so the button costs the list 73 units of
    // height.
    list->setSizeDelta({0, (hasBatchButton ? 707 : 780) - 1136});
    list->setAnchoredPosition(place);
    list->get<ZT_DrawStyle>()->setBasePos(place);  // it may still be coming in
    rows().padding = hasBatchButton ? 0 : 14;
}

void MissionList::_onGetMissionListAPI(bool success) {
    if (success) listBuild = showStoredMissions();
    else isSwitching = false;
}

/// Storing a long list has taken much of this frame.
Routine MissionList::showStoredMissions() {
    co_await nextFrame();
    co_await InitView();
    isSwitching = false;
    // The log has nothing to collect, and the button also needs the batch function enabled and at
    // least one reward waiting.
    changeRayout(!isLog() && ReceiveMissionRewardAPI::isBatchEnabled() && missionBoard().nMissionBatchReceiveCount > 0);
    showMissionList();
}

void MissionList::_onGetMissionEventGroupListAPI(bool success) {
    if (success) listBuild = showStoredGroups();
    else isSwitching = false;
}

Routine MissionList::showStoredGroups() {
    co_await InitBannerView();
    isSwitching = false;
    showMissionEventGroupList();
}

void MissionList::reloadScene() {
    // Does nothing once the page is no longer open, as when an answer comes late.
    if (isOpen()) ListReload();
}

void MissionList::reopen(MissionListType eListType) {
    missionBoard().eMissionEventType = nMissionEventType;
    missionBoard().eMissionListType = nMissionListType = eListType;
    // Unlike ListReload this goes through a change of page, so what the page has to remember must
    // be in ZT_GameMaster by now.
    home().changePage(Home::MISSION_LIST);
}

void MissionList::OnOptionButtonClick(int nNextMissionEventType) {
    if (!isOpen()) return;
    ZT_Sound::playClick();
    // A number outside the tabs keeps the current one. The upper bound rests on Daily being the
    // last value of the type.
    if (nNextMissionEventType >= 0 && nNextMissionEventType <= int(MissionEventType::Daily))
        nMissionEventType = MissionEventType(nNextMissionEventType);
    reopen(MissionListType::Banner);
}

void MissionList::changeListType() {
    if (!isOpen()) return;
    // Stops OnBackButtonClick from turning this step into a change to MY_PAGE.
    isBannerButton = true;
    // Goes up from an event's missions to the banners, or down from the banners to the missions.
    reopen(showsGroup() ? MissionListType::Banner : MissionListType::Item);
}

void MissionList::OnSwitchButtonClick() {
    // Tests and sets the flag in one go, so a second press before the reply is dropped. isOpen
    // comes first, so a press on a closed page does not set it.
    if (!isOpen() || std::exchange(isSwitching, true)) return;
    ZT_Sound::playClick();
    ZT_GameMaster& master = missionBoard();
    // The event is forgotten on the way into the log and out of it. On the event tab, leaving the
    // log thus ends at the banners and not at the missions last looked at.
    master.nMissionBannerId = 0;
    master.eMissionListType = MissionListType::Banner;
    nMissionDisplayStatusCode = isLog() ? MissionDisplayStatusCode::Normal : MissionDisplayStatusCode::Log;
    ListReload();
}

/// It overrules a change of tab that is under way, but not the step between banners and missions.
void MissionList::OnBackButtonClick() {
    if (isBannerButton || home().getNextPage() == Home::MY_PAGE) return;
    // Inside an event, back means one level up and not out of the page.
    if (showsGroup()) return changeListType();
    ZT_Sound::playClick();
    missionBoard().nMissionBannerId = 0;
    home().changePage(Home::MY_PAGE);
}

// --- rewards -----------------------------------------------------------------------------------------------------------------

void MissionList::receive(int missionId, bool isBatch) {
    if (!isOpen() || isReceiveWait) return;
    ZT_Sound::playClick();
    ZT_GameMaster& master = missionBoard();
    // Clears what the last reply left, since _onReceiveMissionRewardAPI reads these same fields
    // and could take old results for new ones.
    master.bMissionRewardIsSuccess = false;
    master.bMissionRewardIsBatch = isBatch;
    master.nMissionRewardStatus = master.nMissionRewardMissionId = 0;
    master.listMissionRewardMissionId.clear();
    isReceiveWait = ZT_ApiMng::send(make<ReceiveMissionRewardAPI>(missionId, isBatch, bind(this, &MissionList::_onReceiveMissionRewardAPI)));
}

bool MissionList::wasBatch() const { return ReceiveMissionRewardAPI::isBatchEnabled() && missionBoard().bMissionRewardIsBatch; }

void MissionList::_onReceiveMissionRewardAPI(bool success) {
    if (!success) return;
    isReceiveWait = false;
    const ZT_GameMaster& master = missionBoard();
    receiveRewardStatus = master.nMissionRewardStatus;
    const bool isWhole = master.bMissionRewardIsSuccess && receiveRewardStatus == AllReceived;
    // Books the reward locally before the page is tested for leaving, because the player's data
    // must be right on the next page too. A batch that ended in Error is booked as well, for the
    // ids in its list. A single reward for mission 7 is passed as a list holding just 7.
    if (isWhole || (wasBatch() && receiveRewardStatus == Error))
        ReceiveLocalMissionReward(gameData().cU_Status,
                                  wasBatch() ? master.listMissionRewardMissionId : std::vector{master.nMissionRewardMissionId});
    if (isWhole) home().UpdateUserStatus();
    if (isLeaving()) return;  // nobody would be there to close the dialog
    master.bMissionRewardIsSuccess ? showCompleteReceiveDialogAction() : showNotReceiveDialogAction();
}

// --- where a mission leads ---------------------------------------------------------------------------------------------------

void MissionList::OnClickTryButton(int missionId) {
    using namespace ZT_WindowMng;
    if (!isOpen()) return;
    ZT_Sound::playClick();
    const Ref<L_MISSION> mission = ZT_LocalData::loadFirst<L_MISSION>({{"MISSION_ID", missionId}});
    if (!mission) return;
    // onWindowClick learns only the window and the button, so the mission is kept here for it.
    missionBoard().cDetailMission = mission;
    // A mission that leads nowhere gets a plain notice with its description instead of the dialog
    // with two buttons.
    if (mission->TRY_MOVE_TYPE == int(MissionTryMoveType::None))
        return showNotice("Win_Try", mission->MISSION_TITLE, mission->MISSION_DESCRIPTION);
    const OnButtonClick onClick = bind(this, &MissionList::onWindowClick);
    addCommonPrefab(CHANGE, "Win_Try_Two",
                    {{KEY_TITLE, mission->MISSION_TITLE}, {KEY_MESSAGE, mission->MISSION_DESCRIPTION},
                     {KEY_L_BTN, ZT_CommonText::Get("OK")}, {KEY_R_BTN, mission->TRY_LABEL}},
                    TWO, {.right = onClick, .left = onClick, .close = onClick});
}

// Takes the mission by its own reference, which keeps it alive over the wait below.
Routine MissionList::follow(Ref<L_MISSION> mission) {
    using enum TryLink::Kind;
    const auto kind = TryLink::Kind(mission->TRY_MOVE_TYPE);
    const Text value = mission->TRY_MOVE_VALUE;
    if (kind == Browser) Device::browser->open(getMissionTryUrl(*mission));
    // These two kinds are cleared at the server first; their address is opened by
    // _onClearMissionAPI once that has worked.
    if (kind == BrowserClear || kind == WebViewClear) ClearMissionApi(mission->MISSION_ID, mission->MISSION_TYPE_ID);
    if (kind == AppScene) TryLink::openScreen(home(), value);
    if (kind == EventQuest) TryLink::openQuests(home(), true);
    if (kind == FanGroup) Device::fanGroup->open();
    if (kind != WebView && kind != InAppBrowser && kind != InAppBrowserWithParam) co_return;
    // The dialog that started this is still closing, and the web view waits until no window is
    // drawn. The other kinds have been dealt with above and do not wait.
    co_await until([] { return !ZT_WindowMng::isDrawWindow(); });
    TryLink::openWebView(kind == InAppBrowserWithParam ? getMissionTryUrl(*mission) : TryLink::joined(value));
}

void MissionList::ClearMissionApi(int missionId, int missionType) {
    // Shares its flag with receive, so clearing a mission and collecting a reward do not overlap.
    if (isReceiveWait) return;
    isReceiveWait = ZT_ApiMng::send(make<ClearMissionAPI>(missionId, missionType, bind(this, &MissionList::_onClearMissionAPI)));
}

void MissionList::ClearMission() { ClearMissionApi(missionBoard().MissionId, missionBoard().MissionTypeId); }

void MissionList::_onClearMissionAPI(bool success) {
    using enum TryLink::Kind;
    if (!success) return;
    isReceiveWait = false;
    // The request can succeed without the mission being cleared; the player is then told, unless
    // the page is already being left.
    if (missionBoard().nMissionMissionIsClear != 1) return isLeaving() ? void() : showErrorClearDialogAction();
    ClearLocalMissionReward(missionBoard().nMissionMissionId);
    const Ref<L_MISSION> mission = ZT_LocalData::loadFirst<L_MISSION>({{"MISSION_ID", missionBoard().nMissionMissionId}});
    // The second half of what follow began: the browser opens now that the mission counts as
    // cleared.
    if (mission && (mission->TRY_MOVE_TYPE == int(BrowserClear) || mission->TRY_MOVE_TYPE == int(WebViewClear)))
        Device::browser->open(getMissionTryUrl(*mission));
    reloadScene();
}

// --- dialogs -----------------------------------------------------------------------------------------------------------------

/// The back key would close it without a word to the page, whose list is then out of date: hence `mustBeAnswered`.
void MissionList::showNotice(const Text& sName, const Text& title, const Text& message, bool mustBeAnswered) {
    ZT_WindowMng::tell(sName, title, message, bind(this, &MissionList::onWindowClick), "OK", !mustBeAnswered);
}

void MissionList::showCompleteReceiveDialogAction() {
    using ZT_CommonText::Get;
    showNotice("Win_Receive", Get("Mission_ReceivePresent_CompleteTitle"), Get("Mission_ReceivePresent_Complete"), true);
}

void MissionList::showNotReceiveDialogAction() {
    // Being late goes before the batch message: a batch that ends in TimeOver shows the text about
    // time, and one that ends in Error shows Mission_BatchReceive_Fail.
    const bool isLate = receiveRewardStatus == TimeOver || receiveRewardStatus == DailyTimeOver;
    const char* message = isLate                                       ? "Mission_ReceivePresent_TimeOver"
                          : wasBatch() && receiveRewardStatus == Error ? "Mission_BatchReceive_Fail"
                                                                       : "Mission_Receive_Fail";
    showNotice("Win_NotReceive", ZT_CommonText::Get("Mission_ReceivePresent_ErrorTitle"), ZT_CommonText::Get(message), true);
}

void MissionList::showErrorClearDialogAction() { showNotice("Win_Try", "", ZT_CommonText::Get("Mission_Clear_Fail")); }
void MissionList::showNoMissionDialogAction() { showNotice("Win_Try", "", ZT_CommonText::Get("Message_Mission_Nothing")); }

void MissionList::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType) {
    const Text name = goWindow ? goWindow->name() : Text();
    // The button matters in Win_Try_Two alone. In the other windows a press merely confirms, so it
    // gets the confirming sound whichever button it was.
    const bool asks = name == "Win_Try_Two", isWanted = eType == ZT_WindowMng::ONE;
    ZT_Sound::playClick(isWanted || !asks);
    // Comes before follow, which for web views waits until no window is drawn.
    ZT_WindowMng::closeWindow(0);
    if (asks && isWanted) follow(missionBoard().cDetailMission);
    // After an attempt to collect, the rows no longer match what is stored, so the list is asked
    // for again. A Win_Try notice changes nothing and needs no reload.
    if (name == "Win_Receive" || name == "Win_NotReceive") reloadScene();
}
