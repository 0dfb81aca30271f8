#include "engine/ui/controls/Control.h"

void Control::setInteractable(bool interactable) {
    interactable_ = interactable;
    showLook();
}

void Control::setLook(Look look) {
    if (look == look_) return;
    bool interactable = std::exchange(interactable_, true);
    showLook();  // takes the old look back
    look_ = look;
    setInteractable(interactable);
}

Control::State Control::state() const {
    if (!interactable_) return State::disabled;
    if (!held_) return State::normal;
    return inside_ ? State::pressed : State::highlighted;
}

void Control::showLook() {
    State state = this->state();
    // What is hidden may still lack its picture; it shows its look together with itself.
    if (state == shown_ || !object().activeInTree()) return;
    if (look_ == Look::tint) showTint(state);
    if (look_ == Look::sprites) showSprite(state);
    shown_ = state;
    if (look_ != Look::animated) return;
    static const Text names[] = {"Normal", "Highlighted", "Pressed", "Disabled"};
    if (LookPlayer* player = object().peek<LookPlayer>()) player->playLook(names[int(state)]);
}

void Control::showTint(State state) {
    Graphic* shown = picture();
    if (!shown) return;
    if (state == State::disabled || state == State::pressed) return shown->setTint(state == State::pressed ? pressedTint : disabledTint);
    if (shown_ != State::pressed) return shown->setTint(Color());
    auto fade = [this](vec3 tint) {
        Graphic* shown = picture();
        if (shown && (shown_ == State::normal || shown_ == State::highlighted)) shown->setTint({tint.r, tint.g, tint.b});
    };
    Tween::value(this, vec3(pressedTint.r, pressedTint.g, pressedTint.b), vec3(1), bind(this, fade), {.time = 0.12f});
}

void Control::showSprite(State state) {
    Graphic* shown = picture();
    Image* image = shown ? as<Image>(shown) : nullptr;
    if (!image) return;
    // The game may have given it another sprite meanwhile: that one stays.
    if (!lentSprite_ || image->sprite() != lentSprite_) ownSprite_ = image->sprite();
    lentSprite_ = state == State::disabled ? disabledSprite : state == State::pressed ? pressedSprite : nullptr;
    image->setSprite(lentSprite_ ? lentSprite_ : ownSprite_);
}

void Control::onEnable() {
    held_ = inside_ = false;  // the copy of a pressed one is not pressed
    if (look_ == Look::animated) shown_ = State::normal;  // animators begin anew when they are shown
    showLook();
}

void Control::onDisable() {
    held_ = false;
    showLook();
}

void Control::onPointerDown(const PointerEvent&) {
    held_ = true;
    showLook();
}

void Control::onPointerUp(const PointerEvent&) {
    held_ = false;
    showLook();
}

void Control::onPointerEnter(const PointerEvent&) {
    inside_ = true;
    showLook();
}

void Control::onPointerLeave(const PointerEvent&) {
    inside_ = false;
    showLook();
}
