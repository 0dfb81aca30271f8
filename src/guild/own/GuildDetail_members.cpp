/*
 * Lists a guild's members, applicants and scouted players, and carries a tap on one of them
 * through to the server's reply. A row button stores its member in lMember and opens a window;
 * act() turns that window into a request, and the matching reply method reports the result through
 * reportAndRedraw. Windows and replies read lMember, or sGuildNameBuf when the player leaves, so
 * these are filled before a window opens. Edited settings and the sort order also come in through
 * act(), the latter without a request.
 */
#include "core/ZT_CommonText.h"
#include "data/ZT_Guild.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "guild/own/GuildDetail.h"
#include "guild/windows/GuildWindows.h"
#include "net/ZT_ApiMng.h"

// Redraws one tab from what ZT_Guild already holds, without a request. On the chat tab, or for a
// player without a guild, it returns before eTabMember is touched, so the remembered tab stays as
// it was.
void GuildDetail::_changeDrawMemberList(E_TAB_MEMBER tab) {
    using State = ZT_GuildDef::E_SUBSCRIPTION_STATE;
    const ZT_Guild& state = ZT_Guild::getInstance();
    if (eTab == E_TAB::CHAT || !state.isMember()) return;
    // std::exchange stores the new tab and hands back the old one. Going from MEMBER to APPLY
    // gives true and scrolls the list to its top below; redrawing MEMBER over MEMBER gives false
    // and keeps the scroll position.
    const bool isAnotherTab = std::exchange(eTabMember, tab) != tab, isScout = tab == E_TAB_MEMBER::SCOUT;
    const State wanted = isScout ? State::SCOUT : tab == E_TAB_MEMBER::APPLY ? State::APPLYING : State::SUBSCRIDE;
    const GuildViews::Members listSortMember = GuildViews::sorted(state.Member(), wanted, state.User()->SORT_TYPE);
    const bool hasAny = !listSortMember.empty();

    GuildViews::showSortType(*goTabMember, state.User()->SORT_TYPE);
    // Members and applicants share ScrollMember, while scouted players have a scroll of their own.
    goTabMember->child("ScrollMember")->setActive(hasAny && !isScout);
    // The tabs and the scout fields are touched only for a leader. On the scout tab ScrollScout
    // and ScrollNotScout are opposites, so an empty list shows the second; on the other two tabs
    // both are off.
    if (isLeader()) {
        GuildViews::showTab(*goTabMember->child("Tab_Subscriber"), "btn_sub_blue_text_member", tab == E_TAB_MEMBER::MEMBER);
        GuildViews::showTab(*goTabMember->child("Tab_MemberApply"), "btn_sub_blue_text_syouninmati", tab == E_TAB_MEMBER::APPLY);
        GuildViews::showTab(*goTabMember->child("Tab_MemberScout"), "btn_sub_blue_text_scout", isScout);
        goTabMember->child("ScrollScout")->setActive(hasAny && isScout);
        goTabMember->child("ScrollNotScout")->setActive(!hasAny && isScout);
    }

    const Ref<Object> grid = goTabMember->child(isScout ? "ScrollScout/Mask/Grid" : "ScrollMember/Grid");
    // The grid may still hold rows of the tab before, since MEMBER and APPLY fill the same one.
    // Without this the two lists would run together.
    grid->destroyChildren();
    for (auto& member : listSortMember) addRow(*grid, member);
    if (isAnotherTab) grid->getAbove<ScrollView>()->setVerticalPosition(1);
    _drawBatch();
}

void GuildDetail::addRow(Object& grid, const Ref<L_GUILD_MEMBER>& member) {
    // Indexed by the value of eTabMember, so the order here must follow the order of E_TAB_MEMBER.
    // _changeDrawMemberList has already stored the new tab by the time a row is added.
    constexpr const char* templates[] = {"Unit_GuildUser", "Unit_GuildUserApply", "Unit_GuildUserScout"};
    const Ref<Object> row = GuildViews::addMemberRow(templates[int(eTabMember)], grid, *member);
    // Not every template needs to have this button, hence the test. It shows only to a leader, and
    // neither on a row with the leader's position nor on the player's own.
    if (const Ref<Object> expel = row->child("Button_Expulsion"))
        expel->setActive(isLeader() && member->POSITION != int(ZT_GuildDef::E_POSITION::LERDER) &&
                         member->USER_ID != ZT_Guild::getInstance().User()->USER_ID);
    // One handler serves all buttons of the row and tells them apart by name. The name and the
    // reference to the member are captured by value, because the loop variable and the parameter
    // are gone when the tap comes.
    for (auto& button : row->getBelow<Button>(true))
        button->onClick.add(bind(this, [this, name = button->object().name(), member] { onRowButton(name, member); }));
}

