// The local game server: plays the far side of every request, so that the game runs on this machine alone.

#include <sys/resource.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>

#include "engine/app/Settings.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"
#include "server/Network.h"
#include "server/rules/Prepared.h"
#include "server/store/Store.h"

namespace {
namespace fs = std::filesystem;

// Turns the command line into a running server and keeps it alive until a signal or the loss of
// its parent ends it. The options stay text until main converts them, opens the game, and starts
// the network on top of it. Signals are held back before either exists, so that an ending is
// noticed only by the waiting loop, which then closes the game. Each failure on the way leaves
// through one function, which prints the reason and gives exit status 2.
constexpr const char* usage =
    "Usage: gameserver [options]\n"
    "  --port NUMBER        the port of this machine to listen on; by default any free one\n"
    "  --web-port NUMBER    the same for the web pages\n"
    "  --certificate FILE   where to write the certificate that clients have to trust\n"
    "  --state FILE         the players are kept in FILE.db; without it they are forgotten at the end\n"
    "  --clock \"DATE TIME\"  the server's clock, as in \"2019-12-01 12:00:00\"; by default the device's\n"
    "  --seed NUMBER        what all chance follows from; by default a number that the store keeps\n"
    "  --player NAME        new accounts begin as this prepared player: beginner, midway or veteran\n"
    "  --testers            all players are debug users, whose time machine counts\n"
    "  --control            allows faults on demand at /control\n"
    "  --parent NUMBER      ends as soon as this process is no longer its parent\n"
    "Its first line tells the addresses of the game and of its web pages, or its parent why it can't start.\n";

// The keys listed here are also the only names accepted on the command line, so a new option needs
// an entry even if its default is empty.
struct Options {
    Dict<Text, Text> values = {{"port", "0"}, {"certificate", ""}, {"state", ""}, {"clock", ""}, {"control", ""}, {"parent", "0"},
                               {"seed", ""},  {"player", ""},      {"testers", ""}, {"web-port", "0"}};

    bool read(int count, char** arguments) {
        for (int i = 1; i < count; ++i) {
            // An argument without the two dashes becomes the empty name, which is no key, and so
            // is refused below.
            const Text name = std::string_view(arguments[i]).substr(0, 2) == "--" ? arguments[i] + 2 : "";
            Text* value = values.find(name);
            const bool flag = name == "control" || name == "testers";
            // Only an option that takes a value moves on to the next argument. With "--port 8080
            // --control", port takes "8080" and control becomes "yes"; a lone "--port" at the end
            // fails.
            if (!value || (!flag && ++i == count)) return false;
            *value = flag ? "yes" : arguments[i];
        }
        return true;
    }
    Text operator[](std::string_view name) const { return values.get(name); }
};

// Becomes stdout once a parent is known, since that is where the parent reads the first line.
std::FILE* complaints = stderr;

int fail(const Text& reason) { return std::fprintf(complaints, "%s\n", reason.c_str()), 2; }

bool writeFile(const Text& path, std::string_view text) {
    FILE* file = std::fopen(path.c_str(), "w");
    if (!file) return false;
    const bool written = std::fwrite(text.data(), 1, text.size(), file) == text.size();
    // Closing comes first, so the file is closed even after a short write. It can fail too, as
    // buffered text may reach the disk only then.
    return std::fclose(file) == 0 && written;
}

/// Each connection takes one, and many systems allow 1024 unless more are asked for.
void askForFileHandles() {
    constexpr rlim_t wanted = 4096;
    rlimit handles;
    if (getrlimit(RLIMIT_NOFILE, &handles) != 0 || handles.rlim_cur >= wanted) return;
    // The soft limit may not exceed the hard one: with a hard limit of 1024 it ends at 1024, not
    // 4096.
    handles.rlim_cur = std::min(wanted, handles.rlim_max);
    setrlimit(RLIMIT_NOFILE, &handles);
}

/// Signals that would end the server wait from now on until it can close its store. What it is to ignore stays ignored.
sigset_t holdEndings() {
    sigset_t endings;
    sigemptyset(&endings);
    for (int signal : {SIGHUP, SIGINT, SIGTERM})
        if (struct sigaction now; sigaction(signal, nullptr, &now) == 0 && now.sa_handler != SIG_IGN) sigaddset(&endings, signal);
    // Threads inherit this mask when they are created, so this has to run before any are started.
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);
    return endings;
}
}  // namespace

int main(int count, char** arguments) {
    Options options;
    if (!options.read(count, arguments)) return fail(usage);
    const int parent = readInt(options["parent"]).value_or(0);
    if (parent != 0) complaints = stdout;
    std::error_code fault;
    // If the link can't be read, the folder is empty and the paths below are relative to the
    // working directory.
    const fs::path folder = fs::read_symlink("/proc/self/exe", fault).parent_path();
    if (Text problem = Settings::read((folder / "ringdeck.conf").string(), {}); !problem.empty()) return fail(problem);
    Log::setDebug(Settings::flag("debug"));

    std::signal(SIGXFSZ, SIG_IGN);  // a file that may not grow is a full disk
    const sigset_t endings = holdEndings();
    askForFileHandles();

    const Text content = (folder / "../content").string();
    const Game::Options given{content, options["state"], DateTime::parse(options["clock"]), readInt(options["seed"]), options["player"],
                              !options["testers"].empty()};
    // A missing option and an unreadable one both parse to nothing; only the text tells them
    // apart.
    if (!given.clock && !options["clock"].empty()) return fail("This is no date: " + options["clock"]);
    if (!given.seed && !options["seed"].empty()) return fail("This is no number: " + options["seed"]);
    // Being optional lets the game be built inside the try block and still outlive it.
    std::optional<Game> opened;
    try {
        opened.emplace(given);
    } catch (const StoreError& error) {
        return fail(Text("The game server can't start:\n") + error.what() + ".");
    }
    Game& game = *opened;
    if (!given.player.empty() && !Prepared::exists(game.tables(), given.player)) return fail("There is no prepared player " + given.player + ".");

    Network network(game, content, !options["control"].empty());
    if (!network.start(readInt(options["port"]).value_or(0), readInt(options["web-port"]).value_or(0)))
        return fail("The game server's port is taken.");
    // Written before the addresses are printed, so whoever has read that line finds the
    // certificate in place.
    if (Text file = options["certificate"]; !file.empty() && !writeFile(file, network.certificate().pem()))
        return fail("The certificate can't be written to " + file);
    std::printf("%s %s\n", game.address.c_str(), game.webAddress.c_str());
    // Output into a pipe is held in a buffer, and without this the parent would wait for its line.
    std::fflush(stdout);

    // A tenth of a second: how often the loop looks for its parent and lets the log write while no
    // signal comes.
    constexpr timespec pause{0, 100'000'000};
    while ((parent == 0 || getppid() == parent) && sigtimedwait(&endings, nullptr, &pause) < 0) Log::writeLate();
    alarm(3);  // should a request never end, the server does all the same
    game.close();
    // Runs no destructors and flushes no streams, so whatever must be kept has to be done by the
    // close above.
    std::_Exit(0);  // connections may be waiting
}
