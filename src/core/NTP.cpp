#include "core/NTP.h"

#include "engine/app/Settings.h"
#include "engine/base/Json.h"
#include "engine/base/Numbers.h"
#include "net/LocalServer.h"

REGISTER(NTP)

void NTP::GetTimestamp(Callback<void(const std::optional<DateTime>&)> callback) { Get(Settings::text("time-service"), std::move(callback)); }

Routine NTP::Get(Text address, Callback<void(const std::optional<DateTime>&)> callback) {
    if (address.empty()) {
        co_await until(LocalServer::isReady);  // the first picture comes meanwhile
        address = LocalServer::address() + "/cgi-bin/json";
    }
    Ref<HttpExchange> exchange = Http::get(address);
    co_await Http::finished(exchange);
    // An error status may still carry the time.
    const Json reply = Json::parse(exchange->result().body);
    if (!exchange->result().answered || !reply.root().isObject()) co_return callback({});
    const double time = reply.root()["st"].real();
    const int64_t seconds = toLong(time);
    callback(DateTime::localFromUnix(seconds) + TimeSpan::ofSeconds(time - double(seconds)));
}
