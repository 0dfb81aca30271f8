#pragma once
#include "engine/object/Routine.h"
#include "net/ZT_ApiBase.h"

/// Coins for stamina. The reply brings the status, and `ZT_GameMaster::nUserStaminaErrCode`.
class RecoveryUserStaminaAPI : public ZT_ApiBase {
public:
    RecoveryUserStaminaAPI(int nStoneCnt, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The window for a player who lacks stamina, from its opening to its closing. However often he presses, one coin is spent.
///
///     const auto answer = co_await StaminaRecovery::offer(*this);
///     if (answer == StaminaRecovery::TO_SHOP) home().changePage(Home::NOZACOIN_SHOP);
namespace StaminaRecovery {
enum E_ANSWER { DECLINED, RECOVERED, TO_SHOP, WANTED };

struct Offer {
    const char* sWindow = "Win_Stm_Lack_Recovery";
    const char* sPreface = nullptr;  // the id of a text above the usual one
    bool hasShop = true;             // a player without coins is shown the way there
};

/// Declining, by the back key too, removes the tables of a quest that was prepared.
RoutineOf<E_ANSWER> offer(Tracked& owner, Offer how = {});
/// Its two halves. After `WANTED`, which only `ask` gives, the window stays until `recover` has its reply.
RoutineOf<E_ANSWER> ask(Tracked& owner, Offer how = {});
Routine recover(Tracked& owner);
}  // namespace StaminaRecovery
