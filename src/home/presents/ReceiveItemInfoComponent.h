#pragma once
#include "engine/object/Component.h"

/// What the button of a list's row receives.
class ReceiveItemInfoComponent : public Component {
    COMPONENT(ReceiveItemInfoComponent)
public:
    int presentId = 0;
};
