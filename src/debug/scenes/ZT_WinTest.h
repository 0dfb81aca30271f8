#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Tries the change of windows: the first one makes way for a copy of itself, which closes both.
class ZT_WinTest : public ZT_WinBase {
    COMPONENT(ZT_WinTest)
public:
    void cbWindowClick();
    OPERATION(cbWindowClick);
};
