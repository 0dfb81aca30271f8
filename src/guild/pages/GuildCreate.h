/*
 * Holds the input for a new guild until the create button sends it.
 */
#pragma once
#include "guild/GuildPage.h"

/// Founds a guild. Which names will do is for the server to say.
class GuildCreate : public GuildPage {
    COMPONENT(GuildCreate)
public:
    void onInputGuildName(const Text& text);
    OPERATION(onInputGuildName);
    // The dropdown's index is cast straight to the enum, so the options must stand in the order of
    // its values.
    void onDropdownPolicy(int value) { ePolicy = ZT_GuildDef::E_GUILD_POLICY(value); }
    OPERATION(onDropdownPolicy);
    void onDropdownSubscription(int value) { eSubscription = ZT_GuildDef::E_GUILD_SUBSCRIPTION(value); }
    OPERATION(onDropdownSubscription);

private:
    void onButton(const Text& name) override;
    void onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE) override;
    void _onCreateGuildAPI();

    // Empty braces give the value 0, which is sent if the dropdown is never touched.
    ZT_GuildDef::E_GUILD_POLICY ePolicy{};
    ZT_GuildDef::E_GUILD_SUBSCRIPTION eSubscription{};
    Text sInputName = "";
};
