#pragma once
#include "cards/YieldingWindow.h"

/// All the player's cards, with those marked that have fought in the raid already. Its object carries a card list of its own.
class ZT_WinGuildRaidUseCardList : public YieldingWindow {
    COMPONENT(ZT_WinGuildRaidUseCardList)
public:
    void setParam(const WinParams&) override;
};
