#pragma once
#include <functional>

#include "core/Enumerations.h"
#include "data/records/Social.h"
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

struct L_TEMP_PREPARE;

/// What the lists on the result screen need of it: a component of the object "QuestResult" derives from this.
class FriendListHost {
public:
    virtual void setPrepare(const Ref<L_TEMP_PREPARE>& cL_TempPrepare) = 0;  // with the chosen player as its friend
    virtual void _prepareQuest() = 0;
    virtual void _createFriendInfo() = 0;
    virtual void OnBackButtonClick() = 0;

protected:
    ~FriendListHost() = default;
};

/// Lists other players by the blackboard's `TargetMode`: friends, sent or received requests, the supporters of a quest, or those who
/// were met in one. As a page it asks the server first; on the result screen it shows the tables as the quest has left them.
class FriendList : public PageBase {
    COMPONENT(FriendList)
public:
    static constexpr int MAXFRIENDLIST = 100;  // rows of any list but that of the friends

    FriendMode TargetMode = FriendMode::List;
    Ref<ListOf<L_FRIEND>> listFriend;  // those who were met are handed in before it starts
    bool isInitEnd = false;

    void start() override;
    void update() override;
    void onPageIn() override { ePhase = CONNECTING; }
    void hideParts() override;

    void FinalizeScene();  // takes the rows away
    void SetFriendCountLabel(int max, const Ref<ListOf<L_FRIEND>>& cnt);
    static bool CheckSameDay(std::string_view targetData);
    void getFriendList();
    void getFriendApprove();
    void getFriendReservation();
    void getStageSelectFriend();
    void settingUIButton(const Ref<Object>& obj, const Text& buttonLabelText, std::function<void()> onClickEvent);
    void OnCardClick(const Ref<Object>& obj, int index);
    void OnEndTap(const Text& menuname);

    // --- actions; `obj` is a row, and `friendID` a row's name or the id alone ---
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void onCancelButtonClick(Ref<Object> obj) { RemoveFriend(obj->name()); }
    void onRemoveButtonClick(Ref<Object> obj) { ApplyCancelUserFriend(obj->name()); }
    void onApproveButtonClick(Ref<Object> obj) { PermitUserFriend(obj->name()); }
    void onRejectButtonClick(Ref<Object> obj) { NGUserFriend(obj->name()); }
    void onScoutButtonClick(Ref<Object> obj);
    void onSelectButtonClick(Ref<Object> obj);
    void RemoveFriend(const Text& friendID);
    void ApplyCancelUserFriend(const Text& friendID);
    void PermitUserFriend(const Text& friendID);
    void NGUserFriend(const Text& friendID);
    void RequestFriend(const Text& friendID);
    void ShowFriendInfo(const Text& friendID);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

    // These get the child of a row that was pressed.
    void onRequestButtonClick(Ref<Object> button);
    void onBackgroundTap(Ref<Object> friendButton);
    OPERATION(onBackgroundTap);
    void onBackgroundLongTap(Ref<Object> friendButton) { ShowFriendInfo(friendButton->parent()->name()); }
    OPERATION(onBackgroundLongTap);
    void onCardSpriteTap(Ref<Object> card) { ShowFriendInfo(card->parent()->name()); }
    OPERATION(onCardSpriteTap);
    void onCardSpriteLongTap(Ref<Object> card) { onCardSpriteTap(card); }
    OPERATION(onCardSpriteLongTap);

    /// Acts by the name of the row's button at this point of the screen.
    void onShortTap(vec2 pos);

private:
    bool isOnResultScreen() const;
    void requestList();
    void _onGetUserFriendAPI(bool success);
    void _onGetUserFriendQuestAPI(bool success);
    void Init();
    void showTitle();
    void loadFriendData();
    void createFriendList(int count);
    void loadFriendObj(Object& row, int index);
    void arrangeRow(Object& row, const L_FRIEND& other);
    void showEmptyNotice();

    void confirm(const Text& rowName, const char* name, const char* title, const char* message);
    void tell(const char* name, const char* message, const char* title = "Message_CommonConfirm");
    void doRemoveFriend();
    void doApplyCancelUserFriend();
    void doPermitUserFriend();
    void DoNGUserFriend();
    void _onRefuseUserFriendAPI(bool success);
    void resuleApplyCancelUserFriend(bool success);
    void _onGetUserFriendCancelAPI(bool success);
    void _onPermitUserFriendAPI(bool success);
    void _onNGApplyUserFriendAPI(bool success);
    void _onApplyUserFriendAPI(bool success);
    void _onGetUserFriendDoneAPI(bool success);
    void _onScoutGuildAPI(bool success);
    void rebuild();
    void reopen(FriendMode mode);
    void chooseSupporter(int userId);
    FriendListHost* hostFor(int userId) const;
    Text scoutedName() const;

    std::vector<Ref<Object>> friendRowObjectList;
    Text friendID;  // the row that a question is about
    bool isBackButton = false, isLeaving_ = false;
};
