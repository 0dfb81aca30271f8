#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The player's room: who stands on my page, and the background.
class ZT_WinCharaMenu : public ZT_WinBase {
    COMPONENT(ZT_WinCharaMenu)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }
    /// Where a character stands, from 0; below that it does not.
    void setBatchNum(const Text& key, int nHomeId);
    void setBgIcon(int nBgId);

    void onCenterButtonClick(Object* go) { press(ZT_WindowMng::THREE, go); }
    OPERATION(onCenterButtonClick);
};
