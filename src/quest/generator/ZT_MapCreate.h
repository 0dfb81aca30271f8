#pragma once
#include <map>
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"

/// Makes a board by chance: ten rooms, joined by the shortest corridors that a triangulation of their centres offers. A tool for
/// designers; the game itself never asks for one.
class ZT_MapCreate {
public:
    enum class E_TYPE {
        ENPTY, GROUND, OBSTACLE, HIDDEN_PASSAGE, SIGNBOARD, RECOVERY, MOVE_U, MOVE_D, DAMAGE_S, DAMAGE_L, JUMP_U, JUMP_D, WARP_I, WARP_O,
        REVARSE, START, GORL, COIN, TREASURE, NOTE, ENEMY, FRIEND,
    };
    enum class E_TILE_ITEM { NONE, COIN, TREASURE, NOTE };
    enum class E_TILE_CHARA { NONE, ENEMY, FRIEND };
    enum class E_MAPDATA_ERROR { CLEAN, NON_START, NON_GOAL };

    using Grid = std::vector<std::vector<Text>>;

    struct RoomInfo {
        int nId = 0;
        vec2 vecPos{}, vecPivot{}, vecSize{}, vecSizeHalf{};  // the lower left corner, and the centre
        Grid sMap;                                            // by x, then y
    };
    struct Triangle {
        /// The corners run counter-clockwise.
        Triangle(int nId, vec2 vecPoint1, vec2 vecPoint2, vec2 vecPoint3);
        void setRoomId(int nRoom1, int nRoom2, int nRoom3);
        bool isInTriangle(vec2 point) const;  // not on an edge

        int nId;  // the two that a flip makes share theirs, and are never flipped back
        vec2 vecPoint1, vecPoint2, vecPoint3;
        vec2 vecPivot;  // of the circle through its corners
        float fRadius;
        bool bFlip = false;                       // no other triangle needs a flip with it
        int nRoom1 = 0, nRoom2 = 0, nRoom3 = 0;  // 0 at a corner of the enclosing triangle
    };
    struct Side {
        Side(int nIdA, int nIdB, float fDis) : nIdA(nIdA), nIdB(nIdB), fDis(fDis) {}

        int nIdA, nIdB;  // rooms
        float fDis;
        int nTeamId = 0;                      // the group of joined rooms; 0: it is not kept
        std::vector<int> listNext, listPrev;  // the sides at room B and at room A, itself among them
    };
    using Rooms = std::map<int, RoomInfo>;
    using Sides = std::map<int, Side>;
    using Triangles = std::vector<Triangle>;

    /// The map string of a new board.
    static Text createMap();

    static Rooms _createRoom(int nRoomNum);
    static Triangles _createRoot(float fCenterX, float fCenterY, float fWidth, float fHeight, const Rooms& rooms);
    static vec2 _getCircumscribedCircle_Pivot(vec2 point1, vec2 point2, vec2 point3);
    /// False if the two, named by their places in the list, were replaced by those on their other diagonal.
    static bool _fFripTriangle(Triangles& triangles, size_t a, size_t b);
    static Sides _createSide(const Rooms& rooms, const Triangles& triangles);
    static void _changeTeamId(Sides& sides, int nSideId, int nTeamId);
    static void _setStartGoal(Rooms& rooms);
    static Grid _createMapData(int nMinX, int nMinY, int nWidth, int nHeight, const Rooms& rooms, const Sides& sides);
    /// From a grid by x and y to a board by row and column.
    static Grid _convertRectangle_toSlant(const Grid& grid);
};
