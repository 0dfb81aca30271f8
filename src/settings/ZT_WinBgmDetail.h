#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The levels of a song. Each button is named by its level.
class ZT_WinBgmDetail : public ZT_WinBase {
    COMPONENT(ZT_WinBgmDetail)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    void CloseDialog() { press(ZT_WindowMng::ZERO); }
    OPERATION(CloseDialog);

private:
    void cbBgmLevelClick(const Ref<Object>& go) { press(ZT_WindowMng::THREE, go); }
};
