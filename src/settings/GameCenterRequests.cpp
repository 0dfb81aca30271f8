/*
 * Sends a game service id to the user service, either to link it or to look it up, and puts the
 * reply into the game's shared state.
 */
#include "settings/GameCenterRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ReplyTables.h"
#include "data/ZT_User.h"

SetUserGameCenterIdAPI::SetUserGameCenterIdAPI(const Text& nGameCenterId, OnSuccess onSuccess)
    : ZT_ApiBase("/user/", "SetUserGameCenterIdAPI", std::move(onSuccess)) {
    addParam("GAMECENTER_ID", nGameCenterId);
}

void SetUserGameCenterIdAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    int& enabled = ZT_GameMaster::getInstance().nGameCenterEnabled;
    // The present value is the fallback, so a reply without the flag leaves it unchanged.
    enabled = intOf(reply["GAMECENTER_ENABLE"], enabled);
}

GetUserGameCenterIdAPI::GetUserGameCenterIdAPI(const Text& nGameCenterId, OnSuccess onSuccess)
    : ZT_ApiBase("/user/", "GetUserGameCenterIdAPI", std::move(onSuccess)) {
    addParam("GAMECENTER_ID", nGameCenterId);
}

void GetUserGameCenterIdAPI::onReply(const JsonValue& reply) {
    // If the reply holds no status that can be converted, the field keeps what it held before.
    if (auto status = ZT_Master::convartClass_fromDic<U_STATUS>(reply["U_STATUS"])) ZT_GameMaster::getInstance().uGameCenterIDStatus = status;
}
