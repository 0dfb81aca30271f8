#pragma once
#include "engine/base/Text.h"
#include "engine/object/Callback.h"
#include "engine/object/Routine.h"

/// What came of an exchange.
struct HttpResult {
    std::string body;
    int status = 0;
    Text error;             // empty on success; covers HTTP error statuses too
    bool answered = false;  // some answer came, whatever its status
};

/// One exchange with a server, by http or https. Certificates are always verified. Dropping the last reference, or `cancel`,
/// ends it without a report.
class HttpExchange : public Asset {
public:
    virtual bool done() const = 0;       // true as well once it is cancelled
    virtual float progress() const = 0;  // 0 to 1, changes whenever bytes arrive
    virtual const HttpResult& result() const = 0;
    virtual void cancel() = 0;
};

namespace Http {
using Done = Callback<void(const HttpResult&)>;

/// A reply of more than `largest` bytes ends as an error.
[[nodiscard]] Ref<HttpExchange> get(const Text& url, Done done = {}, size_t largest = SIZE_MAX);
[[nodiscard]] Ref<HttpExchange> post(const Text& url, std::string body, Done done = {});

/// For routines: `co_await Http::finished(exchange);`
inline RoutineWait finished(Ref<HttpExchange> exchange) {
    return until([exchange] { return !exchange || exchange->done(); });
}

/// A further certificate to trust, as PEM text (the local server makes one at its start).
void trust(std::string_view pem);
void setMaximumBody(size_t bytes);  // a larger reply ends as an error; 256 MiB at first
/// Brings finished exchanges and their reports to the main thread; the frame step calls it.
void step();
}  // namespace Http
