/*
 * Declares one page that is either the islands or the events, with its code spread over several
 * sources that share the members below. The public part is what the page's frame, its buttons and
 * other code call; the private part splits into steps common to both views, the map, the events
 * and the births. The flags at the end tie the routines together: they wait over many frames, and
 * the page may be closed meanwhile.
 */
#pragma once
#include "data/records/Quests.h"
#include "home/PageBase.h"
#include "quest/AreaInfo.h"
#include "quest/map/AreaRules.h"
#include "ui/windows/ZT_WindowMng.h"

class ZT_CameraHandler;

/// The first page on the way to a quest. By `UserSelectQuestInfo::QuestType` it is the map of the islands or the list of events; its
/// button opens it anew as the other.
class QuestAreaSelect : public PageBase {
    COMPONENT(QuestAreaSelect)
public:
    // Reasons for _createErrorDialog, which writes them to the log and does not act on them.
    enum E_QUEST_AREA_SELECT_ERROR_CODE {
        GetUserQuestError = -1, GetUserEventDetailError = -2, GetMasterEventError = -3, GetMasterMusicError = -4, GetMasterAreaError = -5,
        GetUserQuestDetailError = -6, GetMasterAreaFromAreaIdError = -1000, GetQuestDetailFromAreaIdError = -2000,
        GetMasterMusicFromAreaIdError = -3000,
    };
    enum class E_SUB_PHASE_DATADL { WAIT, SETUP, API_GET_M_EVENT, END };
    struct ResourceName {
        static constexpr char MusicDetailButton[] = "QuestSelect_Button_MusicInformation";
        static constexpr char QuestSelectNewMark[] = "QuestSelect_Text_New", QuestSelectClearMark[] = "QuestSelect_Text_Clear";
        static constexpr char NoteEnableIcon[] = "QuestSelect_Note_Enable", QuestAcquireNoteOn[] = "Quest_AcquireNote_On";
        static constexpr char UIArrowLsizeL[] = "area_yajirushi", UIArrowLsizeR[] = "area_yajirushi";
        static constexpr char UIDialogSBackground[] = "_UI_Dialog_S_Background";
    };
    // Bundles and templates.
    static constexpr char AreaAssetPath[] = "areaprefab", AreaEffectPath[] = "areaeffect", AreaSelectAssetPath[] = "questselect";
    static constexpr char BannerAssetPath[] = "banner", AreaAssetName[] = "AreaMap", PlanetsBirthPrefab[] = "PlanetsBirth";
    static constexpr char AreaEventPrefabsPath[] = "Graphics/Home/Prefab/QuestAreaNode";
    static constexpr char AreaTwicePrefabsPath[] = "Graphics/Home/Prefab/QuestTwiceIcon";
    static constexpr char PrefabsBackground[] = "Graphics/Quest/Prefab/BackgroundQuest";
    // The names of its objects, and of those of a node.
    static constexpr char AreaNormalScrollViewObjectName[] = "NormalView", AreaEventScrollViewObjectName[] = "EventView";
    // The prefix is also read backwards: a birth takes the number of its area from the node's
    // name, so "Area_12" means area 12. Nodes of the map must keep to this form.
    static constexpr char AreaTableObjectName[] = "ScrollContent", PreAreaName[] = "Area_", PreEventName[] = "Event_";
    static constexpr char AreaZoneObjectName[] = "AreaZone", AreaLabelObjectName[] = "AreaLabel", AreaStatusObjectName[] = "Status";
    static constexpr char AreaLockObjectName[] = "Lock", RemainTimeObjectName[] = "RemainTime", MusicDetailButtonObjectName[] = "MusicDetailBtn";
    static constexpr char NoteParentObjectName[] = "Notes", NoteImageObjectName[] = "NotesImage", NoteObjectName[] = "Note";
    static constexpr char CharacterParentObjectName[] = "Characters", CharacterObjectName[] = "Character";
    static constexpr int AreaStartNum = 1, NoteStartNum = 1, CharacterStartNum = 1;

    void onPageStart() override;
    void onPageIn() override;
    void hideParts() override;
    void onPageEnd() override;
    void onDestroy() override;

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnQuestOptionButtonClick();
    OPERATION(OnQuestOptionButtonClick);
    /// Before something else is laid over the page.
    void SetActOut();
    OPERATION(SetActOut);

