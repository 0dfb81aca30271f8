#pragma once
#include "title/ZT_WinMaintenance.h"

/// Tells testers that the panel `Inheriting` did not take what they entered.
class ZT_WinInheritingError : public ZT_WinMaintenance {
    COMPONENT(ZT_WinInheritingError)
};
