/*
 * Lets the player edit his name, sends it to the server and shows the verdict in a dialog.
 * CheckUserName copies the field into UserName, and OnSubmitBtn sends that copy, so an edit counts
 * only once it has been checked. The verdict is then read from ZT_GameMaster. Acceptance leads off
 * the page, while a refusal only closes its dialog and leaves the player at the field.
 */
#include "social/profile/UserNameChange.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_User.h"
#include "engine/ui/controls/InputField.h"
#include "net/ZT_ApiMng.h"
#include "social/SetUserNameAPI.h"
#include "social/ZT_WinNameInput.h"

REGISTER(UserNameChange)

namespace {
constexpr char nameAccepted[] = "Win_SuccessEdit", nameRefused[] = "Win_ReEdit";
}

InputField& UserNameChange::field() const { return *child("EditBox/InputField")->get<InputField>(); }

void UserNameChange::InitializeScene() {
    isBackButton = false;
    write("EditBox/Attention/Text", ZT_CommonText::Get("UserNameEdit_Attention"));
    write("EditBox/Title/Text", ZT_CommonText::Get("Title_UserNameChange"));
    write("EditBox/SubmitBtn/Text", ZT_CommonText::Get("UserNameChange_Regist"));
    field().setText(ZT_User::Status()->USER_NAME);
    // Called once here so that UserName and the submit button match the name just put into the
    // field.
    CheckUserName();
}

void UserNameChange::CheckUserName() {
    UserName = field().text();
    ZT_WinNameInput::checkLength(UserName, *child("EditBox/SubmitBtn"), *child("EditBox/Caution/Text"));
}

void UserNameChange::OnSubmitBtn() {
    if (UserName.empty() || !canTap()) return;
    ZT_Sound::playClick();
    ZT_ApiMng::send(make<SetUserNameAPI>(UserName, bind(this, &UserNameChange::_onSetUserNameAPI)));
}

void UserNameChange::_onSetUserNameAPI(bool bConnect) {
    // A true value does not mean that the name was accepted: refusals arrive this way too, as an
    // error code.
    if (bConnect) resultEditUserName();
}

void UserNameChange::resultEditUserName() {
    using ZT_CommonText::Get;
    const ZT_WindowMng::OnButtonClick onClick = bind(this, &UserNameChange::onWindowClick);
    const Text subject = Get("UserNameChange_UserName"), error = Get("UserNameChange_Error");
    auto refuse = [&](const Text& message) { ZT_WindowMng::tell(nameRefused, subject + error, message, onClick); };
    switch (const int code = ZT_GameMaster::getInstance().nUserNameErrCode) {
        case NameVerdict::accepted:
            // Shows the name as the player's status now holds it, not as it was typed.
            UserName = ZT_User::Status()->USER_NAME;
            return ZT_WindowMng::tell(nameAccepted, subject,
                                      format("{0}\n{1} : {2}", Get("UserNameChange_SuccessMessage"), subject, literal(UserName)),
                                      onClick, "OK", false);
        case NameVerdict::forbiddenWord:
            // Only a forbidden word empties the field; a name that is too long stays there to be
            // shortened.
            field().setText("");
            return refuse(Get("UserNameChange_NGWord"));
        case NameVerdict::tooLong: return refuse(Get("UserNameChange_LengthOver"));
        default: return refuse(format("{0}\n ErrorCode : {1}", error, code));
    }
}

// Both dialogs report here and are told apart by their window names; others are ignored.
void UserNameChange::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE) {
    if (goWindow->name() == nameAccepted) return leaveFromDialog(isSuccessEdit);
    if (goWindow->name() != nameRefused) return;
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
}
