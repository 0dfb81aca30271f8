#pragma once
#include "engine/ui/controls/Control.h"

/// Lets the player choose one of several texts. The child "Label" shows the chosen one. The hidden child "Template" is what the
/// open list is made from: a row "Item", a toggle with a label "Item Label", below "Viewport/Content". The open list is the child
/// "Dropdown List" with rows named "Item 0: first text".
class DropDown : public Control, public PointerClickHandler {
    COMPONENT(DropDown)
public:
    Event<int> onChange;
    ATTRIBUTE("on-change", onChange);
    Event<> onOpen;
    ATTRIBUTE("on-open", onOpen);
    /// Call `refresh` after changes.
    std::vector<Text> options;
    ATTRIBUTE("options", options);

    int value() const;
    void setValue(int value);
    OPERATION(setValue);
    /// Shows the chosen text anew.
    void refresh();
    void open();
    OPERATION(open);
    void close();
    OPERATION(close);

    void wake() override { refresh(); }
    void onDisable() override;
    void onPointerClick(const PointerEvent&) override;

private:
    void fillList();

    int value_ = 0;
    ATTRIBUTE("value", value_);
    Ref<Object> list_, blocker_;
};
