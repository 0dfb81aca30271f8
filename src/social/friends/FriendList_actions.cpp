/*
 * Carries out what the buttons of a row ask for. Removing, cancelling, approving, refusing and
 * scouting follow one path: the row is kept in friendID while a question is open, onWindowClick()
 * sends the request on a yes, and the request's callback shows the outcome. Notices come back to
 * onWindowClick(), which fetches the relations anew where needed. The windows' names link these
 * steps, so a name must be the same where a window is opened and where it is handled. Choosing or
 * viewing a player writes to shared state, then changes the page or calls the result screen's
 * host.
 */
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Battle.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "guild/GuildRequests.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"
#include "social/friends/FriendDialogs.h"
#include "social/friends/FriendList.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/FriendRow.h"
#include "social/friends/ZT_Friend.h"

namespace {
/// The buttons of these fetch the player's relations anew.
constexpr std::string_view leadingNotices[] = {"Message_Done", "Message_ApplyFriend", "Message_FriendReject"};

// How the last request was judged. A callback's success does not tell this, so the callbacks check
// both.
int lastStatus() { return ZT_Config::getInstance().STATUS; }

FriendListHost* resultScreen() {
    const Ref<Object> screen = Object::find("QuestResult");
    // Null without that object or without a host on it, so callers have to check.
    return screen ? screen->peek<FriendListHost>() : nullptr;
}

/// The reply brings neither status nor table.
void noteDeclined(int userId) {
    const Ref<U_STATUS> status = ZT_User::Status();
    // Held at 0, so a count that is already 0 does not turn negative.
    status->APPLIED_FRIEND_COUNT = std::max(status->APPLIED_FRIEND_COUNT - 1, 0);
    ZT_User::SetU_Status(status);
    const auto rows = ZT_LocalData::loadData<L_FRIEND>();
    if (!rows) return;
    for (auto& row : *rows)
        if (row->USER_ID == userId) row->STATE_ID = FriendState::Others;
    // Both gameData() and ZT_LocalData get the changed rows, so that the two agree.
    gameData().copyParams(rows);
    ZT_LocalData::saveData(rows);
}
}  // namespace

void FriendList::confirm(const Text& rowName, const char* name, const char* title, const char* message) {
    // The answer comes later and brings only the window and the button, so the row it is about is
    // remembered here.
    friendID = rowName;
    FriendDialogs::confirm(name, ZT_CommonText::Get(title), ZT_CommonText::Get(message), bind(this, &FriendList::onWindowClick));
}

void FriendList::tell(const char* name, const char* message, const char* title) {
    const bool leadsOn = std::ranges::count(leadingNotices, std::string_view(name)) > 0;
    ZT_WindowMng::tell(name, ZT_CommonText::Get(title), ZT_CommonText::Get(message), bind(this, &FriendList::onWindowClick), "Close",
                       !leadsOn);
}

void FriendList::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    // Read before the window is closed, since all that follows goes by the name.
    const Text name = go->name();
    const bool isYes = eBtnType == ZT_WindowMng::ONE;
    if (name == "Scout_Check" && isYes) {  // stays until the result takes its place
        ZT_ApiMng::send(make<ScoutGuildAPI>(FriendRow::idOf(friendID), bind(this, &FriendList::_onScoutGuildAPI)));
        return;
    }
    // Closed before the follow-up, which may open a window or change the page.
    ZT_WindowMng::closeWindow(0);
    // The names above the check of isYes act on any button, those below it only on yes. A name
    // that is not listed, such as "Message_Miss" or "Win_Scout", is just closed. After a quest the
    // relations are fetched without a rebuild, as that list was handed in.
    if (name == "Message_Done")
        ZT_ApiMng::send("GetUserFriendDoneAPI", make<GetUserFriendAPI>(bind(this, &FriendList::_onGetUserFriendDoneAPI)));
    else if (name == "Message_ApplyFriend" && TargetMode == FriendMode::QuestClear)
        ZT_ApiMng::send("GetUserFriendQuestResultAPI", make<GetUserFriendAPI>(bind(this, [](bool) {})));
    else if (name == "Message_ApplyFriend" || name == "Message_FriendReject") rebuild();
    else if (name == "Win_Friend_Error") home().changePage(Home::FRIEND_LIST);
    else if (!isYes) return;
    else if (name == "Message_Permit") doPermitUserFriend();
    else if (name == "Message_RemoveFriend") doRemoveFriend();
    else if (name == "Message_NGUserFriend") DoNGUserFriend();
    else if (name == "Message_Cancel") doApplyCancelUserFriend();
    else if (name == "Message_CommonConfirm") home().changePage(Home::FRIEND_MENU);
}

