/*
 * Lets the player change his comment. The field starts with the stored comment; a submit cleans
 * and measures it, then sends it, and the reply's status chooses the message. Each dialog carries
 * the same name, and closing it starts the way out through ProfilePage.
 */
#include "social/profile/ProfileEdit.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_User.h"
#include "engine/ui/controls/InputField.h"
#include "net/ZT_ApiMng.h"
#include "social/profile/ProfileRequests.h"

REGISTER(ProfileEdit)

namespace {
constexpr char commentDialog[] = "Win_Close";
}

void ProfileEdit::InitializeScene() {
    isBackButton = false;
    write("EditBox/SubmitBtn/Text", ZT_CommonText::Get("OK"));
    const Ref<Object> Comment = child("EditBox/InputField");
    // Without an input field the page still opens, and OnSubmitBtn then does nothing.
    gUIInputComment = Comment ? Comment->get<InputField>() : nullptr;
    if (gUIInputComment) gUIInputComment->setText(ZT_User::Status()->COMMENT);
}

// Writes the cleaned text back, so the field shows what will be sent. Breaks go before the count:
// 48 characters and a line break pass, 49 characters don't. A refusal leaves its reason in title
// and dialogText. The field must exist.
bool ProfileEdit::checkInpuptString() {
    gUIInputComment->setText(replaceAll(replaceAll(gUIInputComment->text(), "\r", ""), "\n", ""));
    if (length16(gUIInputComment->text()) <= LENGTH_COMMENT_MAX) return true;
    title = ZT_CommonText::Get("UserNameEdit_Error");
    dialogText = ZT_CommonText::Get("ProfileEdit_LengthOver");
    return false;
}

void ProfileEdit::OnSubmitBtn() {
    if (!gUIInputComment || !canTap()) return;
    ZT_Sound::playClick();
    if (!checkInpuptString())
        return ZT_WindowMng::tell(commentDialog, title, dialogText, bind(this, &ProfileEdit::onWindowClick), "OK", false);
    ZT_ApiMng::send(make<EditProfileAPI>(gUIInputComment->text(), bind(this, &ProfileEdit::_onEditProfileAPI)));
}

void ProfileEdit::_onEditProfileAPI(bool bConnect) {
    if (bConnect) resultEditProfile();
}

void ProfileEdit::resultEditProfile() {
    constexpr const char* messages[] = {"Message_ProfileUpdate_Success", "Message_ProfileUpdate_Error", "Message_ProfileUpdate_WordError"};
    const int status = ZT_GameMaster::getInstance().nProfileStatus;
    // A status outside 0 to 2 opens no dialog, and the player stays on the page.
    if (status < 0 || status >= int(std::size(messages))) return;
    ZT_WindowMng::tell(commentDialog, "", ZT_CommonText::Get(messages[status]), bind(this, &ProfileEdit::onWindowClick), "Close",
                       false);
}

void ProfileEdit::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE) {
    // The flag is passed by reference; once it is set, destination gives the profile.
    if (goWindow->name() == commentDialog) leaveFromDialog(isBackButton);
}
