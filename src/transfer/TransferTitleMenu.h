#pragma once
#include "engine/object/Component.h"

class InputField;

/// Issues a code in the title, as the pages of the home scene do: a box for the password, then one for the code.
class TransferTitleMenu : public Component {
    COMPONENT(TransferTitleMenu)
public:
    void wake() override;
    void onEnable() override { isTop = false; }

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnClickPublishButton();
    OPERATION(OnClickPublishButton);
    void OnConfirmButtonClick();
    OPERATION(OnConfirmButtonClick);

private:
    void _onPublishUserTransferAPI(bool success);
    void showBox(bool hasCode);

    Ref<Object> goTransferPublishBox, goTransferPublishIdConfirmBox;
    Ref<InputField> TransferPassword;
    bool isTop = false;  // on its way back to the title, or a code is being issued
};
