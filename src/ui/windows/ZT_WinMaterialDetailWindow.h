#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Shows a material of the costumes in detail. Who opens it fills it.
class ZT_WinMaterialDetailWindow : public ZT_WinBase {
    COMPONENT(ZT_WinMaterialDetailWindow)
public:
    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void CloseDialog();
    OPERATION(CloseDialog);
};
