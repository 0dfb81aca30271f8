#pragma once
#include "engine/object/Component.h"

/// Clears the switches of the animator beside it, so that none leads away from a motion that is forced on it.
class ZT_AvatarReset : public Component {
    COMPONENT(ZT_AvatarReset)
public:
    void Reset();
};
