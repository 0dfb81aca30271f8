#pragma once
#include "engine/ui/controls/Control.h"

class Toggle;

/// Of its toggles, only one is on.
class ToggleGroup : public Component {
    COMPONENT(ToggleGroup)
public:
    bool allowsNone = false;  // a press on the one that is on switches it off
    ATTRIBUTE("allows-none", allowsNone);
    Ref<Toggle> chosen() const { return chosen_; }

private:
    friend class Toggle;
    Ref<Toggle> chosen_;
};

/// A switch. Its child "Background" shows the looks, the child "Checkmark" of that one whether it is on.
class Toggle : public Control, public PointerClickHandler {
    COMPONENT(Toggle)
public:
    /// Every change, by touch, by the group or by code.
    Event<bool> onChange;
    ATTRIBUTE("on-change", onChange);

    bool isOn() const { return isOn_; }
    void setOn(bool on);
    OPERATION(setOn);
    void setSilently(bool on);
    ATTRIBUTE("on", setSilently);
    void setGroup(Ref<ToggleGroup> group);
    ATTRIBUTE("group", setGroup);

    void wake() override { showMark(); }
    void onPointerClick(const PointerEvent& event) override;

protected:
    Ref<Graphic> picture() const override;

private:
    void change(bool on, bool reports);
    void showMark();

    bool isOn_ = false;
    Ref<ToggleGroup> group_;
};
