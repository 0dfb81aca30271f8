/*
 * Creates a random board as text. createMap() scatters rooms, joins their centres into triangles,
 * turns the triangles' edges into sides and keeps short ones that connect the rooms. The kept
 * sides are dug as corridors into a grid, which is then turned by 45 degrees. The steps pass
 * rooms, triangles and sides along by id; these count from 1, because 0 stands for a corner
 * without a room or for no side. If a room stays unconnected, everything begins again with new
 * rooms.
 */
#include "quest/generator/ZT_MapCreate.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <set>

#include "core/Debug.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace {
using Map = ZT_MapCreate;

constexpr int ROOM_NUM = 10;
constexpr int PUSHES_MAX = 100;  // in a row that move a room nowhere
constexpr int FLIPS_MAX = 1000;  // rounding may let centres on one circle flip for ever

struct Corner {
    vec2 point;
    int nRoom;
};

std::array<Corner, 3> cornersOf(const Map::Triangle& triangle) {
    return {{{triangle.vecPoint1, triangle.nRoom1}, {triangle.vecPoint2, triangle.nRoom2}, {triangle.vecPoint3, triangle.nRoom3}}};
}

Map::Triangle triangleOf(int nId, const Corner& first, const Corner& second, const Corner& third) {
    Map::Triangle triangle(nId, first.point, second.point, third.point);
    triangle.setRoomId(first.nRoom, second.nRoom, third.nRoom);
    return triangle;
}

int drawWhole(int least, int most) { return Random::range(least, most + 1); }

bool overlapsAny(const Map::RoomInfo& room, const Map::Rooms& rooms) {
    return std::ranges::any_of(rooms, [&room](auto& placed) {
        const vec2 apart = glm::abs(room.vecPivot - placed.second.vecPivot), reach = room.vecSizeHalf + placed.second.vecSizeHalf;
        // Rooms may touch: two of width 5 with centres 5 apart don't overlap, since the reach is
        // 2.5 + 2.5.
        return apart.x < reach.x && apart.y < reach.y;
    });
}

/// Steps of a faint direction round to nothing; then another one is drawn.
void pushAside(Map::RoomInfo& room, const Map::Rooms& rooms) {
    vec2 direction = Random::inUnitSphere();
    int idle = 0;
    while (!rooms.empty()) {
        const vec2 before = room.vecPos;
        // Rounding down keeps positions whole, as the grid needs. It is uneven: a step of 0.3
        // becomes 0, one of -0.3 becomes -1.
        room.vecPos.x += std::floor(direction.x * Random::range(1.f, room.vecSize.x));
        room.vecPos.y += std::floor(direction.y * Random::range(1.f, room.vecSize.y));
        room.vecPivot = room.vecPos + room.vecSizeHalf;
        if (!overlapsAny(room, rooms)) return;
        idle = room.vecPos == before ? idle + 1 : 0;
        if (idle >= PUSHES_MAX) direction = Random::inUnitSphere(), idle = 0;
    }
}

/// Splits the first triangle that has a room's centre within it. False if there is none.
bool splitAtRoom(Map::Triangles& triangles, const Map::Rooms& rooms, int& nNextId) {
    for (size_t i = 0; i < triangles.size(); ++i)
        for (auto& [nId, room] : rooms) {
            // A centre that is already a corner isn't strictly inside, so no room splits the same
            // place twice and the loop in _createRoot() ends.
            if (!triangles[i].isInTriangle(room.vecPivot)) continue;
            const auto corners = cornersOf(triangles[i]);
            // The corners are copies, so growing the list can't spoil them. Each part keeps the
            // turning direction of the whole, which _fFripTriangle() needs to find a common edge.
            for (int k = 0; k < 3; ++k) triangles.push_back(triangleOf(nNextId++, corners[k], corners[(k + 1) % 3], {room.vecPivot, nId}));
            triangles.erase(triangles.begin() + i);
            return true;
        }
    return false;
}

/// False if there is nothing left to flip.
bool flipOnce(Map::Triangles& triangles) {
    for (size_t a = 0; a < triangles.size(); ++a) {
        if (triangles[a].bFlip) continue;
        // A flip changes the list, so the search has to start anew. Both triangles made by a flip
        // share an id and are not compared with each other. A marked triangle is no longer tried
        // first but can still be the partner of an unmarked one.
        for (size_t b = 0; b < triangles.size(); ++b)
            if (triangles[a].nId != triangles[b].nId && !Map::_fFripTriangle(triangles, a, b)) return true;
        triangles[a].bFlip = true;
    }
    return false;
}

