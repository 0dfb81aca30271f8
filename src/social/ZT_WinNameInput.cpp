#include "social/ZT_WinNameInput.h"

#include "core/ZT_CommonText.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"

REGISTER(ZT_WinNameInput)

namespace {
constexpr int longestName = 9;
}

void ZT_WinNameInput::setParam(const WinParams& dicParam) {
    const Text name = dicParam.get("Name");
    child("InputField")->get<InputField>()->setText(name);
    onInput(name);
    setText("Message/Caution", dicParam.get("Caution"));
}

void ZT_WinNameInput::onInput(const Text& name) {
    sInputName_ = name;
    const int length = length16(name);
    child("Button/CenterButton/Button")->get<Button>()->setInteractable(length >= 1 && length <= longestName);
    if (length > longestName) setText("Message/Caution", ZT_CommonText::Get("UserNameChange_LengthOver"));
}
