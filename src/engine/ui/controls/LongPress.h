#pragma once
#include "engine/input/Pointer.h"
#include "engine/object/BoundCall.h"

/// Reports again and again while it is held, in real time. It stands beside a button and doesn't care whether that is
/// interactable.
class LongPress : public Component, public PointerDownHandler, public PointerUpHandler {
    COMPONENT(LongPress)
public:
    Event<> onLongPress;
    ATTRIBUTE("on-long-press", onLongPress);
    float intervalAction = 0.2f;
    ATTRIBUTE("interval", intervalAction);
    bool callEventFirstPress = false;  // at the press itself too
    ATTRIBUTE("first-press", callEventFirstPress);
    bool pressed = false;  // code may end a hold by setting it to false

    void onEnable() override { pressed = false; }
    void onDisable() override { pressed = false; }  // there will be no release
    void update() override;
    void onPointerDown(const PointerEvent& event) override;
    void onPointerUp(const PointerEvent&) override { pressed = false; }

private:
    double nextTime_ = 0;
};
