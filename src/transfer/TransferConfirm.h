#pragma once
#include "transfer/TransferLastPage.h"

/// On the new device: the last word before the account moves.
class TransferConfirm : public TransferLastPage {
    COMPONENT(TransferConfirm)
public:
    void OnClickStartButton();
    OPERATION(OnClickStartButton);
    void onClickCancelButton() { leave(false); }
    OPERATION(onClickCancelButton);
    void onPageIn() override;
};
