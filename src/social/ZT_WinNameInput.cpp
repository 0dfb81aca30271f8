/*
 * Keeps a copy of the typed name at each check and lets the button follow its length. For another
 * attempt setParam() fills in the old name and then shows why it was refused.
 */
#include "social/ZT_WinNameInput.h"

#include "core/ZT_CommonText.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"

REGISTER(ZT_WinNameInput)

void ZT_WinNameInput::checkLength(const Text& name, Object& button, Object& caution) {
    // Nine pass and ten do not, as length16() counts them.
    const bool isTooLong = length16(name) > LENGTH_PLAYER_NAME_MAX;
    button.getFirstBelow<Button>(true)->setInteractable(!name.empty() && !isTooLong);
    if (!name.empty()) caution.get<Label>()->setText(isTooLong ? ZT_CommonText::Get("UserNameChange_LengthOver") : Text());
}

void ZT_WinNameInput::setParam(const WinParams& dicParam) {
    if (dicParam.find("Name")) child("InputField")->get<InputField>()->setText(dicParam.get("Name"));
    CheckUserName();
    // Comes after CheckUserName(), which clears or replaces the caution when the name is not
    // empty.
    if (dicParam.find("Caution")) setText("Message/Caution", dicParam.get("Caution"));
}

void ZT_WinNameInput::CheckUserName() {
    sInputName_ = child("InputField")->get<InputField>()->text();
    checkLength(sInputName_, *child("Button/CenterButton"), *child("Message/Caution"));
}
