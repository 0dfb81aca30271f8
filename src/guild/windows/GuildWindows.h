#pragma once
#include "data/ZT_GuildDef.h"
#include "ui/windows/ZT_WinBase.h"

/// The leader changes his guild's comment, policy and subscription; the opener reads them here.
class Win_GuildEdit : public ZT_WinBase {
    COMPONENT(Win_GuildEdit)
public:
    Text sInputComment = "";
    ZT_GuildDef::E_GUILD_POLICY ePolicy{};
    ZT_GuildDef::E_GUILD_SUBSCRIPTION eSubscription{};

    /// "Comment", "Policy", "Subscription".
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    void onInputComment(const Text& text);
    OPERATION(onInputComment);
    void onDropdownPolicy(int value) { ePolicy = ZT_GuildDef::E_GUILD_POLICY(value); }
    OPERATION(onDropdownPolicy);
    void onDropdownSubscription(int value) { eSubscription = ZT_GuildDef::E_GUILD_SUBSCRIPTION(value); }
    OPERATION(onDropdownSubscription);
};

/// A guild on a card, in the texts that its opener gives.
class Win_GuildDetail : public ZT_WinBase {
    COMPONENT(Win_GuildDetail)
public:
    /// "LerderName", "Member", "Power", "Comment", "Policy", "Subscription".
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }
};

/// Base of the windows of a list of members. They are deaf to the back key.
class GuildMemberWindow : public ZT_WinBase {
    COMPONENT(GuildMemberWindow)
public:
    /// Silent, and only in the window that is in front.
    void onCloseButtonClick();
    OPERATION(onCloseButtonClick);
};

/// The question before a member is sent away, with his row.
class Win_GuildMemberKick : public GuildMemberWindow {
    COMPONENT(Win_GuildMemberKick)
public:
    /// "Name", "Class", "Lv", "Power", "Comment", "CardId", "CardAttr".
    void setParam(const WinParams& dicParam) override;
};

/// Chooses the order of a list of members.
class Win_GuildMemberSort : public GuildMemberWindow {
    COMPONENT(Win_GuildMemberSort)
public:
    std::vector<Ref<Object>> goToggle;  // by ZT_GuildDef::E_MEMBER_SORT, which is the number in their names too
    ATTRIBUTE("toggles", goToggle);
    int nToggle = 0;

    /// "SelectSort".
    void setParam(const WinParams& dicParam) override;
    void onToggleClick(Object* toggle);
    OPERATION(onToggleClick);
};
