#pragma once
#include "home/PageBase.h"

/// On the new device: the last word before the account moves.
class TransferConfirm : public PageBase {
    COMPONENT(TransferConfirm)
public:
    void OnClickStartButton();
    OPERATION(OnClickStartButton);
    void onClickCancelButton();
    OPERATION(onClickCancelButton);
};
