/*
 * Shows the supporters a player can take along and keeps the choice. `loadFriendData` fetches the
 * rows on offer, fills one object for each and applies the current choice; a tap later goes
 * through `take` and moves the mark. Row objects are reused between loads, so whatever one friend
 * sets on a row must be cleared or overwritten for the next. A row's name carries its friend's id,
 * which both the tap and the mark read back.
 */
#include "quest/select/windows/SupporterList.h"

#include "cards/CardScreens.h"
#include "cards/ZT_Card.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_User.h"
#include "engine/base/Format.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/controls/Button.h"
#include "social/friends/FriendRow.h"
#include "social/friends/ZT_Friend.h"

REGISTER(SupporterList)

bool SupporterList::hasEnded(const L_FRIEND& other) {
    // States 3 to 6, both included, are left out of the list.
    constexpr int firstEnded = 3, lastEnded = 6;
    return other.STATE_ID >= firstEnded && other.STATE_ID <= lastEnded;
}

ListOf<L_FRIEND> SupporterList::candidates(int nDeckId) {
    ListOf<L_FRIEND> rows;
    for (auto& row : ZT_Friend::getStageSelectFriend()) {
        if (hasEnded(*row)) continue;
        // The deck matters only in events; elsewhere friends of any deck are offered.
        if (UserSelectQuestInfo::isEvent() && row->DECK_ID != nDeckId) continue;
        // Once the list is full, further friends are passed over, so the order of the source
        // decides who gets in.
        if (rows.size() < MAXFRIENDLIST) rows.push_back(row);
    }
    return rows;
}

Ref<L_FRIEND> SupporterList::chosenAmong(const ListOf<L_FRIEND>& listFriend, int id) {
    // 0 means that nobody has been chosen yet, and the first friend is taken. Another id is looked
    // up as it is, with no fallback to the first.
    return id == 0 && !listFriend.empty() ? listFriend.front() : listFriend.find(&L_FRIEND::USER_ID, id);
}

void SupporterList::keepChoice(const ListOf<L_FRIEND>& listFriend) {
    if (const Ref<L_FRIEND> chosen = chosenAmong(listFriend, UserSelectQuestInfo::SelectFriendId)) choose(*chosen);
}

int SupporterList::chosenId() const { return UserSelectQuestInfo::SelectFriendId; }

// These four values describe the same friend and must change together, or the quest would mix one
// friend's card with another's special types.
void SupporterList::choose(const L_FRIEND& other) {
    UserSelectQuestInfo::SelectFriendId = other.USER_ID;
    UserSelectQuestInfo::SelectFriendCardData = ZT_Friend::GetFriendCardData(other.USER_ID);
    ZT_GameMaster::getInstance().nUserDeckStatusFriendSpecialCard = other.SPECIAL_TYPE;
    ZT_GameMaster::getInstance().nUserDeckStatusFriendEventSpecialCard = other.EVENT_SPECIAL_TYPE;
}

void SupporterList::loadFriendData(int nDeckId) {
    // The list and the parent must be set first, since creating and filling the rows reads both.
    listFriend = offered(nDeckId);
    TableObj = ParentObj = child("ScrollView/Content");
    SetFriendCountLabel(ZT_User::Status()->FRIEND_MAX, counted());
    createFriendList();
    size_t number = 0;
    for (auto& row : friendObjects) {
        // With five rows from an earlier load and three friends now, three are filled and two
        // hidden for later use.
        row->setActive(number < listFriend.size());
        if (row->active()) loadFriendObj(*row, int(number++));
    }
    if (NoFriendDialogObj) {
        NoFriendDialogObj->setActive(listFriend.empty());
        CardScreens::setText(NoFriendDialogObj, "Text", ZT_CommonText::Get(nobodyText()));
    }
    // Applies the choice even if the player taps nothing, and before the marks are drawn, as they
    // compare with `chosenId`.
    if (const Ref<L_FRIEND> chosen = chosenAmong(listFriend, chosenId())) take(*chosen);
    changeSelectFriend();
}

void SupporterList::SetFriendCountLabel(int max, const ListOf<L_FRIEND>& cnt) {
    if (friendCountLabel) CardScreens::setText(friendCountLabel, "Text", ZT_CommonText::Get("Message_Friend_Count", int(cnt.size()), max));
}

void SupporterList::createFriendList() {
    // The pool only grows here. The number of objects so far is the index of the friend the next
    // one is made for.
    while (friendObjects.size() < listFriend.size())
        friendObjects.push_back(FriendRow::create(RowObj, *ParentObj, *listFriend[friendObjects.size()]));
}

void SupporterList::ClearFriendObjects() {
    // The member is emptied before the rows are destroyed, so it doesn't keep references to them.
    for (auto& row : std::exchange(friendObjects, {})) row->destroy();
}

void SupporterList::loadFriendObj(Object& row, int index) {
    const Ref<L_FRIEND> other = listFriend[index];
    const Ref<Object> card = row.child("CardSprite");
    // `onSelectButtonClick` and `changeSelectFriend` get the id back from this name through
    // `FriendRow::idOf`.
    row.setName(format("{0}#{1}", other->USER_ID, other->STATE_ID));
    FriendRow::fill(row, *other);
    CardScreens::setText(&row, "LastLoginText", "最終ログイン");
    CardScreens::setText(&row, "Background/Text", ZT_CommonText::Get("Select"));
    // A reused row may still bear the last friend's icons, so they go before the new marks are
    // set.
    for (const char* mark : {"Icon_NormalSpecial", "Icon_Special"}) ZT_Card::unsetIcon(card, mark);
    for (auto& mark : FriendRow::markSupporter(row, *other))
        if (mark) onSpecialMark(&mark->object());

    OnCardClick(*card, index);
    // The friend is read from the row's name at the time of the tap, while the card's handler
    // carries the id it was given here.
    settingUIButton(*row.child("Background"), bind(this, [this, &row] { onSelectButtonClick(&row); }));
}

void SupporterList::settingUIButton(Object& button, Callback<void()> onClickEvent) {
    // Without this a reused row would answer a tap once for each time it was filled.
    button.get<Button>()->onClick.removeAll();
    button.get<Button>()->onClick.add(std::move(onClickEvent));
}

void SupporterList::OnCardClick(Object& card, int index) {
    settingUIButton(card, bind(this, [id = toText(listFriend[index]->USER_ID)] { ShowFriendInfo(id); }));
}

void SupporterList::ShowFriendInfo(std::string_view friendID) { ZT_GameMaster::getInstance().TargetFriendId = FriendRow::idOf(friendID); }

void SupporterList::onSelectButtonClick(Object* row) {
    const Ref<L_FRIEND> other = listFriend.find(&L_FRIEND::USER_ID, FriendRow::idOf(row->name()));
    // The friend is checked first, so an unknown row doesn't raise the flag. While the flag is up,
    // further taps are ignored.
    if (!other || std::exchange(isBackGroundTap, true)) return;
    CardScreens::playClick();
    // The choice must be stored before the marks are redrawn, and both are done when `onChange`
    // runs.
    take(*other);
    changeSelectFriend();
    onChange();
    SetisBackGroundTap();
}

void SupporterList::changeSelectFriend() {
    // Goes through all rows, so the former choice loses its mark in the same pass.
    for (auto& row : friendObjects)
        row->child("Background/Chosen")->setActive(FriendRow::idOf(row->name()) == chosenId());
}
