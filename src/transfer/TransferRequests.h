#pragma once
#include "net/ZT_ApiBase.h"

// An account moves to another device: the old one has a code issued, the new one redeems it. Each reply leaves its U_TRANSFER in
// the registry and on the device.

/// Issues a code for the player's account.
class PublishUserTransferAPI : public ZT_ApiBase {
public:
    PublishUserTransferAPI(const Text& sPassword, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Asks for the account that a code and password open. Without one the USER_ID of the stored U_TRANSFER is 0.
class ConfirmUserTransferAPI : public ZT_ApiBase {
public:
    ConfirmUserTransferAPI(const Text& sCustomerId, const Text& sPassword, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Takes the account over: it succeeds only when this device can start with it, and no other can.
class StartUserTransferAPI : public ZT_ApiBase {
public:
    StartUserTransferAPI(const Text& sCustomerId, const Text& sPassword, const Text& sAppVer, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