void GuildDetail::onRowButton(const Text& button, const Ref<L_GUILD_MEMBER>& member) {
    if (!canTap()) return;
    home().playSe_Button(true);
    // Must come before the window opens: the windows' texts, the request in act() and the reply's
    // message all take the member from here.
    lMember = member;
    if (button == "Button_Expulsion") return _onClickMember();
    if (button == "Button_Cancel") return _onClickScoutMember();
    // Any other name ends up here, and one that is neither approval nor rejection does nothing.
    _onClickApplyMember(button);
}

void GuildDetail::_onClickMember() {
    // The parameters only feed the window's display. The request in act() takes the user's id from
    // lMember and not from the window.
    openWindow("Win_GuildMemberKick", {{"Name", lMember->USER_NAME},
                                       {"Class", lMember->USER_CLASS},
                                       {"Power", toText(lMember->FIGHTING_POWER)},
                                       {"Lv", ZT_CommonText::Get(ZT_GuildDef::LABEL_GUILD_USER_LV, lMember->LV)},
                                       {"CardId", toText(lMember->LEADER_CARD_ID)},
                                       {"CardAttr", toText(lMember->CARD_ATTRIBUTE_TYPE)},
                                       {"Comment", lMember->COMMENT}});
}

void GuildDetail::_onClickApplyMember(const Text& button) {
    if (button == "Button_Approval") confirm("Win_ApplyCheck", ZT_GuildDef::MESS_APPROVAL_CHECK, lMember->USER_NAME);
    if (button == "Button_Rejection") confirm("Win_ReqectionCheck", ZT_GuildDef::MESS_APPLY_DESMISSAL_CHECK, lMember->USER_NAME);
}

void GuildDetail::_onClickScoutMember() { confirm("Win_ScoutCancelCheck", ZT_GuildDef::MESS_SCOUT_CANCEL_CHECK, lMember->USER_NAME); }

void GuildDetail::askToLeave() {
    using namespace ZT_GuildDef;
    // Kept now so that the replies to dissolution and withdrawal can still name the guild,
    // whatever the reply has done to the player's own guild data.
    sGuildNameBuf = ownGuildName();
    if (isLeader()) return confirm("Win_RemoveCheck", MESS_REMOVE_GUILD_CHECK, sGuildNameBuf);
    // A member who is not the leader gets the window only with the position NORMAL; with another
    // position nothing opens.
    if (ZT_Guild::getInstance().User()->POSITION == int(E_POSITION::NORMAL))
        confirm("Win_WithdrawalCheck", MESS_WOTHDRAWAL_GUILD_CHECK, sGuildNameBuf);
}

// Chooses the action by the window's name, or by its component where input has to be read from it.
bool GuildDetail::act(const Object& goWindow) {
    ZT_Guild& state = ZT_Guild::getInstance();
    const Text& window = goWindow.name();
    // The comma operator sends the request first and then yields true, so a branch can send and
    // return in one statement.
    const auto send = [](const Ref<ZT_ApiBase>& api) { return ZT_ApiMng::send(api), true; };
    if (!state.isMember()) return false;
    if (window == "Win_GuildMemberKick")
        return send(make<DismissalGuildAPI>(lMember->USER_ID, answered(&GuildDetail::_onDismissalGuildAPI)));
    if (window == "Win_ApplyCheck")
        return send(make<ApprovalApplyGuildAPI>(lMember->USER_ID, answered(&GuildDetail::_onApprovalApplyGuildAPI)));
    if (window == "Win_ScoutCancelCheck")
        return send(make<CancelScoutGuildAPI>(lMember->USER_ID, answered(&GuildDetail::_onCancelScoutGuildAPI)));
    if (window == "Win_RemoveCheck") return send(make<DissolutionGuildAPI>(answered(&GuildDetail::_onDissolutionGuildAPI)));
    if (window == "Win_WithdrawalCheck")
        return send(make<WithdrawalGuildAPI>(state.User()->GUILD_ID, answered(&GuildDetail::_onWithdrawalGuildAPI)));
    if (const Win_GuildEdit* edit = goWindow.peek<Win_GuildEdit>()) {
        // Recorded before sending, in the same form as settings() builds. A success clears it in
        // _onCustomGuildAPI, while a refusal leaves the player's input there.
        sentSettings_ = settings(edit->sInputComment, int(edit->ePolicy), int(edit->eSubscription));
        return send(make<CustomGuildAPI>(int(edit->ePolicy), int(edit->eSubscription), edit->sInputComment,
                                         answered(&GuildDetail::_onCustomGuildAPI)));
    }
    if (window == "Win_ReqectionCheck")
        send(make<RefuseApplyGuildAPI>(lMember->USER_ID, answered(&GuildDetail::_onRefuseApplyGuildAPI)));
    if (const Win_GuildMemberSort* sort = goWindow.peek<Win_GuildMemberSort>()) {
        // The order is stored before the redraw because _changeDrawMemberList reads it from the
        // state. Passing the current tab counts as no change of tab, so the list keeps its scroll
        // position.
        state.setSortType(sort->nToggle);
        state.save();
        _changeDrawMemberList(eTabMember);
    }
    return false;
}

