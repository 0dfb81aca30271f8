#pragma once
#include "pvp/windows/PvpWinBase.h"

/// The question after a match whether to ask the opponent for his friendship.
class ZT_WinPvpFriendRequest : public PvpWinBase {
    COMPONENT(ZT_WinPvpFriendRequest)
public:
    void setParam(const WinParams& dicParam) override;
};
