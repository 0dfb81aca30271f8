#pragma once
#include "engine/input/Pointer.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

/// Makes a button shrink a little under the finger and swell back.
class PressEffect : public Component,
                    public PointerDownHandler,
                    public PointerUpHandler,
                    public PointerLeaveHandler {
    COMPONENT(PressEffect)
public:
    void onPointerDown(const PointerEvent& event) override;
    void onPointerUp(const PointerEvent&) override { release(); }
    void onPointerLeave(const PointerEvent&) override { release(); }
    void onDisable() override;

private:
    Object& shown() const { return withParent ? *object().parent() : object(); }
    void release() { isPressed = false; }
    Routine follow();
    void show();

    bool withParent = false;  // a label beside the button moves, too
    ATTRIBUTE("with-parent", withParent);
    bool isPressed = false;
    float depth = 0;  // 1: all the way down
    vec3 rest{1, 1, 1}, written{1, 1, 1};
    Routine following;
};
