#pragma once
#include "data/records/Social.h"
#include "guild/GuildPage.h"

/// The player's application, and the guilds that scout him.
class GuildRequest : public GuildPage {
    COMPONENT(GuildRequest)
public:
    enum E_TAB { REQUEST, SCOUT };

    void onPageStart() override;

private:
    void onButton(const Text& name) override;
    void onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) override;
    void onWindowsGone() override;
    void _drawTab(E_TAB tab);
    // Each tells whether there is anything to show.
    bool drawRequest(const Object& list);
    bool drawScouts(const Object& list);
    void openScout(const Ref<L_GUILD>& guildScout);
    void _onCancelApplyGuildAPI();

    E_TAB eTab = REQUEST;
    Ref<L_GUILD> guildRequest;
};
