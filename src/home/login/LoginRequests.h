#pragma once
#include "net/ZT_ApiBase.h"

// The server decides every reward of a login. These ask for it, and leave the sheets in the stored tables and on the blackboard.

/// All kinds at once, with the reserved presents and the talk that is due.
class CheckAllLoginBonusAPI : public ZT_ApiBase {
public:
    explicit CheckAllLoginBonusAPI(OnSuccess onSuccess) : ZT_ApiBase("/login", "CheckAllLoginBonusAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class CheckLoginBonusAPI : public ZT_ApiBase {
public:
    explicit CheckLoginBonusAPI(OnSuccess onSuccess) : ZT_ApiBase("/login", "CheckLoginBonusAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class CheckRookieBonusAPI : public ZT_ApiBase {
public:
    explicit CheckRookieBonusAPI(OnSuccess onSuccess) : ZT_ApiBase("/login", "CheckRookieBonusAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class CheckComebackBonusAPI : public ZT_ApiBase {
public:
    explicit CheckComebackBonusAPI(OnSuccess onSuccess) : ZT_ApiBase("/login", "CheckComebackBonusAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class CheckPaymentLoginBonusAPI : public ZT_ApiBase {
public:
    explicit CheckPaymentLoginBonusAPI(OnSuccess onSuccess) : ZT_ApiBase("/login", "CheckPaymentLoginBonusAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class CheckPresentReservedAPI : public ZT_ApiBase {
public:
    explicit CheckPresentReservedAPI(OnSuccess onSuccess) : ZT_ApiBase("/present", "CheckPresentReservedAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};
