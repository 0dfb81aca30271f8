#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The menu of the title: a grid of buttons, each named by the number of what it does. Some are for developers only.
class ZT_WinTitleMenu : public ZT_WinBase {
    COMPONENT(ZT_WinTitleMenu)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    void onCenterButtonClick(Object* goButton) { press(ZT_WindowMng::THREE, goButton); }
    OPERATION(onCenterButtonClick);
};
