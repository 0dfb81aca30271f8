#pragma once
#include "engine/ui/controls/Control.h"

/// Reports clicks.
///
///     object->add<Button>()->onClick.add(bind(this, &Home::onMenuClick));
class Button : public Control, public PointerClickHandler {
    COMPONENT(Button)
public:
    Event<> onClick;
    ATTRIBUTE("on-click", onClick);

    /// As a player does it: nothing happens while it is hidden, disabled or not interactable.
    void click();
    OPERATION(click);
    void onPointerClick(const PointerEvent&) override { click(); }
};
