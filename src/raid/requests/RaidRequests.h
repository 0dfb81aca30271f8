#pragma once
#include "net/ZT_ApiBase.h"

// The requests of the raid's map and of the road into a battle. But for the log's, each leaves its outcome in `ZT_Guild::RaidCode`.

/// The whole state of the guild's raid, with the results that the player has not been told yet.
class GetGuildRaidAPI : public ZT_ApiBase {
public:
    explicit GetGuildRaidAPI(OnSuccess onSuccess) : ZT_ApiBase("/guildraid", "GetGuildRaidAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class GetGuildRaidBattleLogAPI : public ZT_ApiBase {
public:
    explicit GetGuildRaidBattleLogAPI(OnSuccess onSuccess) : ZT_ApiBase("/guildraid", "GetGuildRaidBattleLogAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// Brings the tables of a battle.
class PrepareGuildRaidAPI : public ZT_ApiBase {
public:
    PrepareGuildRaidAPI(int nRaidEnemyId, int nRaidDeckId, int nFriendId, int nIsPlaying, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Uses up a challenge and the deck's cards. From here on the battle is offered for resuming.
class StartGuildRaidAPI : public ZT_ApiBase {
public:
    StartGuildRaidAPI(int nRaidEnemyId, int nRaidDeckId, int nIsPlaying, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
