/*
 * Runs the game server as a child process and keeps track of it. start locks the data folder and
 * spawns the server, whose standard output comes back through a pipe; isReady reads its first
 * words there, and meetServer takes the addresses from them. isReady also notices a dead server
 * and spawns it again, so it must be asked regularly. The state lies in the variables below: an
 * empty serverFolder means that there is no server to look after, an empty serverAddress that none
 * has yet answered.
 */
#include "net/LocalServer.h"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <spawn.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <vector>

#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/app/Tour.h"
#include "engine/base/DateTime.h"
#include "engine/base/Encoding.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Http.h"
#include "engine/base/Log.h"

namespace {
constexpr int patience = 10000;  // milliseconds: with a server that is started again
constexpr int tourPatience = 60000;  // with any; no busy machine is to fail a tour
constexpr int closingPatience = 3000;  // after that, the store's log stays beside it
constexpr const char* certificateFile = "certificate.pem";

Text serverFolder;  // empty while there is to be no server; a tour may move the data folder meanwhile
// Held open as long as the folder is in use, since closing it gives up the lock.
int folderLock = -1;
// 0 if there is no child to signal or wait for.
pid_t server = 0;
// The reading end of the server's standard output. Its closing also shows that the server has
// ended.
int output = -1;
bool isStarting = false;  // and has not said anything yet
std::chrono::steady_clock::time_point startedAt;
Text serverAddress, pagesAddress;
bool keepsPorts = false;  // of the server before

// The list ends with a null, as posix_spawn expects. It points into the texts, which must stay
// alive and unchanged while it is used.
std::vector<char*> pointers(std::vector<std::string>& texts) {
    std::vector<char*> list;
    for (std::string& text : texts) list.push_back(text.data());
    list.push_back(nullptr);
    return list;
}

Text portOf(const Text& address) { return keepsPorts && !address.empty() ? split(split(address, ":").back(), "/").front() : "0"; }

std::vector<std::string> arguments() {
    std::vector<std::string> list{App::folder() + "gameserver"};
    // A setting goes before the default, and without either the option is left out.
    auto add = [&list](const char* name, const Text& value, const Text& otherwise = "") {
        if (!value.empty() || !otherwise.empty()) list.insert(list.end(), {name, value.empty() ? otherwise : value});
    };
    const bool tour = !Settings::text("tour").empty();
    add("--parent", toText(getpid()));
    add("--certificate", serverFolder + certificateFile);
    add("--state", serverFolder + "players");
    add("--port", portOf(serverAddress));
    add("--web-port", portOf(pagesAddress));
    add("--clock", Settings::text("server-clock"), tour ? "2019-12-01 12:00:00" : "");
    add("--seed", Settings::text("server-seed"), tour ? toText(Tour::seed() + 1) : Text());
    add("--player", Settings::text("player"));
    // The steps of a tour reach the server through /control.
    if (tour || Settings::flag("debug")) list.push_back("--control");
    if (Settings::flag("tester")) list.push_back("--testers");
    return list;
}

/// The keys may have come by the command line, and must not appear on another.
std::vector<std::string> environment() {
    std::vector<std::string> list{"RINGDECK_CIPHER_KEY=" + Settings::text("cipher-key"),
                                  "RINGDECK_CIPHER_VECTOR=" + Settings::text("cipher-vector")};
    // Inherited variables of this prefix are dropped, so that the two above are the only ones.
    for (char** entry = environ; *entry; ++entry)
        if (!std::string_view(*entry).starts_with("RINGDECK_CIPHER_")) list.push_back(*entry);
    return list;
}

// A closed pipe counts as speech too: a server that died silently is noticed at once, and
// firstWords then returns an empty text.
bool hasSpoken(int milliseconds) {
    pollfd waiting{output, POLLIN, 0};
    return poll(&waiting, 1, milliseconds) > 0;
}

/// What a new server says first: its addresses, or why it can't start.
Text firstWords() {
    char bytes[2000];
    return trimmed(std::string_view(bytes, size_t(std::max<ssize_t>(read(output, bytes, sizeof bytes), 0))));
}

bool isRunning() {
    // waitpid gives 0 while the child runs. Anything else means it is gone, and the call has also
    // collected it, so its number must not be used again.
    if (server && waitpid(server, nullptr, WNOHANG) != 0) server = 0;
    return server;
}

void spawnServer() {
    server = 0;
    isStarting = true;
    startedAt = std::chrono::steady_clock::now();
    int ends[2];
    // Neither end is inherited as such; only the copy made as standard output stays open in the
    // server.
    if (pipe2(ends, O_CLOEXEC) != 0) return;
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    // Both need names, as the pointers passed below lead into them.
    auto given = arguments(), surroundings = environment();
    if (posix_spawn(&server, given[0].c_str(), &actions, nullptr, pointers(given).data(), pointers(surroundings).data())) server = 0;
    posix_spawn_file_actions_destroy(&actions);
    // With this copy open, the pipe would never report the server's end.
    close(ends[1]);
    // Replaces the pipe of the server before; at the first start this closes -1, which has no
    // effect.
    close(std::exchange(output, ends[0]));
}

/// Trusts the new server, if it listens.
bool meetServer(const Text& said) {
    isStarting = false;
    const std::vector<Text> addresses = split(said, " ");
    // Exactly two addresses are expected, the server's and the pages'. Anything else is taken as a
    // reason for failure, and the process is ended.
    if (addresses.size() != 2 || !said.starts_with("https:")) return LocalServer::crash(), false;
    Http::trust(Files::readAt(serverFolder + certificateFile).value_or(""));
    serverAddress = addresses[0];
    pagesAddress = addresses[1];
    return true;
}

/// A step of a tour: `server script StartAppAPI fault cut`.
Tour::Outcome order(Tour::Words words) {
    // Works without waiting for the server, unlike the orders below.
    if (words.size() == 1 && words[0].text == "crash") co_return LocalServer::crash(), "";
    if (words.size() % 2) co_return "each name needs a value";
    co_await until(LocalServer::isReady);
    Text query;
    // `script StartAppAPI fault cut` becomes "?script=StartAppAPI&fault=cut".
    for (size_t i = 0; i < words.size(); i += 2) query += (i ? "&" : "?") + words[i].text + "=" + percentEncoded(words[i + 1].text);
    const auto exchange = Http::get(LocalServer::address() + "/control" + query);
    co_await Http::finished(exchange);
    const HttpResult& result = exchange->result();
    // With status 400 the server's own words tell what was wrong with the order.
    co_return result.status == 400 ? Text(result.body) : result.error;
}

/// Another: `pass 3h`, for device and server together.
Tour::Outcome pass(Tour::Words words) {
    const auto span = words.size() == 1 ? TimeSpan::parse(words[0].text) : std::nullopt;
    if (!span) co_return "that is no span of time";
    // Sent as "?pass=3h"; the device's clock follows once the server has answered.
    const Text refusal = co_await order({{"pass"}, words[0]});
    Tour::letPass(int(span->totalSeconds()));
    co_return refusal;
}

void trustNamedCertificate() {
    const Text& file = Settings::text("trusted-certificate");
    if (file.empty()) return;
    const Text pem = Files::readAt(file).value_or("");
    pem.empty() ? logError("the trusted certificate can't be read") : Http::trust(pem);
}
}  // namespace

