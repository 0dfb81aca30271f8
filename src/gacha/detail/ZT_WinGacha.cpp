/*
 * Opens a window from a prefab, fills in its texts and connects its buttons to the caller's
 * callbacks. Every press must first get through dismiss(), so one that comes while the window is
 * covered or closing has no effect.
 */
#include "gacha/detail/ZT_WinGacha.h"

#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "engine/ui/controls/Button.h"

REGISTER(ZT_WinGacha)
REGISTER(ZT_WinGachaSheet)

void ZT_WinGacha::open(const Text& title, const Text& body, const std::vector<Choice>& choices, Callback<void(Object*)> onButton) {
    using namespace ZT_WindowMng;
    const Ref<Object> window = getWindow(addLoadPrefab(CHANGE, "Win_Gacha", COMMON_PREFAB_PATH, {}));
    if (!window) return;
    CardScreens::setText(window, "Title", title);
    CardScreens::setText(window, "Body", body);
    const std::vector<Choice> justOk{{ZT_CommonText::Get("OK")}};
    window->get<ZT_WinGacha>()->setTextToLabelAndEventToButtons(choices.empty() ? justOk : choices, onButton);
}

void ZT_WinGacha::setTextToLabelAndEventToButtons(const std::vector<Choice>& choices, const Callback<void(Object*)>& onButton) {
    // The number of choices picks the row: two choices switch on the child "2Button". The prefab
    // must have such a child for each number that callers pass.
    const Ref<Object> row = child(toText(int(choices.size())) + "Button");
    row->setActive(true);
    for (int place = 0; const Choice& choice : choices) {
        const Ref<Object> button = row->child(place++);
        if (!choice.name.empty()) button->setName(choice.name);
        CardScreens::setLabelText(button, choice.label);
        button->get<Button>()->onClick.add(bind(this, [this, onPress = choice.onPress, onButton, go = button.get()] {
            // The choice's own callback runs before the shared one, which can tell the buttons
            // apart by the name set above.
            if (!dismiss()) return;
            if (onPress) onPress();
            if (onButton) onButton(go);
        }));
    }
}

bool ZT_WinGacha::dismiss() {
    if (!isInFront() || bClosing) return false;
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
    return true;
}
