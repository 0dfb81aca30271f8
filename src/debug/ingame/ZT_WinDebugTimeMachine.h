#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Lets a tester choose the time that game, server and web pages take for now. It only stores it: see `ZT_Clock::getChosenTime`.
class ZT_WinDebugTimeMachine : public ZT_WinBase {
    COMPONENT(ZT_WinDebugTimeMachine)
public:
    Ref<Object> goTitle, goTime, goCheck;

    void wake() override;
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    /// Sets the time; none switches the time machine off.
    void onCenterButtonClick();
    OPERATION(onCenterButtonClick);
    void onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) { close(); }

private:
    void refuse(const Text& sExample);
};