/// The first of these sides that is kept; 0 if none is.
int firstKept(const Map::Sides& sides, const std::vector<int>& ids) {
    const auto found = std::ranges::find_if(ids, [&sides](int nId) { return sides.at(nId).nTeamId != 0; });
    return found == ids.end() ? 0 : *found;
}

void keepShortest(Map::Sides& sides) {
    std::vector<int> order;
    for (auto& [nId, side] : sides) order.push_back(nId);
    std::ranges::stable_sort(order, {}, [&sides](int nId) { return sides.at(nId).fDis; });
    const auto teamAt = [&sides](const std::vector<int>& ids) {
        const int nKept = firstKept(sides, ids);
        return nKept ? sides.at(nKept).nTeamId : 0;
    };
    for (int nId : order) {
        Map::Side& side = sides.at(nId);
        const int next = teamAt(side.listNext), prev = teamAt(side.listPrev);
        // Equal teams: if both are 0, the side founds a team under its own id, otherwise its ends
        // count as connected and it is dropped. If just one is 0, the sum is the other's team.
        // With 4 and 2, the side joins them as team 2.
        if (next == prev)
            side.nTeamId = next == 0 ? nId : 0;
        else if (next == 0 || prev == 0)
            side.nTeamId = next + prev;
        else
            Map::_changeTeamId(sides, nId, std::min(next, prev));
    }
}

/// A centre that falls on an edge never gets into the triangulation.
bool joinsAllRooms(const Map::Sides& sides) {
    std::set<int> joined{1};
    for (int round = 0; round < ROOM_NUM; ++round)
        for (auto& [nId, side] : sides)
            if (side.nTeamId > 0 && (joined.contains(side.nIdA) || joined.contains(side.nIdB))) joined.insert({side.nIdA, side.nIdB});
    return joined.size() == ROOM_NUM;
}

/// Along one axis from the one centre to the other, through `through`. All three count from the grid's corner.
void digRun(Map::Grid& grid, vec2 a, vec2 b, vec2 through, int axis) {
    // With a (2.5, 3.5) and b (9.5, 8.5), the run through b on axis 0 covers x 2 to 9 at y 8, and
    // the run through a on axis 1 covers y 3 to 8 at x 2, so they meet in (2, 8). Only "-" is
    // overwritten, which keeps start and goal.
    glm::ivec2 cell = glm::floor(through);
    for (cell[axis] = int(std::floor(std::min(a[axis], b[axis]))); cell[axis] < int(std::ceil(std::max(a[axis], b[axis]))); ++cell[axis])
        if (Text& code = grid[cell.x][cell.y]; code == "-") code = "*";
}

Text textOfGrid(const Map::Grid& grid) {
    Text text = "";
    for (auto& line : grid)
        for (const Text& cell : line) text += (&cell != line.data() ? "," : text.empty() ? "" : "\n") + cell;
    return text;
}
}  // namespace

// fRadius is computed from the member vecPivot, so the class must declare vecPivot first.
ZT_MapCreate::Triangle::Triangle(int nId, vec2 vecPoint1, vec2 vecPoint2, vec2 vecPoint3)
    : nId(nId), vecPoint1(vecPoint1), vecPoint2(vecPoint2), vecPoint3(vecPoint3),
      vecPivot(_getCircumscribedCircle_Pivot(vecPoint1, vecPoint2, vecPoint3)), fRadius(glm::distance(vecPivot, vecPoint1)) {}

void ZT_MapCreate::Triangle::setRoomId(int nFirst, int nSecond, int nThird) { nRoom1 = nFirst, nRoom2 = nSecond, nRoom3 = nThird; }

bool ZT_MapCreate::Triangle::isInTriangle(vec2 point) const {
    // For the corners (0, 0), (4, 0), (0, 4), the point (1, 1) gives 4, 8 and 4. One common sign
    // means inside, whichever way the corners run. The point (2, 0) gives a 0 for the edge it lies
    // on and counts as outside.
    const auto turn = [point](vec2 from, vec2 to) { return (to - from).x * (point - to).y - (to - from).y * (point - to).x; };
    const auto [least, most] = std::minmax({turn(vecPoint1, vecPoint2), turn(vecPoint2, vecPoint3), turn(vecPoint3, vecPoint1)});
    return most < 0 || least > 0;
}

