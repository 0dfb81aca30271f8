#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The sound settings as a window, for scenes without pages.
class ZT_WinConfig : public ZT_WinBase {
    COMPONENT(ZT_WinConfig)
public:
    void setParam(const WinParams& dicParam) override { readEscape(dicParam); }
    void onClickEscape() override { closeByEscape(); }
};
