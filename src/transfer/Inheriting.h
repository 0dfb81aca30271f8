#pragma once
#include "engine/object/Component.h"

class InputField;

/// For testers: a panel over the title's entry page that goes only after the device's own user id and the debug password, or
/// when it is cancelled. It is there only in builds whose settings name such a password.
class Inheriting : public Component {
    COMPONENT(Inheriting)
public:
    enum E_PHASE { START, WAIT, CANCEL, END_EDIT, FADE_IN, FADE_OUT };

    void onEnable() override;
    void update() override;

    void onEndInputUserId();
    OPERATION(onEndInputUserId);
    void onEndInputPassword();
    OPERATION(onEndInputPassword);
    void onTapOkButton();
    OPERATION(onTapOkButton);
    void onTapCancelButton();
    OPERATION(onTapCancelButton);

private:
    bool isCorrectUserId() const;
    bool isCorrectPassword() const;
    void openErrorDialog();
    void updateFadeOut();

    E_PHASE ePhase = START;
    Ref<InputField> goUserIdField, goPasswordField;
    Text sInputedUserId, sInputedPassword;  // as they were when the player left the field
};
