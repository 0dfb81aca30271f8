#include "core/ZT_Math.h"

#include <cmath>
#include <numbers>

#include "engine/base/Random.h"
#include "engine/object/Time.h"

namespace ZT_Math {
std::vector<int> getNotConflictRandom(int nCount) {
    return Random::permutation(nCount);
}

float getBezPoint(float fStart, float fP1, float fEnd, float fInter) {
    float left = 1 - fInter;
    return left * left * fStart + 2 * fInter * left * fP1 + fInter * fInter * fEnd;
}

float elapsed(double fStartTime, float fSeconds) { return fSeconds > 0 ? float(Time::now() - fStartTime) / fSeconds : 1; }

vec3 getPos_fromDirAndDis(float fDir, float fDis) {
    return {std::sin(fDir) * fDis, std::cos(fDir) * fDis, 0};
}

float getDistance(vec2 vec0, vec2 vec1) {
    return std::hypot(vec1.x - vec0.x, vec1.y - vec0.y);
}

int getDirection(float x, float y) {
    double length = std::hypot(double(x), double(y));
    if (length == 0) return 0;
    double angle = std::acos(x / length) * 180 / std::numbers::pi;
    // The other way round, from the x axis. Whole degrees must not be lost to the last digit of the arc cosine.
    int fromRight = int(std::floor((y >= 0 ? angle : 360 - angle) + 1e-9));
    return (450 - fromRight) % 360;
}
}  // namespace ZT_Math
