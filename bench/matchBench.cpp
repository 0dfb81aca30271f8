// Working out a match between two full decks.

#include <benchmark/benchmark.h>

#include "pvp/ZT_PvpLog.h"

namespace {
void matchWorkedOut(benchmark::State& state) {
    auto users = make<ListOf<L_TEMP_PVP_USER>>();
    auto cards = make<ListOf<L_TEMP_PVP_DECK>>();
    for (int team : {1, 2}) {
        auto user = users->emplace_back(make<L_TEMP_PVP_USER>());
        user->PLAYER_ID = user->TEAM_ID = team;
        for (int slot = 1; slot <= ZT_PvPDef::PVP_DECK_CARD_MAX; ++slot) {
            auto card = cards->emplace_back(make<L_TEMP_PVP_DECK>());
            card->PLAYER_ID = team;
            card->DECK_ORDER = card->COST = slot;
            card->CARD_ID = 100 * team + slot;
            card->HP = 3000, card->ATT = 1500, card->DEF = 1200;
        }
    }
    for (auto _ : state) {
        ZT_PvpLog match;
        match.setup(cards, users);
        while (!match.updateTurn()) {}
        state.counters["turns"] = match.getTurn();
    }
}
BENCHMARK(matchWorkedOut)->Unit(benchmark::kMillisecond);
}  // namespace
