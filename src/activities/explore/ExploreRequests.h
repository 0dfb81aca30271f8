#pragma once
#include "net/ZT_ApiBase.h"

/// The places that can be explored.
class GetExploreMenuAPI : public ZT_ApiBase {
public:
    explicit GetExploreMenuAPI(OnSuccess onSuccess) : ZT_ApiBase("/explore/", "GetExploreMenuAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// Sets out. The type is the place's choice: 1 left, 2 centre, 3 right.
class ExecExploreAPI : public ZT_ApiBase {
public:
    ExecExploreAPI(int nExplore, int nExploreType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Collects what a finished exploration has brought. `ZT_Config::ERR_CODE` tells whether it had ended.
class CheckExploreAPI : public ZT_ApiBase {
public:
    static constexpr int finished = 0, underWay = 504;

    CheckExploreAPI(int nExplore, int nExploreType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
