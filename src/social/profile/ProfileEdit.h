#pragma once
#include "social/profile/ProfilePage.h"

class InputField;

/// The page on which the player writes his comment. Each of its dialogs leads back to the profile.
class ProfileEdit : public ProfilePage {
    COMPONENT(ProfileEdit)
public:
    static constexpr int LENGTH_COMMENT_MAX = 48;

    void onPageStart() override { InitializeScene(); }
    void InitializeScene();
    /// Takes the line breaks out of the field; true if what is left may be sent.
    bool checkInpuptString();
    void OnSubmitBtn();
    OPERATION(OnSubmitBtn);

private:
    void _onEditProfileAPI(bool bConnect);
    void resultEditProfile();
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE);

    Ref<InputField> gUIInputComment;
    Text title, dialogText;  // why the comment can't be sent
};
