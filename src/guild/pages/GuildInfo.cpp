/*
 * Shows one guild with its members and lets the player apply to it, or accept or decline its
 * scouting. setParam chooses the guild and the set of buttons, onPageStart asks for the data, and
 * the reply fills the page. Buttons open check windows, whose first button sends the request. Each
 * reply sets isDone_, and onWindowsGone uses it with isDeclined_ to choose the page that follows.
 */
#include "guild/pages/GuildInfo.h"

#include "core/ZT_CommonText.h"
#include "data/ZT_Guild.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "guild/windows/GuildWindows.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"

REGISTER(GuildInfo)

void GuildInfo::setParam(const PageParams& dicParam) {
    using ZT_GuildDef::E_INFO_TYPE;
    // std::get_if gives null for a null pointer or another type, so a parameter that is absent
    // leaves the field with its former value.
    if (const Text* name = std::get_if<Text>(dicParam.find("SearchName"))) sSearchName = *name;
    if (const int* id = std::get_if<int>(dicParam.find("GuildId"))) nGuildId = *id;
    const int* type = std::get_if<int>(dicParam.find("Type"));
    // Without a "Type" the page shows the search buttons, just as for a guild that was found by
    // searching.
    const bool isScouted = type && *type == int(E_INFO_TYPE::SCOUT);
    child("Content/Field_Button_Search")->setActive(!isScouted);
    child("Content/Field_Button_Scout")->setActive(isScouted);
}

void GuildInfo::onPageStart() {
    ePhase = WAIT;
    ZT_ApiMng::send(make<GetGuildAPI>(nGuildId, answered(&GuildInfo::_onGetGuildAPI)));
}

void GuildInfo::_onGetGuildAPI() {
    ZT_Guild& state = ZT_Guild::getInstance();
    const Ref<L_GUILD> guild = state.GuildInfo();
    // A success is not enough: the reply must also hold a guild, and the very one that was asked
    // for. If 7 was requested and the state holds guild 5, the page counts as done and nothing of
    // guild 5 is drawn.
    isDone_ = state.Code != E_CODE::SUCCESS || !guild || guild->ID != nGuildId;
    if (isDone_) {
        // A success that brought no fitting guild has no refusal to report, so it gets a message
        // of its own.
        state.Code == E_CODE::SUCCESS ? tell("Win_Error", ZT_CommonText::Get(ZT_GuildDef::MESS_ERROR_INFO)) : reportRefusal();
        // Reset only after the code has served to choose the message. The return below leaves
        // ePhase at WAIT, and isDone_ later leads to the guild menu.
        state.Code = E_CODE::NONE;
        return;
    }
    // Both lists receive the fresh record, so pages that draw from them agree with what is shown
    // here.
    state.updateGuildList(guild);
    state.updateGuildSearchList(guild);
    sGuildName = guild->NAME;
    GuildViews::showStatus(object(), *guild, state.GuildInfoMember());
    _changeDrawMemberList();
    ePhase = ACT_IN;
}

void GuildInfo::_changeDrawMemberList() {
    const Ref<Object> goTabMember = child("Content/Field_Guild/Frame/Field_Member"),
                      grid = goTabMember->child("ScrollMember/Grid");
    // Uses the page's own eMemberSort, also when called again after a new choice. The old rows are
    // destroyed first, or each new order would add a second set.
    GuildViews::showSortType(*goTabMember, eMemberSort);
    grid->destroyChildren();
    // Takes only subscribed members, and of these only the ones whose GUILD_ID is this guild's, so
    // that records of another guild in the list get no row.
    for (auto& member :
         GuildViews::sorted(ZT_Guild::getInstance().GuildInfoMember(), ZT_GuildDef::E_SUBSCRIPTION_STATE::SUBSCRIDE, eMemberSort))
        if (member->GUILD_ID == nGuildId) GuildViews::addMemberRow("Unit_GuildUser", *grid, *member);
}

void GuildInfo::onButton(const Text& name) {
    using namespace ZT_GuildDef;
    if (name == "Button_MemberSort") return openWindow("Win_GuildMemberSort", {{"SelectSort", toText(eMemberSort)}});
    if (name == "Button_Desmissal") return confirm("Win_DesmissalCheck", MESS_SCOUT_DESMISSAL_CHECK, sGuildName);
    if (name == "Button_Join") return confirm("Win_JoinCheck", MESS_JOIN_GUILD_CHECK, sGuildName);
    // Hands the search text back, so that GuildSearch can show the same results again.
    if (name == "Button_back") return home().prevPage({{"SearchName", sSearchName}});
    if (name == "Button_GuildApply") ZT_ApiMng::send(make<ApplyGuildAPI>(nGuildId, answered(&GuildInfo::_onApplyGuildAPI)));
}

