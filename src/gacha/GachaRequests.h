#pragma once
#include "net/ZT_ApiBase.h"

class GetGachaMenuAPI : public ZT_ApiBase {
public:
    explicit GetGachaMenuAPI(OnSuccess onSuccess) : ZT_ApiBase("/gacha/", "GetGachaMenuAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// The draws of one entry of the menu, with the tickets, the gauge and the fever that count for them.
class GetGachaListAPI : public ZT_ApiBase {
public:
    GetGachaListAPI(int nGachaId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// One draw. The server decides what it costs and brings. The drawn cards are left in the blackboard's `lCard2`; without any,
/// `ZT_Config::ERR_CODE` tells why.
class ExecGachaAPI : public ZT_ApiBase {
public:
    ExecGachaAPI(int nGachaId, int nGivenLimit, int nYellPoint, int nNozacoin, int nPurchaseFlag, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// About a stamp sheet. `nGachaCount` is its side: 1 for single draws, 2 for the others.
class SpecialGachaRequest : public ZT_ApiBase {
public:
    void onReply(const JsonValue& reply) override;

protected:
    SpecialGachaRequest(const char* script, int nSpecialGachaId, int nGachaCount, int nSheetCount, OnSuccess onSuccess);
};

/// The sheet of this number; 0 is the one that the player is at.
class GetSpecialGachaListAPI : public SpecialGachaRequest {
public:
    GetSpecialGachaListAPI(int nSpecialGachaId, int nGachaCount, int nSheetCount, OnSuccess onSuccess)
        : SpecialGachaRequest("GetSpecialGachaListAPI", nSpecialGachaId, nGachaCount, nSheetCount, std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// Gives up the rest of the sheet that the player is at.
class ResetSpecialGachaAPI : public SpecialGachaRequest {
public:
    ResetSpecialGachaAPI(int nSpecialGachaId, int nGachaCount, int nSheetCount, OnSuccess onSuccess)
        : SpecialGachaRequest("ResetSpecialGachaAPI", nSpecialGachaId, nGachaCount, nSheetCount, std::move(onSuccess)) {}
};

class GetLimitedGachaTicketListAPI : public ZT_ApiBase {
public:
    GetLimitedGachaTicketListAPI(int nItemId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
