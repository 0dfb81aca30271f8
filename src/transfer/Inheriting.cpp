/*
 * Keeps what was typed when a field is left, and compares it on OK with the configured user id and
 * the debug password. A match takes the panel away through TitlePanel's leave, anything else opens
 * one and the same error window.
 */
#include "transfer/Inheriting.h"

#include "core/Debug.h"
#include "core/ZT_Config.h"
#include "core/ZT_Sound.h"
#include "engine/app/Settings.h"
#include "engine/ui/controls/InputField.h"
#include "transfer/ZT_WinInheritingError.h"

REGISTER(Inheriting)
REGISTER(ZT_WinInheritingError)

void Inheriting::onEnable() {
    TitlePanel::onEnable();
    goUserIdField = child("UserIdField")->get<InputField>();
    goPasswordField = child("PasswordField")->get<InputField>();
    // Fields and kept texts are emptied together each time the panel is shown, so no earlier entry
    // counts.
    for (auto& field : {goUserIdField, goPasswordField}) field->setText("");
    sInputedUserId = sInputedPassword = "";
}

void Inheriting::onEndInputUserId() {
    sInputedUserId = goUserIdField->text();
    Debug::Log(sInputedUserId + "が入力されました。");
}

void Inheriting::onEndInputPassword() { sInputedPassword = goPasswordField->text(); }

void Inheriting::onTapOkButton() {
    ZT_Sound::playClick();
    isCorrectUserId() && isCorrectPassword() ? (void)leave() : openErrorDialog();
}

bool Inheriting::isCorrectUserId() const {
    if (sInputedUserId == ZT_Config::getInstance().sUserId) return true;
    Debug::Log("UserIdが間違っています。");
    return false;
}

bool Inheriting::isCorrectPassword() const {
    const Text& password = Settings::text("debug-password");
    // Without a password in the settings nothing matches, not even an empty field.
    return !password.empty() && sInputedPassword == password;
}

void Inheriting::openErrorDialog() {
    using namespace ZT_WindowMng;
    addLoadPrefab(CHANGE, "Win_InheritingError", COMMON_PREFAB_PATH,
                  {{KEY_MESSAGE, "引継ぎコード または パスワードが\n間違っているか、有効期限が切れて\nいます。"}});
}
