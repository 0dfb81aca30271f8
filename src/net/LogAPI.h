#pragma once
#include "net/ZT_ApiBase.h"

/// Leaves a line in the server's log.
class LogAPI : public ZT_ApiBase {
public:
    LogAPI(const Text& api, const Text& message, OnSuccess onSuccess) : ZT_ApiBase("/log", "LogAPI", std::move(onSuccess)) {
        addParam("API", api);
        addParam("MESSAGE", message);
    }
    void onReply(const JsonValue&) override {}
};
