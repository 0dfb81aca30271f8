/*
 * Finds another player by the number typed in. OnSearch() has faultOf() check the input and tells
 * a fault in a window; otherwise it converts the number to a user id and sends the search. The
 * reply takes the place of the stored friend table, so resultSearch() reads the first row there as
 * the player found and an empty table as nobody. If no relation stands in the way, the id goes to
 * the info page through ZT_GameMaster::TargetFriendId.
 */
#include "social/friends/FriendSearch.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "engine/ui/controls/InputField.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/ZT_Friend.h"

REGISTER(FriendSearch)

namespace {
constexpr int idDigits = 9;

int storedUserId() {
    const auto status = ZT_LocalData::loadFirst<U_STATUS>();
    return status ? status->USER_ID : 0;
}
}  // namespace

void FriendSearch::onPageStart() {
    // The info page leads here from any list; whoever is found is a stranger all the same.
    ZT_GameMaster::getInstance().TargetMode = FriendMode::Search;
    // The number shown to players differs from the stored USER_ID and has to be converted in both
    // directions.
    const int ownId = readInt(ZT_User::ConvertDispUserID(storedUserId())).value_or(0);
    ZT_Friend::SetLabelText(&object(), "NavigationBar/Text", ZT_CommonText::Get("FriendSearch"));
    ZT_Friend::SetLabelText(&object(), "Contents/InvitationID/Text", format(ZT_CommonText::Get("FriendSearchUserId"), ownId));
    ZT_Friend::SetLabelText(&object(), "Contents/SearchBox/Text", ZT_CommonText::Get("FriendSearchLabel"));
}

Ref<InputField> FriendSearch::getSearchTextUIInput() const { return child("Contents/SearchInput")->get<InputField>(); }

void FriendSearch::OnInputField() {
    const Ref<InputField> input = getSearchTextUIInput();
    input->limit = idDigits;
    // The text is written back after the limit is set, so that this write already runs under it.
    input->setText(input->text());
}

// The tests build on each other: blanks alone, wide ones included, count as no input; then nine
// ASCII digits are required, so "1234 5678" has the right length but fails on its space. Just then
// is the number fit for conversion. `ownId` is the stored id, not the displayed one, and 0 means
// that no user is stored.
const char* FriendSearch::faultOf(std::string_view typed, int ownId) {
    if (ownId <= 0 || replaceAll(replaceAll(typed, " ", ""), "\u3000", "").empty()) return "Message_NoUserID";
    if (typed.size() != idDigits || typed.find_first_not_of("0123456789") != typed.npos) return "Message_BadFormat";
    return ZT_User::ConvertUserIDFromDispUserID(typed) == ownId ? "Message_OtherUser" : nullptr;
}

void FriendSearch::OnSearch() {
    if (!canTap()) return;
    home().playSe_Button(true);
    const Text typed = getSearchTextUIInput()->text();
    if (const char* fault = faultOf(typed, storedUserId())) return tell(fault);
    const int userId = ZT_User::ConvertUserIDFromDispUserID(typed);
    ZT_ApiMng::send(make<SearchUserFriendAPI>(userId, bind(this, &FriendSearch::_onSearchUserFriendAPI)));
}

void FriendSearch::_onSearchUserFriendAPI(bool success) {
    // The answer may come when the page is no longer drawn; then no window and no page change may
    // follow.
    if (success && isDraw()) resultSearch();
}

void FriendSearch::resultSearch() {
    const auto found = ZT_LocalData::loadFirst<L_FRIEND>();
    if (!found) return tell("Message_NoTargetUser");
    // A friendship or an open request in either direction ends the search with a message. Other
    // states, such as Stranger or Cancel, fall through to the info page.
    switch (found->STATE_ID) {
        case FriendState::Friend: return tell("Message_FriendAlready");
        case FriendState::Apply: return tell("Message_ApplyAlready");
        case FriendState::Applied: return tell("Message_AppliedAlready");
    }
    // Set before the page change, so that the id is in place when the next page starts.
    ZT_GameMaster::getInstance().TargetFriendId = found->USER_ID;
    home().changePage(Home::FRIEND_INFO);
}

void FriendSearch::tell(const char* textId) {
    ZT_WindowMng::tell(textId, ZT_CommonText::Get("Message_FriendSearchResult"), ZT_CommonText::Get(textId),
                       bind(this, &FriendSearch::onWindowClick), "Close");
}

void FriendSearch::GetUserFriend() { ZT_ApiMng::send(make<GetUserFriendAPI>(bind(this, &FriendSearch::_onGetUserFriendAPI))); }

void FriendSearch::OnBackButtonClick() {
    if (!canTap()) return;
    if (const Ref<Object> avatar = Object::find("FriendAvatar")) avatar->destroy();
    gotoPage(Home::FRIEND_MENU);
}
