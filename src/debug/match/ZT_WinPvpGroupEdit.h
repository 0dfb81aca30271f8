#pragma once
#include "pvp/windows/PvpWinBase.h"

/// The cards of one group of a match as numbers that a tester may change. The opener reads them out of `dicGroupParam`.
class ZT_WinPvpGroupEdit : public PvpWinBase {
    COMPONENT(ZT_WinPvpGroupEdit)
public:
    /// A value that is missing, or no number, counts as 0.
    void setParam(const WinParams& dicParam) override;
};