void FriendList::rebuild() {
    // The rows go at once and come back when the reply reaches Init().
    FinalizeScene();
    ZT_ApiMng::send(make<GetUserFriendAPI>(bind(this, &FriendList::_onGetUserFriendAPI)));
}

void FriendList::reopen(FriendMode mode) {
    // The player has already moved on and must not be pulled back to this list.
    if (isLeaving_) return;
    home().changePage(Home::FRIEND_LIST);
    // The new page takes its mode from the blackboard in start(); this page's own TargetMode is
    // not passed on.
    ZT_GameMaster::getInstance().TargetMode = mode;
}

void FriendList::RemoveFriend(const Text& rowName) {
    confirm(rowName, "Message_RemoveFriend", "Message_FriendReject", "Message_ConfirmRemove");
}

void FriendList::doRemoveFriend() {
    ZT_ApiMng::send(make<RefuseUserFriendAPI>(std::vector{FriendRow::idOf(friendID)}, bind(this, &FriendList::_onRefuseUserFriendAPI)));
}

void FriendList::_onRefuseUserFriendAPI(bool success) {
    // The first argument is the window's name, by which onWindowClick() rebuilds the list when the
    // notice is closed.
    if (success) tell("Message_FriendReject", "Message_DoneRemove", "Message_FriendReject");
}

void FriendList::ApplyCancelUserFriend(const Text& rowName) {
    confirm(rowName, "Message_Cancel", "Message_CommonConfirm", "Message_ConfirmFriendCancel");
}

void FriendList::doApplyCancelUserFriend() {
    // Asking, cancelling and refusing share ApplyUserFriendAPI and differ in the state they send.
    ZT_ApiMng::send(make<ApplyUserFriendAPI>(FriendRow::idOf(friendID), FriendState::Cancel,
                                             bind(this, &FriendList::resuleApplyCancelUserFriend)));
}

void FriendList::resuleApplyCancelUserFriend(bool success) {
    if (success) ZT_ApiMng::send("GetUserFriendCancelAPI", make<GetUserFriendAPI>(bind(this, &FriendList::_onGetUserFriendCancelAPI)));
}

void FriendList::_onGetUserFriendCancelAPI(bool success) {
    if (!success) return;
    // With someone who is already a friend there is no request left to cancel, so a notice takes
    // the place of the reopened list.
    if (lastStatus() == FriendStatus::FriendAlready) return tell("Message_CommonConfirm", "Message_FriendAlready");
    reopen(FriendMode::Apply);
}

void FriendList::PermitUserFriend(const Text& rowName) {
    confirm(rowName, "Message_Permit", "Message_CommonConfirm", "Message_ConfirmFriendApproval");
}

void FriendList::doPermitUserFriend() {
    ZT_ApiMng::send(make<PermitUserFriendAPI>(std::vector{FriendRow::idOf(friendID)}, bind(this, &FriendList::_onPermitUserFriendAPI)));
}

void FriendList::_onPermitUserFriendAPI(bool success) {
    if (!success) return;
    const int status = lastStatus();
    // Other outcomes approve nobody, so the status at home is refreshed for Done alone.
    if (status == FriendStatus::Done) home().UpdateUserStatus();
    const bool isOfApplying = status == FriendStatus::Applied || status == FriendStatus::FriendAlready;
    // The usual messages for these two are about applying, which does not fit a player who
    // approves.
    const char* message = isOfApplying ? "Message_Miss" : FriendStatus::messageOf(status);
    // The key of the text is the window's name as well, so the message also decides what
    // onWindowClick() does next. "Message_Done" leads to the reopened list of received requests.
    tell(message, message);
}

