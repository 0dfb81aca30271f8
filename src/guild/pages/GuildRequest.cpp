/*
 * Shows the guild the player has applied to on one tab and the guilds that scout him on the other,
 * both picked from the same guild list by their state. _drawTab draws either tab and shows a
 * notice when there is nothing. A scouting guild opens in GuildInfo, while an application can be
 * cancelled here. Once the windows are gone, the page redraws its tab or, if the player has become
 * a member, leaves for the menu.
 */
#include "guild/pages/GuildRequest.h"

#include "data/ZT_Guild.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/Button.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"

REGISTER(GuildRequest)

void GuildRequest::onPageStart() {
    // openScout leads to GUILD_INFO, so a player coming back from there finds the scout tab again.
    _drawTab(home().getPrevPage() == Home::GUILD_INFO ? SCOUT : REQUEST);
}

void GuildRequest::_drawTab(E_TAB tab) {
    // Remembered for onWindowsGone, which redraws the tab that was open.
    eTab = tab;
    GuildViews::showTab(*child("Content/Tab_Request"), "btn_text_girudo", tab == REQUEST);
    GuildViews::showTab(*child("Content/Tab_Scout"), "btn_text_scout", tab == SCOUT);
    const Ref<Object> goRequest = child("Content/Field_Guild/Field_Request"), goScout = child("Content/Field_Guild/Field_Scout");
    goRequest->setActive(tab == REQUEST);
    goScout->setActive(tab == SCOUT);

    const Ref<Object> field = tab == REQUEST ? goRequest : goScout, list = field->child("Scroll_GuildList");
    // Draws first and then uses the result to show either the list or the notice, never both.
    const bool hasAny = tab == REQUEST ? drawRequest(*list) : drawScouts(*list);
    list->setActive(hasAny);
    field->child("Field_NotRequest")->setActive(!hasAny);

    // The badge depends on the number of scouts and not on the open tab, so it is refreshed on
    // either.
    GuildViews::showBadge(*child("Content/Tab_Scout"), ZT_Guild::getInstance().scoutCount() > 0);
    home().drawBatch();
}

bool GuildRequest::drawRequest(const Object& list) {
    const ZT_Guild& state = ZT_Guild::getInstance();
    const auto& guilds = state.GuildList();
    // The list may be null, which counts as no application. Otherwise find looks for the one guild
    // in the state APPLYING.
    const auto applied =
        guilds ? guilds->find(&L_GUILD::SUBSCRIBE_STATE, int(ZT_GuildDef::E_SUBSCRIPTION_STATE::APPLYING)) : nullptr;
    if (!applied) return false;
    // Cancelling reads the id and name from here, even after the reply. Without an application the
    // field is left as it was.
    guildRequest = applied;
    GuildViews::showSummary(*list.child("Field_Guild/Unit_Guild"), *applied);
    GuildViews::write(list, "Field_Guild/Label_Date",
                      state.User() ? GuildViews::dateText(state.User()->INS_DATE, "申請日：yyyy/MM/dd") : Text(""));
    return true;
}

bool GuildRequest::drawScouts(const Object& list) {
    const Ref<Object> grid = list.child("Grid");
    // Has to come first, as the return value counts the grid's children and old rows would be
    // taken for scouts.
    grid->destroyChildren();
    int index = -1;
    for (auto& guild : ZT_Guild::getInstance().GuildList()) {
        // Counts skipped guilds too, so a row's name gives the place in the whole list. With an
        // applied guild first and two scouts after it, the rows are Unit_Guild_1 and Unit_Guild_2.
        ++index;
        if (guild->SUBSCRIBE_STATE != int(ZT_GuildDef::E_SUBSCRIPTION_STATE::SCOUT)) continue;
        const Ref<Object> row = instantiate(Text(GuildViews::PREFAB_PATH) + "Unit_GuildScout", grid);
        row->setName(format("Unit_Guild_{0}", index));
        GuildViews::showSummary(*row, *guild);
        row->child("Button_ScoutInfo")->get<Button>()->onClick.add(bind(this, [this, guild] { openScout(guild); }));
    }
    return grid->childCount() > 0;
}

void GuildRequest::openScout(const Ref<L_GUILD>& guildScout) {
    if (!canTap()) return;
    home().playSe_Button(true);
    home().changePage(
        Home::GUILD_INFO,
        {{"SearchName", guildScout->NAME}, {"GuildId", guildScout->ID}, {"Type", int(ZT_GuildDef::E_INFO_TYPE::SCOUT)}});
}

void GuildRequest::onButton(const Text& name) {
    if (name == "Tab_Request") return _drawTab(REQUEST);
    if (name == "Tab_Scout") return _drawTab(SCOUT);
    if (name == "Button_Cancel") return confirm("Win_CancelCheck", ZT_GuildDef::MESS_APPLY_CANCEL_CHECK, guildRequest->NAME);
    if (name == "Button_Search") return home().changePage(Home::GUILD_SEARCH);
    if (name == "Button_back") home().prevPage();
}

void GuildRequest::onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) {
    // Only ONE sends the cancellation, and the window is then not closed here. Any other button
    // just closes it.
    if (goWindow->name() == "Win_CancelCheck" && eType == ZT_WindowMng::ONE)
        return void(
            ZT_ApiMng::send(make<CancelApplyGuildAPI>(guildRequest->ID, answered(&GuildRequest::_onCancelApplyGuildAPI))));
    ZT_WindowMng::closeWindow(0);
}

void GuildRequest::onWindowsGone() {
    // The reply may have made the player a member, in which case applications and scouts no longer
    // concern him.
    ZT_Guild::getInstance().isMember() ? home().changePage(Home::GUILD_MENU) : _drawTab(eTab);
}

void GuildRequest::_onCancelApplyGuildAPI() {
    using namespace ZT_GuildDef;
    report({{E_CODE::SUCCESS, "Win_Cancel", MESS_APPLY_CANCEL, guildRequest->NAME},
            {E_CODE::DISSOLVED, "Win_ApplyError", MESS_DISSOLVED},
            {E_CODE::APPROVED, "Win_ApplyError", MESS_APPROVED},
            {E_CODE::DESMISSAL, "Win_ApplyError", MESS_DESMISSAL_APPLY},
            {E_CODE::WELCOME_GUILD, "Win_Welcome", MESS_WELCOME_GUILD, ownGuildName()}},
           "Win_ApplyError");
}
