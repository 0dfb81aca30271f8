/*
 * Times a full parse of a 100,000-row reply, then two ways of reading the parsed rows: walking
 * over their members in order and looking a few of them up by name. The three benchmarks share one
 * text, which is built on first use. The two readers parse it before their timed loop, so only the
 * access itself counts.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Json.h"

namespace {
/// A reply with a table as large as the largest ones.
const std::string& table() {
    static const std::string text = [] {
        JsonWriter json;
        json.object().key("M_CARD").list();
        // A row has eleven members: eight whole numbers that equal its index, a string outside
        // ASCII, a fraction and a plain string.
        for (int row = 0; row < 100'000; ++row) {
            json.object();
            for (const char* column : {"CARD_ID", "RARITY", "ATTRIBUTE", "COST", "MAX_LV", "ATT", "DEF", "HP"})
                json.key(column).value(row);
            json.key("NAME").value("星空のネコ").key("RATE").value(1.25).key("DETAIL").value("short text").end();
        }
        // The row closed itself above; these two close the list and the outer object.
        return json.end().end().text();
    }();
    return text;
}

void parse(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Json::parse(table()));
    state.SetBytesProcessed(state.iterations() * table().size());
}
BENCHMARK(parse)->Unit(benchmark::kMillisecond);

void walkMembers(benchmark::State& state) {
    Json json = Json::parse(table());
    for (auto _ : state)
        for (JsonValue row : json.root()["M_CARD"])
            for (auto [name, value] : row) benchmark::DoNotOptimize(name.size() + value.whole());
}
BENCHMARK(walkMembers)->Unit(benchmark::kMillisecond);

void lookUpMembers(benchmark::State& state) {
    Json json = Json::parse(table());
    for (auto _ : state)
        for (JsonValue row : json.root()["M_CARD"])
            for (const char* column : {"CARD_ID", "MAX_LV", "HP", "RATE"}) benchmark::DoNotOptimize(row[column].whole());
}
BENCHMARK(lookUpMembers)->Unit(benchmark::kMillisecond);
}  // namespace