namespace LocalServer {
Text start() {
    Tour::addStep("server", order);
    Tour::addStep("pass", pass);
    trustNamedCertificate();
    // The tour steps and the named certificate are set up before this, as they serve another
    // server too. A second call ends here, because the folder is already set.
    if (!Settings::text("domain-server").empty() || !serverFolder.empty()) return "";
    if (!Files::makeFolder("LocalServer")) return "Nothing can be stored in " + Files::folder() + ".";
    serverFolder = Files::path("LocalServer") + "/";
    folderLock = open(serverFolder.c_str(), O_RDONLY | O_CLOEXEC);
    // Only a lock held by another process stops the start; if locking fails for another reason,
    // the game goes on.
    if (flock(folderLock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        return stop(), "The game is already running with the data folder " + Files::folder() + ".";
    spawnServer();
    return server ? "" : "The game server can't be started.";
}

bool isReady() {
    if (serverFolder.empty()) return true;
    if (!isStarting) {
        if (isRunning()) return true;
        logWarning("the game server has ended and is started again");
        keepsPorts = true;
        spawnServer();
    }
    // Outside a tour this only looks and returns. While silent, a first start is never ready, as
    // there is no address to ask; a restart is after the time of patience.
    if (!hasSpoken(Settings::text("tour").empty() ? 0 : tourPatience))
        return !serverAddress.empty() && std::chrono::steady_clock::now() - startedAt >= std::chrono::milliseconds(patience);
    const Text said = firstWords();
    if (meetServer(said)) return true;
    // No server has ever answered, so the game ends. The emptied folder makes further questions
    // return at once instead of starting another.
    if (serverAddress.empty()) {
        serverFolder = "";
        App::complain(said.empty() ? "The game server did not start." : said);
        return App::quit(2), true;
    }
    logError("the game server did not start: " + said);
    // The exchange allows a single retry with new ports. If that fails too, the call below comes
    // back here with false and ends.
    if (said.empty() || !std::exchange(keepsPorts, false)) return true;
    // Others may have taken its ports. With new ones, the way over the title leads to it.
    spawnServer();
    return isReady();
}

// Blocks only until the first address is known; a restart keeps the old one meanwhile. The loop
// also ends if there is no server.
const Text& address() {
    while (serverAddress.empty() && !isReady()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return serverAddress;
}

// The call is for its waiting: meetServer sets both addresses together.
const Text& webAddress() { return address(), pagesAddress; }

void crash() {
    isStarting = false;
    // Needed before kill, which with 0 would signal the game's own process group.
    if (!server) return;
    kill(server, SIGKILL);
    waitpid(std::exchange(server, 0), nullptr, 0);
}

void stop() {
    close(std::exchange(folderLock, -1));  // should a new game start now, its server waits for the store
    if (server) {
        kill(server, SIGTERM);
        // With no events asked for, only the closing of the pipe ends the wait, not words still
        // unread.
        pollfd end{output, 0, 0};
        poll(&end, 1, closingPatience);
    }
    // Collects the server if it has ended, and kills it first if it has not.
    crash();
    close(std::exchange(output, -1));
    serverFolder = serverAddress = pagesAddress = "";
    keepsPorts = false;
}
}  // namespace LocalServer
