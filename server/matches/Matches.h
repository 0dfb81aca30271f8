#pragma once
#include "server/Player.h"

/// A player's latest match.
struct P_MATCH : Record<P_MATCH> {
    enum Stage { settled, prepared, started };
    INT(ID, 0);
    INT(PLAYER_ID, 0);
    INT(DECK_ID, 0);
    INT(STRENGTH, 0);
    TXT(PRIZE, "");
    INT(STAGE, 0);
    INT(STARTED_COUNT, 0);  // of all his matches
    // For trying things out: percents of the attack that the sides have.
    INT(OWN_ATTACK, 100);
    INT(OTHER_ATTACK, 100);
};
