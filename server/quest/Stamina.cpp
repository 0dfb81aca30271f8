// Stamina for coins.

#include "server/Game.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

namespace {
/// A coin brings a whole bar on top of what is left, so that nothing is lost by recovering early.
void recoverStaminaForCoin(Request& request) {
    constexpr int lacksCoins = 103, isAtLimit = 104;
    Player& player = request.player;
    require(request.whole("STONE_CNT") == 1);
    if (player.status.STM >= player.tables().setting("STAMINA_MAX_LIMIT", INT32_MAX)) return request.decline("ERR_CODE", isAtLimit);
    if (!Goods::pay(player, Good{Good::coin})) return request.decline("ERR_CODE", lacksCoins);
    Goods::give(player, Good{Good::stamina, player.status.STM_MAX});
    Deeds::count(player, "stamina.recover");
    request.reply.set("ERR_CODE", 0);
    request.sendStatus();
}

const Routes staminaRoutes{{"user/RecoveryUserStaminaAPI", recoverStaminaForCoin, Routes::changes}};
}  // namespace
