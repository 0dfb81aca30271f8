/*
 * Runs the page of the player's own guild: its head, its three tabs and the marks of news on them.
 * `onPageStart` picks the parts for leader or member and opens the chat tab, which sends the first
 * request. Replies change the shared `ZT_Guild`; the page is then drawn anew from it, for reported
 * answers not before `onWindowsGone`. Taps arrive in `onButton`, which passes on to the chat what
 * it does not know itself.
 */
#include "guild/own/GuildDetail.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_Guild.h"
#include "guild/GuildViews.h"
#include "home/HomePages.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(GuildDetail)

void GuildDetail::onPageStart() {
    using namespace ZT_GuildDef;
    const Ref<Object> frame = child("Content/Field_Guild/Frame");
    // `_drawBatch` relies on this choice: it looks for the tabs of applicants and scouted players
    // just in the leader's field.
    goTabMember = frame->child(isLeader() ? "Field_Leader" : "Field_Member");
    goTabChat = frame->child("Field_Chat");
    goWin_Stamp = child("Win_Stamp");
    frame->child("Camp/Picture")->get<ZT_ImageLoader>()->setup_assetBundle("guild", "guild_camp");
    child("Content/Field_Status/Button_CommentEdit")->setActive(isLeader());
    GuildViews::write(object(), "Content/Button_GuildRemove/Text",
                      ZT_CommonText::Get(isLeader() ? LABEL_GUILD_REMOVE : LABEL_GUILD_WITHDRAWAL));
    // Set before the tab is drawn, because this phase makes `_changeDrawTab` fetch the chat even
    // when no new messages are announced.
    ePhase = CONNECTING;
    // Without a guild there is nothing to draw, and `update` leads on to the menu.
    if (!ZT_Guild::getInstance().isMember()) return;
    drawStatus();
    _changeDrawTab(E_TAB::CHAT);
}

/// Whatever has taken the guild from the player, he goes to the menu once no window tells of it any more.
void GuildDetail::update() {
    // The test for leaving keeps the change of page from being asked for again once it is under
    // way. An open window is waited for, so the player can read why the guild is gone.
    if (!isLeaving() && !ZT_WindowMng::isDrawWindow() && (isShutOut_ || !ZT_Guild::getInstance().isMember()))
        home().changePage(Home::GUILD_MENU);
    GuildPage::update();
}

void GuildDetail::onWindowsGone() {
    // The flag is cleared even if the player is shut out. Windows that close without a reply
    // before them cause no redraw.
    if (!std::exchange(hasReply_, false) || isShutOut_) return;
    drawStatus();
    _changeDrawTab(eTab);
    // Settings still kept here were not accepted, so the editor opens again with what the player
    // had entered. Emptying them at the same time makes this happen once.
    if (!sentSettings_.empty()) openWindow("Win_GuildEdit", std::exchange(sentSettings_, {}));
}

bool GuildDetail::isLeader() const {
    const auto& user = ZT_Guild::getInstance().User();
    return user && user->POSITION == int(ZT_GuildDef::E_POSITION::LERDER);
}

void GuildDetail::drawStatus() {
    const ZT_Guild& state = ZT_Guild::getInstance();
    if (!state.Guild()) return;
    GuildViews::showStatus(object(), *GuildViews::asListed(*state.Guild()), state.Member());
}

void GuildDetail::_changeDrawTab(E_TAB tab) {
    eTab = tab;
    const Ref<Object> tabs = child("Content/Field_Guild");
    GuildViews::showTab(*tabs->child("Tab_Chat"), "btn_text_greeting", tab == E_TAB::CHAT);
    GuildViews::showTab(*tabs->child("Tab_Member"), "btn_text_member", tab == E_TAB::MEMBER);
    tabs->child("Tab_Top/On")->setActive(tab == E_TAB::TOP);
    tabs->child("Frame/Camp")->setActive(tab == E_TAB::TOP);
    goTabMember->setActive(tab == E_TAB::MEMBER);
    goTabChat->setActive(tab == E_TAB::CHAT);
    // The member list is built anew at each visit, on the part that was open last.
    if (tab == E_TAB::MEMBER) _changeDrawMemberList(eTabMember);
    // Otherwise the log that is already drawn stays, and changing tabs costs no request.
    if (tab == E_TAB::CHAT && (ZT_Guild::getInstance().IsChatUpdate || ePhase == CONNECTING)) fetchChat();
    _drawBatch();
}

void GuildDetail::_drawBatch() {
    const ZT_Guild& state = ZT_Guild::getInstance();
    GuildViews::showBadge(*child("Content/Field_Guild/Tab_Chat"), state.IsChatUpdate);
    if (isLeader()) {
        // The outer tab sums up the inner ones: with no applicants and two scouted players, it and
        // "Tab_MemberScout" get a badge, "Tab_MemberApply" none.
        GuildViews::showBadge(*child("Content/Field_Guild/Tab_Member"), state.applyMemberCount() + state.scoutMemberCount() > 0);
        GuildViews::showBadge(*goTabMember->child("Tab_MemberApply"), state.applyMemberCount() > 0, 32);
        GuildViews::showBadge(*goTabMember->child("Tab_MemberScout"), state.scoutMemberCount() > 0, 32);
    }
    home().drawBatch();
}

void GuildDetail::onButton(const Text& name) {
    const ZT_Guild& state = ZT_Guild::getInstance();
    // The cases below dereference the guild and the membership, so nothing is handled without
    // them.
    if (!state.isMember()) return;
    if (name == "Tab_Top") return _changeDrawTab(E_TAB::TOP);
    if (name == "Tab_Member") return _changeDrawTab(E_TAB::MEMBER);
    if (name == "Tab_Chat") return _changeDrawTab(E_TAB::CHAT);
    if (name == "Tab_Subscriber") return _changeDrawMemberList(E_TAB_MEMBER::MEMBER);
    if (name == "Tab_MemberApply") return _changeDrawMemberList(E_TAB_MEMBER::APPLY);
    if (name == "Tab_MemberScout") return _changeDrawMemberList(E_TAB_MEMBER::SCOUT);
    if (name == "Button_GuildRemove") return askToLeave();
    if (name == "Button_MemberSort") return openWindow("Win_GuildMemberSort", {{"SelectSort", toText(state.User()->SORT_TYPE)}});
    if (name == "Button_CommentEdit")
        return openWindow("Win_GuildEdit", settings(state.Guild()->COMMENT, state.Guild()->POLICY, state.Guild()->SUBSCRIPTION));
    // The test is turned round: every name that is still left goes to the chat, and the two lines
    // after it belong to "Button_GotoFriend". The mode is set before the page changes so that the
    // friend page can find it.
    if (name != "Button_GotoFriend") return onChatButton(name);
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
    home().changePage(Home::FRIEND_LIST);
}

void GuildDetail::onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) {
    // The window stays open if `act` returns true, as the window with the answer will replace it.
    // Any other button, or an action that returns false, closes it.
    if (eType == ZT_WindowMng::ONE && act(*goWindow)) return;
    ZT_WindowMng::closeWindow(0);
}
