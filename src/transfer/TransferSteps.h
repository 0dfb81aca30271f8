#pragma once
#include "engine/ui/controls/InputField.h"
#include "net/ZT_ApiBase.h"

/// What the pages of the home scene and the panel of the title do alike when an account moves.
namespace TransferSteps {
/// Puts texts into labels below the box, by the label's place and the text's id. The template's own stay until the server's are
/// known.
void showTexts(const Object& box, std::initializer_list<std::pair<const char*, const char*>> texts);

void showMenu(const Object& box);
void openHelp();

// --- the old device ---
Ref<InputField> showPublish(const Object& box);  // gives the field of the password
/// False, and nothing sent, unless the password has 6 to 12 letters and digits.
bool publish(const Text& sPassword, ZT_ApiBase::OnSuccess onSuccess);
void showCode(const Object& box);  // that was issued last

// --- the new device ---
/// False, and nothing sent, if this can't be a code with its password.
bool confirm(const Text& sCode, const Text& sPassword, ZT_ApiBase::OnSuccess onSuccess);
/// After that request: false if there is no such account. Else these two are kept for `start`, which moves it.
bool keepConfirmed(const Text& sCode, const Text& sPassword);
/// Moves the account to this device. Then the game has to end, since it still plays as somebody else.
void start();

/// A message with a button that closes it.
void openNotice(const char* sName, const char* sTextId);
void openIncorrect();  // there is no such account
}  // namespace TransferSteps
