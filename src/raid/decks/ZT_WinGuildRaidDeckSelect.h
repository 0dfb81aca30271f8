#pragma once
#include "cards/YieldingWindow.h"

/// The frame of the choice of deck and guild mate before a raid; `RaidDeckEdit` beside it does the work, and shows it once it is
/// filled. While it is hidden its darkness only grows faint: who needs that gone says so.
class ZT_WinGuildRaidDeckSelect : public YieldingWindow {
    COMPONENT(ZT_WinGuildRaidDeckSelect)
public:
    ZT_WinGuildRaidDeckSelect() { isShown_ = false; }

    /// Gives up.
    void onLeftButtonClick();
    OPERATION(onLeftButtonClick);

protected:
    void forgetChoice() override;
    void followWithFilter(bool isShown) override { SetFilterColor(isShown); }
};
