#include "quest/select/windows/SupporterList.h"

#include "cards/CardScreens.h"
#include "cards/ZT_Card.h"
#include "core/ZT_GameMaster.h"
#include "engine/base/Format.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "quest/UserSelectQuestInfo.h"
#include "social/friends/FriendRow.h"
#include "social/friends/ZT_Friend.h"

REGISTER(SupporterList)

ListOf<L_FRIEND> SupporterList::candidates(int nDeckId) {
    constexpr int firstEnded = 3, lastEnded = 6;  // of the states of a relation
    ListOf<L_FRIEND> rows;
    for (auto& row : ZT_Friend::getStageSelectFriend()) {
        if (row->STATE_ID >= firstEnded && row->STATE_ID <= lastEnded) continue;
        if (UserSelectQuestInfo::isEvent() && row->DECK_ID != nDeckId) continue;
        if (rows.size() < MAXFRIENDLIST) rows.push_back(row);
    }
    return rows;
}

void SupporterList::keepChoice(const ListOf<L_FRIEND>& listFriend) {
    if (listFriend.empty()) return;
    const int id = UserSelectQuestInfo::SelectFriendId;
    if (const Ref<L_FRIEND> chosen = id == 0 ? listFriend.front() : listFriend.find(&L_FRIEND::USER_ID, id)) choose(*chosen);
}

void SupporterList::choose(const L_FRIEND& other) {
    UserSelectQuestInfo::SelectFriendId = other.USER_ID;
    UserSelectQuestInfo::SelectFriendCardData = ZT_Friend::GetFriendCardData(other.USER_ID);
    ZT_GameMaster::getInstance().nUserDeckStatusFriendSpecialCard = other.SPECIAL_TYPE;
    ZT_GameMaster::getInstance().nUserDeckStatusFriendEventSpecialCard = other.EVENT_SPECIAL_TYPE;
}

void SupporterList::loadFriendData(int nDeckId) {
    const ListOf<L_FRIEND> listFriend = candidates(nDeckId);
    const Ref<Object> content = child("ScrollView/Content");
    if (!std::exchange(hasRows_, true))
        for (auto& other : listFriend) FriendRow::create("Graphics/Friend/Prefab/FriendListSelectObj", *content, *other);
    size_t number = 0;
    for (Object* row : content->children()) {
        row->setActive(number < listFriend.size());
        if (row->active()) loadFriendObj(*row, listFriend[number++]);
    }
    keepChoice(listFriend);
    changeSelectFriend();
}

void SupporterList::loadFriendObj(Object& row, const Ref<L_FRIEND>& other) {
    const Ref<Object> card = row.child("CardSprite");
    row.setName(format("{0}#{1}", other->USER_ID, other->STATE_ID));
    FriendRow::fill(row, *other);
    CardScreens::setText(&row, "LastLoginText", "最終ログイン");
    for (const char* mark : {"Icon_NormalSpecial", "Icon_Special"}) ZT_Card::unsetIcon(card, mark);
    for (auto& mark : FriendRow::markSupporter(row, *other))
        if (mark) onSpecialMark(&mark->object());

    const auto setAction = [this](const Ref<Object>& button, auto action) {
        button->get<Button>()->onClick.removeAll();
        button->get<Button>()->onClick.add(bind(this, action));
    };
    setAction(card, [other] { ZT_GameMaster::getInstance().TargetFriendId = other->USER_ID; });
    setAction(row.child("Background"), [this, other] {
        CardScreens::playClick();
        choose(*other);
        changeSelectFriend();
        onChange();
    });
}

void SupporterList::changeSelectFriend() {
    for (Object* row : child("ScrollView/Content")->children())
        row->child("Chosen")->setActive(FriendRow::idOf(row->name()) == UserSelectQuestInfo::SelectFriendId);
}
