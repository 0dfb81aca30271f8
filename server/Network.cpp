/*
 * Binds two servers to this machine's own address and turns what they receive into calls of the
 * game. A posted body is read up to a limit, deciphered, answered by the game, enciphered again
 * and handed to `deliver`. The time, the pages and bundles with a fault leave through `deliver`
 * too. Faults are ordered through `obey` and looked up by script, bundle name or page address;
 * they either replace the game's answer or spoil its delivery. Nothing is served until `start` has
 * bound both ports, and the destructor stops both servers before it joins their threads.
 */
#include "server/Network.h"

#include <httplib.h>

#include <fstream>
#include <sstream>
#include <future>

#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "net/EncryptDecrypt256.h"
#include "server/BoundedServer.h"
#include "server/Game.h"
#include "server/rules/Prepared.h"
#include "server/web/WebPages.h"

namespace {
constexpr const char* thisMachine = "127.0.0.1";
constexpr const char* binary = "application/octet-stream";
constexpr size_t largestRequest = 1 << 20;  // the report of a long quest has 11 KB

/// A thread for each connection, so that idle ones hold up nobody.
class Connections : public httplib::TaskQueue {
    using Taken = decltype(std::declval<TaskQueue>().enqueue({}));  // a bool or, in older versions of the library, void

public:
    /// While the system has no thread left, connections wait for one.
    Taken enqueue(std::function<void()> serve) override {
        // The task is copied into each attempt, so it is still there after one that threw.
        // Finished futures are dropped before every attempt, or the list would grow with each
        // connection ever served.
        for (;; std::this_thread::sleep_for(std::chrono::milliseconds(10))) {
            running_.remove_if([](auto& one) { return one.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
            try {
                return running_.push_back(std::async(std::launch::async, serve)), Taken(true);
            } catch (const std::system_error&) {
            }
        }
    }
    // The destructor of a future from `std::async` waits for its thread, so this returns only when
    // the last connection has been served.
    void shutdown() override { running_.clear(); }

private:
    std::list<std::future<void>> running_;
};

/// Ends the connection too, or the rest of the body would be read as further requests.
void turnAway(httplib::Response& response, int status) {
    response.status = status;
    // One byte is announced and none is sent: the provider fails at once, and the library closes
    // the connection instead of reading a next request from it.
    response.set_content_provider(1, binary, [](size_t, size_t, httplib::DataSink&) { return false; });
}

/// Read as it is sent: whole, the bundles of many slow readers would fill the memory.
void sendFile(const std::shared_ptr<std::ifstream>& file, httplib::Response& response) {
    const size_t size = file->seekg(0, std::ios::end).tellg();
    // The provider runs after the handler has returned, so it shares ownership of the file. Each
    // call reads at most 256 KB: a bundle of 600 KB goes out as 256, 256 and 88. A failed read
    // returns false and ends the connection.
    response.set_content_provider(size, binary, [file](size_t offset, size_t left, httplib::DataSink& sink) {
        std::string piece(std::min<size_t>(left, 256 << 10), '\0');
        return file->seekg(offset).read(piece.data(), piece.size()) && sink.write(piece.data(), piece.size());
    });
}

void sleep(double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); }

/// "/1.0.0/api/user//SetUserNameAPI.php" is "user/SetUserNameAPI".
Text scriptOf(std::string_view path) {
    std::vector<Text> parts = split(path, "/");
    std::erase(parts, "");
    // The version and "api" go only if something follows them: the four parts of the example
    // become two, whereas "1.0.0/api" stays whole. Empty parts must be gone before, since the one
    // from the leading slash would shift "api" to the third place.
    if (parts.size() > 2 && parts[1] == "api") parts.erase(parts.begin(), parts.begin() + 2);
    Text script = join(parts, "/");
    if (script.ends_with(".php")) script.resize(script.size() - 4);
    return script;
}

/// The parameters of a request: a JSON text that holds the enciphered JSON object.
Json decipher(std::string_view body) {
    const Json wrapping = Json::parse(body);
    if (!wrapping) return wrapping;
    const auto text = EncryptDecrypt256().DecryptRJ256(wrapping.root().view());
    return Json::parse(text ? *text : "");
}
}  // namespace

// The class declares `certificate_` before `secure_`, so it exists by the time the secure server
// takes it; keep that order. The faults' seed adds the clock's seconds to the game's seed, and so
// differs with the time of the start.
Network::Network(Game& game, Text content, bool control)
    : game_(game), content_(std::move(content)), faults_(game.seed() + int(game.clock.told().localToUnix())),
      secure_(std::make_unique<BoundedServer>(certificate_)), open_(std::make_unique<BoundedServer>()) {
    // A body is taken as it comes, whatever kind the client calls it.
    secure_->Post(".*", [this](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& reader) {
        // Reading stops with the piece that takes the body past 1048576 bytes; a body of exactly
        // that size still passes.
        std::string body;
        // The library's own limit goes by the announced length, and so misses chunked and compressed bodies.
        const bool whole = reader([&body](const char* bytes, size_t count) { return body.append(bytes, count).size() <= largestRequest; });
        whole ? answer(request.path, body, response) : turnAway(response, 413);
    });
    secure_->Get("/+asset/+(.+)", [this](const httplib::Request& request, httplib::Response& response) {
        sendBundle(std::string(request.matches[1]), response);
    });
    secure_->Get("/+cgi-bin/json", [this](const httplib::Request&, httplib::Response& response) {
        std::unique_lock lock(game_.mutex);
        const int64_t seconds = game_.clock.told().localToUnix();
        // Released before `deliver`, which may sleep for a fault and would hold up the game's
        // requests meanwhile.
        lock.unlock();
        deliver(JsonWriter().object().key("id").value("ringdeck").key("st").value(seconds).end().text(), faults_.take("time"), response);
    });
    if (control)
        secure_->Get("/control", [this](const httplib::Request& order, httplib::Response& response) { obey(order, response); });
    open_->Get(".*", [this](const httplib::Request& request, httplib::Response& response) { sendPage(request, response); });

    secure_->set_payload_max_length(largestRequest);
    for (BoundedServer* server : {secure_.get(), open_.get()}) {
        server->set_tcp_nodelay(true);
        server->set_keep_alive_max_count(10000);
        server->set_read_timeout(60);  // a busy machine may take long between two bytes
        server->set_keep_alive_timeout(60);  // and before the first
        server->new_task_queue = [] { return new Connections; };
        // By default a second server may listen on the same port.
        server->set_socket_options([](int socket) {
            const int yes = 1;
            // A restarted server can still take its port while closed connections of the former
            // one linger in the system.
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        // `posts` is worked out while `server` still points to the server being set up, and is
        // true for the secure one alone. Other methods, HEAD included, end in 405.
        server->set_pre_routing_handler([posts = server == secure_.get()](const httplib::Request& request, httplib::Response& response) {
            if (request.method == "GET" || (posts && request.method == "POST")) return httplib::Server::HandlerResponse::Unhandled;
            turnAway(response, 405);  // before its body is read
            return httplib::Server::HandlerResponse::Handled;
        });
    }
}

// Listening returns only once its server is stopped, so a join before the stop would wait for
// ever. After a failed `start` neither thread exists, hence the checks.
Network::~Network() {
    secure_->stop();
    open_->stop();
    if (secureThread_.joinable()) secureThread_.join();
    if (openThread_.joinable()) openThread_.join();
}

bool Network::start(int port, int webPort) {
    // Both ports are bound before any thread starts, so a failure leaves none running. The
    // addresses are set before the threads too, since the first request may already need them.
    const int securePort = secure_->bind(thisMachine, port), openPort = open_->bind(thisMachine, webPort);
    if (securePort <= 0 || openPort <= 0) return false;
    game_.address = format("https://{0}:{1}", thisMachine, securePort);
    // The client puts "https://" before an address that has no "https" in it, wherever.
    game_.webAddress = format("http://{0}:{1}/no-https", thisMachine, openPort);
    secureThread_ = std::thread([this] { secure_->listen_after_bind(); });
    openThread_ = std::thread([this] { open_->listen_after_bind(); });
    return true;
}

void Network::answer(const std::string& path, const std::string& body, httplib::Response& response) {
    const Text script = scriptOf(path);
    // The kinds "code", "status", "guild" and "raid" take the game's place, so the request never
    // reaches it. With any other kind the game still does its work and only the delivery suffers,
    // as when a connection breaks after the server has acted.
    const Faults::Fault fault = faults_.take(script);
    Text reply;
    if (fault.kind == "code") {
        Reply refusal;
        refusal.refuse(Code(int(fault.value)), fault.message);
        reply = refusal.text(fault.word);
    } else if (fault.kind == "status") {
        reply = Reply().set("STATUS", int(fault.value)).text();
    } else if (fault.kind == "guild" || fault.kind == "raid") {
        Reply outcome;
        outcome.setResult(fault.kind == "raid" ? "RAID_CODE" : "GUILD_CODE", int(fault.value));
        reply = outcome.text();
    } else if (const Json parameters = decipher(body); parameters && parameters.root().isObject()) {
        reply = game_.answer(script, parameters.root());
    } else {
        logError("a request that can't be read: " + script);
        Reply refusal;
        refusal.refuse(Code::parameter);
        reply = refusal.text();
    }
    deliver(EncryptDecrypt256().EncryptRJ256(reply), fault, response);
}

void Network::sendBundle(const Text& path, httplib::Response& response) {
    // The lock covers only the lookup; the name is copied out so that reading the file needs no
    // lock. A path that the table doesn't list ends in 404 before any file is opened.
    std::unique_lock lock(game_.mutex);
    Text name;
    if (const auto bundle = game_.bundles().find(&M_ASSET_BUNDLE_LIST_2::ASSET_BUNDLE_PATH, path)) name = bundle->ASSET_BUNDLE_NAME;
    lock.unlock();
    if (name.empty()) return void(response.status = 404);
    const auto file = std::make_shared<std::ifstream>(content_ + "/" + path, std::ios::binary);
    if (!*file) return void(response.status = 503);  // as when there are no free file handles
    const Faults::Fault fault = faults_.take(name);
    if (fault.kind.empty()) return sendFile(file, response);
    // `deliver` works on a body that it has whole, so a bundle with a fault is read into memory at
    // once.
    std::ostringstream bytes;
    bytes << file->rdbuf();
    deliver(std::move(bytes).str(), fault, response);
}

void Network::sendPage(const httplib::Request& request, httplib::Response& response) {
    // `start` puts "no-https" into the web address for the client's sake, and here it goes again:
    // "/no-https/policy/index" becomes "policy/index".
    const Text address = replaceAll(scriptOf(request.path), "no-https/", "");
    Dict<Text, Text> query;
    for (auto& [name, value] : request.params) query.set(name, value);
    WebPages::Answer page = WebPages::answer(game_, address, std::move(query));
    response.status = page.status;
    deliver(std::move(page.body), faults_.take(address), response, page.kind.c_str());
}

void Network::deliver(std::string body, const Faults::Fault& fault, httplib::Response& response, const char* type) {
    const Text& kind = fault.kind;
    if (kind == "delay") sleep(fault.value);
    if (kind == "garbage") body = "<html><body>Bad Gateway</body></html>";
    // The announced length shrinks with the body: of 10 bytes the client gets a complete answer of
    // 5, unlike with "cut".
    if (kind == "half") body.resize(body.size() / 2);
    if (kind != "stall" && kind != "cut" && kind != "close") return response.set_content(std::move(body), type);

    const size_t size = body.size(), first = kind == "close" ? 0 : size / 2;
    // The full size is announced in all three cases. Of 10 bytes "cut" sends 5 and "close" none
    // before the connection ends, while "stall" sends 5, waits `value` seconds and sends the other
    // 5. The library calls the provider after `deliver` has returned, so body, kind and fault are
    // captured as copies.
    response.set_content_provider(size, type, [=](size_t offset, size_t, httplib::DataSink& sink) {
        if (offset < first) return sink.write(body.data(), first);
        if (kind != "stall") return false;  // ends the connection
        sleep(fault.value);
        return sink.write(body.data() + offset, size - offset);
    });
}

void Network::obey(const httplib::Request& order, httplib::Response& response) {
    Faults::Fault fault;
    std::optional<DateTime> clock;
    std::optional<TimeSpan> span;
    Dict<Text, Text> steps;  // for the latest account
    Text underWay;
    // Tells whether the value is acceptable. Unreadable numbers turn into ones that are refused:
    // "times=x" gives 0 and "value=x" gives -1. A name not listed here is kept as a step and
    // judged only when the steps run.
    auto take = [&](const Text& name, const Text& value) {
        if (name == "script") return fault.script = value, true;
        if (name == "fault") return fault.kind = value, Faults::kinds.contains(value);
        if (name == "times") return fault.times = readInt(value).value_or(0), fault.times != 0;
        if (name == "value") return fault.value = readDouble(value).value_or(-1), fault.value >= 0;
        if (name == "message") return fault.message = value, true;
        if (name == "word") return fault.word = value, true;
        if (name == "clock") return clock = DateTime::parse(value), clock.has_value();
        if (name == "version") return game_.newestVersion = value, true;
        if (name == "reset") return game_.shared("world").one<W_ORDER>().RESET_VERSION = value, true;
        if (name == "board") return value.find_first_of("./\\") == Text::npos && (game_.trialBoard = value, true);
        if (name == "pass") return span = TimeSpan::parse(value), span.has_value();
        if (name == "faults") return faults_.clear(), value == "none";
        return steps.set(name, value), true;
    };
    try {
        game_.change([&] {
            // `underWay` is set before the check, so it names what was refused: "times=0" ends in
            // "the server refuses: times 0".
            for (auto& [name, value] : order.params) underWay = name + " " + value, require(take(name, value));
            const std::vector<int> ids = game_.playerIds();
            for (auto& [name, value] : steps) {
                underWay = name + " " + value + (ids.empty() ? ", without an account" : "");
                require(!ids.empty() && Prepared::step(*game_.actor(ids.back()), name, value));
            }
            // The clock moves after the steps. If both are given it is set first and then moved
            // on, so `pass` counts from the new time.
            if (clock) game_.clock.set(*clock);
            if (span) game_.clock.pass(*span);
        });
    } catch (const Refusal&) {
        response.status = 400;
        return response.set_content("the server refuses: " + underWay, "text/plain");
    } catch (const std::exception& error) {
        logError(error.what());
        return void(response.status = 500);
    }
    // Reached only if the whole order went through, so a refused one adds no fault.
    if (!fault.kind.empty()) faults_.add(fault);
    response.set_content("ok", "text/plain");
}
