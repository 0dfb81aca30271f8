#pragma once
#include "cards/YieldingWindow.h"

/// The frame of the choice of supporter and deck. Its right button sets off, its left one gives up, and the center one is for
/// changing clothes. It makes room for a card's detail without closing.
class ZT_WinQuestSelect : public YieldingWindow {
    COMPONENT(ZT_WinQuestSelect)
protected:
    void forgetChoice() override;
};
