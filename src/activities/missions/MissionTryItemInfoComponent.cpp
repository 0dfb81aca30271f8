/*
 * Registers a component that is plain data: two ids, both zero until set.
 */
#include "activities/missions/MissionTryItemInfoComponent.h"

REGISTER(MissionTryItemInfoComponent)
