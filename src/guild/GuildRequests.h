#pragma once
#include "net/ZT_ApiBase.h"

/// A request about guilds. Its reply leaves the outcome in `ZT_Guild::Code`, and the guild's tables beside it.
class GuildRequest : public ZT_ApiBase {
protected:
    GuildRequest(Text keyName, OnSuccess onSuccess) : ZT_ApiBase("/guild", std::move(keyName), std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// The leader invites a player.
class ScoutGuildAPI : public GuildRequest {
public:
    ScoutGuildAPI(int nScoutUserId, OnSuccess onSuccess) : GuildRequest("ScoutGuildAPI", std::move(onSuccess)) {
        addParam("SCOUT_USER_ID", nScoutUserId);
    }
};
