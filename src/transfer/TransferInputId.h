#pragma once
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class InputField;

/// On the new device: code and password from the old one. The title shows this page too, without a home scene around it.
class TransferInputId : public PageBase {
    COMPONENT(TransferInputId)
public:
    void onPageStart() override;

    void OnClickSendButton();
    OPERATION(OnClickSendButton);
    void OnClickCancelButton();
    OPERATION(OnClickCancelButton);

private:
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void _onConfirmUserTransferAPI(bool success);

    Ref<InputField> codeText, passwordText;
};
