#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The backgrounds that the player has. Each entry is named by its number.
class ZT_WinBgMenu : public ZT_WinBase {
    COMPONENT(ZT_WinBgMenu)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }
    void setBgId(int nBgId);  // the one in use

    void onCenterButtonClick(Object* go) { press(ZT_WindowMng::THREE, go); }
    OPERATION(onCenterButtonClick);
};
