#pragma once
#include "net/ZT_ApiBase.h"

/// A request about guilds. Its reply leaves the outcome in `ZT_Guild::Code`, and the guild's tables beside it.
class GuildApi : public ZT_ApiBase {
public:
    void onReply(const JsonValue& reply) final;

protected:
    /// What a request takes from its reply, beside the outcome.
    enum Step {
        farewell = 1 << 0,    // on success the chat is forgotten
        ownGuild = 1 << 1,    // none if the reply lacks it,
        membership = 1 << 2,  // and so is this
        lists = 1 << 3,       // guilds that the player deals with, and the own one's members
        chat = 1 << 4,
        news = 1 << 5,
        saved = 1 << 6,
        standing = ownGuild | membership | lists,
    };

    GuildApi(Text keyName, int steps, OnSuccess onSuccess)
        : ZT_ApiBase("/guild", std::move(keyName), std::move(onSuccess)), steps_(steps) {}
    /// About one player or guild.
    GuildApi(Text keyName, std::string_view key, int id, int steps, OnSuccess onSuccess)
        : GuildApi(std::move(keyName), steps, std::move(onSuccess)) {
        addParam(key, id);
    }
    /// What only this request brings.
    virtual void takeOwn(const JsonValue&) {}

private:
    int steps_;
};

class CreateGuildAPI : public GuildApi {
public:
    CreateGuildAPI(const Text& sGuildName, int nPolicyType, int nConditionType, const Text& sComment, OnSuccess onSuccess);

private:
    void takeOwn(const JsonValue& reply) override;
};

class CustomGuildAPI : public GuildApi {
public:
    CustomGuildAPI(int nPolicyType, int nConditionType, const Text& sComment, OnSuccess onSuccess);
};

class GetGuildAPI : public GuildApi {
public:
    explicit GetGuildAPI(OnSuccess onSuccess) : GuildApi("GetGuildAPI", standing | saved, std::move(onSuccess)), bMode(true) { isAwaited = true; }
    GetGuildAPI(int nGuildId, OnSuccess onSuccess)
        : GuildApi("GetGuildAPI", "GUILD_ID", nGuildId, 0, std::move(onSuccess)), bMode(false) { isAwaited = true; }

private:
    void takeOwn(const JsonValue& reply) override;

    bool bMode;  // the player's own, not another one
};

class SearchGuildAPI : public GuildApi {
public:
    SearchGuildAPI(int nGuildId, OnSuccess onSuccess)
        : GuildApi("SearchGuildAPI", "GUILD_ID", nGuildId, standing | saved, std::move(onSuccess)) {}
    SearchGuildAPI(const Text& sGuildName, int nPolicyType, int nConditionType, OnSuccess onSuccess);

private:
    void takeOwn(const JsonValue& reply) override;
};

/// The messages after the last one that the device has.
class GetGuildChatAPI : public GuildApi {
public:
    GetGuildChatAPI(int nLastChatId, OnSuccess onSuccess)
        : GuildApi("GetGuildChatAPI", "LAST_CHAT_ID", nLastChatId, chat | news | saved, std::move(onSuccess)) { isAwaited = true; }

private:
    void takeOwn(const JsonValue& reply) override;
};

class SendGuildChatAPI : public GuildApi {
public:
    SendGuildChatAPI(int nStampId, int nLastChatId, OnSuccess onSuccess);
    SendGuildChatAPI(const Text& sMess, int nLastChatId, OnSuccess onSuccess);
};

/// The player asks to be let in.
class ApplyGuildAPI : public GuildApi {
public:
    ApplyGuildAPI(int nGuildId, OnSuccess onSuccess)
        : GuildApi("ApplyGuildAPI", "GUILD_ID", nGuildId, standing | saved, std::move(onSuccess)) {}
};

/// He takes that back.
class CancelApplyGuildAPI : public GuildApi {
public:
    CancelApplyGuildAPI(int nGuildId, OnSuccess onSuccess)
        : GuildApi("CancelApplyGuildAPI", "GUILD_ID", nGuildId, standing, std::move(onSuccess)) {}
};

/// He follows an invitation.
class ApprovalScoutGuildAPI : public GuildApi {
public:
    ApprovalScoutGuildAPI(int nGuildId, OnSuccess onSuccess)
        : GuildApi("ApprovalScoutGuildAPI", "GUILD_ID", nGuildId, standing | saved, std::move(onSuccess)) {}
};

/// He turns one down.
class RefuseScoutGuildAPI : public GuildApi {
public:
    RefuseScoutGuildAPI(int nGuildId, OnSuccess onSuccess)
        : GuildApi("RefuseScoutGuildAPI", "GUILD_ID", nGuildId, standing | saved, std::move(onSuccess)) {}
};

/// He leaves.
class WithdrawalGuildAPI : public GuildApi {
public:
    WithdrawalGuildAPI(int nGuildId, OnSuccess onSuccess)
        : GuildApi("WithdrawalGuildAPI", "GUILD_ID", nGuildId, farewell | standing, std::move(onSuccess)) {}
};

/// The leader invites a player.
class ScoutGuildAPI : public GuildApi {
public:
    ScoutGuildAPI(int nScoutUserId, OnSuccess onSuccess)
        : GuildApi("ScoutGuildAPI", "SCOUT_USER_ID", nScoutUserId, standing | news | saved, std::move(onSuccess)) {}
};

/// The leader takes that back.
class CancelScoutGuildAPI : public GuildApi {
public:
    CancelScoutGuildAPI(int nScoutUserId, OnSuccess onSuccess)
        : GuildApi("CancelScoutGuildAPI", "SCOUT_USER_ID", nScoutUserId, standing | news | saved, std::move(onSuccess)) {}
};

/// The leader lets an applicant in.
class ApprovalApplyGuildAPI : public GuildApi {
public:
    ApprovalApplyGuildAPI(int nApplyUserId, OnSuccess onSuccess)
        : GuildApi("ApprovalApplyGuildAPI", "APPLY_USER_ID", nApplyUserId, standing | news | saved, std::move(onSuccess)) {}
};

/// The leader turns one down.
class RefuseApplyGuildAPI : public GuildApi {
public:
    RefuseApplyGuildAPI(int nApplyUserId, OnSuccess onSuccess)
        : GuildApi("RefuseApplyGuildAPI", "APPLY_USER_ID", nApplyUserId, standing | news | saved, std::move(onSuccess)) {}
};

/// The leader sends a member away.
class DismissalGuildAPI : public GuildApi {
public:
    DismissalGuildAPI(int nDissmissalUserId, OnSuccess onSuccess)
        : GuildApi("DismissalGuildAPI", "DISMISSAL_USER_ID", nDissmissalUserId, standing | news | saved, std::move(onSuccess)) {}
};

class DissolutionGuildAPI : public GuildApi {
public:
    explicit DissolutionGuildAPI(OnSuccess onSuccess)
        : GuildApi("DissolutionGuildAPI", farewell | standing | saved, std::move(onSuccess)) {}
};
