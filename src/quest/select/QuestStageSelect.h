#pragma once
#include "home/PageBase.h"
#include "quest/select/rows/StageViews.h"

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
    void SetRurovoText();  // a tap on the mascot or its bubble
    OPERATION(SetRurovoText);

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
    void createEventStageData();
    void ViewArea();
    void showPicture();
    void showDoubleCampaign();
    StageViews::Listener rowListener();
    Ref<Object> stageRow(int nNumber) const;
    Routine DoUnlockAnimation();

    // --- what is told and shown around them ---
    void sayHint();
    Routine AnimationBossApear();
    Routine ViewTalk();
    RoutineOf<bool> playTalk(int nTalkId);
    Routine OnClickEXStage();
    void SetFilter(bool isActive);
    Routine SetAvatarPosition();
    Routine SetAvatarActive();
    void showAvatar(bool isShown);

    // --- from a tap to the board ---
    bool takesStageTap();
    Routine DoOnClickStage();
    void showLockedBubble();
    void CloseOpenQuestDialog();
    bool OpenQuestDialog();
    void onQuestConfirm(bool goesOn);
    Routine _goOnFromConfirm();
    RoutineOf<bool> OpenStaminaLackWindow(bool isFriend);
    Routine OnClickQuestImage();
    void drawQuesetSelect();
    void onSupporterChange();
    void OnCancelButtonClick();
    void OnCostumeChangeButtonClick();
    Routine PlayStartAnimation();
    Routine OnClickQuestStart();
    Routine giveControlBack();

    bool isTap = true;  // busy with a tap, a talk or a show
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

    Ref<QuestDeparture> road;
    Ref<ZT_Avatar> userAvatar;
    Ref<Object> questOpenDialogObj, questDialogObj;
    Ref<ZT_Deck> deck;
    Ref<SupporterList> supporters;
    std::vector<Ref<Object>> SpecialAnimationList;
};
