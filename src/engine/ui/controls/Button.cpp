#include "engine/ui/controls/Button.h"

void Button::click() {
    if (running() && interactable()) onClick(object());
}
