#pragma once
#include "home/HomePages.h"
#include "social/profile/ProfilePage.h"

class InputField;

/// The page on which the player takes another name. He stays on it until the server has accepted one.
class UserNameChange : public ProfilePage {
    COMPONENT(UserNameChange)
public:
    void onPageStart() override { InitializeScene(); }
    void InitializeScene();
    void CheckUserName();
    OPERATION(CheckUserName);
    void OnSubmitBtn();
    OPERATION(OnSubmitBtn);

private:
    Home::E_PAGE destination() const override { return isBackButton || isSuccessEdit ? Home::PROFILE : Home::NONE; }
    InputField& field() const;
    void _onSetUserNameAPI(bool bConnect);
    void resultEditUserName();
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE);

    bool isSuccessEdit = false;
    Text UserName;  // as of the last check
};
