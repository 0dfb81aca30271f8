#pragma once
#include "server/Player.h"

/// A talk that a screen plays by itself, once. Those of boards and story quests need no such row.
struct S_TALK_CUE : Record<S_TALK_CUE> {
    INT(TALK_ID, 0);
    INT(AFTER, 0);  // the talk that has to be watched first
};

/// Which talks a player has watched, and which are due.
namespace Talks {
enum Scene { home = 1, area, stage, gacha = 5, eventArea = 12, eventStage };

bool hasWatched(Player& player, int talkId);
/// False if there is no such talk, or its cue has not come.
bool watch(Player& player, int talkId);
void forget(Player& player, int talkId);
/// The talk that this scene has to play, or 0. At home the area does not matter, and those of the draws
/// are played too, since their screen asks for none.
int next(Player& player, int sceneType, int areaId = 0);
}  // namespace Talks
