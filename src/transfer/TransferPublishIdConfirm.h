#pragma once
#include "transfer/TransferLastPage.h"

/// On the old device: the code that was just issued, with all that the new one asks for.
class TransferPublishIdConfirm : public TransferLastPage {
    COMPONENT(TransferPublishIdConfirm)
public:
    void onPageStart() override;

    void OnConfirmButtonClick() { leave(true); }
    OPERATION(OnConfirmButtonClick);
};
