#pragma once
#include "net/ZT_ApiBase.h"

/// Tells where the game server, the asset server and the web pages are.
class GetDomainServerAPI : public ZT_ApiBase {
public:
    GetDomainServerAPI(const Text& appVersion, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Registers this start. In the title scene maintenance is no error: the title has a page for it.
class StartAppAPI : public ZT_ApiBase {
public:
    explicit StartAppAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
    bool isAccepted(int code) const override;
};

/// Registers a new player and brings the tables to begin with.
class CreateUserAPI : public ZT_ApiBase {
public:
    CreateUserAPI(const Text& appVersion, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
