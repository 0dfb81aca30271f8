#pragma once
#include "ui/windows/ZT_WinBase.h"

/// A present that is handed over at the login with a word of its own.
class ZT_WinPresentReserved : public ZT_WinBase {
    COMPONENT(ZT_WinPresentReserved)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override;
    void onCloseButtonClick();
    OPERATION(onCloseButtonClick);
};
