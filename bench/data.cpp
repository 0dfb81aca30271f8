/*
 * Times the way of a 100,000-row card table between JSON text, records and the enciphered file,
 * and the cipher alone on 32 MB. The functions reply() and file() each build their data once, in a
 * static, so the cost falls on the first caller and outside the timed loops. ParseReply and
 * FillFromReply time the two halves of taking a reply. DecipherAndSplitFile is the yardstick for
 * LoadFromFile, which also has to build the records.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "engine/app/Settings.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "net/EncryptDecrypt256.h"

namespace {
constexpr int rows = 100'000;

/// A player's cards as a reply carries them.
const std::string& reply() {
    static const std::string text = [] {
        JsonWriter json;
        json.object();
        for (int i = 0; i < rows; ++i) {
            L_CARD card;
            card.ID = i;
            // Card numbers repeat after 800 rows: row 0 and row 800 both get 1000, and the highest
            // is 1799. ID stays unique, and it is also the key of the row.
            card.CARD_ID = 1000 + i % 800;
            card.HP = i % 5000;
            card.CARD_NAME = "夜空のステージ";
            card.SKILL_NAME = "きらめく星の歌";
            card.SKILL_EXPLAIN = "味方全員の攻撃力を3ターンの間20%上げる";
            card.ASSET_NAME = format("card_{0}", card.CARD_ID);
            card.ASSET_PATH = "card/" + card.ASSET_NAME;
            json.key(toText(i)).raw(card.toJson());
        }
        return json.end().text();
    }();
    return text;
}

/// The same table in its file.
const std::string& file() {
    static const std::string bytes = [] {
        Settings::set("cipher-key", "0123456789abcdefghijklmnopqrstuv");
        Settings::set("cipher-vector", "ZYXWVUTSRQPONMLKJIHGFEDCBA987654");
        // The folder is set before the save, so that the table lands under the temporary directory
        // and the read below finds it there.
        Files::setFolder((std::filesystem::temp_directory_path() / "ringdeck-bench").string());
        ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<L_CARD>(Json::parse(reply()).root()));
        return *Files::read("LocalData/TF9DQVJE");
    }();
    return bytes;
}

void ParseReply(benchmark::State& state) {
    const std::string& text = reply();
    for (auto _ : state) benchmark::DoNotOptimize(Json::parse(text));
    state.SetBytesProcessed(state.iterations() * text.size());
}

/// At most twice as long as parsing the reply.
void FillFromReply(benchmark::State& state) {
    // Parsed once, outside the loop, so that only the filling of records is timed.
    Json json = Json::parse(reply());
    for (auto _ : state) benchmark::DoNotOptimize(ZT_Master::convartClass_fromDics<L_CARD>(json.root()));
}

void DecipherAndSplitFile(benchmark::State& state) {
    // The first three bytes of the file are not part of the cipher text. The view points into the
    // static string and so stays valid.
    std::string_view text = std::string_view(file()).substr(3);
    for (auto _ : state) {
        // The fields are views into this table, so it has to live as long as they do.
        auto table = EncryptDecrypt256().DecryptRJ256(text);
        std::vector<std::string_view> fields;
        for (std::string_view rest = *table; !rest.empty();) {
            // For "ab\tc\n" the first end is 2: "ab" is kept and three characters go. With no
            // separator left, the cap of size - 1 keeps end + 1 within the text, so the loop ends.
            size_t end = std::min(rest.find_first_of("\t\n"), rest.size() - 1);
            fields.push_back(rest.substr(0, end));
            rest.remove_prefix(end + 1);
        }
        benchmark::DoNotOptimize(fields);
    }
}

/// At most half as long again as deciphering and splitting alone.
void LoadFromFile(benchmark::State& state) {
    // Called for its effects: it sets the keys and the folder and writes the table, which matters
    // when this benchmark runs alone.
    file();
    for (auto _ : state) benchmark::DoNotOptimize(ZT_LocalData::loadData<L_CARD>());
}

void SaveToFile(benchmark::State& state) {
    file();
    auto cards = ZT_LocalData::loadData<L_CARD>();
    for (auto _ : state) ZT_LocalData::saveData(cards);
}

void Encipher(benchmark::State& state) {
    std::string text(32 << 20, 'x');
    // The cipher object is made anew in each round, so its setup counts as well.
    for (auto _ : state) benchmark::DoNotOptimize(EncryptDecrypt256("key", "vector").EncryptRJ256(text));
    state.SetBytesProcessed(state.iterations() * text.size());
}

void Decipher(benchmark::State& state) {
    std::string text = EncryptDecrypt256("key", "vector").EncryptRJ256(std::string(32 << 20, 'x'));
    for (auto _ : state) benchmark::DoNotOptimize(EncryptDecrypt256("key", "vector").DecryptRJ256(text));
    // Counts the plain bytes, not the enciphered ones, so that the rate compares with that of
    // Encipher.
    state.SetBytesProcessed(state.iterations() * (32 << 20));
}
}  // namespace

BENCHMARK(ParseReply)->Unit(benchmark::kMillisecond);
BENCHMARK(FillFromReply)->Unit(benchmark::kMillisecond);
BENCHMARK(DecipherAndSplitFile)->Unit(benchmark::kMillisecond);
BENCHMARK(LoadFromFile)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveToFile)->Unit(benchmark::kMillisecond);
BENCHMARK(Encipher)->Unit(benchmark::kMillisecond);
BENCHMARK(Decipher)->Unit(benchmark::kMillisecond);
