#pragma once
#include "net/ZT_ApiBase.h"

/// The box gacha, the prizes of the player's present box, and his tickets.
class GetBoxGachaListAPI : public ZT_ApiBase {
public:
    GetBoxGachaListAPI(int nBoxGachaId, OnSuccess onSuccess);

protected:
    void onReply(const JsonValue& reply) override;
};

/// Draws so many times. The prizes are then the stored `ITEM_ID_LIST`, which stays empty after a refusal, and `ID_LIST` has the places
/// of the special ones.
class ExecBoxGachaAPI : public ZT_ApiBase {
public:
    ExecBoxGachaAPI(int nGachaId, int nGivenLimit, int nTicket, OnSuccess onSuccess);

protected:
    void onReply(const JsonValue& reply) override;
};

/// Leaves the rest of the box with this number behind.
class ResetBoxGachaAPI : public ZT_ApiBase {
public:
    ResetBoxGachaAPI(int nBoxGachaId, int nBoxCount, OnSuccess onSuccess);

protected:
    void onReply(const JsonValue& reply) override;
};
