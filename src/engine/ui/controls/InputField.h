#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Control.h"

/// A text that the player types. Its child "Text" shows it, its child "Placeholder" is shown while there is none.
class InputField : public Control, public PointerClickHandler {
    COMPONENT(InputField)
public:
    /// Each change of the text, also by code. The handler may cut the text and set it again.
    Event<Text> onChange;
    ATTRIBUTE("on-change", onChange);
    /// Once, on return or when the field loses the keyboard.
    Event<Text> onEndEdit;
    ATTRIBUTE("on-end-edit", onEndEdit);
    int limit = 0;  // in UTF-16 units; 0: none
    ATTRIBUTE("limit", limit);
    bool multiline = false;  // return begins a new line
    ATTRIBUTE("multiline", multiline);

    const Text& text() const { return text_; }
    void setText(const Text& text);
    OPERATION(setText);
    /// Takes the keyboard.
    void edit();
    OPERATION(edit);
    void endEdit();
    bool editing() const;

    void wake() override;
    void onDisable() override;
    void update() override;
    void onPointerClick(const PointerEvent& event) override;

private:
    Ref<Label> label() const;
    Text allowed(const Text& text, int room) const;
    void take(const Input::Stroke& stroke);
    void replace(int start, int end, const Text& by);
    void show();
    void showMark(const Text& name, bool visible, Rect area);
    Rect areaOnScreen() const;

    Text text_;
    ATTRIBUTE("text", text_);
    int caret_ = 0;  // in letters
    int firstShown_ = 0;
    Text composition_;
    float caretTime_ = 0;
};
