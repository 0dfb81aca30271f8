/*
 * Fills the window for a battle with a chosen opponent: the message with his name, his row and,
 * unlike the question about friendship, the reward.
 */
#include "pvp/windows/ZT_WinPvpOppenent.h"

#include "engine/base/Format.h"
#include "pvp/MatchLook.h"
#include "pvp/ZT_PvPDef.h"

REGISTER(ZT_WinPvpOppenent)

void ZT_WinPvpOppenent::setParam(const WinParams& dicParam) {
    if (dicParam.empty()) return;
    readCommonKeys(dicParam);
    setMessage(format(ZT_PvPDef::MESS_FRIEND_BATTLE, dicParam.get("Name")));
    const Ref<Object> goReward = showOpponent(dicParam)->child("Reward");
    MatchLook::dress(*goReward, "Label", "remuneration_icon");
    MatchLook::showReward(*goReward, dicParam);
}
