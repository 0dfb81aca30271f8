#pragma once
#include "engine/object/Component.h"
#include "ui/windows/ZT_WindowMng.h"

/// Base of every window's script. A window reads its parameters in `setParam` and hands its buttons to `press`.
class ZT_WinBase : public Component {
    COMPONENT(ZT_WinBase)
public:
    int nEntryId = 0;  // in the window manager
    int nPrevId = 0;   // the window that was in front when this one opened
    int nNextId = 0;   // the one that waits behind it
    bool bClosing = false;  // it was told to close, not only to make room
    bool bEnableEscape = true;
    bool bPressEarly = false;  // its buttons work while it still comes in
    Text sSeRightClick, sSeLeftClick, sSeCenterClick, sSeCloseClick;
    ZT_WindowMng::Buttons buttons;
    ZT_WindowMng::OnCloseWindow onCloseWindow;

    void setup(int nEntryId, int nPrevId);
    int getPrevWindowId() const { return nPrevId; }
    virtual void setParam(const WinParams&) {}
    /// The back key.
    virtual void onClickEscape() {}

    void onRightButtonClick() { press(ZT_WindowMng::ONE); }
    OPERATION(onRightButtonClick);
    void onLeftButtonClick() { press(ZT_WindowMng::TWO); }
    OPERATION(onLeftButtonClick);
    void onCenterButtonClick() { press(ZT_WindowMng::THREE); }
    OPERATION(onCenterButtonClick);
    void onCloseButtonClick() { press(ZT_WindowMng::ZERO); }
    OPERATION(onCloseButtonClick);

protected:
    bool isFullyShown() const;
    /// What a button does in a window that is fully shown, or comes in and takes presses early: its sound, and the opener's call
    /// with `sender` or this window. The close button closes the window if nobody listens.
    void press(ZT_WindowMng::E_BTN_TYPE eType, const Ref<Object>& sender = {});
    void closeByEscape();  // as the common dialogs do, if this window may
    bool isInFront() const { return ZT_WindowMng::getCurrentWindowId() == nEntryId && isFullyShown(); }
    void close() { ZT_WindowMng::closeWindow(nPrevId); }
    void leave();  // if it is in front: closes, and hands over to the opener
    /// Takes "Escape_Enable" out of the parameters.
    void readEscape(const WinParams& dicParam);
    /// That, and what the common dialog is told about its buttons, its ground and its sounds.
    void readCommonKeys(const WinParams& dicParam);
    void setText(std::string_view path, const Text& text);  // of a label below, if there is one
};
