#include "battle/ContinueBattleAPI.h"

#include "core/ZT_GameMaster.h"
#include "data/ZT_User.h"

ContinueBattleAPI::ContinueBattleAPI(int nNozaCoin, OnSuccess onSuccess)
    : ZT_ApiBase("/battle", "ContinueBattleAPI", std::move(onSuccess)) {
    addParam("STONE_CNT", nNozaCoin);
}

void ContinueBattleAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nErrorCode = int(reply["ERR_CODE"].whole());
}
