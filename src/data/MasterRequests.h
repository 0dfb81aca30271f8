#pragma once
#include "net/ZT_ApiBase.h"

/// The server's time, and which version it has of each table.
class GetMasterManagementAPI : public ZT_ApiBase {
public:
    explicit GetMasterManagementAPI(OnSuccess onSuccess) : ZT_ApiBase("", "GetMasterManagementAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// One page of a table. Whether more follow tells the registry's sync list.
class GetMasterTableAPI : public ZT_ApiBase {
public:
    GetMasterTableAPI(const Text& tableId, OnSuccess onSuccess, int page);
    void onReply(const JsonValue& reply) override;
};

/// The list of all asset bundles.
class GetMasterAssetBundleAPI : public ZT_ApiBase {
public:
    GetMasterAssetBundleAPI(int platform, int downloadType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Stores the list of versions and compares the stored tables with it.
class CheckMasterTableAPI : public ZT_ApiBase {
public:
    explicit CheckMasterTableAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// A single table by itself.
class GetMasterTextAPI : public ZT_ApiBase {
public:
    explicit GetMasterTextAPI(OnSuccess onSuccess) : ZT_ApiBase("/text", "GetMasterTextAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};