Text ZT_MapCreate::createMap() {
    while (true) {
        Rooms rooms = _createRoom(ROOM_NUM);
        glm::ivec2 least(0), most(0);
        for (auto& [nId, room] : rooms) {
            least = glm::min(least, glm::ivec2(room.vecPos));
            most = glm::max(most, glm::ivec2(room.vecPos + room.vecSize));
        }
        const glm::ivec2 size = most - least, center = least + size / 2;
        const Sides sides = _createSide(rooms, _createRoot(float(center.x), float(center.y), float(size.x), float(size.y), rooms));
        if (!joinsAllRooms(sides)) continue;
        // Marks the rooms' own maps, so it must come before _createMapData() copies them.
        _setStartGoal(rooms);
        const Grid grid = _createMapData(least.x, least.y, size.x, size.y, rooms, sides);
        Debug::Log(textOfGrid(grid));
        const Text sMap = textOfGrid(_convertRectangle_toSlant(grid));
        Debug::Log(sMap);
        return sMap;
    }
}

ZT_MapCreate::Rooms ZT_MapCreate::_createRoom(int nRoomNum) {
    Rooms rooms;
    for (int nId = 1; nId <= nRoomNum; ++nId) {
        // Setting the lowest bit turns 4 to 7 into 5 or 7. With an odd size the centre falls in
        // the middle of a cell.
        const int width = drawWhole(4, 7) | 1, height = drawWhole(4, 7) | 1;
        RoomInfo room{.nId = nId, .vecSize = vec2(width, height), .sMap = Grid(width, std::vector<Text>(height, "*"))};
        room.vecPivot = room.vecSizeHalf = room.vecSize / 2.f;
        pushAside(room, rooms);
        rooms[nId] = std::move(room);
    }
    Debug::Log("部屋作成数 : " + toText(int(rooms.size())));
    return rooms;
}

ZT_MapCreate::Triangles ZT_MapCreate::_createRoot(float fCenterX, float fCenterY, float fWidth, float fHeight, const Rooms& rooms) {
    // r is the square of half the diagonal but also serves as a length, which makes the triangle
    // far larger than the area. For 30 by 40 it is 625: the corners lie 1250 to the sides and
    // above, the bottom about 43 below the centre, while the area reaches 25 at most.
    const float r = (fWidth * fWidth + fHeight * fHeight) * 0.25f, bottom = fCenterY - std::sqrt(3 * r);
    Triangles triangles{{1, {fCenterX - 2 * r, bottom}, {fCenterX + 2 * r, bottom}, {fCenterX, fCenterY + 2 * r}}};
    for (int nNextId = 2; splitAtRoom(triangles, rooms, nNextId);) {}
    for (int flips = 0; flips < FLIPS_MAX && flipOnce(triangles); ++flips) {}
    // The outer corners have room 0. The flips still need them, but _createSide() looks up the
    // room of each corner, so they must be gone by then.
    std::erase_if(triangles, [](const Triangle& triangle) { return triangle.nRoom1 == 0 || triangle.nRoom2 == 0 || triangle.nRoom3 == 0; });
    Debug::Log("三角数 : " + toText(int(triangles.size())));
    return triangles;
}

vec2 ZT_MapCreate::_getCircumscribedCircle_Pivot(vec2 point1, vec2 point2, vec2 point3) {
    // Equal distance to the three points gives two linear equations, solved by determinants. For
    // (0, 0), (4, 0), (0, 4) the result is (64, 64) / 32 = (2, 2). Points on one line make the
    // divisor 0.
    const float s2 = glm::dot(point1, point1) - glm::dot(point2, point2), s3 = glm::dot(point1, point1) - glm::dot(point3, point3);
    const vec2 to2 = point1 - point2, to3 = point1 - point3;
    return vec2(to3.y * s2 - to2.y * s3, to2.x * s3 - to3.x * s2) / (2 * (to2.x * to3.y - to2.y * to3.x));
}

// False means that the pair was flipped and the indexes are stale; true means that it may stay.
bool ZT_MapCreate::_fFripTriangle(Triangles& triangles, size_t a, size_t b) {
    const Triangle first = triangles[a];
    const auto own = cornersOf(first), other = cornersOf(triangles[b]);
    for (int edge = 0; edge < 3; ++edge)
        for (int k = 0; k < 3; ++k) {
            const Corner &from = own[edge], &to = own[(edge + 1) % 3], &far = own[(edge + 2) % 3], &opposite = other[(k + 2) % 3];
            // Neighbours run along their common edge in opposite directions. The exact comparison
            // works because corners are copied, never computed anew.
            if (other[k].point != to.point || other[(k + 1) % 3].point != from.point) continue;
            const float distance = glm::distance(first.vecPivot, opposite.point);
            // Written as a negation so that a distance that is not a number, from corners on one
            // line, also means no flip.
            if (!(distance > 0 && distance < first.fRadius)) continue;
            triangles.push_back(triangleOf(first.nId, far, from, opposite));
            triangles.push_back(triangleOf(first.nId, to, far, opposite));
            // The larger index goes first, so that the smaller one stays valid.
            triangles.erase(triangles.begin() + std::max(a, b));
            triangles.erase(triangles.begin() + std::min(a, b));
            return false;
        }
    return true;
}

