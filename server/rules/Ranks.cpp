#include "server/rules/Ranks.h"

#include "server/Game.h"

namespace {
/// A rank once reached stays, whatever becomes of the table. The last one has no end but its beginning.
void takeRank(Player& player) {
    U_STATUS& status = player.status;
    for (auto& row : player.tables().table(recordClass<S_RANK>()).rows) {
        const auto& rank = static_cast<const S_RANK&>(*row);
        status.END_EXP = rank.BEGIN_EXP;
        if (rank.LV > status.LV && rank.BEGIN_EXP > status.EXP) return;
        if (rank.LV < status.LV) continue;
        join(status, rank);
        status.EXP = std::max(status.EXP, rank.BEGIN_EXP);
    }
    status.EXP = std::min(status.EXP, status.END_EXP);
}

/// A point after every so many minutes.
void recoverStamina(Player& player) {
    U_STATUS& status = player.status;
    const int stamp = player.game.timeStamp(), step = std::max(player.tables().setting("STM_HEAL_MINUTE", 1), 1) * 60;
    if (status.STM < status.STM_MAX && status.STM_HEAL_DATE <= stamp) {
        const int points = (stamp - status.STM_HEAL_DATE) / step;
        status.STM = std::min(status.STM + points, status.STM_MAX);
        status.STM_HEAL_DATE += points * step;
    }
    if (status.STM >= status.STM_MAX || status.STM_HEAL_DATE > stamp) status.STM_HEAL_DATE = stamp;
}
}  // namespace

namespace Ranks {
void addExperience(Player& player, int points) {
    U_STATUS& status = player.status;
    const int before = status.LV;
    status.EXP = int(std::min<int64_t>(int64_t(status.EXP) + points, INT32_MAX));
    takeRank(player);
    if (status.LV == before) return;
    status.STM = std::max(status.STM, status.STM_MAX);
    recoverStamina(player);
}

void refresh(Player& player) {
    takeRank(player);
    recoverStamina(player);
}
}  // namespace Ranks
