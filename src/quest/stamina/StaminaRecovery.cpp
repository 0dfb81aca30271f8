/*
 * Asks a player who lacks stamina whether to spend a coin, and sends the request that does it.
 * `offer` chains the two halves: `ask` opens the window and judges the button, and `recover` sends
 * and waits before closing.
 */
#include "quest/stamina/StaminaRecovery.h"

#include "battle/ZT_BattleMaster.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_User.h"
#include "engine/base/Preferences.h"
#include "net/ZT_ApiMng.h"
#include "ui/windows/ZT_WindowMng.h"

RecoveryUserStaminaAPI::RecoveryUserStaminaAPI(int nStoneCnt, OnSuccess onSuccess)
    : ZT_ApiBase("/user", "RecoveryUserStaminaAPI", std::move(onSuccess)) {
    addParam("STONE_CNT", nStoneCnt);
}

void RecoveryUserStaminaAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nUserStaminaErrCode = intOf(reply["ERR_CODE"], 0);
    Preferences::remove("lrecvTime");
    Preferences::save();
}

namespace {
/// After an error dialog the window may still be on its way back in, and can't be closed yet.
Routine closeLackWindow(Tracked&) {
    while (ZT_WindowMng::isDrawWindow()) {
        ZT_WindowMng::closeWindow(0);
        co_await nextFrame();
    }
}
}  // namespace

RoutineOf<StaminaRecovery::E_ANSWER> StaminaRecovery::offer(Tracked& owner, Offer how) {
    const E_ANSWER answer = co_await ask(owner, how);
    // DECLINED and TO_SHOP end here, with the window already closed by `ask`.
    if (answer != WANTED) co_return answer;
    co_await recover(owner);
    // Given whatever code the reply brought; that stands in nUserStaminaErrCode.
    co_return RECOVERED;
}

RoutineOf<StaminaRecovery::E_ANSWER> StaminaRecovery::ask(Tracked& owner, Offer how) {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    const int stones = ZT_User::GetUserStone();
    // With 0 coins and hasShop the shop's window replaces how.sWindow. Without hasShop even 0
    // coins leads to the usual one.
    const bool isShop = how.hasShop && stones < 1;
    Text message = Get("Message_QuestNozaCoin", stones);
    if (how.sPreface) message = Get(how.sPreface) + "\n" + message;
    const WinParams params{{KEY_TITLE, Get("Message_NonStamina")}, {KEY_MESSAGE, message}, {KEY_L_BTN, Get("Cancel")},
                           {KEY_R_BTN, Get(isShop ? "ItemBuy" : "Recovery")}};
    // Only button ONE agrees; every other result counts as declining.
    const bool isWanted = co_await pressIn(owner, isShop ? "Win_Stm_Lack_Shop" : how.sWindow, params, TWO) == ONE;
    if (isWanted && !isShop) co_return WANTED;
    // On the way to the shop the prepared quest is kept.
    if (!isWanted) ZT_BattleMaster::removeQuestLocalData();
    co_await closeLackWindow(owner);
    co_return isWanted ? TO_SHOP : DECLINED;
}

Routine StaminaRecovery::recover(Tracked& owner) {
    co_await ZT_ApiMng::answer<RecoveryUserStaminaAPI>(&owner, 1);
    co_await closeLackWindow(owner);
}
