#pragma once
#include "net/ZT_ApiBase.h"

struct L_TEMP_PVP_DECK;
struct L_TEMP_PVP_LOG;
struct L_TEMP_PVP_STATUS;
struct L_TEMP_PVP_USER;

// Each tells in the registry's status whether the season is still held. That of the forced loss lies with the home scene.

/// Battle points, the season's record, and the opponents on offer.
class GetPvPTopDataAPI : public ZT_ApiBase {
public:
    explicit GetPvPTopDataAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Both sides of a match, unless `nPvpStatus` tells that there are no battle points for it.
class PreparePvpAPI : public ZT_ApiBase {
public:
    PreparePvpAPI(int nDeckId, int nPlayerId, int nIsPlaying, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Pays for the prepared match.
class StartPvpAPI : public ZT_ApiBase {
public:
    StartPvpAPI(int nIsPlaying, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Battle points for coins; the status's `RECOVERY_ERROR` tells the result.
class RecoveryUserBpAPI : public ZT_ApiBase {
public:
    RecoveryUserBpAPI(int nStoneCnt, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Reports a whole match, and brings its prize.
class ClearPvpAPI : public ZT_ApiBase {
public:
    ClearPvpAPI(int nDeckId, int nPlayerId, const Ref<ListOf<L_TEMP_PVP_LOG>>& listLog, const Ref<ListOf<L_TEMP_PVP_DECK>>& listDeck,
                const Ref<ListOf<L_TEMP_PVP_USER>>& listUser, const L_TEMP_PVP_STATUS& cStatus, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
