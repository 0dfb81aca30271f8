#pragma once
#include "net/ZT_ApiBase.h"
#include "social/NameVerdict.h"

/// Gives the player a name. `ZT_GameMaster::nUserNameErrCode` is a `NameVerdict`.
class SetUserNameAPI : public ZT_ApiBase {
public:
    SetUserNameAPI(const Text& name, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
