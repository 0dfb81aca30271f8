#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Tells what a card does in an event, as leader or in any place of a deck.
class ZT_WinCardText : public ZT_WinBase {
    COMPONENT(ZT_WinCardText)
public:
    void setParam(const WinParams& dicParam) override { setText("Message/Text", dicParam.get(ZT_WindowMng::KEY_MESSAGE)); }
    void onClickEscape() override { CloseDialog(); }
    void CloseDialog();
    OPERATION(CloseDialog);
    void cbTitleClick();
    OPERATION(cbTitleClick);
    void cbCardClick() {}
    OPERATION(cbCardClick);
};
