#pragma once
#include "net/ZT_ApiBase.h"

/// Whether a row of L_EXCHANGE_ITEM is a cost or a reward.
enum class ExchangeItemType { Pay = 1, Give = 2 };

/// The groups of a tab, shown as banners.
class GetExchangeGroupListAPI : public ZT_ApiBase {
public:
    GetExchangeGroupListAPI(int nEventType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The offers of the daily tab or of one group, with what each costs and gives.
class GetExchangeListAPI : public ZT_ApiBase {
public:
    GetExchangeListAPI(int nEventType, int nGroupId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Takes an offer so many times. The server's verdict goes to the blackboard.
class ExecExchangeAPI : public ZT_ApiBase {
public:
    ExecExchangeAPI(int nExchangeId, int nCount, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
