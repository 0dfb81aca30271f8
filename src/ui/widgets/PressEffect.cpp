#include "ui/widgets/PressEffect.h"

#include "engine/object/Tween.h"
#include "engine/ui/controls/Control.h"

REGISTER(PressEffect)

namespace {
constexpr float pressed = 0.94f;
}

void PressEffect::onPointerDown(const PointerEvent& event) {
    Control* control = object().peek<Control>();
    if (control && !control->interactable()) return;
    // At its rim the finger would lose the smaller button, and with it the click.
    const Rect area = object().area();
    const vec2 fromMiddle = vec2(object().toLocal(event.world)) - vec2(area.x + area.width / 2, area.y + area.height / 2);
    if (std::abs(fromMiddle.x) > pressed * area.width / 2 || std::abs(fromMiddle.y) > pressed * area.height / 2) return;
    if (!Tween::running(&shown(), Tween::Kind::scale)) rest = shown().scale();
    isPressed = true;
    Tween::scale(&shown(), rest * pressed, {.time = 0.06f});
}

void PressEffect::release() {
    if (std::exchange(isPressed, false)) Tween::scale(&shown(), rest, {.time = 0.15f});
}

void PressEffect::onDisable() {
    Tween::stop(&shown(), Tween::Kind::scale);
    if (std::exchange(isPressed, false)) shown().setScale(rest);
}
