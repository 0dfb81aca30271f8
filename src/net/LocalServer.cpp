#include "net/LocalServer.h"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <sstream>
#include <vector>

#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/app/Tour.h"
#include "engine/base/Encoding.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Http.h"
#include "engine/base/Log.h"

namespace {
constexpr int patience = 10000;  // milliseconds
constexpr const char* certificateFile = "LocalServer/certificate.pem";

pid_t server = 0;
int output = -1;  // its first line tells both addresses
Text serverAddress, pagesAddress;

std::vector<char*> pointers(std::vector<std::string>& texts) {
    std::vector<char*> list;
    for (std::string& text : texts) list.push_back(text.data());
    list.push_back(nullptr);
    return list;
}

std::vector<std::string> arguments() {
    std::vector<std::string> list{App::folder() + "gameserver", "--parent", std::to_string(getpid()), "--certificate",
                                  Files::path(certificateFile), "--state", Files::path("LocalServer/players")};
    const bool tour = !Settings::text("tour").empty();
    const Text& clock = Settings::text("server-clock");
    if (!clock.empty() || tour) list.insert(list.end(), {"--clock", clock.empty() ? "2019-12-01 12:00:00" : clock});
    if (tour || Settings::flag("debug")) list.push_back("--control");
    return list;
}

/// The keys may have come by the command line, and must not appear on another.
std::vector<std::string> environment() {
    std::vector<std::string> list{"RINGDECK_CIPHER_KEY=" + Settings::text("cipher-key"),
                                  "RINGDECK_CIPHER_VECTOR=" + Settings::text("cipher-vector")};
    for (char** entry = environ; *entry; ++entry)
        if (!std::string_view(*entry).starts_with("RINGDECK_CIPHER_")) list.push_back(*entry);
    return list;
}

bool hasSpoken(int milliseconds) {
    pollfd waiting{output, POLLIN, 0};
    return poll(&waiting, 1, milliseconds) > 0;
}

/// The first line of the server's output, if it comes in time.
Text firstLine() {
    Text line;
    for (char letter; !line.ends_with("\n"); line += letter)
        if (!hasSpoken(patience) || read(output, &letter, 1) != 1) return "";
    return line;
}

/// A step of a tour: `server script StartAppAPI fault cut`.
Tour::Outcome order(Tour::Words words) {
    if (words.size() % 2) co_return "each name needs a value";
    Text query;
    for (size_t i = 0; i < words.size(); i += 2) query += (i ? "&" : "?") + words[i].text + "=" + percentEncoded(words[i + 1].text);
    const auto exchange = Http::get(LocalServer::address() + "/control" + query);
    co_await Http::finished(exchange);
    co_return exchange->result().error;
}

void trustNamedCertificate() {
    const Text& file = Settings::text("trusted-certificate");
    if (file.empty()) return;
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    text.str().empty() ? logError("the trusted certificate can't be read") : Http::trust(text.str());
}
}  // namespace

namespace LocalServer {
void start() {
    Tour::addStep("server", order);
    trustNamedCertificate();
    if (!Settings::text("domain-server").empty() || server || !Files::makeFolder("LocalServer")) return;
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) return;
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    auto given = arguments(), surroundings = environment();
    const int fault = posix_spawn(&server, given[0].c_str(), &actions, nullptr, pointers(given).data(), pointers(surroundings).data());
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    output = ends[0];
    if (fault) server = 0, logError("the game server can't be started");
}

bool isReady() { return !server || !serverAddress.empty() || hasSpoken(0) || !Settings::text("tour").empty(); }

const Text& address() {
    if (!server || !serverAddress.empty()) return serverAddress;
    const std::vector<Text> addresses = split(trimmed(firstLine()), " ");
    const auto certificate = Files::read(certificateFile);
    if (addresses.size() != 2 || !certificate) {
        logError("the game server did not start");
        stop();
        return serverAddress;
    }
    Http::trust(*certificate);
    pagesAddress = addresses[1];
    return serverAddress = addresses[0];
}

const Text& webAddress() { return address(), pagesAddress; }

void stop() {
    if (!server) return;
    kill(server, SIGTERM);  // all that matters is stored
    waitpid(server, nullptr, 0);
    close(output);
    server = 0;
    serverAddress = pagesAddress = "";
}
}  // namespace LocalServer