ZT_MapCreate::Sides ZT_MapCreate::_createSide(const Rooms& rooms, const Triangles& triangles) {
    Sides sides;
    std::set<std::pair<int, int>> joined;
    for (const Triangle& triangle : triangles) {
        const auto corners = cornersOf(triangle);
        for (int k = 0; k < 3; ++k) {
            const int nIdA = corners[k].nRoom, nIdB = corners[(k + 1) % 3].nRoom;
            // An inner edge belongs to two triangles; the ordered pair lets 3-7 and 7-3 in only
            // once.
            if (joined.insert(std::minmax(nIdA, nIdB)).second)
                sides.try_emplace(int(sides.size()) + 1, nIdA, nIdB, glm::distance(rooms.at(nIdA).vecPivot, rooms.at(nIdB).vecPivot));
        }
    }
    for (auto& [nId, side] : sides)
        for (auto& [nOtherId, other] : sides) {
            // A side also lands in both of its own lists. That does no harm in keepShortest(),
            // where its team is still 0 when its turn comes.
            if (other.nIdA == side.nIdB || other.nIdB == side.nIdB) side.listNext.push_back(nOtherId);
            if (other.nIdA == side.nIdA || other.nIdB == side.nIdA) side.listPrev.push_back(nOtherId);
        }
    keepShortest(sides);
    return sides;
}

/// It reaches only a part of the group, so that a board gets a ring of corridors now and then.
void ZT_MapCreate::_changeTeamId(Sides& sides, int nSideId, int nTeamId) {
    Side& side = sides.at(nSideId);
    // Set before going on: only sides of another team are entered, so the recursion ends.
    side.nTeamId = nTeamId;
    for (const std::vector<int>* list : {&side.listNext, &side.listPrev})
        if (const int nKept = firstKept(sides, *list); nKept && sides.at(nKept).nTeamId != nTeamId) _changeTeamId(sides, nKept, nTeamId);
}

void ZT_MapCreate::_setStartGoal(Rooms& rooms) {
    const auto mark = [](RoomInfo& room, int margin, const char* code) {
        // The outermost cells of a room never reach the grid, so the margin must be at least 1.
        // With 2, a room 5 wide leaves only x = 2, and one 7 wide leaves 2 to 4.
        const int x = drawWhole(margin, int(room.vecSize.x) - 1 - margin), y = drawWhole(margin, int(room.vecSize.y) - 1 - margin);
        room.sMap[x][y] = code;
    };
    RoomInfo& goal = rooms.at(int(rooms.size()) - 1);
    mark(rooms.at(1), 2, "S");
    mark(goal, 1, "@");
    Debug::Log(format("Goal : ({0}, {1}) : ({2}, {3})", goal.vecPos.x, goal.vecPos.y, goal.vecSize.x, goal.vecSize.y));
}

ZT_MapCreate::Grid ZT_MapCreate::_createMapData(int nMinX, int nMinY, int nWidth, int nHeight, const Rooms& rooms, const Sides& sides) {
    Grid grid(nWidth, std::vector<Text>(nHeight, "-"));
    for (auto& [nId, room] : rooms)
        for (int i = 1; i <= int(room.vecSize.x) - 2; ++i)
            for (int j = 1; j <= int(room.vecSize.y) - 2; ++j) grid[i + int(room.vecPos.x) - nMinX][j + int(room.vecPos.y) - nMinY] = room.sMap[i][j];
    for (auto& [nId, side] : sides) {
        if (side.nTeamId < 1) continue;
        const vec2 corner(nMinX, nMinY), a = rooms.at(side.nIdA).vecPivot - corner, b = rooms.at(side.nIdB).vecPivot - corner;
        const int order = drawWhole(0, 9);
        // Even or odd decides at which of the two possible corners the corridor bends.
        digRun(grid, a, b, b, order % 2);
        digRun(grid, a, b, a, (order + 1) % 2);
    }
    return grid;
}

ZT_MapCreate::Grid ZT_MapCreate::_convertRectangle_toSlant(const Grid& grid) {
    const int width = int(grid.size()), height = int(grid.front().size());
    Grid board((width + height) / 2 + 1, std::vector<Text>(width + height - 1, "-"));
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) board[(x + y + (width - 1) % 2) / 2][width - 1 - x + y] = grid[x][y];
    return board;
}
