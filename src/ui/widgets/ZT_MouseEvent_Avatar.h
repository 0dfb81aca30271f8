#pragma once
#include "ui/widgets/ZT_MouseEvent.h"

/// Taps, holds and swipes on figures and boards, which the player also drags. A hold is reported when it begins and when it ends.
class ZT_MouseEvent_Avatar : public Component, public PointerDownHandler, public PointerUpHandler {
    COMPONENT(ZT_MouseEvent_Avatar)
public:
    using E_DIR = ZT_MouseEvent::E_DIR;
    using enum ZT_MouseEvent::E_DIR;

    Callback<void(const Ref<Object>&)> onShortTap;
    Callback<void(const Ref<Object>&, bool bBegin)> onLongTap;
    Callback<void(const Ref<Object>&, E_DIR)> onSwipe;

    void setup(float fLongTapTime) { fLongTapTime_ = fLongTapTime; }
    /// How far the pointer has come since the press, in pixels.
    vec3 getDragPos() const;

    void wake() override;
    void onDisable() override { forget(); }  // there will be no release
    void update() override;
    void onPointerDown(const PointerEvent& event) override;
    void onPointerUp(const PointerEvent& event) override;

private:
    bool isTap() const;
    void forget();
    void endLongTap();

    // A press that nobody takes as a tap or swipe goes on and becomes a hold.
    std::optional<double> fTapTime_;
    bool bTapDown_ = false;
    bool bLongTap_ = false;  // the begin is reported, the end is not
    float fLongTapTime_ = 0;
    vec2 vecDownPos_{0}, vecUpPos_{0};
};
