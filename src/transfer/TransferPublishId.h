#pragma once
#include "home/PageBase.h"

class InputField;

/// On the old device: the player chooses the password that protects the code.
class TransferPublishId : public PageBase {
    COMPONENT(TransferPublishId)
public:
    void onPageStart() override;

    void OnClickPublishButton();
    OPERATION(OnClickPublishButton);

private:
    void _onPublishUserTransferAPI(bool success);

    Ref<InputField> TransferPassword;
};
