#pragma once
#include "net/ZT_ApiBase.h"
#include "quest/requests/PrepareStatus.h"

struct L_TEMP_STAGE;

// The way into a quest: the server lays it out, the client stores all its tables, and only the start costs stamina.

class PrepareQuestAPI : public ZT_ApiBase {
public:
    PrepareQuestAPI(int nAreaId, int nStageId, int nQuestId, int nQuestSubId, int nDeckId, int nFriendId, int nTimeZone, int nIsPlaying,
                    OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class PrepareEventQuestAPI : public ZT_ApiBase {
public:
    PrepareEventQuestAPI(int nEventId, int nEventQuestId, int nEventQuestSubId, int nDeckId, int nFriendId, int nFirstUserId,
                         int nUserRaidBossId, int nIsPlaying, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class StartQuestAPI : public ZT_ApiBase {
public:
    StartQuestAPI(int nAreaId, int nStageId, int nQuestId, int nQuestSubId, int nIsPlaying, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class StartEventQuestAPI : public ZT_ApiBase {
public:
    StartEventQuestAPI(int nEventId, int nEventQuestId, int nEventQuestSubId, int nFirstUserId, int nUserRaidBossId, int nIsPlaying,
                       OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Whether a quest that was cut short can go on: `ZT_GameMaster::nResumeQuestIsPlaying` is then 1.
class CheckResumeQuestAPI : public ZT_ApiBase {
public:
    CheckResumeQuestAPI(const L_TEMP_STAGE& stage, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
