#pragma once
#include "guild/GuildPage.h"

/// Lists the recommended guilds, or the one with a typed id.
class GuildSearch : public GuildPage {
    COMPONENT(GuildSearch)
public:
    static constexpr int LENGTH_GUILD_NAME_MAX = 10;

    void setParam(const PageParams& dicParam) override;
    void onPageStart() override;

    void CheckUserName(const Text& text);
    OPERATION(CheckUserName);
    // A search by id has no use for these two.
    void onDropdownPolicy(int value) { ePolicy = ZT_GuildDef::E_GUILD_POLICY(value); }
    OPERATION(onDropdownPolicy);
    void onDropdownSubscription(int value) { eSubscription = ZT_GuildDef::E_GUILD_SUBSCRIPTION(value); }
    OPERATION(onDropdownSubscription);

private:
    void onButton(const Text& name) override;
    void onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE) override;
    void search();
    void _onSearchGuildAPI();
    void _onGetRecomentGuildAPI();
    void showAnswer(const Text& searched);
    int drawList();  // gives the number of rows
    void _onClickList(int nGuildId);

    Text sInputName = "";
    Text sSearchName = "";  // of the list that is shown; empty for the recommended ones
    ZT_GuildDef::E_GUILD_POLICY ePolicy{};
    ZT_GuildDef::E_GUILD_SUBSCRIPTION eSubscription{};
};
