#pragma once
#include <optional>
#include <vector>

#include "engine/base/Vector.h"

/// The roads of a ladder lottery and the lines between them, without any picture. Places are units of the canvas, from its middle.
class Ladder {
public:
    static constexpr float left = -300, top = 300, width = 600, length = 800;
    static constexpr float SUB_ROAD_WIDTH = 32, MOVE_SPEED = 16;

    enum E_TURN_DIR { RIGHT, LEFT, UP, DOWN, START, GOAL };
    struct SubRoad {
        int nId;
        int nRoadId;  // on its left
        float y;
        bool bRemove;  // a tap may take it away
    };
    /// Who walks down the ladder and takes every line that he meets.
    struct AmidaChara {
        vec2 vecPos{0};
        int nMainLine = 0;  // the road that he is on, or that he crosses over to
        E_TURN_DIR eDir = DOWN;
        int nCrossIdx = 1;          // the crossing of that road that he heads for
        int nPassageSubRoadId = 0;  // the line that can't be taken away before him
    };

    explicit Ladder(int nMainLineNum);

    int roadCount() const { return int(listRoad.size()); }
    float roadX(int road) const { return left + float(int(width) * road / (roadCount() - 1)); }
    const std::vector<SubRoad>& lines() const { return listSubRoad; }

    /// Gives its id, the oldest that was freed or else the next; 0 where there is no gap. At the height of another it comes after that.
    int addSubLine(int nRoadId, float fPosY, bool bRemove);
    bool deleteSubLine(int nRoadSubId);  // false if it is fixed, or next on the walker's way
    /// The gap that a line would be drawn in; -1 outside of the ladder.
    int gapAt(vec2 place) const;
    /// Whether a line of this gap or the ones beside it runs too close.
    bool isCrowded(vec2 place) const;

    // -1 for what is no road.
    int getGoalPoint_fromStartPoint(int nStartPoint) const { return trace(nStartPoint, 1); }
    int getStartPoint_fromGoalPoint(int nGoalPoint) const { return trace(nGoalPoint, -1); }

    void startWalk(int road);
    /// One frame's way; false once he has reached a goal.
    bool walk();
    const std::optional<AmidaChara>& walker() const { return walker_; }

private:
    struct Crossroad {
        int nSubRoadId;
        float y;
        E_TURN_DIR eTurn;
    };

    int indexOn(int road, int nSubRoadId) const;
    int trace(int road, int way) const;
    void retarget(int nRoadId);

    std::vector<std::vector<Crossroad>> listRoad;  // each from its start to its goal
    std::vector<SubRoad> listSubRoad;
    std::vector<int> freedIds_;
    std::optional<AmidaChara> walker_;
};
