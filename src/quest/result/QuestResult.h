#pragma once
#include <vector>

#include "core/SceneBase.h"
#include "data/records/Battle.h"
#include "data/records/Player.h"
#include "social/friends/FriendList.h"

/// The scene after a cleared quest. It counts up what the clear reply has left on the blackboard, opens the chests and tells what
/// is new; then the player may ask those whom he has met for friendship, and play an event's quest once more. After the first
/// lesson it asks for his name instead.
class QuestResult : public SceneBase, public FriendListHost {
    COMPONENT(QuestResult)
public:
    enum class E_PHASE { LOAD, SETUP, FRAME_WAIT, FADE_IN, RESULT, FADE_OUT, FADE_TUTORIAL, TUTORIAL, MAX };
    enum class E_SUB_RESULT_PHASE {
        SETUP, LV_UP, GET_CARD, GET_CARD_WAIT, RELEASE_CHARA, RELEASE_AREA, SP_WINDOW, GET_CARD_MOVE, RESULT_WAIT, FRIEND_REQUEST,
    };
    enum class E_SUB_FRIEND_PHASE {
        LV_UP, GET_CARD, RESULT_WAIT, FRIEND_REQUEST, FRIEND_SELECT, FRIEND_INFO, RETRY_PREPARE, RETRY_START, RETRY, WAIT,
    };
    enum class E_SUB_TUTORIAL_PHASE { START_TALK, INPUT_NAME, END_TALK };

    static constexpr char BUTTON_TEXT_OK[] = "OK", BUTTON_TEXT_SKIP[] = "SKIP";
    static constexpr float MOVE_TIME = 1, GET_ITEM_OPEN_TIME = 0.3f;

    /// A chest of the list: it rattles, bursts, and leaves what was in it.
    class GetItem {
    public:
        static constexpr float ANIM_TIME = 0.7f;

        GetItem(Object& grid, int index, const L_TEMP_RESULT_ITEM& row);
        void open();
        void update();
        void skip() { showContent(true); }
        bool isFinished() const { return eState == FINISHED; }

    private:
        enum E_STATE { CLOSED, OPENING, SHOWN, FINISHED };
        void showContent(bool isShown);

        Ref<Object> goItem, goBubbleFlash, goGetItem;
        E_STATE eState = CLOSED;
        double fStartTime = 0;
        bool isRare = false;
    };

    void wake() override;
    void update() override;

    void _onClick();
    OPERATION(_onClick);
    void _onQuestClick();
    OPERATION(_onQuestClick);
    void TutorialSkip() { eSubResultPhase = E_SUB_RESULT_PHASE::RESULT_WAIT; }
    OPERATION(TutorialSkip);

    void setPrepare(const Ref<L_TEMP_PREPARE>& row) override;
    void _prepareQuest() override;
    void _createFriendInfo() override;
    void OnBackButtonClick() override;

private:
    // --- QuestResult.cpp ---
    void _updateLoad();
    void _updateSetup();
    void _updateFrameWait();
    void _updateFadeIn();
    void _updateFadeOut();
    void _updateFadeTutorial();
    void _updateTutorial();
    void showEarnings();
    void makeLevelUpCaption();
    void loadVoices();
    void leave();
    void write(std::string_view path, const Text& text) const;  // below the layout
    void _onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) { ZT_WindowMng::closeWindow(0); }

    // --- QuestResult_show.cpp ---
    static float expRatio(const U_STATUS& status);
    void setupItems();
    void _updateResult();
    void startGauge();
    void updateGauge();
    void endGauge();
    void skipGauge();
    void setGauge(float share) const;
    void showLevelUp(int level);
    void _drawStatusValue();
    bool scrollItems();
    void openNextItem();
    void skipItems();
    void _checkReleaseChara();
    void _checkReleaseArea();
    void _checkSpWindow();
    Ref<class ScrollView> itemList() const;

    // --- QuestResult_friends.cpp ---
    void setupFriendRequest();
    void showFriendRequest(bool isShown);
    void _drawOnemoreButton();
    bool canPlayAgain() const;
    Routine _createRetryDialog();
    Routine _createRecoveryDialog();
    Routine _createFriendSelect();
    Routine retry();
    Routine _moveToQuestScene();

    E_PHASE ePhase = E_PHASE::LOAD;
    E_SUB_RESULT_PHASE eSubResultPhase = E_SUB_RESULT_PHASE::SETUP;
    E_SUB_FRIEND_PHASE eSubFriendPhase = E_SUB_FRIEND_PHASE::LV_UP;
    E_SUB_TUTORIAL_PHASE eSubTutorialPhase = E_SUB_TUTORIAL_PHASE::START_TALK;

    Ref<Object> goQuestResult, goFriendRequest, goTutorialFilter, goOkButton, goQuestButton, goLvUPTelop, goBgCanvas;
    Ref<Object> goFriendList, goFriendSelect, goFriendInfo;

    Ref<U_STATUS> cUStatus;  // from before the quest; its level counts up with the gauge
    double fMoveStartTime = 0;
    float fExpStart = 0, fExpEnd = 0;
    std::vector<GetItem> listGetItem;
    int nOpenGetItemCount = 0;
    float fGetItemNormalizedPosYStart = 1, fGetItemNormalizedPosYEnd = 1;
    std::vector<int> listReleaseCharaId;

    Ref<L_TEMP_PREPARE> cL_TempPrepare;
    Text sStartVoice;
    Routine retry_;
    bool isDayOver = false;  // the server has said that the event allows no more tries today
};
