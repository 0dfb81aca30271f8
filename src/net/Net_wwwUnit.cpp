/*
 * Runs one HTTP exchange as a small state machine: request() starts it, step() is polled while it
 * is CONNECT, and a stall cancels it.
 */
#include "net/Net_wwwUnit.h"

#include "core/ZT_CommonText.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"

namespace {
constexpr float standardTimeout = 30;
constexpr int mostStalls = 3;

// 0 means no limit; with the limit switched on, a TIMEOUT_NUM that is 0 or no number gives 30.
float timeoutOfSettings() {
    if (ZT_CommonSetting::Get("IS_TIMEOUT") != "1") return 0;
    const float seconds = readFloat(ZT_CommonSetting::Get("TIMEOUT_NUM")).value_or(0);
    return seconds != 0 ? seconds : standardTimeout;
}
}  // namespace

void Net_wwwUnit::request(const Text& url, const std::string& body) {
    fTimeout = timeoutOfSettings();
    fTime = fProgress = 0;
    www = body.empty() ? Http::get(url) : Http::post(url, body);
    eState = CONNECT;
}

Net_wwwUnit::E_WWW_STATE Net_wwwUnit::step() {
    if (eState != CONNECT) return eState;
    if (www->done()) return eState = www->result().error.empty() ? DONE : FAIL;
    if (!isStalled()) return eState;
    www->cancel();
    // The first and second stall give TIMEOUT, the third DISPOSE and a count of 0 again. request()
    // leaves the count alone, since a repeat goes through it too.
    if (++nRetryCnt < mostStalls) return eState = TIMEOUT;
    nRetryCnt = 0;
    return eState = DISPOSE;
}

bool Net_wwwUnit::isStalled() {
    const float progress = getProgress();
    fTime = progress == fProgress ? fTime + Time::realDelta() : 0;
    fProgress = progress;
    return fTimeout > 0 && fTime > fTimeout;
}

void Net_wwwUnit::dispone() {
    if (eState != CONNECT) return;
    www->cancel();
    eState = DISPOSE;
}
