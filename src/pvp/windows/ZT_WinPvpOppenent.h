#pragma once
#include "pvp/windows/PvpWinBase.h"

/// The question whether to play against this opponent, with the prize for beating him.
class ZT_WinPvpOppenent : public PvpWinBase {
    COMPONENT(ZT_WinPvpOppenent)
public:
    void setParam(const WinParams& dicParam) override;
};