void FriendList::_onGetUserFriendDoneAPI(bool success) {
    if (success) reopen(FriendMode::Reservation);
}

void FriendList::NGUserFriend(const Text& rowName) {
    confirm(rowName, "Message_NGUserFriend", "Message_CommonConfirm", "Message_ConfirmFriendRemove");
}

void FriendList::DoNGUserFriend() {
    // Kept on the blackboard too, where the callback looks up whom the refusal was about.
    const int userId = ZT_GameMaster::getInstance().nFriendId = FriendRow::idOf(friendID);
    ZT_ApiMng::send("ApplyUserFriendAPI_NG",
                    make<ApplyUserFriendAPI>(userId, FriendState::NG, bind(this, &FriendList::_onNGApplyUserFriendAPI)));
}

void FriendList::_onNGApplyUserFriendAPI(bool success) {
    if (!success) return;
    if (lastStatus() == FriendStatus::Done) {
        // Lowers the count before UpdateUserStatus(), so that the refresh already finds the new
        // one.
        noteDeclined(ZT_GameMaster::getInstance().nFriendId);
        home().UpdateUserStatus();
    }
    const char* message = FriendStatus::messageOf(lastStatus());
    tell(message, message);
}

void FriendList::onRequestButtonClick(Ref<Object> button) {
    // Hidden at once, so that the same player cannot be asked twice from this row.
    if (TargetMode == FriendMode::QuestClear) button->setActive(false);
    RequestFriend(button->parent()->name());
}

void FriendList::RequestFriend(const Text& rowName) {
    // No question comes first, so the id is taken straight from the row and friendID is left
    // alone.
    ZT_ApiMng::send(make<ApplyUserFriendAPI>(FriendRow::idOf(rowName), FriendState::Apply, bind(this, &FriendList::_onApplyUserFriendAPI)));
}

void FriendList::_onApplyUserFriendAPI(bool success) {
    if (!success) return;
    // Asking has a notice of its own, "Message_ApplyFriend", which onWindowClick() follows up by
    // mode.
    const char* message = FriendStatus::messageOf(lastStatus(), "Message_ApplyFriend");
    tell(message, message, lastStatus() == FriendStatus::Done ? "Message_FriendApply" : "Message_CommonConfirm");
}

/// Made literal, since dialogs read markup.
Text FriendList::scoutedName() const {
    // Looks up friendID, so that has to be set first. Someone who is not in the list gives an
    // empty name.
    const Ref<L_FRIEND> other = listFriend ? listFriend->find(&L_FRIEND::USER_ID, FriendRow::idOf(friendID)) : Ref<L_FRIEND>();
    return other ? literal(other->FRIEND_NAME) : Text("");
}

void FriendList::onScoutButtonClick(Ref<Object> obj) {
    // Set before scoutedName() reads it for the question. confirm() does not serve here, since
    // this text takes the name as an argument.
    friendID = toText(FriendRow::idOf(obj->name()));
    FriendDialogs::confirm("Scout_Check", "", ZT_CommonText::Get("GuildMessScoutCheck", scoutedName()),
                           bind(this, &FriendList::onWindowClick));
}

void FriendList::_onScoutGuildAPI(bool success) {
    using namespace ZT_WindowMng;
    using enum ZT_GuildDef::E_CODE;
    if (!success) return;
    const OnButtonClick onClick = bind(this, &FriendList::onWindowClick);
    const auto code = ZT_Guild::getInstance().Code;
    if (code == SUCCESS)
        return ZT_WindowMng::tell("Win_Scout", "", ZT_CommonText::Get("GuildMessScoutFriend", scoutedName()), onClick, "Yes");
    WinParams params{{KEY_TITLE, ""}, {KEY_C_BTN, "Ｏ  Ｋ"}};
    const char* message = code == OVER_MEMBER    ? "GuildMessMemberMax"
                          : code == PENALTY_TIME ? "GuildMessPenaltyTime"
                          : code == OTHER_GUILD  ? "GuildMessOtherGuild"
                          : code == NOT_FRIEND   ? "GuildMessNotFriend"
                                                 : nullptr;
    // A code that has no text here still opens the window, only without setting a message.
    if (message) params.set(KEY_MESSAGE, ZT_CommonText::Get(message));
    closeWindow(0);  // the question has been answered
    addCommonPrefab(CHANGE, "Win_Error", params, ONE, {.center = onClick});
}

