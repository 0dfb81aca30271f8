#pragma once
#include "home/PageBase.h"

/// Leads to both sides of a transfer: issuing a code for this account, and entering one from another device.
class TransferMenu : public PageBase {
    COMPONENT(TransferMenu)
public:
    void onPageStart() override;

    void OnIDButton();
    OPERATION(OnIDButton);
    void OnTransferButton();
    OPERATION(OnTransferButton);
    void OnDetailButton();
    OPERATION(OnDetailButton);
};
