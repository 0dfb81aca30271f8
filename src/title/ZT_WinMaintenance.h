#pragma once
#include "ui/windows/ZT_WinBase.h"

/// A notice with a title, a message and a button that closes it.
class ZT_WinMaintenance : public ZT_WinBase {
    COMPONENT(ZT_WinMaintenance)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    void cbCloseButtonClick();
    OPERATION(cbCloseButtonClick);
};
