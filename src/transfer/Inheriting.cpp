#include "transfer/Inheriting.h"

#include "core/AudioMng.h"
#include "core/Debug.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_Loading.h"
#include "engine/app/Settings.h"
#include "engine/ui/controls/InputField.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(Inheriting)

void Inheriting::onEnable() {
    ePhase = START;
    goUserIdField = child("UserIdField")->get<InputField>();
    goPasswordField = child("PasswordField")->get<InputField>();
    for (auto& field : {goUserIdField, goPasswordField}) field->setText("");
    sInputedUserId = sInputedPassword = "";
}

void Inheriting::update() {
    switch (ePhase) {
        case START:
            ZT_Loading::startFadeIn();
            ePhase = FADE_IN;
            return;
        case FADE_IN:
            if (!ZT_Loading::isFade()) ePhase = WAIT;
            return;
        case END_EDIT:
            if (!isCorrectUserId() || !isCorrectPassword()) return openErrorDialog();
            [[fallthrough]];
        case CANCEL:
            ZT_Loading::startFadeOut();
            ePhase = FADE_OUT;
            return;
        case FADE_OUT:
            return updateFadeOut();
        case WAIT:
            return;
    }
}

void Inheriting::updateFadeOut() {
    if (ZT_Loading::isFade()) return;
    object().setActive(false);
    ZT_Loading::startFadeIn();
}

void Inheriting::onEndInputUserId() {
    sInputedUserId = goUserIdField->text();
    Debug::Log(sInputedUserId + "が入力されました。");
}

void Inheriting::onEndInputPassword() { sInputedPassword = goPasswordField->text(); }

void Inheriting::onTapOkButton() {
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    ePhase = END_EDIT;
}

void Inheriting::onTapCancelButton() {
    AudioMng::playSE(ZT_Def::SE_CLICK_CANCEL);
    ePhase = CANCEL;
}

bool Inheriting::isCorrectUserId() const {
    if (sInputedUserId == ZT_Config::getInstance().sUserId) return true;
    Debug::Log("UserIdが間違っています。");
    return false;
}

bool Inheriting::isCorrectPassword() const {
    const Text& password = Settings::text("debug-password");
    return !password.empty() && sInputedPassword == password;
}

void Inheriting::openErrorDialog() {
    using namespace ZT_WindowMng;
    addLoadPrefab(CHANGE, "Win_InheritingError", COMMON_PREFAB_PATH,
                  {{KEY_MESSAGE, "引継ぎコード または パスワードが\n間違っているか、有効期限が切れて\nいます。"}});
    ePhase = WAIT;
}
