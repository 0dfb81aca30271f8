/*
 * Measures the guild's chat log with 20 and with 1,000 lines: from the held log to its first
 * finished frame, and while scrolling. beginChat() prepares the world and makes the lines, and
 * showChat() puts a view around them. Comparing the two lengths shows how far the cost grows with
 * the log.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <cmath>

#include "World.h"
#include "data/ZT_GameData.h"
#include "data/ZT_GuildDef.h"
#include "engine/app/App.h"
#include "engine/assets/Template.h"
#include "engine/object/Frame.h"
#include "guild/own/GuildChatLog.h"

namespace {
constexpr char chatView[] = R"(<canvas camera="Camera">
  <scroll name="Chat" size="600 520" content="Grid" horizontal="false" component="GuildChatLog">
    <object name="Grid" anchors="top wide" pivot="top" pos="0 0" size="0 0"/>
  </scroll>
</canvas>)";

Ref<ListOf<L_GUILD_CHAT>> beginChat(int64_t lines) {
    beginWorld();
    Resources::open(App::folder() + "../content/resources.pack");
    gameData().init();
    const auto chat = make<ListOf<L_GUILD_CHAT>>();
    for (int i = 0; i < lines; ++i) {
        L_GUILD_CHAT& line = *chat->emplace_back(make<L_GUILD_CHAT>());
        line.CHAT_TYPE = int(i % 5 == 0 ? ZT_GuildDef::E_CHAT_TYPE::SYSTEM : ZT_GuildDef::E_CHAT_TYPE::MESSAGE);
        line.USER_ID = i % 2, line.USER_NAME = "ひなた", line.CHAT_DATE = "2020-05-01 10:00:00";
        line.CHAT_DETAIL = format("今日もいい歌を♪ {0:0000}回目のあいさつです", i);
    }
    return chat;
}

Ref<Object> showChat(const Ref<ListOf<L_GUILD_CHAT>>& chat) {
    const Ref<Object> canvas = Template::read(chatView, Resources::source(), "Chat")->instantiate();
    canvas->child("Chat")->get<GuildChatLog>()->draw(chat, 1);
    return canvas;
}

/// From the held log to its first frame.
void openChat(benchmark::State& state) {
    const auto chat = beginChat(state.range(0));
    const auto open = [&chat] {
        const Ref<Object> canvas = showChat(chat);
        Frame::step(1 / 30.0);
        glFinish();
        // Taken down at the end of each pass, so that the next one opens its view anew and views
        // don't add up.
        canvas->destroy();
    };
    open();  // fonts and shaders are made once, which would count against whichever length runs first
    for (auto _ : state) open();
    Frame::clear();
}
BENCHMARK(openChat)->Arg(20)->Arg(1000)->Unit(benchmark::kMillisecond);

/// Up and down at 40 units a frame, as far as the log goes.
void scrollChat(benchmark::State& state) {
    const Ref<Object> grid = showChat(beginChat(state.range(0)))->child("Chat/Grid");
    // The grid's offset right after drawing is taken as the full length of the way.
    const float way = grid->anchoredPosition().y;
    float moved = 0;
    // Goes back and forth between the two ends. With a way of 100 the offsets are 60, 20, 20, 60
    // and 100, and then the same again.
    frames(state, [&](float) { grid->setAnchoredPosition({0, std::abs(way - std::fmod(moved += 40, 2 * way))}); });
    // Tells how many objects the grid holds at the end, to set against the number of lines.
    state.counters["objects"] = grid->childCount();
    Frame::clear();
}
BENCHMARK(scrollChat)->Arg(20)->Arg(1000)->Unit(benchmark::kMillisecond);
}  // namespace
