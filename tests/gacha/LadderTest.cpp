/*
 * Tests the ladder by walking it frame by frame and comparing the arrival with what the ladder
 * works out from its lines. walkToGoal drives one walk and can change the ladder before each
 * frame, and drawAnywhere adds lines at random places. The random tests set a fixed seed, so that
 * a failing round can be repeated.
 */
#include "gacha/lottery/Ladder.h"

#include <gtest/gtest.h>

#include "engine/base/Random.h"

namespace {
/// -1 if he leaves the ladder or never arrives.
int walkToGoal(Ladder& ladder, const std::function<void()>& eachFrame = [] {}) {
    // The limit on frames turns a walk without end into a failure.
    for (int frames = 0; frames < 2000; ++frames) {
        eachFrame();
        if (!ladder.walk()) return ladder.walker()->nMainLine;
        if (std::abs(ladder.walker()->vecPos.x) > 332 || ladder.walker()->vecPos.y < -600) break;
    }
    return -1;
}

void drawAnywhere(Ladder& ladder) {
    const vec2 place(Random::range(-300.f, 300.f), float(Random::range(-449, 250)));
    // The place may lie in no gap, for instance at the upper edge; addSubLine has to refuse it.
    if (!ladder.isCrowded(place)) ladder.addSubLine(ladder.gapAt(place), place.y, true);
}

TEST(Ladder, TheWalkerArrivesWhereTheTracesSay) {
    Random::seed(1);
    for (int round = 0; round < 200; ++round) {
        Ladder ladder(std::array{3, 4, 7, 10}[round % 4]);
        for (int i = 0; i < 25; ++i) drawAnywhere(ladder);
        for (int start = 0; start < ladder.roadCount(); ++start) {
            ladder.startWalk(start);
            // The same lines serve every start, and the way back from the goal must lead to the
            // start again.
            const int goal = walkToGoal(ladder);
            ASSERT_EQ(goal, ladder.getGoalPoint_fromStartPoint(start)) << round;
            ASSERT_EQ(ladder.getStartPoint_fromGoalPoint(goal), start) << round;
        }
        EXPECT_EQ(ladder.getStartPoint_fromGoalPoint(ladder.roadCount()), -1);
    }
}

TEST(Ladder, HeArrivesWhateverIsDrawnAndErasedMeanwhile) {
    Random::seed(2);
    Ladder ladder(10);
    for (int round = 0; round < 500; ++round) {
        ladder.startWalk(round % 10);
        const int goal = walkToGoal(ladder, [&ladder] {
            drawAnywhere(ladder);
            ladder.deleteSubLine(Random::range(1, 30));
        });
        ASSERT_GE(goal, 0) << round;
        // Compared exactly, so no rest of a sideways step may remain.
        ASSERT_EQ(ladder.walker()->vecPos.x, ladder.roadX(goal)) << round;
    }
}

TEST(Ladder, LinesKeepTheirDistanceAndOnlySomeCanBeErased) {
    Ladder ladder(7);
    const int fixed = ladder.addSubLine(2, 0, false), ahead = ladder.addSubLine(3, -100, true), other = ladder.addSubLine(0, -300, true);
    struct Case {
        vec2 place;
        int gap;
        bool isCrowded;
    };
    // Roads stand 100 apart from -300 to 300. A line at height 0 in gap 2 crowds its own gap and
    // both neighbours up to a distance of 31; gap 0 is two away and free.
    for (const Case& it : {Case{{-50, 31}, 2, true}, {{-50, 32}, 2, false}, {{-150, 0}, 1, true}, {{99, 0}, 3, true}, {{-250, 0}, 0, false},
                           {{0, 250}, -1, false}, {{0, -450}, -1, false}, {{-301, 100}, -1, false}, {{300, 100}, 6, false}}) {
        EXPECT_EQ(ladder.gapAt(it.place), it.gap) << it.place.x << " " << it.place.y;
        EXPECT_EQ(ladder.isCrowded(it.place), it.isCrowded) << it.place.x << " " << it.place.y;
    }
    // Seven roads have gaps 0 to 5, so 6 is refused with 0.
    EXPECT_EQ(ladder.addSubLine(6, 100, true), 0);

    ladder.startWalk(2);
    while (ladder.walker()->nMainLine != 3 || ladder.walker()->eDir != Ladder::DOWN) ladder.walk();
    EXPECT_FALSE(ladder.deleteSubLine(fixed));
    // This line could be erased, but it is the next crossing below him on road 3.
    EXPECT_FALSE(ladder.deleteSubLine(ahead));
    EXPECT_TRUE(ladder.deleteSubLine(other));
    // The number of an erased line is given out again.
    EXPECT_EQ(ladder.addSubLine(5, 200, true), other);
}
}  // namespace
