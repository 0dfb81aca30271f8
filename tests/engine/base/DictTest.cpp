/*
 * Tests a dictionary that keeps its entries in the order they were added and leaves values at
 * their address while it grows. The first test fills, changes and copies it at several sizes, and
 * the second assigns from one entry to a new one.
 */
#include "engine/base/Dict.h"

#include <gtest/gtest.h>

#include <vector>

TEST(Dict, KeepsOrderAndPlaces) {
    // On both sides of the size from which it looks things up by hash.
    for (int size : {3, 8, 9, 500}) {
        Dict<Text, int> dict;
        // 7919 shares no factor with 1000, so the keys differ: 0, 919, 838 and on, out of numeric
        // order.
        for (int i = 0; i < size; ++i) dict[std::to_string(i * 7919 % 1000)] = i;
        int& kept = dict["grows"];
        kept = size;
        for (int i = 0; i < size; ++i) dict.set("more" + std::to_string(i), -1);
        for (int i = 0; i < size; ++i) EXPECT_TRUE(dict.remove("more" + std::to_string(i)));
        EXPECT_EQ(&kept, dict.find("grows"));

        dict.set("0", 100);
        EXPECT_TRUE(dict.remove("919"));
        EXPECT_FALSE(dict.remove("919"));
        dict["919"] = 1;

        Dict<Text, int> copy = dict;
        dict.clear();
        EXPECT_EQ(dict.get("0", 5), 5);
        std::vector<int> values;
        for (auto& [key, value] : copy) {
            EXPECT_EQ(copy.find(key), &value) << key;
            values.push_back(value);
        }
        // Overwriting "0" keeps its first place, while "919" was removed and added again and so
        // comes last. For size 3 that gives 100, 2, 3, 1.
        std::vector<int> expected{100};
        for (int i = 2; i <= size; ++i) expected.push_back(i);
        expected.push_back(1);
        EXPECT_EQ(values, expected);
    }
}

TEST(Dict, MayGrowInsideAnAssignment) {
    Dict<int, Text> dict{{1, "one"}, {2, "two"}, {1, "first"}};
    // The right side refers into dict before dict[i] adds an entry, so that reference must survive
    // the growth. The odd keys hand "first" on from 1 up to 99.
    for (int i = 3; i < 100; ++i) dict[i] = dict[i - 2];
    EXPECT_EQ(dict[99], "first");
    EXPECT_EQ(dict.size(), 99);
}
