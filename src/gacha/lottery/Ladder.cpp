/*
 * Keeps every road as a list of crossings from top to bottom, and every line as one entry in
 * listSubRoad plus a crossing on both roads that it joins. Adding and erasing change all three
 * places and then correct the walker's index. A way can be followed to its end at once with
 * trace(), or frame by frame with walk(), which needs startWalk() first. Starts and goals carry id
 * 0, so the ids of lines begin at 1.
 */
#include "gacha/lottery/Ladder.h"

#include <algorithm>
#include <cmath>

Ladder::Ladder(int nMainLineNum) : listRoad(size_t(nMainLineNum), {{0, top, START}, {0, top - length, GOAL}}) {}

int Ladder::addSubLine(int nRoadId, float fPosY, bool bRemove) {
    if (nRoadId < 0 || nRoadId >= roadCount() - 1 || fPosY > top || fPosY <= top - length) return 0;
    const int id = freedIds_.empty() ? int(listSubRoad.size()) + 1 : freedIds_.front();
    std::erase(freedIds_, id);
    listSubRoad.push_back({id, nRoadId, fPosY, bRemove});
    for (int side : {0, 1}) {
        auto& road = listRoad[nRoadId + side];
        road.insert(std::ranges::find_if(road, [&](auto& crossing) { return crossing.y < fPosY; }), {id, fPosY, side ? LEFT : RIGHT});
    }
    retarget(nRoadId);
    return id;
}

bool Ladder::deleteSubLine(int nRoadSubId) {
    const auto line = std::ranges::find(listSubRoad, nRoadSubId, &SubRoad::nId);
    if (line == listSubRoad.end() || !line->bRemove || (walker_ && walker_->nPassageSubRoadId == nRoadSubId)) return false;
    // Copied, because the iterator is no longer valid when retarget() needs the road.
    const int nRoadId = line->nRoadId;
    for (int road : {nRoadId, nRoadId + 1}) listRoad[road].erase(listRoad[road].begin() + indexOn(road, nRoadSubId));
    listSubRoad.erase(line);
    freedIds_.push_back(nRoadSubId);
    retarget(nRoadId);
    return true;
}

int Ladder::gapAt(vec2 place) const {
    constexpr float margin = 50;
    if (place.x < left || place.x > left + width || place.y >= top - margin || place.y <= top - length + margin) return -1;
    return int(std::floor((place.x - left) / (roadX(1) - roadX(0))));
}

bool Ladder::isCrowded(vec2 place) const {
    return std::ranges::any_of(listSubRoad, [&](const SubRoad& line) {
        const float x = roadX(line.nRoadId), span = roadX(line.nRoadId + 1) - x;
        return x - span < place.x && place.x <= x + 2 * span && std::abs(place.y - line.y) < SUB_ROAD_WIDTH;
    });
}

int Ladder::indexOn(int road, int nSubRoadId) const {
    return int(std::ranges::find(listRoad[road], nSubRoadId, &Crossroad::nSubRoadId) - listRoad[road].begin());
}

int Ladder::trace(int road, int way) const {
    if (road < 0 || road >= roadCount()) return -1;
    // Downwards the search begins just below the start, upwards just above the goal. A road
    // without lines gives id 0 at once and is its own answer.
    for (int index = way > 0 ? 1 : int(listRoad[road].size()) - 2; listRoad[road][index].nSubRoadId != 0;) {
        const Crossroad crossing = listRoad[road][index];
        road += crossing.eTurn == RIGHT ? 1 : -1;
        index = indexOn(road, crossing.nSubRoadId) + way;
    }
    return road;
}

/// The crossings beside this gap have changed: on the way down he heads for the next below him, on a line for the last that is not.
void Ladder::retarget(int nRoadId) {
    if (!walker_ || (walker_->nMainLine != nRoadId && walker_->nMainLine != nRoadId + 1)) return;
    const auto& road = listRoad[walker_->nMainLine];
    const auto below = std::ranges::find_if(road, [this](auto& crossing) { return crossing.y < walker_->vecPos.y; });
    // The cap keeps him on the goal when no crossing lies below him. On a line, the crossing
    // before the first lower one is where that line ends.
    walker_->nCrossIdx = std::min(int(below - road.begin()), int(road.size()) - 1) - (walker_->eDir == DOWN ? 0 : 1);
}

void Ladder::startWalk(int road) { walker_ = AmidaChara{{roadX(road), top}, road}; }

/// What a step reaches past a corner is carried on into the new direction.
bool Ladder::walk() {
    AmidaChara& chara = *walker_;
    const Crossroad target = listRoad[chara.nMainLine][chara.nCrossIdx];
    const vec2 place = chara.vecPos, corner(roadX(chara.nMainLine), target.y);
    const vec2 next = place + MOVE_SPEED * (chara.eDir == DOWN ? vec2(0, -1) : vec2(chara.eDir == RIGHT ? 1 : -1, 0));
    chara.vecPos = next;
    if (chara.eDir == DOWN) {
        // The test uses the place before this step, so he turns one frame after reaching the
        // corner. From 300 to a line at 250 he passes 284, 268, 252 and 236; the fifth step would
        // reach 220, so he is put 30 along the line: 50 down and 30 across make five steps of 16.
        if (place.y > corner.y) return true;
        if (target.eTurn == GOAL) return false;
        const int side = target.eTurn == RIGHT ? 1 : -1;
        chara.eDir = target.eTurn;
        chara.nMainLine += side;
        chara.nCrossIdx = indexOn(chara.nMainLine, target.nSubRoadId);
        chara.nPassageSubRoadId = 0;
        chara.vecPos = {corner.x + float(side) * (corner.y - next.y), corner.y};
        return true;
    }
    // The heights differ if the line under him was erased and retarget() chose another crossing;
    // then he turns down at once.
    if (place.y == corner.y && (chara.eDir == RIGHT ? place.x < corner.x : place.x >= corner.x)) return true;
    chara.eDir = DOWN;
    chara.nPassageSubRoadId = listRoad[chara.nMainLine][++chara.nCrossIdx].nSubRoadId;
    chara.vecPos = {corner.x, corner.y - std::abs(next.x - corner.x)};
    return true;
}
