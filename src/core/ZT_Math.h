#pragma once
#include <vector>

#include "engine/base/Vector.h"

/// Formulas that several features move and place things by. Directions are clockwise from straight up.
namespace ZT_Math {
std::vector<int> getNotConflictRandom(int nCount);  // 0 to nCount - 1 in any order
/// The place on a curve from `fStart` to `fEnd` that is drawn towards `fP1`; `fInter` is the share of the way.
float getBezPoint(float fStart, float fP1, float fEnd, float fInter);
/// How much of so many seconds has passed on the game's clock; not held between 0 and 1. What takes no time is over.
float elapsed(double fStartTime, float fSeconds);
vec3 getPos_fromDirAndDis(float fDir, float fDis);  // the direction in radians
float getDistance(vec2 vec0, vec2 vec1);
int getDirection(float x, float y);  // in whole degrees, 0 to 359
}  // namespace ZT_Math
