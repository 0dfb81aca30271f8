/*
 * Checks the map's static functions without opening a board. A cell's text is turned into a kind,
 * a split map is searched for its start and goal, and a move is turned into the cell it ends on.
 */
#include <gtest/gtest.h>

#include "quest/board/tiles/ZT_Map.h"

TEST(Map, ACellIsOfTheFirstKindWhoseCodeItHolds) {
    using enum ZT_Map::E_TYPE;
    const std::pair<const char*, ZT_Map::E_TYPE> cases[] = {
        {"SW", SWITCH}, {"SB", SIGNBOARD}, {"SKILL4", SKILL_FLOOR}, {"ES", EFFECT}, {"NPC1", NPC}, {"HP", HIDDEN_PASSAGE},
        {"BT", BREAK_TILE}, {"ED2", DAMAGE_EFFECT}, {"JBD", BACK_JUMP_D}, {"-E", ENPTY}, {"E*", GROUND}, {"D1x2", DOOR},
        {"@\r", GOAL}, {"", ENPTY}, {"xyz", ENPTY},
    };
    for (auto [cell, kind] : cases) EXPECT_EQ(ZT_Map::kindOf(cell), kind) << cell;
    // The order of TILE_INFO matters, because codes contain each other: "SW" also holds the "S" of
    // the start. A kind placed after one whose code it contains fails here.
    for (int kind = 0; kind < MAX; ++kind) EXPECT_EQ(ZT_Map::kindOf(ZT_Map::TILE_INFO[kind].sType), kind);
}

TEST(Map, NeedsAStartAndAGoal) {
    // An empty map lacks both, and the missing start is reported first.
    for (auto [map, verdict] : {std::pair{"S,*,@", ZT_Map::CLEAN}, {"SW,SB\n@", ZT_Map::NON_START}, {"S", ZT_Map::NON_GOAL}, {"", ZT_Map::NON_START}})
        EXPECT_EQ(ZT_Map::_checkMapData(ZT_Map::_splitMapData(map)), verdict) << map;
}

TEST(Map, ALongMoveEndsWhereSingleStepsWould) {
    using enum E_MOVE_DIR;
    EXPECT_EQ(ZT_Map::getNextTilePos(2, 3, R_UP, 1), Cell(3, 2));
    EXPECT_EQ(ZT_Map::getNextTilePos(3, 3, R_DOWN, 1), Cell(4, 4));
    EXPECT_EQ(ZT_Map::getNextTilePos(3, 3, L_DOWN, 3), Cell(0, 5));
    EXPECT_EQ(ZT_Map::getNextTilePos(3, 3, R_FREE, 3), Cell(3, 3));
    for (E_MOVE_DIR way : {R_UP, R_DOWN, L_UP, L_DOWN}) {
        // An even and an odd column, because the row changes on different steps: three times
        // L_DOWN from 3,3 goes by 2,4 and 1,4 to 0,5.
        for (int x : {8, 9}) {
            Cell walked(x, 8);
            for (int distance = 1; distance <= 5; ++distance) {
                const Cell next = ZT_Map::getNextTilePos(walked.x, walked.y, way, 1);
                const vec3 step = ZT_Map::getWorldPos_fromTilePos(next) - ZT_Map::getWorldPos_fromTilePos(walked);
                EXPECT_NEAR(step.y, way == R_UP || way == L_UP ? 0.95f : -0.95f, 1e-4f);
                walked = next;
                EXPECT_EQ(ZT_Map::getNextTilePos(x, 8, way, distance), walked);
            }
        }
    }
}
