#pragma once
#include "net/ZT_ApiBase.h"

/// Pays coins to go on after a defeat. `ZT_GameMaster::nErrorCode` tells the server's verdict.
class ContinueBattleAPI : public ZT_ApiBase {
public:
    enum E_RESULT { PAID = 0, TOO_FEW_COINS = 103 };

    ContinueBattleAPI(int nNozaCoin, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
