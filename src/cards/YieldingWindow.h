#pragma once
#include "cards/CardScreens.h"
#include "ui/windows/ZT_WinBase.h"

/// A window that makes room for a card's list or detail without closing: these lie below all windows and their darkness.
class YieldingWindow : public ZT_WinBase, public CardListWindow {
    COMPONENT(YieldingWindow)
public:
    static void SetFilterColor(bool isFilter);  // dark or faint, whether it is shown or not
    void SetFilter(bool isFilter) override;
    void OpenWindow() override { showWindow(true); }
    void CloseWindow() override { showWindow(false); }
    /// It is in front, seen, and has come in.
    bool isReady() const { return isShown_ && isInFront(); }

    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    /// Closes all windows.
    void CloseDialog();
    OPERATION(CloseDialog);

    void start() override { SetFilter(true); }
    void lateUpdate() override;

protected:
    virtual void forgetChoice() {}                                      // what was chosen in it, when it is given up
    virtual void followWithFilter(bool isShown) { SetFilter(isShown); }  // as it hides and comes back

    bool isShown_ = true;

private:
    void showWindow(bool isShown);
    void applyShown();
};
