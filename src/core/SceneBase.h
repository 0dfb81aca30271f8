#pragma once
#include "engine/object/Component.h"

/// Base of every scene's controller: brings the scene's canvas before the UI camera, fits it to the screen and takes the back key.
/// Derived classes that override `wake` call it first.
class SceneBase : public Component {
    COMPONENT(SceneBase)
public:
    void wake() override { setup(); }
    virtual void onClickEscape() {}

    Ref<Object> goCanvasUI;
    Ref<Object> goLayout;  // the part of the canvas that every screen shows

protected:
    void setup();
};
