#pragma once
#include "engine/object/Component.h"

/// The mission that a row's button tells of.
class MissionTryItemInfoComponent : public Component {
    COMPONENT(MissionTryItemInfoComponent)
public:
    int missionId = 0, missionTypeId = 0;
};
