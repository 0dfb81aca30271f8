/*
 * Takes the numbers of one group out of the window's parameters and puts them both into
 * `dicGroupParam` and into the input fields. A key joins field and card, so "Hp_2" fills the field
 * at "2/Hp/InputField".
 */
#include "debug/match/ZT_WinPvpGroupEdit.h"

#include "engine/base/Format.h"
#include "engine/ui/controls/InputField.h"

REGISTER(ZT_WinPvpGroupEdit)

void ZT_WinPvpGroupEdit::setParam(const WinParams& dicParam) {
    const auto numberOf = [&dicParam](const Text& sKey) { return readInt(dicParam.get(sKey)).value_or(0); };
    if (const Text* title = dicParam.find(ZT_WindowMng::KEY_TITLE)) setText("Title/Text", "Group : " + *title);
    readCommonKeys(dicParam);
    dicGroupParam.set("GroupId", numberOf(ZT_WindowMng::KEY_TITLE));
    // Ends at the first card that has no child object, so a Count of 5 in a window with the
    // children 0 to 2 handles cards 0 to 2.
    for (int n = 0; n < numberOf("Count") && child(toText(n)); ++n) {
        for (const char* sField : {"DeckOrder", "Cost", "Hp", "Atk", "Def", "CardId"}) {
            const Text sKey = format("{0}_{1}", sField, n);
            dicGroupParam.set(sKey, numberOf(sKey));
            if (const Ref<Object> goInput = child(format("{0}/{1}/InputField", n, sField))) goInput->get<InputField>()->setText(toText(numberOf(sKey)));
        }
    }
}
