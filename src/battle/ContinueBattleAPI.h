#pragma once
#include "net/ZT_ApiBase.h"

/// The payment for going on that this run is waiting to hear of.
struct L_TEMP_CONTINUE : Record<L_TEMP_CONTINUE> {
    TXT(TRANSACTIONID, "");
};

/// Pays coins to go on after a defeat. `ZT_GameMaster::nErrorCode` tells the server's verdict. If that was lost with the scene, the
/// next request of the run asks for it again and costs nothing more, until the payment is settled.
class ContinueBattleAPI : public ZT_ApiBase {
public:
    enum E_RESULT { PAID = 0, TOO_FEW_COINS = 103 };

    ContinueBattleAPI(int nNozaCoin, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;

    static void settle();  // once what it has paid for is saved
};
