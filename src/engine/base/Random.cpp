/*
 * Derives all chance from one 64-bit state, or from a script while that gives numbers. Each result
 * goes through `draw`, so the same seed and the same order of calls give the same results. The
 * state is shared and has no lock.
 */
#include "engine/base/Random.h"

#include <cmath>
#include <numbers>
#include <numeric>
#include <random>

namespace {
std::function<uint64_t(uint64_t)> replaceSeed;
std::function<std::optional<uint32_t>()> scripted;

uint64_t& seeded() {
    // Without a call of `seed` the run starts from two 32-bit numbers of the system.
    static uint64_t state = std::random_device()() | uint64_t(std::random_device()()) << 32;
    return state;
}

/// SplitMix64: every bit of the seed reaches every bit of the first draw.
uint32_t draw() {
    if (scripted)
        if (auto number = scripted()) return *number;
    uint64_t mixed = seeded() += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return uint32_t((mixed ^ mixed >> 31) >> 32);
}

/// From 0 to 1, both included.
double share() { return draw() / double(UINT32_MAX); }
}  // namespace

namespace Random {
void seed(uint64_t seed) { seeded() = replaceSeed ? replaceSeed(seed) : seed; }

int range(int from, int below) {
    if (below <= from) return from;
    // In 64 bits, since the span between two ints can exceed an int.
    uint64_t count = int64_t(below) - from;
    // Scales the draw instead of taking a remainder: with 6 values, 0 gives 0 and 0xFFFFFFFF gives
    // 5.
    return int(from + int64_t(draw() * count >> 32));
}

float range(float from, float to) { return float(from + (double(to) - from) * share()); }

vec3 inUnitSphere() {
    // An even z spreads directions evenly over the sphere, and the cube root does so for the
    // volume, which grows with the radius cubed. The order of the three draws is part of what a
    // seed yields.
    double z = 2 * share() - 1, angle = 2 * std::numbers::pi * share(), radius = std::cbrt(share());
    double flat = std::sqrt(1 - z * z);
    return vec3(radius * flat * std::cos(angle), radius * flat * std::sin(angle), radius * z);
}

std::vector<int> permutation(int count) {
    std::vector<int> order(std::max(count, 0));
    std::iota(order.begin(), order.end(), 0);
    // Shuffles from the back; an element may swap with itself, which keeps all orders possible.
    for (int left = count; left > 1; --left) std::swap(order[left - 1], order[range(0, left)]);
    return order;
}

void fixSeeds(std::function<uint64_t(uint64_t)> replace) { replaceSeed = std::move(replace); }
void script(std::function<std::optional<uint32_t>()> draws) { scripted = std::move(draws); }
}  // namespace Random
