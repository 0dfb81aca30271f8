/*
 * Fetches the time as JSON in a coroutine and reports it through the callback, or reports nothing
 * when the reply is late, missing or no JSON object.
 */
#include "core/NTP.h"

#include <chrono>

#include "engine/app/Settings.h"
#include "engine/base/Json.h"
#include "engine/base/Numbers.h"
#include "net/LocalServer.h"

REGISTER(NTP)

namespace {
constexpr std::chrono::seconds patience(10);  // a service that keeps silent must not hold the game
}

void NTP::GetTimestamp(Callback<void(const std::optional<DateTime>&)> callback) { Get(Settings::text("time-service"), std::move(callback)); }

Routine NTP::Get(Text address, Callback<void(const std::optional<DateTime>&)> callback) {
    if (address.empty()) {
        co_await until(LocalServer::isReady);  // the first picture comes meanwhile
        address = LocalServer::address() + "/cgi-bin/json";
    }
    Ref<HttpExchange> exchange = Http::get(address);
    // Counted from the request on, so the wait for the local server does not use it up.
    const auto end = std::chrono::steady_clock::now() + patience;
    RoutineWait answer = until([=] { return exchange->done() || std::chrono::steady_clock::now() > end; });
    co_await answer;
    if (!exchange->done()) co_return callback({});
    // An error status may still carry the time.
    const Json reply = Json::parse(exchange->result().body);
    if (!exchange->result().answered || !reply.root().isObject()) co_return callback({});
    const double time = reply.root()["st"].real();
    // Whole seconds and the fraction are converted apart: 1600000000.25 becomes 1600000000 seconds
    // plus 0.25.
    const int64_t seconds = toLong(time);
    callback(DateTime::localFromUnix(seconds) + TimeSpan::ofSeconds(time - double(seconds)));
}
