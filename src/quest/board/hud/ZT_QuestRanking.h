#pragma once
#include "engine/object/Object.h"

class Animator;
class Quest;

/// The score of a quest in which damage counts: points fly to it from the enemies that were hit.
class ZT_QuestRanking : public Asset {
public:
    void init();
    void setup(int nScore, int nHighScore);
    void createPointEffect(int nPoint, vec3 vecStart);
    void _onPointEffectEnd(int nPoint);

private:
    Ref<Quest> cQuest;
    Ref<Object> goRanking, goScore;
    Ref<Animator> animScore;
    int nScore = 0, nHighScore = 0;
};
