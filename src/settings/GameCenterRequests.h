#pragma once
#include "net/ZT_ApiBase.h"

/// Links the player's account with an id of the platform's game service.
class SetUserGameCenterIdAPI : public ZT_ApiBase {
public:
    SetUserGameCenterIdAPI(const Text& nGameCenterId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Finds the account that is linked with such an id. It goes to the blackboard and leaves the player's own alone.
class GetUserGameCenterIdAPI : public ZT_ApiBase {
public:
    GetUserGameCenterIdAPI(const Text& nGameCenterId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
