#pragma once
#include "data/records/Battle.h"
#include "net/ZT_ApiBase.h"

/// Reports the damage of a raid battle and how it has left the enemies. `ZT_Guild::RaidCode` tells the server's verdict.
class ClearUserGuildRaidAPI : public ZT_ApiBase {
public:
    ClearUserGuildRaidAPI(int nId, int nTotalDamaged, const Ref<ListOf<L_TEMP_ENEMY_DETAIL>>& listEnemyDetail, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
