#pragma once
#include "net/ZT_ApiBase.h"

/// Gives the player a name. `ZT_GameMaster::nUserNameErrCode` tells the server's verdict: 0 accepted, 2 a forbidden word, 3 too long.
class SetUserNameAPI : public ZT_ApiBase {
public:
    SetUserNameAPI(const Text& name, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
