#pragma once
#include "net/ZT_ApiBase.h"

/// One page of the present box, counted from 1.
class GetPresentListAPI : public ZT_ApiBase {
public:
    GetPresentListAPI(int nPageNum, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// These presents, or without any all of the page. `ZT_GameMaster::bPresentIsSuccess` tells whether all found room.
class ReceivePresentAPI : public ZT_ApiBase {
public:
    ReceivePresentAPI(const std::vector<int>& listPresentId, int nPageNum, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
