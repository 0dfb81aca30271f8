// What a change costs the game server, disk included, and what many of them leave behind.

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/app/Settings.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Goods.h"

namespace {
namespace fs = std::filesystem;

/// As a draw: pays, changes the box, and tells what has changed in all tables of goods.
void drawForBench(Request& request) {
    require(Goods::pay(request.player, Goods::parse("gold*1, card:103")));
    Goods::give(request.player, Goods::parse("card:103"));
    request.sendGains();
}
const Routes benchRoutes{{"DrawAPI", drawForBench, Routes::changes}};

/// A game with a store of its own. Each of its players has 400 cards, and the last one asks.
struct BenchStore {
    explicit BenchStore(int players) {
        fs::create_directories(folder);
        Settings::read((programs / "ringdeck.conf").string(), {});
        game.emplace(Game::Options{.content = (programs / "../content").string(), .state = state, .player = "veteran"});
        for (int i = 0; i < players; ++i) created = Json::parse(game->answer("user/CreateUserAPI", Json::parse("{}").root()));
    }
    ~BenchStore() {
        game.reset();
        fs::remove_all(folder);
    }

    void change(const char* script, benchmark::State& bench) {
        const JsonValue status = created.root()["U_STATUS"];
        JsonWriter request;
        request.object().key("USER_ID").value(status["USER_ID"]).key("UUID").value(status["UUID"]);
        request.key("TRANSACTIONID").value(toText(++changes)).key("USER_NAME").value(toText(changes)).end();
        if (game->answer(script, Json::parse(request.text()).root()).find("\"CODE\":200") == Text::npos) bench.SkipWithError("refused");
    }

    const fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
    const fs::path folder = fs::temp_directory_path() / ("ringdeck-server-bench-" + std::to_string(getpid()));
    const Text state = (folder / "players").string();
    std::optional<Game> game;
    Json created;
    int changes = 0;
};

void serverChange(benchmark::State& state, const char* script) {
    BenchStore store(int(state.range(0)));
    for (auto _ : state) store.change(script, state);
}
BENCHMARK_CAPTURE(serverChange, name, "user/SetUserNameAPI")->Arg(1)->Arg(60)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(serverChange, draw, "DrawAPI")->Arg(1)->Arg(60)->UseRealTime()->Unit(benchmark::kMillisecond);

/// From the start of the program until it listens, with a store that has seen so many changes; and how large that is.
void serverStart(benchmark::State& state) {
    BenchStore store(1);
    while (store.changes < state.range(0)) store.change("user/SetUserNameAPI", state);
    state.counters["MB"] = double(fs::file_size((store.state + ".db").c_str()) + fs::file_size((store.state + ".db-wal").c_str())) / 1e6;
    store.game.reset();
    const std::string command = (store.programs / "gameserver").string() + " --parent 1 --state " + store.state;  // so it ends at once
    for (auto _ : state) {
        char addresses[200] = "";
        FILE* server = popen(command.c_str(), "r");
        if (!std::fgets(addresses, sizeof addresses, server) || std::string_view(addresses).substr(0, 6) != "https:") state.SkipWithError(addresses);
        pclose(server);
    }
}
BENCHMARK(serverStart)->Arg(1)->Arg(100000)->Iterations(10)->UseRealTime()->Unit(benchmark::kMillisecond);
}  // namespace
