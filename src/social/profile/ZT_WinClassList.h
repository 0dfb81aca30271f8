#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The window in which a title is chosen. The profile fills it and hears of its tabs and of its OK.
class ZT_WinClassList : public ZT_WinBase {
    COMPONENT(ZT_WinClassList)
public:
    void start() override;
    void onClickEscape() override { CloseDialog(); }

    void CloseDialog();
    OPERATION(CloseDialog);
    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void TabChange(int nTab);
    OPERATION(TabChange);
    void OkButtonClick();
    OPERATION(OkButtonClick);
    void OnValueChanged(int result);
    OPERATION(OnValueChanged);
    void OnPointerClick() { doOnPointerClick(); }
    OPERATION(OnPointerClick);

private:
    /// Locks the words of the open pull-down that are not yet earned.
    Routine doOnPointerClick();
};
