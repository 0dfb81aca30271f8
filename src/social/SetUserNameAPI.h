#pragma once
#include "net/ZT_ApiBase.h"

/// Gives the player a name. `ZT_GameMaster::nUserNameErrCode` tells the server's verdict.
class SetUserNameAPI : public ZT_ApiBase {
public:
    enum Verdict { accepted = 0, forbiddenWord = 2, tooLong = 3 };

    SetUserNameAPI(const Text& name, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
