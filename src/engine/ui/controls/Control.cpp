#include "engine/ui/controls/Control.h"

#include "engine/motion/Animator.h"

REGISTER(Control)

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
    if (look_ == Look::tint) showTint(state, showSprite(state));
    shown_ = state;
    if (look_ != Look::animated) return;
    static const Text names[] = {"Normal", "Highlighted", "Pressed", "Disabled"};
    if (Animator* animator = object().peek<Animator>()) animator->setTrigger(names[int(state)]);
}

void Control::showTint(State state, bool hasSprite) {
    Graphic* shown = picture();
    if (!shown) return;
    if (state != State::normal || shown_ != State::pressed) {
        bool isTinted = !hasSprite && (state == State::disabled || state == State::pressed);
        return shown->setTint(!isTinted ? Color() : state == State::pressed ? pressedTint : disabledTint);
    }
    // Released: it lights up softly.
    auto fade = [this](vec3 tint) {
        Graphic* shown = picture();
        if (shown && shown_ == State::normal) shown->setTint({tint.r, tint.g, tint.b});
    };
    Color from = shown->tint();
    Tween::value(this, vec3(from.r, from.g, from.b), vec3(1), bind(this, fade), {.time = 0.12f});
}

/// False if the state has no sprite of its own.
bool Control::showSprite(State state) {
    Ref<Sprite> wanted = state == State::disabled ? disabledSprite : state == State::pressed ? pressedSprite : nullptr;
    Graphic* shown = picture();
    Image* image = shown && (wanted || lentSprite_) ? as<Image>(shown) : nullptr;
    if (!image) return false;
    // The game may have given it another sprite meanwhile: that one stays.
    if (!lentSprite_ || image->sprite() != lentSprite_) ownSprite_ = image->sprite();
    lentSprite_ = wanted;
    image->setSprite(wanted ? wanted : ownSprite_);
    return bool(wanted);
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
