// What a change costs the game server, disk included.

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/app/Settings.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Goods.h"

namespace {
/// As a draw: pays, changes the box, and tells what has changed in all tables of goods.
void drawForBench(Request& request) {
    require(Goods::pay(request.player, Goods::parse("gold*1, card:103")));
    Goods::give(request.player, Goods::parse("card:103"));
    request.sendGains();
}
const Routes benchRoutes{{"DrawAPI", drawForBench, Routes::changes}};

/// Each of the players has 400 cards.
void serverChange(benchmark::State& state, const char* script) {
    namespace fs = std::filesystem;
    const fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
    const fs::path folder = fs::temp_directory_path() / ("ringdeck-server-bench-" + std::to_string(getpid()));
    fs::create_directories(folder);
    Settings::read((programs / "ringdeck.conf").string(), {});
    Game game({.content = (programs / "../content").string(), .state = (folder / "players").string(), .player = "veteran"});
    Json created;
    for (int i = 0; i < state.range(0); ++i) created = Json::parse(game.answer("user/CreateUserAPI", Json::parse("{}").root()));
    const JsonValue status = created.root()["U_STATUS"];
    int number = 0;
    for (auto _ : state) {
        JsonWriter request;
        request.object().key("USER_ID").value(status["USER_ID"]).key("UUID").value(status["UUID"]);
        request.key("TRANSACTIONID").value(toText(++number)).key("USER_NAME").value(toText(number)).end();
        if (game.answer(script, Json::parse(request.text()).root()).find("\"CODE\":200") == Text::npos) state.SkipWithError("refused");
    }
    fs::remove_all(folder);
}
BENCHMARK_CAPTURE(serverChange, name, "user/SetUserNameAPI")->Arg(1)->Arg(60)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(serverChange, draw, "DrawAPI")->Arg(1)->Arg(60)->UseRealTime()->Unit(benchmark::kMillisecond);
}  // namespace