/// The result screen, which has been told that this is the player in question.
FriendListHost* FriendList::hostFor(int userId) const {
    FriendListHost* host = resultScreen();
    if (const auto prepared = ZT_LocalData::loadFirst<L_TEMP_PREPARE>(); host && prepared) {
        // Changed and handed over before the host is returned, so that whatever the caller starts
        // on it already concerns this player. Without a prepared record the host is returned as it
        // is.
        prepared->FRIEND_ID = userId;
        host->setPrepare(prepared);
    }
    return host;
}

void FriendList::chooseSupporter(int userId) {
    // The choice has to outlast this page, so it is kept in shared state.
    UserSelectQuestInfo::SelectFriendId = userId;
    UserSelectQuestInfo::SelectFriendCardData = ZT_Friend::GetFriendCardData(userId);
}

void FriendList::onSelectButtonClick(Ref<Object> obj) {
    const int userId = FriendRow::idOf(obj->name());
    chooseSupporter(userId);
    // On a page the deck is chosen next; on the result screen the host goes on to prepare the
    // quest.
    if (!isOnResultScreen()) return home().changePage(Home::DECK_SELECT);
    if (FriendListHost* host = hostFor(userId)) host->_prepareQuest();
}

void FriendList::onBackgroundTap(Ref<Object> friendButton) {
    if (TargetMode == FriendMode::StageSelect) onSelectButtonClick(friendButton->parent());
}

void FriendList::ShowFriendInfo(const Text& rowName) {
    // Put on the blackboard for both ways on, the info page and the host.
    const int userId = ZT_GameMaster::getInstance().TargetFriendId = FriendRow::idOf(rowName);
    if (!isOnResultScreen()) return home().changePage(Home::FRIEND_INFO);
    if (FriendListHost* host = hostFor(userId)) host->_createFriendInfo();
}

void FriendList::onShortTap(vec2 pos) {
    const Ref<Object> pressed = Pointer::topmostAt(pos).object;
    // Only an object with a Button counts; a tap on anything else does nothing.
    if (!pressed || !pressed->get<Button>()) return;
    const Text& name = pressed->name();
    const Ref<Object> row = pressed->parent();
    // The names must match those of the objects on screen. A request gets the button itself, which
    // it may hide; the other actions get the row or its name.
    if (name == "ApproveButton") onApproveButtonClick(row);
    else if (name == "CancelButton") onCancelButtonClick(row);
    else if (name == "CardSprite" || name == "DetailButton") ShowFriendInfo(row->name());
    else if (name == "RequestButton") onRequestButtonClick(pressed);
    else if (name == "RejectButoon") onRejectButtonClick(row);
    else if (name == "RemoveButton") onRemoveButtonClick(row);
    else if (name == "Background" && TargetMode == FriendMode::StageSelect) {
        // This only chooses, without going on to the deck or the quest. hostFor() is called for
        // what it tells the host, and its result is not needed.
        chooseSupporter(FriendRow::idOf(row->name()));
        hostFor(FriendRow::idOf(row->name()));
    }
}

void FriendList::OnBackButtonClick() {
    if (isOnResultScreen()) {
        // Where back leads from the result screen is for the host to decide.
        if (FriendListHost* host = resultScreen()) host->OnBackButtonClick();
        return;
    }
    // The first press gets the old value false and goes on; later ones get true and stop, until
    // Init() resets it.
    if (std::exchange(isBackButton, true)) return;
    home().playSe_Button(true);
    // Supporters lead back to the choice of stage, a search to the friend list, and the remaining
    // modes to the friend menu.
    home().changePage(TargetMode == FriendMode::StageSelect ? Home::QUEST_STAGE_SELECT
                      : TargetMode == FriendMode::Search    ? Home::FRIEND_LIST
                                                            : Home::FRIEND_MENU);
}
