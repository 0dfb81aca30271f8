#pragma once
#include "title/TitlePanel.h"

class InputField;

/// For testers: a panel over the title's entry page that goes only after the device's own user id and the debug password, or
/// when it is cancelled. It is there only in builds whose settings name such a password.
class Inheriting : public TitlePanel {
    COMPONENT(Inheriting)
public:
    void onEnable() override;

    void onEndInputUserId();
    OPERATION(onEndInputUserId);
    void onEndInputPassword();
    OPERATION(onEndInputPassword);
    void onTapOkButton();
    OPERATION(onTapOkButton);

private:
    bool isCorrectUserId() const;
    bool isCorrectPassword() const;
    void openErrorDialog();

    Ref<InputField> goUserIdField, goPasswordField;
    Text sInputedUserId, sInputedPassword;  // as they were when the player left the field
};
