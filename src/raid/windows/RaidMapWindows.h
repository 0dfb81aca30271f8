#pragma once
#include "engine/base/DateTime.h"
#include "ui/windows/ZT_WinCommon.h"

/// Who of the guild has hit which boss how hard, as the log stood when the window opened.
class ZT_WinGuildRaidBattleLog : public ZT_WinBase {
    COMPONENT(ZT_WinGuildRaidBattleLog)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    /// "5時間前"; empty for what is no date.
    static Text timeSince(std::string_view sDate, const DateTime& now);
};

/// Explains the challenges of a day. Only its button closes it.
class ZT_WinGuildRaidChallengeCountInfo : public ZT_WinCommon {
    COMPONENT(ZT_WinGuildRaidChallengeCountInfo)
public:
    void onClickEscape() override {}

    void CloseDialog();
    OPERATION(CloseDialog);
    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void cbGachaClick() {}
    OPERATION(cbGachaClick);
};
