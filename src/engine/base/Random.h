#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Vector.h"

/// The one source of chance. Seeds are well mixed: first draws after neighbouring seeds are independent of each other.
namespace Random {
void seed(uint64_t seed);           // a replacement set by `fixSeeds` wins
int range(int from, int below);     // equal bounds give `from`
float range(float from, float to);  // both ends included
vec3 inUnitSphere();
std::vector<int> permutation(int count);

/// For tests: every later `seed` call uses this number instead of its own; nothing ends that.
void fixSeeds(std::function<uint64_t(uint64_t)> replace);
/// For tests: raw 32-bit draws come from this script while it gives any. 0 leads to the lowest result, the largest number to the
/// highest.
void script(std::function<std::optional<uint32_t>()> draws);
}  // namespace Random
