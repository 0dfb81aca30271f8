/*
 * Copies the tutorial steps that a request reports into the player's rows, one for each step id,
 * so that a repeated report overwrites instead of adding.
 */
#include "server/rules/Guidance.h"

#include "data/records/Player.h"
#include "data/records/System.h"
#include "server/Game.h"

/// Of steps that the game doesn't have nothing is kept.
void Guidance::noteSeen(Request& request) {
    constexpr int firstQuest = 100;  // he has cleared one
    Player& player = request.player;
    for (auto& step : request.records<U_TUTORIAL>("U_TUTORIAL")) {
        const auto known = player.tables().find(&M_TUTORIAL_NAVI_LIST::TUTORIAL_ID, step->TUTORIAL_ID);
        if (!known && step->TUTORIAL_ID != firstQuest) continue;
        U_TUTORIAL& seen = player.row(&U_TUTORIAL::TUTORIAL_ID, step->TUTORIAL_ID);
        seen.USER_ID = player.id();
        seen.NAVI_ID = step->NAVI_ID;
        seen.ENABLE = step->ENABLE;
        // The dates come from the table, not from the request; a step 100 without a row there
        // leaves them alone.
        if (known) seen.INS_DATE = known->DISPLAY_START_DATE, seen.UPD_DATE = known->DISPLAY_END_DATE;
    }
}
