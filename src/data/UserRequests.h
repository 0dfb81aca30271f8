#pragma once
#include "net/ZT_ApiBase.h"

/// The player's own tables: all of them, or the one that is named.
class GetUserTableAPI : public ZT_ApiBase {
public:
    GetUserTableAPI(const Text& tableId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The player's status.
class GetUserInfoAPI : public ZT_ApiBase {
public:
    explicit GetUserInfoAPI(OnSuccess onSuccess) : ZT_ApiBase("/user/", "GetUserInfoAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class GetUserManagementAPI : public ZT_ApiBase {
public:
    explicit GetUserManagementAPI(OnSuccess onSuccess)
        : ZT_ApiBase("/setting", "GetUserManagementAPI", std::move(onSuccess), "TRANSACTION") {}
    void onReply(const JsonValue& reply) override;
};

/// Costumes, friends and events, for a device that has none stored.
class GetMainSceneDataAPI : public ZT_ApiBase {
public:
    GetMainSceneDataAPI(const Text& appVersion, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
