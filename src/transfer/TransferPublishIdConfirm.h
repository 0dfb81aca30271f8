#pragma once
#include "home/PageBase.h"

/// On the old device: the code that was just issued, with all that the new one asks for.
class TransferPublishIdConfirm : public PageBase {
    COMPONENT(TransferPublishIdConfirm)
public:
    void onPageStart() override;
    void hideParts() override { if (isDraw()) hideNatural(); }  // only its own button has it animated

    void OnConfirmButtonClick();
    OPERATION(OnConfirmButtonClick);
};
