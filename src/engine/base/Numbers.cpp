/*
 * Converts doubles to integers without the undefined behaviour of a plain cast out of range, and
 * blends floats.
 */
#include "engine/base/Numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {
template <class T>
T held(double value) {
    using Limits = std::numeric_limits<T>;
    if (std::isnan(value)) return 0;
    // For int64_t the limit rounds up to 2^63 as a double, which no longer fits; hence >=.
    if (value >= double(Limits::max())) return Limits::max();
    return value <= double(Limits::min()) ? Limits::min() : T(value);
}
}  // namespace

int toInt(double value) { return held<int>(value); }
int64_t toLong(double value) { return held<int64_t>(value); }
int roundToInt(double value) { return held<int>(std::nearbyint(value)); }
float blend(float from, float to, float share) { return from + (to - from) * std::clamp(share, 0.f, 1.f); }
