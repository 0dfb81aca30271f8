#pragma once
#include "net/ZT_ApiBase.h"

/// Fetches and stores the four tables of titles: the three parts of a normal one, and those of events.
class GetUserClassListAPI : public ZT_ApiBase {
public:
    explicit GetUserClassListAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Puts a title on: type 0 with three ids joined by "-", type 1 with the id of an event title.
class SetUserClassAPI : public ZT_ApiBase {
public:
    SetUserClassAPI(int nClassType, const Text& sSetClassId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Changes the comment. `ZT_GameMaster::nProfileStatus` tells the server's verdict: 0 accepted, 1 refused, 2 a forbidden word.
class EditProfileAPI : public ZT_ApiBase {
public:
    EditProfileAPI(const Text& sComment, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
