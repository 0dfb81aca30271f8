#pragma once
#include "engine/ui/controls/InputField.h"
#include "net/ZT_ApiBase.h"

/// What the pages of the home scene and the panel of the title do alike when an account moves.
namespace TransferSteps {
void showMenu(const Object& box);
void openHelp();

// --- the old device ---
Ref<InputField> showPublish(const Object& box);  // gives the field of the password
/// False, and nothing sent, unless the password has 6 to 12 letters and digits.
bool publish(const Text& sPassword, ZT_ApiBase::OnSuccess onSuccess);
void openPasswordRule(const Object& box);  // says it once more
void showCode(const Object& box);  // that was issued last

// --- the new device ---
/// False, and nothing sent, if this can't be a code with its password.
bool confirm(const Text& sCode, const Text& sPassword, ZT_ApiBase::OnSuccess onSuccess);
/// After that request: false if there is no such account. Else these two are kept for `start`, which moves it.
bool keepConfirmed(const Text& sCode, const Text& sPassword);
/// Moves the account to this device. Then the game has to end, since it still plays as somebody else: a dialog says so, with a
/// title or without.
void start(bool hasTitle = true);

void openIncorrect(bool hasTitle = true);  // says that there is no such account
}  // namespace TransferSteps
