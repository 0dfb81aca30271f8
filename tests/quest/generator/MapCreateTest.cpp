/*
 * Checks the quest map generator from two sides: finished maps are parsed back from text and
 * walked cell by cell, and the triangle helpers are run on four rooms placed by hand. The seed is
 * set before each map and printed on failure, so a failing map can be made again.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "quest/generator/ZT_MapCreate.h"

TEST(MapCreate, EveryMapIsOnePieceWithAStartAndAGoal) {
    for (int seed = 0; seed < 300; ++seed) {
        Random::seed(seed);
        std::set<std::pair<int, int>> left;  // by column and half row
        std::multiset<Text> codes;
        const std::vector<Text> lines = split(ZT_MapCreate::createMap(), "\n");
        for (int y = 0; y < int(lines.size()); ++y) {
            int x = 0;
            for (const Text& cell : split(lines[y], ",")) {
                // Odd columns count half a row lower, which makes each step of the walk below a
                // diagonal one: column 3 of row 2 becomes (3, 5) and touches (2, 4), (2, 6), (4,
                // 4) and (4, 6).
                if (cell != "-") left.emplace(x, 2 * y + x % 2), codes.insert(cell);
                ++x;
            }
        }
        EXPECT_EQ(std::pair(codes.count("S"), codes.count("@")), std::pair(1ul, 1ul)) << seed;
        for (std::vector open{left.extract(left.begin()).value()}; !open.empty();) {
            const auto [x, y] = open.back();
            open.pop_back();
            for (int across : {-1, 1})
                for (int down : {-1, 1})
                    if (left.erase({x + across, y + down})) open.emplace_back(x + across, y + down);
        }
        EXPECT_TRUE(left.empty()) << seed;
    }
}

TEST(MapCreate, AFlatPairOfTrianglesIsFlippedAndItsShortestSidesAreKept) {
    const vec2 points[] = {{0.5f, 0.5f}, {10.5f, -1.5f}, {20.5f, 0.5f}, {11.5f, 3.5f}};
    ZT_MapCreate::Rooms rooms;
    for (int i = 0; i < 4; ++i) rooms[i + 1].vecPivot = points[i];
    ZT_MapCreate::Triangles triangles{{1, points[0], points[1], points[2]}, {2, points[0], points[2], points[3]}};
    triangles[0].setRoomId(1, 2, 3);
    triangles[1].setRoomId(1, 3, 4);
    // The shared side 1-3 is 20 long and the other diagonal 2-4 only about 5.1. False reports that
    // a flip was made, and the second call finds nothing left to flip.
    ASSERT_FALSE(ZT_MapCreate::_fFripTriangle(triangles, 0, 1));
    EXPECT_TRUE(ZT_MapCreate::_fFripTriangle(triangles, 0, 1));
    std::set<std::pair<int, int>> kept;
    for (auto& [id, side] : ZT_MapCreate::_createSide(rooms, triangles))
        if (side.nTeamId > 0) kept.insert(std::minmax(side.nIdA, side.nIdB));
    // Side 2-4 is about 5.1 long, 3-4 about 9.5, 1-2 and 2-3 both about 10.2. With 1-2 taken, 2-3
    // would only close a ring, so three sides join the four rooms.
    EXPECT_EQ(kept, (std::set<std::pair<int, int>>{{1, 2}, {2, 4}, {3, 4}}));
}
