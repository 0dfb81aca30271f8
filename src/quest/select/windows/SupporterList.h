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

    /// Makes the rows at the first call, and fills them anew at any later one.
    void loadFriendData(int nDeckId);

private:
    static void choose(const L_FRIEND& other);
    void loadFriendObj(Object& row, const Ref<L_FRIEND>& other);
    void changeSelectFriend();

    bool hasRows_ = false;
};
