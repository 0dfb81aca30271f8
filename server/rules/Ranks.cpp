/*
 * Turns experience into ranks and passed time into stamina, worked out when asked and not by a
 * running timer. The rank is settled first in both entry points, and the stamina after it.
 */
#include "server/rules/Ranks.h"

#include "server/Game.h"

namespace {
/// The last rank counts as complete: no other is to come.
void takeRank(Player& player) {
    U_STATUS& status = player.status;
    status.BEGIN_EXP = 0;
    // EXP counts from the start of the current rank. If ranks 1 and 2 need 30 and 60, 100 points
    // use up 30 and then 60, and 10 remain for rank 3.
    for (auto rank = player.tables().find(&S_RANK::LV, status.LV); rank;) {
        join(status, *rank);
        const auto next = player.tables().find(&S_RANK::LV, status.LV + 1);
        if (!next) status.EXP = status.END_EXP;
        rank = status.EXP < status.END_EXP ? nullptr : next;
        if (rank) status.EXP -= status.END_EXP;
    }
}

/// A point after every so many minutes.
void recoverStamina(Player& player) {
    U_STATUS& status = player.status;
    const int64_t stamp = player.game.timeStamp();
    const int since = int(stamp - status.STM_HEAL_DATE), step = std::max(player.tables().setting("STM_HEAL_MINUTE", 1), 1) * 60;
    if (status.STM < status.STM_MAX && since >= 0) {
        status.STM = std::min(status.STM + since / step, status.STM_MAX);
        // Keeps the time that didn't make a full point: with a step of 300 seconds, 700 give 2
        // points and leave the clock 100 seconds back.
        status.STM_HEAL_DATE = int(stamp - since % step);
    }
    if (status.STM >= status.STM_MAX || since < 0) status.STM_HEAL_DATE = int(stamp);
}
}  // namespace

namespace Ranks {
void addExperience(Player& player, int points) {
    U_STATUS& status = player.status;
    const int before = status.LV;
    // Added in 64 bits, so that a huge gain stops at INT32_MAX instead of overflowing.
    status.EXP = int(std::min<int64_t>(int64_t(status.EXP) + points, INT32_MAX));
    takeRank(player);
    if (status.LV == before) return;
    // A new rank fills the stamina, but what he has above the maximum stays.
    status.STM = std::max(status.STM, status.STM_MAX);
    recoverStamina(player);
}

void refresh(Player& player) {
    takeRank(player);
    recoverStamina(player);
}
}  // namespace Ranks
