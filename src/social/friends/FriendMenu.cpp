/*
 * Labels the friends menu, then asks the server for the player's relations to show how many
 * requests wait for an answer. The reply has to be in the stored friend table by the time
 * _onGetUserFriendAPI() counts the Applied rows there. The list and search buttons meet in open(),
 * which hands the chosen mode to the next page through ZT_GameMaster::TargetMode.
 */
#include "social/friends/FriendMenu.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/ZT_Friend.h"

REGISTER(FriendMenu)

void FriendMenu::onPageStart() {
    setLabelText("NavigationBar/Text", ZT_CommonText::Get("Title_FriendMenu"));
    SetMenu();
}

void FriendMenu::SetMenu() {
    setLabelText("List_Button/Text", ZT_CommonText::Get("FriendList"));
    setLabelText("Apply_Button/Text", ZT_CommonText::Get("FriendApply"));
    setLabelText("Request_Button/Text", ZT_CommonText::Get("FriendRequest"));
    setLabelText("Search_Button/Text", ZT_CommonText::Get("FriendSearch"));
    ZT_ApiMng::send(make<GetUserFriendAPI>(bind(this, &FriendMenu::_onGetUserFriendAPI)));
}

void FriendMenu::setLabelText(std::string_view name, const Text& text) { ZT_Friend::SetLabelText(&object(), name, text); }

void FriendMenu::_onGetUserFriendAPI(bool success) {
    // A failed request leaves the count and the user status as they were.
    if (!success) return;
    const int waiting = int(ZT_Friend::GetLocalUserFriend(FriendState::Applied)->size());
    child("Request_Button/CountLabel")->setActive(waiting > 0);
    setLabelText("Request_Button/CountLabel/Text", toText(waiting));
    home().UpdateUserStatus();
}

void FriendMenu::open(FriendMode mode) {
    if (!canTap()) return;
    ZT_GameMaster::getInstance().TargetMode = mode;
    // The modes other than Search share FRIEND_LIST, so TargetMode has to be set before the page
    // changes.
    gotoPage(mode == FriendMode::Search ? Home::FRIEND_SEARCH : Home::FRIEND_LIST);
}

void FriendMenu::OnBackButtonClick() { gotoPage(Home::MY_PAGE); }
