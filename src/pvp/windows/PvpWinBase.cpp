/*
 * Finds the title and message of a match window, collects typed numbers in dicGroupParam and fills
 * the opponent's row for the windows that show one.
 */
#include "pvp/windows/PvpWinBase.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/InputField.h"
#include "pvp/MatchLook.h"
#include "ui/widgets/ZT_MouseEvent.h"

REGISTER(PvpWinBase)

void PvpWinBase::wake() {
    goTitle = child("Title/Text");
    // Goes from the innermost path to the outermost and keeps the first that exists, because
    // "Message" may be just the frame around the text.
    for (const char* path : {"Message/Scroll View/Text", "Message/Text", "Message"})
        if (!goMessage) goMessage = child(path);
}

void PvpWinBase::setMessage(const Text& text) { goMessage->get<Label>()->setText(text); }

void PvpWinBase::onInputParam(const Ref<Object>& go) {
    const Ref<InputField> field = go->child("InputField")->get<InputField>();
    Text digits = field->text();
    // Other characters are dropped, not refused: "1a2" counts as 12 and "-5" as 5. If no digit is
    // left, the field and the stored number stay as they are.
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    if (digits.empty()) return;
    const Text key = go->name() + "_" + go->parent()->name();
    if (const auto number = readInt(digits)) dicGroupParam.set(key, *number);
    // After a number that is too large, the last accepted one returns to the field, or the field
    // is emptied if there was none.
    field->setText(dicGroupParam.has(key) ? toText(dicGroupParam.get(key)) : Text(""));
}

Ref<Object> PvpWinBase::showOpponent(const WinParams& dicParam) {
    const Ref<Object> goRow = child("PvpListObj");
    MatchLook::showOpponent(*goRow, dicParam);
    goRow->child("Background")->get<ZT_MouseEvent>()->setEnabled(false);
    goRow->child("Strength")->setActive(false);
    return goRow;
}
