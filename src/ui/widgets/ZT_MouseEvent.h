#pragma once
#include <optional>

#include "engine/input/Pointer.h"
#include "engine/motion/Animator.h"

/// Tells short taps, long taps and swipes on a button or a unit of the battle apart, and plays the object's button animation.
class ZT_MouseEvent : public Component, public PointerDownHandler, public PointerUpHandler, public PointerLeaveHandler {
    COMPONENT(ZT_MouseEvent)
public:
    enum E_DIR { UP, DOWN, LEFT, RIGHT };
    enum E_BUTTON { NORMAL, PRESSED, HIGHLIGHTED, DISABLED };

    Callback<void(const Ref<Object>&)> onShortTap;
    Callback<void(const Ref<Object>&)> onLongTap;  // while the finger is still down
    Callback<void(const Ref<Object>&, E_DIR)> onSwipe;

    void setup(float fLongTapTime) { fLongTapTime_ = fLongTapTime; }
    void setAnim(const Ref<Animator>& anim) { anim_ = anim; }
    void setAnimEnable(bool bEnable);

    /// Which way a movement on the screen goes. The diagonals count as sideways.
    static E_DIR directionOf(vec2 way);

    void wake() override;
    void onDisable() override { forget(); }
    void update() override;
    void onPointerDown(const PointerEvent& event) override;
    void onPointerUp(const PointerEvent& event) override;
    void onPointerLeave(const PointerEvent&) override;

private:
    void forget() { fTapTime_.reset(), bTapDown_ = false; }
    void setTrigger(E_BUTTON eButton);
    void playAnim(E_BUTTON eButton, float share);

    std::optional<double> fTapTime_;  // when the press began that nobody has heard of yet
    bool bTapDown_ = false;
    float fLongTapTime_ = 0;
    vec2 vecDownPos_{0}, vecUpPos_{0};
    Ref<Animator> anim_;
};
