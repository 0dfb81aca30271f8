#pragma once
#include "data/records/Social.h"
#include "engine/object/Callback.h"
#include "engine/object/Component.h"

/// Those who would come along on a quest, as rows below its child "ScrollView/Content". The choice stands in `UserSelectQuestInfo`
/// and on the blackboard.
class SupporterList : public Component {
    COMPONENT(SupporterList)
public:
    static constexpr size_t MAXFRIENDLIST = 100;

    /// Out of the stored table; for an event those that are listed for this deck.
    static ListOf<L_FRIEND> candidates(int nDeckId);
    /// Takes the card of the chosen one anew; the first is chosen if nobody is.
    static void keepChoice(const ListOf<L_FRIEND>& listFriend);

    Callback<void()> onChange;              // the player has chosen another
    Callback<void(Object*)> onSpecialMark;  // a row has got one

    Text RowObj = "Graphics/Friend/Prefab/FriendListSelectObj";  // the template of a row
    Ref<Object> ParentObj, TableObj;                             // of the rows: one and the same
    Ref<Object> NoFriendDialogObj;                               // shown while there are none, if the template names one
    ATTRIBUTE("empty-notice", NoFriendDialogObj);
    Ref<Object> friendCountLabel;                                // likewise; it is only written, not shown
    ATTRIBUTE("count-label", friendCountLabel);
    ListOf<L_FRIEND> listFriend;  // in the order of the rows

    /// Makes the rows that are missing, and fills all anew.
    void loadFriendData(int nDeckId);
    void ClearFriendObjects();  // the next call makes new ones
    void SetFriendCountLabel(int max, const ListOf<L_FRIEND>& cnt);
    void OnCardClick(Object& card, int index);  // has a tap on it tell of that row's player
    void onSelectButtonClick(Object* row);
    void SetisBackGroundTap() { isBackGroundTap = false; }  // rows take taps again
    OPERATION(SetisBackGroundTap);
    static void ShowFriendInfo(std::string_view friendID);  // only notes whose it is

protected:
    // The raid has others to offer, and keeps its choice elsewhere.
    virtual ListOf<L_FRIEND> offered(int nDeckId) const { return candidates(nDeckId); }
    virtual ListOf<L_FRIEND> counted() const { return listFriend; }  // by the label
    virtual int chosenId() const;
    virtual void take(const L_FRIEND& other) { choose(other); }
    virtual const char* nobodyText() const { return "NoFriend"; }

    static bool hasEnded(const L_FRIEND& other);  // the relation with him

private:
    static void choose(const L_FRIEND& other);
    static Ref<L_FRIEND> chosenAmong(const ListOf<L_FRIEND>& listFriend, int id);
    void createFriendList();
    void loadFriendObj(Object& row, int index);
    void settingUIButton(Object& button, Callback<void()> onClickEvent);
    void changeSelectFriend();

    std::vector<Ref<Object>> friendObjects;
    bool isBackGroundTap = false;  // a tap on a row is being handled
};
