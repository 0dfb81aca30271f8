#pragma once
#include "engine/object/Component.h"
#include "ui/windows/ZT_WindowMng.h"

class InputField;

/// The title's panel for transfers: the steps of the home scene's pages as boxes, of which the one that issues a code comes first.
/// Codes of other devices are entered on the page `TransferInputId`.
class TransferTitleMenu : public Component {
    COMPONENT(TransferTitleMenu)
public:
    void wake() override;
    void onEnable() override { isTop = false; }

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnDetailButton();
    OPERATION(OnDetailButton);

    // --- the old device ---
    void OnClickPublishButton();
    OPERATION(OnClickPublishButton);
    void OnConfirmButtonClick();
    OPERATION(OnConfirmButtonClick);
    void OnTransferButton();
    OPERATION(OnTransferButton);

    // --- the new device ---
    void OnIDButton();
    OPERATION(OnIDButton);
    void OnClickSendButton();
    OPERATION(OnClickSendButton);
    void OnClickCancelButton();
    OPERATION(OnClickCancelButton);
    void OnClickStartButton();
    OPERATION(OnClickStartButton);
    void onClickCancelButton();
    OPERATION(onClickCancelButton);

private:
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void _onPublishUserTransferAPI(bool success);
    void _onConfirmUserTransferAPI(bool success);
    void _onStartUserTransferAPI(bool success);
    void openNotice(const char* sName, const char* sTextId);

    Ref<Object> goTransferBox, goTranferConfirmBox, goTransferInputBox, goTransferPublishBox, goTransferPublishIdConfirmBox;
    Ref<InputField> TransferPassword, codeText, passwordText;
    bool isTop = false;  // on its way back to the title, or a code is being issued
};