void GuildDetail::_onDismissalGuildAPI() {
    using namespace ZT_GuildDef;
    // Each row ties a reply code to a window and a message; a fourth entry is the name that goes
    // with the message. The other reply methods use the same layout.
    reportAndRedraw({{E_CODE::SUCCESS, "Win_Desmissal", MESS_EXPULSION, lMember->USER_NAME},
                     {E_CODE::GET_OUT, "Win_Error", MESS_GET_OUT},
                     {E_CODE::EVENT_PERIOD, "Win_Error", MESS_EVENT_PERIOD}});
}

void GuildDetail::_onApprovalApplyGuildAPI() {
    using namespace ZT_GuildDef;
    reportAndRedraw({{E_CODE::SUCCESS, "Win_Approval", MESS_APPROVAL, lMember->USER_NAME},
                     {E_CODE::OVER_MEMBER, "Win_Error", MESS_MEMBER_MAX},
                     {E_CODE::PENALTY_TIME, "Win_Error", MESS_PENALTY_TIME},
                     {E_CODE::OTHER_GUILD, "Win_Error", MESS_OTHER_GUILD},
                     {E_CODE::CANCEL_APPLYING, "Win_Error", MESS_CANCEL_APPLY},
                     {E_CODE::REQUEST_TIMEOUT, "Win_Expired", MESS_EXPIRED}});
}

void GuildDetail::_onRefuseApplyGuildAPI() {
    using namespace ZT_GuildDef;
    reportAndRedraw({{E_CODE::SUCCESS, "Win_Refuse", MESS_APPLY_DESMISSAL_DONE, lMember->USER_NAME},
                     {E_CODE::CANCEL_APPLYING, "Win_Error", MESS_CANCEL_APPLY}});
}

void GuildDetail::_onCancelScoutGuildAPI() {
    using namespace ZT_GuildDef;
    reportAndRedraw({{E_CODE::SUCCESS, "Win_ScoutCancel", MESS_SCOUT_CANCEL, lMember->USER_NAME},
                     {E_CODE::OTHER_GUILD, "Win_Error", MESS_OTHER_GUILD},
                     {E_CODE::APPROVED_SCOUT, "Win_Error", MESS_APPROVAL_SCOUT},
                     {E_CODE::DESMISSAL_SCOUT, "Win_Error", MESS_DESMISSAL_SCOUT}});
}

void GuildDetail::_onDissolutionGuildAPI() {
    using namespace ZT_GuildDef;
    reportAndRedraw({{E_CODE::SUCCESS, "Win_Remove", MESS_REMOVE_GUILD, sGuildNameBuf},
                     {E_CODE::EVENT_PERIOD, "Win_Error", MESS_EVENT_PERIOD}});
}

void GuildDetail::_onWithdrawalGuildAPI() {
    using namespace ZT_GuildDef;
    reportAndRedraw({{E_CODE::SUCCESS, "Win_Withdrawal", MESS_WOTHDRAWAL_GUILD, sGuildNameBuf},
                     {E_CODE::DISSOLVED, "Win_Error", MESS_DISSOLVED},
                     {E_CODE::EXPULSION, "Win_Error", MESS_EXPULSION_GUILD},
                     {E_CODE::EVENT_PERIOD, "Win_Error", MESS_EVENT_PERIOD}});
}

// Numbers go in as text, since the parameters are built from text: a policy of 2 becomes "2".
WinParams GuildDetail::settings(const Text& comment, int policy, int subscription) {
    return {{ZT_WindowMng::KEY_TITLE, "ギルド編集"}, {"Comment", comment}, {"Policy", toText(policy)}, {"Subscription", toText(subscription)}};
}

void GuildDetail::_onCustomGuildAPI() {
    using namespace ZT_GuildDef;
    _drawBatch();
    // A refusal leaves before sentSettings_ is cleared. Only a success goes on to drop the record,
    // redraw the status and confirm the change.
    if (ZT_Guild::getInstance().Code != E_CODE::SUCCESS)
        return reportAndRedraw(
            {{E_CODE::NG_WORD, "Win_Error", MESS_NG_WORD}, {E_CODE::SPACE_WORD, "Win_Error", MESS_SPACE_WORD}});
    sentSettings_.clear();
    drawStatus();
    tell("Win_GuildEditOk", "変更しました");
}
