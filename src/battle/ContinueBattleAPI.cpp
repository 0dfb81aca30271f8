/*
 * Asks the server to let the run go on, under a transaction id that outlives the request in local
 * storage until `settle` removes it.
 */
#include "battle/ContinueBattleAPI.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"

ContinueBattleAPI::ContinueBattleAPI(int nNozaCoin, OnSuccess onSuccess)
    : ZT_ApiBase("/battle", "ContinueBattleAPI", std::move(onSuccess)) {
    addParam("STONE_CNT", nNozaCoin);
    isAwaited = true;
    Ref<L_TEMP_CONTINUE> payment = ZT_LocalData::loadFirst<L_TEMP_CONTINUE>();
    if (!payment) {
        payment = make<L_TEMP_CONTINUE>();
        payment->TRANSACTIONID = transactionId();
        // Saved as soon as it is made, so that a later request finds this id instead of drawing a
        // new one.
        ZT_LocalData::saveData(payment);
    }
    setTransaction(payment->TRANSACTIONID);
}

void ContinueBattleAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nErrorCode = requiredInt(reply, "ERR_CODE");
}

void ContinueBattleAPI::settle() { ZT_LocalData::removeData<L_TEMP_CONTINUE>(); }
