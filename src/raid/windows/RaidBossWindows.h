#pragma once
#include "data/records/Social.h"
#include "ui/windows/ZT_WinCommon.h"

/// What the windows about one boss share. They are told its "RAID_ENEMY_ID".
class RaidBossWindow : public ZT_WinBase {
    COMPONENT(RaidBossWindow)
public:
    static constexpr char RAID_ASSET_PATH[] = "raidselect";

    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

protected:
    Ref<L_GUILD_RAID_ENEMY> findEnemy() const;

    int nId = 0;
};

/// A boss before the battle: its picture, what it has left, and what it brings.
class ZT_WinGuildRaidDetail : public RaidBossWindow {
    COMPONENT(ZT_WinGuildRaidDetail)
public:
    void setParam(const WinParams& dicParam) override;
    /// Its description, above this window.
    void onDrawInfo();
    OPERATION(onDrawInfo);
    void _onClose(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE);

private:
    Ref<L_GUILD_RAID_ENEMY> enemy;
};

/// A boss's description: a common dialog on the raid's own paper.
class ZT_WinGuildRaidInfo : public ZT_WinCommon {
    COMPONENT(ZT_WinGuildRaidInfo)
public:
    ZT_WinGuildRaidInfo() { fAboveMessage = 30, fBelowMessage = 90; }
};

/// How a battle of the player's has left a boss or, as "Win_GuildRaidResult2", who else has beaten it.
class ZT_WinGuildRaidResult : public RaidBossWindow {
    COMPONENT(ZT_WinGuildRaidResult)
public:
    void setParam(const WinParams& dicParam) override;
    /// As its other buttons do: further results wait until the opener has heard of this one.
    void onClickEscape() override {
        if (bEnableEscape) press(ZT_WindowMng::ZERO);
    }
    /// The boss's description, in the place of this window.
    void onDrawInfo();
    OPERATION(onDrawInfo);

private:
    void showOwn(const L_GUILD_RAID_RESULT& result);
    void showMember(const L_GUILD_RAID_RESULT_MEMBER& result);
};