    // The rows and front are refreshed only after the answer has come, so whoever needs them must
    // await this.
    Routine GetAreaStageQuest();  // asks how the areas stand
    RoutineWait GetAssetBundle();
    void UpdateUserStatus();  // of its header

    // The two flags are independent, so both groups can be shown or hidden together.
    void setQuestActive(bool normalStatus, bool eventStatus);
    void ShowQuest() { setQuestActive(true, false); }
    void ShowEventQuest() { setQuestActive(false, true); }
    static void setCharacterIcon(Object& node);

    // --- births and glides ---
    void AreaBirthAnimation();
    // Finding the unborn areas also notes them as born, so a second call finds none of them again.
    OPERATION(AreaBirthAnimation);
    void WarpArea();  // of those that the last check has found
    /// The birth of one node that is still drawn as closed.
    void WarpArea(const Ref<Object>& areaObj);
    // Glides the camera to the target and, after a pause, back to the middle. The player cannot
    // steer until it is home.
    void SnapTo(const Object& target);
    Routine ResetScrollView();
    // Does something only when isOpen is false; it does not switch scrolling back on.
    Routine DisableScrollRect(bool isOpen);

private:
    Routine _updateConnecting();
    // Reads the stored rows and works out front from them, so that the two agree.
    void takeAreaStatus();
    void setCameraRange();
    void ShowArea();
    void InitializeScene();
    void ShowQuestBanner();
    // May be called any number of times; only the first call has an effect.
    void closeMap();
    // True and false need not be balanced by the caller, since repeated calls count once.
    void holdIcon(bool holds);

    // --- what areas and events share ---
    bool findMusic(AreaInfo& info, int nMusicId);
    void bindNode(Object& node, const AreaInfo& info);
    // Stores the choice for the pages that follow; the change of page is left to OnClickAreaImage.
    void choose(const Object& node, const AreaInfo& info);
    void OnClickAreaImage();
    void SetMusicDetail(const M_MUSIC& mMusic);
    void _createErrorDialog(int eErrorDetail);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

    // --- the map ---
    void createAreaData();
    void describeArea(AreaInfo& info, const M_AREA& area, const ListOf<U_QUEST_DETAIL>& quests);
    void placeMap();
    void ViewSelectArea(const std::vector<AreaInfo>& areaInfoDatas);
    void placeEffect(Object& effect);
    void showAreaNode(Object& node, const AreaInfo& info);
    static void showLabels(Object& zone, const AreaInfo& info);
    void showNotes(Object& zone, const AreaInfo& info, const Ref<L_AREA_STATUS>& status);
    void showDouble(Object& node, const L_DOUBLE& campaign);
    static void showIcon(Object& node, int nOpenAreaId);  // 0: the closed one
    void ClearAreaObjects();

    // --- the events ---
    void createEventAreaData(const ListOf<U_EVENT_DETAIL>& userEventList);
    void ViewSelectEventArea(const std::vector<AreaInfo>& areaInfoDatas);
    void showEventNode(Object& node, const AreaInfo& info);
    void ClearEventObjects();

    void playBirth(Object& node, const char* sEffect, const char* sClip);
    Routine ChangeAreaIcon(Ref<Object> areaObj);
    void glideTo(vec2 position, float seconds);
    void ScrollSnap(vec3 position);
    Routine ChangeCameraHandlerStatus(bool isEnabled);

    ListOf<L_AREA_STATUS> listL_AreaStatus;
    // Null until InitializeScene has loaded it, so findMusic must not be called earlier.
    Ref<ListOf<M_MUSIC>> listM_Music;
    AreaRules::Front front;
    std::vector<int> nArea;  // those that are being born
    // Latches against a second tap. isSelectButton also tells the back button that the home music
    // has been stopped.
    bool isBackButton = false, isSelectButton = false;
    // The page's own record beside the handler's flag of the same name: a glide turns the
    // handler's off, and this one says what to restore.
    bool isEnabled = false;  // the player may move the camera
    // isMapClosed is checked by routines when they wake, before they touch the map or the handler.
    bool isIconHeld = false, isMapClosed = false;

    // Null before onPageStart, which closeMap allows for.
    Ref<ZT_CameraHandler> cameraHandler;
    Ref<Object> backgroundObj, normalViewObj, effectObj;
    // Entries may be null; setQuestActive passes over those.
    std::vector<Ref<Object>> areaObjects, eventObjects;
};
