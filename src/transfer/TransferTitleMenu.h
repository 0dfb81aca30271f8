#pragma once
#include "engine/object/Component.h"

class InputField;

/// Moves accounts from within the title, as the pages of the home scene do, with a box in place of each page. The one that issues a
/// code is shown first.
class TransferTitleMenu : public Component {
    COMPONENT(TransferTitleMenu)
public:
    void wake() override;
    void onEnable() override { isTop = false; }

    void OnBackButtonClick();  // to the title
    OPERATION(OnBackButtonClick);
    void OnDetailButton();
    OPERATION(OnDetailButton);

    // --- the old device ---
    void OnClickPublishButton();
    OPERATION(OnClickPublishButton);
    void OnTransferButton();  // the code that was issued last
    OPERATION(OnTransferButton);
    void OnConfirmButtonClick();  // back from it
    OPERATION(OnConfirmButtonClick);

    // --- the new device ---
    void OnIDButton();
    OPERATION(OnIDButton);
    void OnClickSendButton();
    OPERATION(OnClickSendButton);
    void OnClickStartButton();
    OPERATION(OnClickStartButton);
    void onClickCancelButton();  // from the last word to the code
    OPERATION(onClickCancelButton);
    void OnClickCancelButton();  // the other way, once the code is confirmed
    OPERATION(OnClickCancelButton);

private:
    void showBox(std::string_view name);
    void press(std::string_view name, bool isOk = true);  // the button that leads to this box
    void _onPublishUserTransferAPI(bool success);
    void _onConfirmUserTransferAPI(bool success);

    Ref<InputField> TransferPassword, codeText, passwordText;
    bool isTop = false;  // on its way back to the title, or a code is being issued
};
