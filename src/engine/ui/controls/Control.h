#pragma once
#include "engine/draw/Sprite.h"
#include "engine/input/Pointer.h"
#include "engine/object/BoundCall.h"
#include "engine/ui/Image.h"

/// Base of all that can be pressed. Its look tells whether it is pressed or can't be. One that is not interactable does nothing,
/// but still keeps the touch from what lies below.
class Control : public Component,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerEnterHandler,
                public PointerLeaveHandler {
    COMPONENT(Control)
public:
    /// `tint` changes the color, or the sprite in the states that have one of their own; `animated` sets the animator's triggers
    /// "Normal", "Highlighted", "Pressed" and "Disabled".
    enum class Look { none, tint, animated };

    bool interactable() const { return interactable_; }
    void setInteractable(bool interactable);
    ATTRIBUTE("interactable", setInteractable);
    OPERATION(setInteractable);
    Look look() const { return look_; }
    void setLook(Look look);
    ATTRIBUTE("look", setLook);
    /// The picture that shows the look; without one the first picture or text of the object.
    Ref<Graphic> shownBy;
    ATTRIBUTE("shown-by", shownBy);

    Color pressedTint = Color::bytes(200, 200, 200);
    ATTRIBUTE("pressed-tint", pressedTint);
    Color disabledTint = Color::bytes(130, 130, 140);
    ATTRIBUTE("disabled-tint", disabledTint);
    Ref<Sprite> pressedSprite;
    ATTRIBUTE("pressed-image", pressedSprite);
    Ref<Sprite> disabledSprite;
    ATTRIBUTE("disabled-image", disabledSprite);

    // Derived classes that override these call them.
    void onEnable() override;
    void onDisable() override;
    void onPointerDown(const PointerEvent& event) override;
    void onPointerUp(const PointerEvent& event) override;
    void onPointerEnter(const PointerEvent& event) override;
    void onPointerLeave(const PointerEvent& event) override;

protected:
    virtual Ref<Graphic> picture() const { return shownBy ? shownBy : object().get<Graphic>(); }

private:
    enum class State { normal, highlighted, pressed, disabled };
    State state() const;
    void showLook();
    bool showSprite(State state);
    void showTint(State state, bool hasSprite);

    bool interactable_ = true;
    bool held_ = false;
    bool inside_ = false;  // the finger has not slid off
    Look look_ = Look::tint;
    State shown_ = State::normal;
    Ref<Sprite> ownSprite_, lentSprite_;  // what the picture showed before the look, and what it shows for it
};
