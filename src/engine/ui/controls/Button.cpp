/*
 * Passes clicks to `onClick` while the button runs and is interactable.
 */
#include "engine/ui/controls/Button.h"

REGISTER(Button)

void Button::click() {
    if (running() && interactable()) onClick(object());
}
