#pragma once
#include "net/ZT_ApiBase.h"

struct L_TEMP_PVP_STATUS;

/// The player's items and event points.
class GetEventPointListAPI : public ZT_ApiBase {
public:
    GetEventPointListAPI(int tab, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The backgrounds that the player has, and the one in use.
class GetBackgroundListAPI : public ZT_ApiBase {
public:
    explicit GetBackgroundListAPI(OnSuccess onSuccess) : ZT_ApiBase("/background", "GetBackgroundListAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class SetUserBackgroundAPI : public ZT_ApiBase {
public:
    SetUserBackgroundAPI(int nBgId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

// --- battles that were cut short: the blackboard tells whether they can go on ---

class CheckResumeRaidAPI : public ZT_ApiBase {
public:
    CheckResumeRaidAPI(int raidEnemyId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Gives up a match.
class SetLoseForcePvpAPI : public ZT_ApiBase {
public:
    SetLoseForcePvpAPI(const L_TEMP_PVP_STATUS& match, OnSuccess onSuccess);
};