void GuildInfo::onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) {
    const Text& window = goWindow->name();
    if (window == "Win_GuildMemberSort") return onWindowClick_MemberSort(goWindow, eType);
    // Returning here skips closeWindow when the request goes out. Any button other than ONE falls
    // through to the last line, which closes the window without sending.
    if (window == "Win_DesmissalCheck" && eType == ZT_WindowMng::ONE)
        return void(ZT_ApiMng::send(make<RefuseScoutGuildAPI>(nGuildId, answered(&GuildInfo::_onRefuseScoutGuildAPI))));
    if (window == "Win_JoinCheck" && eType == ZT_WindowMng::ONE)
        return void(ZT_ApiMng::send(make<ApprovalScoutGuildAPI>(nGuildId, answered(&GuildInfo::_onApprovalScoutGuildAPI))));
    ZT_WindowMng::closeWindow(0);
}

void GuildInfo::onWindowClick_MemberSort(const Ref<Object>& goWindow, E_BTN_TYPE eType) {
    ZT_WindowMng::closeWindow(0);
    if (eType != ZT_WindowMng::ONE) return;
    // The choice lives in this page alone and is not written to ZT_Guild, unlike the order in the
    // player's own guild.
    eMemberSort = goWindow->get<Win_GuildMemberSort>()->nToggle;
    _changeDrawMemberList();
}

void GuildInfo::onWindowsGone() {
    // Must be tested first, because a successful refusal sets both flags. SUCCESS gives
    // isDeclined_ and goes back a page; DISSOLVED gives only isDone_ and goes to the guild menu.
    if (isDeclined_) return home().prevPage();  // to those who scout him as well
    if (isDone_) home().changePage(Home::GUILD_MENU);
}

void GuildInfo::_onApplyGuildAPI() {
    using namespace ZT_GuildDef;
    // Set for every code, refusals included, and before the report, so that the flag stands when
    // the windows are gone.
    isDone_ = true;
    report({{E_CODE::SUCCESS, "Win_ApplyGuild", MESS_APPLY},
            {E_CODE::DISSOLVED, "Win_ApplyError", MESS_DISSOLVED},
            {E_CODE::OVER_MEMBER, "Win_ApplyError", MESS_MEMBER_MAX},
            {E_CODE::PENALTY_TIME, "Win_ApplyError", MESS_PENALTY_TIME},
            {E_CODE::APPROVED, "Win_ApplyError", MESS_APPROVED},
            {E_CODE::WELCOME_GUILD, "Win_Welcome", MESS_WELCOME_GUILD, sGuildName},
            {E_CODE::APPLYING, "Win_ApplyError", MESS_APPLYING}},
           "Win_ApplyError");
}

void GuildInfo::_onApprovalScoutGuildAPI() {
    using namespace ZT_GuildDef;
    isDone_ = true;
    report({{E_CODE::SUCCESS, "Win_Join", MESS_JOIN_GUILD, sGuildName},
            {E_CODE::DISSOLVED, "Win_Error", MESS_DISSOLVED},
            {E_CODE::OVER_MEMBER, "Win_Error", MESS_MEMBER_MAX},
            {E_CODE::PENALTY_TIME, "Win_Error", MESS_PENALTY_TIME},
            {E_CODE::APPROVED, "Win_Error", MESS_APPROVED},
            {E_CODE::DESMISSAL, "Win_Error", MESS_APPLY_DESMISSAL},
            {E_CODE::CANCEL_SCOUT, "Win_Error", MESS_CANCEL_SCOUT},
            {E_CODE::SCOUT_TIMEOUT, "Win_Expired", MESS_EXPIRED},
            {E_CODE::WELCOME_GUILD, "Win_Welcome", MESS_WELCOME_GUILD, ownGuildName()}});
}

void GuildInfo::_onRefuseScoutGuildAPI() {
    using namespace ZT_GuildDef;
    isDone_ = true;
    // Only a refusal of scouting that the server accepted goes back to the page before; every
    // other code leaves through the menu.
    isDeclined_ = ZT_Guild::getInstance().Code == E_CODE::SUCCESS;
    report({{E_CODE::SUCCESS, "Win_Refuse", MESS_SCOUT_DESMISSAL, sGuildName},
            {E_CODE::DISSOLVED, "Win_Error", MESS_DISSOLVED},
            {E_CODE::APPROVED, "Win_Error", MESS_APPROVED},
            {E_CODE::DESMISSAL, "Win_Error", MESS_APPLY_DESMISSAL},
            {E_CODE::CANCEL_SCOUT, "Win_Error", MESS_CANCEL_SCOUT},
            {E_CODE::WELCOME_GUILD, "Win_Welcome", MESS_WELCOME_GUILD, ownGuildName()}});
}
