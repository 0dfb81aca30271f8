/*
 * Measures how long the game's loop is held up while a big reply of cards is received and taken
 * in. A local server on its own thread answers each POST with one text built beforehand; the
 * benchmark sends a CardsAPI, then drives ZT_ApiMng::update() and Frame::step() until no
 * connection is left. What counts is the slowest pass of that loop, not the sum.
 */
#include <benchmark/benchmark.h>
#include <httplib.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "core/ZT_Config.h"
#include "data/ReplyTables.h"
#include "data/records/Cards.h"
#include "engine/app/Settings.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"
#include "net/EncryptDecrypt256.h"
#include "net/ZT_ApiMng.h"

namespace {
using Clock = std::chrono::steady_clock;
constexpr size_t replySize = 5 << 20;

/// Brings the player's cards, as most replies bring some table.
class CardsAPI : public ZT_ApiBase {
public:
    explicit CardsAPI(bool stores) : ZT_ApiBase("", "CardsAPI", {}), stores_(stores) {}
    void onReply(const JsonValue& reply) override {
        // The cast to void drops storeTable's result, as both branches must have the same type.
        stores_ ? void(storeTable(reply, "L_CARD")) : ZT_GameData::getInstance().setParams<L_CARD>(reply["L_CARD"]);
    }

private:
    bool stores_;
};

std::string reply() {
    JsonWriter json;
    json.object().key("RESULT").object().key("CODE").value(200).end().key("L_CARD").object();
    // The size is tested before a card is added, so the cards pass 5,242,880 bytes by less than
    // one card.
    for (int i = 0; json.text().size() < replySize; ++i) {
        L_CARD card;
        card.ID = i;
        card.CARD_NAME = "夜空のステージ";
        card.SKILL_NAME = "きらめく星の歌";
        card.SKILL_EXPLAIN = "味方全員の攻撃力を3ターンの間20%上げる";
        json.key(toText(i)).raw(card.toJson());
    }
    return EncryptDecrypt256().EncryptRJ256(json.end().end().text());
}

/// The longest frame until a reply of 5 MB is in the registry, and on the device as well.
void LongestFrameOfReply(benchmark::State& state) {
    Settings::read((std::filesystem::read_symlink("/proc/self/exe").parent_path() / "ringdeck.conf").string(), {});
    Settings::set("cipher-key", "0123456789abcdefghijklmnopqrstuv");
    Settings::set("cipher-vector", "ZYXWVUTSRQPONMLKJIHGFEDCBA987654");
    Files::setFolder((std::filesystem::temp_directory_path() / "ringdeck-bench").string());
    ZT_GameData::getInstance().init();
    httplib::Server server;
    server.Post(".*", [text = reply()](auto&, httplib::Response& response) { response.set_content(text, "text/plain"); });
    // Binding comes before the thread starts, since the URL needs the port that the system picks.
    ZT_Config::getInstance().sApiUrl = format("http://127.0.0.1:{0}", server.bind_to_any_port("127.0.0.1"));
    std::thread thread([&server] { server.listen_after_bind(); });
    for (auto _ : state) {
        ZT_ApiMng::send(make<CardsAPI>(state.range(0)));
        Clock::duration longest{};
        while (ZT_ApiMng::isConnect()) {
            const Clock::time_point began = Clock::now();
            ZT_ApiMng::update();
            Frame::step(1 / 30.0);
            longest = std::max(longest, Clock::now() - began);
            // The pause lies outside the measured span.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        state.SetIterationTime(std::chrono::duration<double>(longest).count());
    }
    // Ends listen_after_bind(), without which join() would wait for ever.
    server.stop();
    thread.join();
}
}  // namespace

BENCHMARK(LongestFrameOfReply)->Unit(benchmark::kMillisecond)->ArgName("stores")->Arg(0)->Arg(1)->UseManualTime()->Iterations(20);
