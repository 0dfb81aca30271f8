#pragma once
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

/// On the new device: the last word before the account moves.
class TransferConfirm : public PageBase {
    COMPONENT(TransferConfirm)
public:
    void OnClickStartButton();
    OPERATION(OnClickStartButton);
    void onClickCancelButton();
    OPERATION(onClickCancelButton);

private:
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void _onStartUserTransferAPI(bool success);
};
