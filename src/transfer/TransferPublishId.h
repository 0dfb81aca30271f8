#pragma once
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class InputField;

/// On the old device: the player chooses the password that protects the code.
class TransferPublishId : public PageBase {
    COMPONENT(TransferPublishId)
public:
    void onPageStart() override;

    void OnClickPublishButton();
    OPERATION(OnClickPublishButton);

private:
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void _onPublishUserTransferAPI(bool success);

    Ref<InputField> TransferPassword;
};
