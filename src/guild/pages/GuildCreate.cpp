/*
 * Collects a name, a policy and a subscription setting, sends them as a request to create a guild,
 * and reports the reply in a window. The window's name then decides where the player goes: to the
 * new guild, to the guild menu, or nowhere, so that he can try another name.
 */
#include "guild/pages/GuildCreate.h"

#include "core/ZT_CommonText.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"

REGISTER(GuildCreate)

void GuildCreate::onInputGuildName(const Text& text) {
    // Keeps the text as cutInput returns it, held to LENGTH_GUILD_NAME_MAX, so the request uses
    // the cut name.
    sInputName = GuildViews::cutInput(child("Content/InputField"), text, ZT_GuildDef::LENGTH_GUILD_NAME_MAX);
}

void GuildCreate::onButton(const Text& name) {
    if (name == "Button_back") return home().changePage(Home::GUILD_MENU);
    if (name != "Button_Create") return;
    // The name goes out without a check for empty or forbidden words; such refusals come back as
    // codes.
    ZT_ApiMng::send(make<CreateGuildAPI>(sInputName, int(ePolicy), int(eSubscription),
                                         ZT_CommonText::Get(ZT_GuildDef::MESS_DEFAULT_COMMENT),
                                         answered(&GuildCreate::_onCreateGuildAPI)));
}

void GuildCreate::_onCreateGuildAPI() {
    using namespace ZT_GuildDef;
    report({{E_CODE::SUCCESS, "Win_Create", MESS_CREATE_GUILD, ownGuildName()},
            {E_CODE::NG_WORD, "Win_CreateNG", MESS_NG_WORD},
            {E_CODE::SPACE_WORD, "Win_CreateNG", MESS_SPACE_WORD},
            {E_CODE::OVER_WORD, "Win_CreateNG", MESS_OVER_WORD},
            {E_CODE::CONFLICT_GUILD_NAME, "Win_CreateNG", MESS_CONFLICT_GUILD_NAME},
            {E_CODE::PENALTY_TIME, "Win_CreateNG", MESS_PENALTY_TIME},
            {E_CODE::WELCOME_GUILD, "Win_Welcome", MESS_WELCOME_GUILD, ownGuildName()}},
           "Win_CreateNG");
}

void GuildCreate::onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE) {
    // Win_CreateNG matches neither name, so after a refusal the page stays and its input is kept.
    if (goWindow->name() == "Win_Create") home().changePage(Home::GUILD_DETAIL);
    if (goWindow->name() == "Win_Welcome") home().changePage(Home::GUILD_MENU);
    ZT_WindowMng::closeWindow(0);
}
