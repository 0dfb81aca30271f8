#pragma once
#include <cstdint>

/// Cut toward 0, held at the ends of the range; not-a-number gives 0.
int toInt(double value);
int64_t toLong(double value);
/// To the nearest, halves to the even neighbour.
int roundToInt(double value);
/// A share below 0 or above 1 counts as 0 or 1.
float blend(float from, float to, float share);
