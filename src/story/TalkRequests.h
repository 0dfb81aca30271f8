#pragma once
#include "net/ZT_ApiBase.h"

/// Tells the server that a talk was watched.
class SetUserTalkAPI : public ZT_ApiBase {
public:
    SetUserTalkAPI(int nTalkId, int nAreaId, int nNoteLv, OnSuccess onSuccess);
};

/// Fetches U_TALK, the talks that the player has watched.
class GetUserTalkListAPI : public ZT_ApiBase {
public:
    explicit GetUserTalkListAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Asks for the next talk of a scene: `ZT_GameMaster::nNextUserTalkId`, -1 for none.
class CheckUserTalkAPI : public ZT_ApiBase {
public:
    CheckUserTalkAPI(OnSuccess onSuccess, int nSceneType, int nAreaId, int nStageId, int nQuestId, int nQuestSubId);
    void onReply(const JsonValue& reply) override;
};
