/*
 * Sends the name and, from the reply, takes over the player's status and leaves the verdict on the
 * blackboard for the caller.
 */
#include "social/SetUserNameAPI.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_User.h"

SetUserNameAPI::SetUserNameAPI(const Text& name, OnSuccess onSuccess) : ZT_ApiBase("/user", "SetUserNameAPI", std::move(onSuccess)) {
    addParam("USER_NAME", name);
}

void SetUserNameAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nUserNameErrCode = requiredInt(reply, "ERR_CODE");
}
