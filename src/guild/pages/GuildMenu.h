#pragma once
#include "guild/GuildPage.h"

/// The way into all of guilds. It asks how the player stands: a member goes on to his guild, anybody else may found or find one.
class GuildMenu : public GuildPage {
    COMPONENT(GuildMenu)
public:
    void onPageStart() override;

private:
    void onButton(const Text& name) override;
    void onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE) override;
    void onWindowsGone() override;
    void _onGetGuildAPI();
    void goOn();

    bool isReporting_ = false;
};
