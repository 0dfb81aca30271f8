#pragma once
#include "core/Enumerations.h"
#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/base/DateTime.h"
#include "home/ListPage.h"
#include "home/TryLink.h"

struct U_STATUS;

/// The page of missions: daily, normal and event ones, open or received. Another tab or group is another page object, which learns
/// from the blackboard what to show.
class MissionList : public ListPage {
    COMPONENT(MissionList)
public:
    using MissionEventType = ZT_Def::MissionEventType;
    using MissionDisplayStatusCode = ZT_Def::MissionDisplayStatusCode;
    using MissionListType = ZT_Def::MissionListType;
    using MissionTryMoveType = TryLink::Kind;
    enum MissionState { NotReceived, Received, SystemStash };
    enum class MissionType { LoginTotal = 1, WriteReview };
    enum class PlatFormType { iOS = 1, Android };
    enum ReceiveRewardStatusCode { AllReceived = 0, Error = 1, TimeOver = 10, DailyTimeOver = 20 };
    static constexpr int nScoreOverMissionType = 101052, nScoreLessMissionType = 101053;  // their progress is a score
    static constexpr char MaterialAssetPath[] = "material", EventPointAssetPath[] = "eventpoint";

    void onPageStart() override;
    void onPageIn() override { InitializeScene(); }
    void InitializeScene();
    void FinalizeScene() {}

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnOptionButtonClick(int nNextMissionEventType);  // a tab
    OPERATION(OnOptionButtonClick);
    void OnSwitchButtonClick();  // between open missions and the history
    OPERATION(OnSwitchButtonClick);
    void changeListType();  // between the banners and one group's missions

    void OnClickReceiveButton(int missionId) { receive(missionId, false); }
    void OnClickBatchReceiveButton() { receive(0, true); }
    OPERATION(OnClickBatchReceiveButton);
    void OnClickTryButton(int missionId);
    OPERATION(OnClickTryButton);
    void ClearMissionApi(int missionId, int missionType);
    void ClearMission();  // the blackboard's
    void reloadScene();

    void showCompleteReceiveDialogAction();
    void showNotReceiveDialogAction();
    void showErrorClearDialogAction();
    void showNoMissionDialogAction();
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);

    // --- the list ---
    void ListInitialize();
    void ListReload();            // with the page's own tab and status
    void showMissionListScene();  // asks the server for it
    /// The template of a row, or of a banner, is loaded while the server is asked: its pictures would take most of the list's frame.
    void InitObject() { loadTemplate(rowPath, receiveItemBaseObj); }
    void InitBanner() { loadTemplate(bannerPath, bannerBaseObj); }
    /// Both hide the page's note, and wait until the template is there.
    RoutineWait InitView();
    RoutineWait InitBannerView();
    RoutineWait InitloadSprite() { return until([this] { return receiveItemBaseObj.has_value(); }); }  // a row's pictures come with it
    void _onGetMissionListAPI(bool success);
    void showMissionList();  // out of the stored tables
    void showMissionEventGroupList();
    void createMissionObjectList(const Ref<ListOf<L_MISSION>>& missions, const Ref<ListOf<L_REWARD>>& rewards);
    void createMissionBannerList(const Ref<ListOf<L_MISSION_EVENT_GROUP>>& groups);
    void InitNothingMessageObj(Object* message) const;
    void setListInfoButtonLabel(MissionDisplayStatusCode status);  // it offers the other one
    void setBannerScrollValue();                                   // to the blackboard's place for the tab
    Routine WaitResetPosition();                                   // until the list has been laid out
    void InitReceiveItemObject(Object& row, const L_MISSION& mission, const Ref<L_REWARD>& reward);
    /// The time that is left, in its largest unit.
    static Text CalDate(const Text& deadline);
    /// Daily missions change at four in the morning.
    static Text dailyDeadline(const Text& nowDate);

    // --- the stored missions ---
    static void SetLocalMission(const Ref<ListOf<L_MISSION>>& missions);
    static void SetLocalMissionReward(const Ref<ListOf<L_REWARD>>& rewards);
    static void ReceiveLocalMissionReward(const Ref<U_STATUS>& status, std::span<const int> missionIds);
    static void ClearLocalMissionReward(int missionId);
    static Ref<ListOf<L_MISSION>> GetLocalMissionList(const ZT_LocalData::Conditions& conditions);
    static Ref<ListOf<L_REWARD>> GetLocalMissionRewardList();
    static Ref<ListOf<L_MISSION>> sortLocalMissionList(Ref<ListOf<L_MISSION>> missions, MissionDisplayStatusCode status);
    static DateTime getDateTimeObj(const Text& date);  // now, for what is no date
    static Ref<L_REWARD> GetRewardInfo(int rewardId, const Ref<ListOf<L_REWARD>>& rewards);
    static Text getMissionTryUrl(const L_MISSION& mission);

private:
    static constexpr char rowPath[] = "Graphics/Home/Prefab/MissionNode", bannerPath[] = "Graphics/Home/Prefab/MissionBannerNode";
    using Loaded = std::optional<Ref<Template>>;

    bool isLog() const { return nMissionDisplayStatusCode == MissionDisplayStatusCode::Log; }
    bool showsGroup() const;  // the open missions of one event
    void changeTab();
    void reopen(MissionListType eListType);
    void changeRayout(bool hasBatchButton);
    void showNothingMessage();
    void loadTemplate(const char* path, Loaded& place);
    Routine showStoredMissions();
    Routine showStoredGroups();
    void _onGetMissionEventGroupListAPI(bool success);

    void receive(int missionId, bool isBatch);
    bool wasBatch() const;
    void _onReceiveMissionRewardAPI(bool success);
    void _onClearMissionAPI(bool success);
    Routine follow(Ref<L_MISSION> mission);
    void showNotice(const Text& sName, const Text& title, const Text& message, bool mustBeAnswered = false);

    MissionEventType nMissionEventType = MissionEventType::Daily;
    MissionDisplayStatusCode nMissionDisplayStatusCode = MissionDisplayStatusCode::Normal;
    MissionListType nMissionListType = MissionListType::Banner;
    Loaded receiveItemBaseObj, bannerBaseObj;
    Ref<Object> pageInfoAreaObj;
    Routine listBuild;
    int displayLogListMax = 20;
    bool isSwitching = false;     // until the other list has come
    bool isBannerButton = false;  // it is leaving for a group's missions, or for the banners
    bool isReceiveWait = false;   // a receipt or a report is under way
    int receiveRewardStatus = Error;
};
