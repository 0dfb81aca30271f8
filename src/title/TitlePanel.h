#pragma once
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

/// A panel that lies over a page of the title. It comes out from beneath the cover, and goes by way of it.
class TitlePanel : public Component {
    COMPONENT(TitlePanel)
public:
    void onEnable() override;

    void show() { object().setActive(true); }
    OPERATION(show);
    void onTapCancelButton();
    OPERATION(onTapCancelButton);

protected:
    Routine leave();
};
