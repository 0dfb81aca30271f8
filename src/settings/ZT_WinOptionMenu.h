#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The menu of settings, account and information. It marks the entry that the present page belongs to; the footer, which opens it,
/// knows where each entry leads.
class ZT_WinOptionMenu : public ZT_WinBase {
    COMPONENT(ZT_WinOptionMenu)
public:
    void wake() override;
    void setParam(const WinParams& dicParam) override { readCommonKeys(dicParam); }
    void onClickEscape() override;
    void onCloseButtonClick() { pressEarly(ZT_WindowMng::ZERO, {}); }
    OPERATION(onCloseButtonClick);

private:
    void finishComing();
    void pressEarly(ZT_WindowMng::E_BTN_TYPE eType, const Ref<Object>& entry);
};
