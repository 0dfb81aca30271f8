#pragma once
#include "cards/decks/SpecialMarks.h"
#include "home/PageBase.h"
#include "quest/select/rows/StageViews.h"
#include "ui/windows/ZT_WindowMng.h"

class QuestDeparture;
class SupporterList;
class ZT_Avatar;
class ZT_Deck;
struct M_MUSIC;

/// The quests of one area, as places on its picture, or of one event, as a list. A tap leads through the quest's window and the
/// choice of supporter and deck to the departure.
class QuestStageSelect : public PageBase {
    COMPONENT(QuestStageSelect)
public:
    enum E_QUEST_STAGE_SELECT_ERROR_CODE {
        GetEventMissionError = -10, GetMasterEventQuestError = -11, GetMasterQuestError = -12, GetMasterQuestFindError = -13,
        GetQuestDetailFromAreaIdError = -40000,
    };

    /// The player's character stands on the map's layer, between the island and the page's controls, not before them.
    bool isMoveMode = false;
    ATTRIBUTE("move-mode", isMoveMode);
    /// A picture that is dimmed while a key opens a row, if the template names one.
    Ref<Object> Background;
    ATTRIBUTE("dimmed", Background);

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnWorldButtonClick() { leaveForMap(false); }
    OPERATION(OnWorldButtonClick);
    void OnEventButtonClick() { leaveForMap(true); }
    OPERATION(OnEventButtonClick);
    void OnMemoryButtonClick();
    OPERATION(OnMemoryButtonClick);
    void SetMusicDetail();
    OPERATION(SetMusicDetail);
    void CloseMusicDetail() { showAvatar(true); }
    OPERATION(CloseMusicDetail);
    void SetRurovoText();  // a tap on the mascot or its bubble
    OPERATION(SetRurovoText);
    Routine SetRurovoTextAreaColor(bool isActive);  // fades the bubble
    void SetValue(float alpha);                     // of the bubble
    OPERATION(SetValue);
    /// A tap on a row, which has noted its quest in `UserSelectQuestInfo`.
    void OnClickStage();
    OPERATION(OnClickStage);
    /// The buttons of the windows that only tell something, and of the quest's. Questions are awaited where they are asked.
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

    void UpdateUserStatus();  // of its header
    /// A coin for stamina; then the departure begins again, or the choice of supporter and deck opens.
    Routine RecoveryUserStaminaAPI();
    Routine RecoveryUserStaminaAPIFriend();

    // The player's character.
    Routine SetAvatarPosition();       // comes, and lands
    Routine SetAvatarPositionBase();   // on the quest that is next
    Routine SetAvatarPositionClick();  // is on the tapped one at once, and steps aside
    Routine SetAvatarActive();
    void DestroyObject();  // she lies outside of the page

    // An event's picture and list.
    void ClearAreaObject();
    void ClearStageObjects();
    void MoveGuiElement(vec2 position);  // the list, within its view
    bool checkUnlockAnimation() const;   // the player has not yet seen the last key at work
    Routine QuestBannerScroll();         // to its row, where the key appears

    /// Shows one of the area's four pictures, or the one after the present.
    void SetStageStatus(int status);
    OPERATION(SetStageStatus);
    void EffectChange() { SetStageStatus(effectId); }
    OPERATION(EffectChange);

    /// For whoever leads the player away, even out of a departure.
    void SetActOut();
    OPERATION(SetActOut);

    // For the deck view and the key.
    void resetFriendData();
    OPERATION(resetFriendData);
    void SetSpecialAnimation(Object* mark);
    OPERATION(SetSpecialAnimation);
    void ResetSpecialAnimation();
    OPERATION(ResetSpecialAnimation);
    void DoSetEventQuestUnlockAPI();
    OPERATION(DoSetEventQuestUnlockAPI);

    static std::vector<Text> bundles();  // for the chosen area or event

    void onPageStart() override;
    void onPageIn() override { _arrive(); }
    void hideParts() override;
    void onPageEnd() override;
    void onDisable() override { showAvatar(false); }  // another view may be laid over the page

private:
    // --- setting up ---
    Routine _updateConnecting();
    RoutineWait GetAssetBundle();
    bool chooseAreaMusic();
    void WaitSyncBGM();
    void InitializeScene();
    Routine _QuestErrorDialog(int code);
    Routine _arrive();
    bool isLeaving() const;
    bool isFree() const;  // for the page's own buttons
    void leaveForMap(bool toEvents);
    void enableFooter(bool isEnable);

    // --- rows ---
    void createStageObject();
    void createStageData();
    void createEventView();
    void createNormalStageData(Object& list);
    void createEventStageData(Object& list, int masterEventType);
    void ViewArea();
    void showPicture();
    void showDoubleCampaign();
    StageViews::Listener rowListener();
    Ref<Object> stageRow(int nNumber) const;
    Ref<Object> eventList() const { return child("EventView/ScrollView/ScrollContent"); }
    Routine DoUnlockAnimation();

    // --- what is told and shown around them ---
    void sayHint();
    Routine AnimationBossApear();
    Routine ViewTalk();
    RoutineOf<bool> playTalk(int nTalkId);
    Routine OnClickEXStage();
    RoutineWait prepareQuestEX();
    void SetFilter(bool isActive);
    Ref<Object> nextRow() const;
    void showAvatar(bool isShown);
    void borrowMapLayer(bool borrows);

    // --- from a tap to the board ---
    Routine DoOnClickStage();
    void showLockedBubble();
    void CloseOpenQuestDialog();
    bool OpenQuestDialog();
    void onQuestConfirm(bool goesOn);
    Routine OpenStaminaLackWindow(bool isFriend);
    Routine recoverStamina();
    Routine OnClickQuestImage();
    RoutineWait viewSelectDeck();
    void drawQuesetSelect();
    void onSupporterChange();
    void OnCancelButtonClick();
    void OnCostumeChangeButtonClick();
    Routine PlayStartAnimation();
    Routine OnClickQuestStart();
    Routine prepareQuest();
    Routine moveToQuestScene();
    Routine giveControlBack();

    bool isTap = true;  // busy with a tap, a talk or a show
    bool isBackButton = false;  // the page is left by it, or the boss is shown
    bool isQuestStart = false, isQuestErrorDialog = false;
    bool isStmUse = true;
    bool isHintShown = true;
    int effectId = 1;
    int deckId = 1;
    int staminause = 0;  // of the quest whose window is open
    StageLists::AreaProgress progress;
    Ref<M_MUSIC> music;

    // The event's quest that a key has opened last, and its row.
    int eventId = 0, questId = 0;
    Ref<Object> StageObj;

    Ref<Object> areaObject, rurovoTextAreaObj;
    std::vector<Ref<Object>> stageObjects;
    Routine hintFade;

    Ref<QuestDeparture> road;
    Ref<ZT_Avatar> userAvatar;
    Ref<Object> questOpenDialogObj, questDialogObj;
    Ref<ZT_Deck> deck;
    Ref<SupporterList> supporters;
    SpecialMarks SpecialAnimationList;
};
