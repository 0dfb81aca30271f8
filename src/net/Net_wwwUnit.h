#pragma once
#include <functional>

#include "engine/base/Http.h"

/// One exchange with a server, watched for stalls: it ends when its progress has not moved for a while. Requests are then sent again,
/// twice at most.
class Net_wwwUnit {
public:
    enum E_WWW_STATE { NONE, CONNECT, DONE, DISPOSE, FAIL, TIMEOUT };

    /// Without a body it only asks for the address.
    void request(const Text& url, const std::string& body);
    /// Brings the state up to date; once a frame while it runs.
    E_WWW_STATE step();
    E_WWW_STATE state() const { return eState; }
    void dispone();
    float getProgress() const { return www ? www->progress() * 100 : 0; }
    /// What came, once it is done or failed; none if it was given up.
    const HttpResult* result() const { return eState == DONE || eState == FAIL ? &www->result() : nullptr; }

private:
    bool isStalled();

    Ref<HttpExchange> www;
    E_WWW_STATE eState = NONE;
    float fTimeout = 0;  // how long the progress may rest, in seconds; 0: for ever
    float fTime = 0;     // how long it has
    float fProgress = 0;
    int nRetryCnt = 0;
};
