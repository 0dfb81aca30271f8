/*
 * Asks the question with the opponent's name and shows his row without the reward; empty
 * parameters leave the window untouched.
 */
#include "pvp/windows/ZT_WinPvpFriendRequest.h"

#include "engine/base/Format.h"
#include "pvp/ZT_PvPDef.h"

REGISTER(ZT_WinPvpFriendRequest)

void ZT_WinPvpFriendRequest::setParam(const WinParams& dicParam) {
    if (dicParam.empty()) return;
    readCommonKeys(dicParam);
    setMessage(format(ZT_PvPDef::MESS_FRIEND_REQUEST, dicParam.get("Name")));
    showOpponent(dicParam)->child("Reward")->setActive(false);
}
