#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Tells testers that the panel `Inheriting` did not take what they entered.
class ZT_WinInheritingError : public ZT_WinBase {
    COMPONENT(ZT_WinInheritingError)
public:
    void setParam(const WinParams& dicParam) override { setText("Message", dicParam.get(ZT_WindowMng::KEY_MESSAGE)); }
    void onClickEscape() override { closeByEscape(); }

    void cbCloseButtonClick();
    OPERATION(cbCloseButtonClick);
};
