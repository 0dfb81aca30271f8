#pragma once
#include "home/PageBase.h"

/// On the new device: the last word before the account moves.
class TransferConfirm : public PageBase {
    COMPONENT(TransferConfirm)
public:
    void hideParts() override { if (isDraw()) hideNatural(); }  // only its own button has it animated

    void OnClickStartButton();
    OPERATION(OnClickStartButton);
    void onClickCancelButton();
    OPERATION(onClickCancelButton);
};
