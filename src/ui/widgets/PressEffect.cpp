#include "ui/widgets/PressEffect.h"

#include "engine/object/Time.h"
#include "engine/ui/controls/Control.h"

REGISTER(PressEffect)

namespace {
constexpr float pressed = 0.94f, secondsDown = 0.06f, secondsUp = 0.15f;
}

void PressEffect::onPointerDown(const PointerEvent& event) {
    Control* control = object().peek<Control>();
    if (control && !control->interactable()) return;
    // At its rim the finger would lose the smaller button, and with it the click.
    const Rect area = object().area();
    const vec2 fromMiddle = vec2(object().toLocal(event.world)) - vec2(area.x + area.width / 2, area.y + area.height / 2);
    if (std::abs(fromMiddle.x) > pressed * area.width / 2 || std::abs(fromMiddle.y) > pressed * area.height / 2) return;
    isPressed = true;
    if (!following.running()) following = follow();
}

Routine PressEffect::follow() {
    rest = written = shown().scale();
    while (isPressed || depth > 0) {
        co_await endOfFrame();
        depth = std::clamp(depth + Time::realDelta() / (isPressed ? secondsDown : -secondsUp), 0.f, 1.f);
        show();
    }
}

/// A scale that somebody else has set meanwhile, as when the button is still zooming in, is the one to come back to.
void PressEffect::show() {
    if (shown().scale() != written) rest = shown().scale();
    shown().setScale(written = rest * (1 - (1 - pressed) * depth));
}

void PressEffect::onDisable() {
    if (following.running()) following.stop();
    isPressed = false;
    if (std::exchange(depth, 0) > 0) show();
}
