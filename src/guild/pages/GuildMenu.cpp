/*
 * Asks for the player's guild state, then sends a member on to his guild and shows anybody else
 * the menu. A reply that is not a success is reported first, and onWindowsGone picks up from
 * there.
 */
#include "guild/pages/GuildMenu.h"

#include "data/ZT_Guild.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"

REGISTER(GuildMenu)

void GuildMenu::onPageStart() {
    ePhase = WAIT;
    ZT_ApiMng::send(make<GetGuildAPI>(answered(&GuildMenu::_onGetGuildAPI)));
}

void GuildMenu::_onGetGuildAPI() {
    using enum ZT_GuildDef::E_CODE;
    ZT_Guild& guild = ZT_Guild::getInstance();
    if (guild.Code == SUCCESS) return goOn();
    isReporting_ = true;
    // These codes mean that the guild data held so far no longer applies, so it is started afresh
    // before anything is reported.
    if (guild.Code == WELCOME_GUILD || guild.Code == DISSOLVED || guild.Code == EXPULSION) guild.beginAnew();
    if (guild.Code == WELCOME_GUILD)
        return report({{WELCOME_GUILD, "Win_Welcome", ZT_GuildDef::MESS_WELCOME_GUILD, ownGuildName()}});
    reportRefusal();
    // The return above spares WELCOME_GUILD from this reset, because onWindowsGone still needs
    // that code to go on.
    guild.Code = E_CODE::NONE;
}

void GuildMenu::goOn() {
    if (ZT_Guild::getInstance().isMember()) return home().changePage(Home::GUILD_DETAIL);
    if (const Ref<Object> badge = GuildViews::showBadge(*child("Button_Request"), ZT_Guild::getInstance().scoutCount() > 0)) {
        badge->setScale({0.85f, 0.85f, 1});
        badge->setAnchoredPosition({-32, 0});
    }
    home().drawBatch();
    ePhase = ACT_IN;
}

void GuildMenu::onButton(const Text& name) {
    if (name == "Button_Create") return home().changePage(Home::GUILD_CREATE);
    if (name == "Button_Request") return home().changePage(Home::GUILD_REQUEST);
    if (name == "Button_back") return home().changePage(Home::MY_PAGE);
    if (name != "Button_Search") return;
    // Cleared so that a new search does not begin with earlier results.
    ZT_Guild::getInstance().setGuildSearchList(nullptr);
    home().changePage(Home::GUILD_SEARCH);
}

void GuildMenu::onWindowClick(const Ref<Object>&, E_BTN_TYPE) {
    ZT_WindowMng::closeWindow(0);
}

void GuildMenu::onWindowsGone() {
    // Reading the flag also clears it, so one report is followed up only once.
    if (!std::exchange(isReporting_, false)) return;
    if (ZT_Guild::getInstance().Code == E_CODE::WELCOME_GUILD) return goOn();
    ePhase = DRAW;  // without its parts; the footer answers only on a page that is drawn
}
