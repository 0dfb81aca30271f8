/*
 * Checks that draws from neighbouring seeds do not hang together, and that results keep within
 * their bounds.
 */
#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>

TEST(Random, FirstDrawsAfterNeighbouringSeedsAreIndependent) {
    const int seeds = 20000, sides = 10;
    std::vector<int> pairs(sides * sides);
    int before = 0;
    for (int seed = 0; seed < seeds; ++seed) {
        Random::seed(seed);
        int now = Random::range(0, sides);
        // Counts a draw together with the one before: 3 followed by 7 goes to cell 37. About 200
        // are expected in each of the 100 cells.
        if (seed) ++pairs[before * sides + now];
        before = now;
    }
    double expected = double(seeds) / pairs.size(), chiSquare = 0;
    for (int count : pairs) chiSquare += (count - expected) * (count - expected) / expected;
    EXPECT_LT(chiSquare, 160);  // 99 degrees of freedom
}

TEST(Random, KeepsItsBounds) {
    for (uint32_t raw : {0u, UINT32_MAX}) {
        // Replaces the source by one fixed number, so that the lowest and the highest draw can be
        // tested exactly.
        Random::script([raw] { return raw; });
        bool low = raw == 0;
        EXPECT_EQ(Random::range(-3, 4), low ? -3 : 3);
        // Whole ranges leave out their upper end, while the real range below reaches it.
        EXPECT_EQ(Random::range(INT_MIN, INT_MAX), low ? INT_MIN : INT_MAX - 1);
        EXPECT_EQ(Random::range(0.1f, 0.7f), low ? 0.1f : 0.7f);
        EXPECT_EQ(Random::range(5, 5), 5);
    }
    // Takes the script away, else the constant source would stay in use.
    Random::script({});
    float farthest = 0;
    for (int i = 0; i < 1000; ++i) farthest = std::max(farthest, glm::length(Random::inUnitSphere()));
    EXPECT_LE(farthest, 1.0001f);
    EXPECT_GT(farthest, 0.9f);

    auto order = Random::permutation(100);
    EXPECT_EQ(std::set(order.begin(), order.end()).size(), 100);
    EXPECT_FALSE(std::is_sorted(order.begin(), order.end()));
    EXPECT_TRUE(Random::permutation(0).empty() && Random::permutation(-1).empty());
}
