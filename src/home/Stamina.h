#pragma once
#include "engine/object/Object.h"

/// Stamina as the headers show it. The server gives a point for each span of time; the client works the same out while it waits.
namespace Stamina {
inline constexpr float tickPeriod = 0.5f;

bool isFull();
/// Adds the points that are due to the player's status. False if there were none.
bool regrow();
/// Until the next point, as "04:10".
Text CalculateRecoveryTime();

/// Of a slider with the texts "Value", "RecoveryLabel" and "RecoveryTime". `isCapped`: the number stops at the setting's limit.
void showBar(const Object& goBar, int nStamina, int nStaminaMax, bool isCapped);
/// One tick of a header's timer.
void tick(const Object& goBar);
}  // namespace Stamina
