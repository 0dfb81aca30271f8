// Working out a match between two full decks, and showing it.

#include <benchmark/benchmark.h>

#include "StoredClient.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "pvp/ZT_PvpLog.h"
#include "pvp/scene/PvpCardBattle.h"
#include "server/Definitions.h"

namespace {
// Two players with a full deck each, as the records that ZT_PvpLog::setup() takes. The team number
// serves as player, team and character number alike, which ties the cards to their player.
struct FullDecks {
    Ref<ListOf<L_TEMP_PVP_USER>> users = make<ListOf<L_TEMP_PVP_USER>>();
    Ref<ListOf<L_TEMP_PVP_DECK>> cards = make<ListOf<L_TEMP_PVP_DECK>>();

    // The attack is the only value that callers choose. All cards of both teams share it, along
    // with the same HP and DEF.
    explicit FullDecks(int attack) {
        for (int team : {1, 2}) {
            auto user = users->emplace_back(make<L_TEMP_PVP_USER>());
            user->PLAYER_ID = user->TEAM_ID = user->CHARACTER_ID = team;
            for (int slot = 1; slot <= ZT_PvPDef::PVP_DECK_CARD_MAX; ++slot) {
                auto card = cards->emplace_back(make<L_TEMP_PVP_DECK>());
                card->PLAYER_ID = team;
                card->DECK_ORDER = card->COST = slot;
                // The third card of team 2 is 203, so the teams share no card as long as a deck
                // has fewer than 100.
                card->CARD_ID = 100 * team + slot;
                card->HP = 3000, card->ATT = attack, card->DEF = 1200;
            }
        }
    }
};

void matchWorkedOut(benchmark::State& state) {
    const auto [users, cards] = FullDecks(1500);
    for (auto _ : state) {
        // A new log for each round, as a match can be worked out only once; its setup is part of
        // the time.
        ZT_PvpLog match;
        match.setup(cards, users);
        // Works out one turn per call and returns true once the match is over.
        while (!match.updateTurn()) {}
        state.counters["turns"] = match.getTurn();
    }
}
BENCHMARK(matchWorkedOut)->Unit(benchmark::kMillisecond);

// The client with a finished match in its files and the battle scene open on it. The match is
// worked out and its log stored before the scene changes, so the scene has a complete match to
// show.
class StoredMatch : public StoredClient {
public:
    StoredMatch() {
        Definitions tables((content_ / "tables").string());
        ZT_LocalData::saveData(make<ListOf<M_SOUND>>(tables.all<M_SOUND>()));
        ZT_LocalData::saveData(make<ListOf<M_EFFECT>>(tables.all<M_EFFECT>()));
        ZT_Sound::setup();
        for (auto& card : tables.all<M_CARD>()) gameData().dicM_Card->set(toText(card->CARD_ID), card);
        const auto [users, cards] = FullDecks(2600);
        ZT_PvpLog match;
        match.setup(cards, users);
        while (!match.updateTurn()) {}
        ZT_LocalData::saveData(users), ZT_LocalData::saveData(cards), ZT_LocalData::saveData(match.listLog);
        ZT_LocalData::saveData(make<L_TEMP_PVP_STATUS>());
        ZT_Loading::drawFade();
        // The page is looked up anew in each frame, and its phase is read only once it exists.
        // Waiting for DRAW keeps the loading of the scene out of the replay.
        ZT_GameMain::changeScene(ZT_GameMain::PVP_CARD_BATTLE);
        while (!(page = Object::findActive<PvpCardBattle>()) || page->ePhase != PvpPageBase::E_PHASE::DRAW) pacedFrame();
    }

    Ref<PvpCardBattle> page;
};

/// From the first caption to the end of the last.
void matchReplay(benchmark::State& state) {
    StoredMatch stored;
    // With the argument 1 the speed button is pressed once, before the clock starts.
    if (state.range(0)) stored.page->onClick(stored.page->child("SpeedButton"));
    PacedFrames frames;
    // Both conditions count: the button has to be there and the closing caption has to be gone, so
    // the last caption is measured to its end.
    for (auto _ : state)
        while (!Object::find("NextButton") || Object::find("Cutin_PvpFinish")) frames.step();
    frames.tell(state);
}
// One round only: the scene is opened once, and a second round would find the match already over
// and step no frame.
BENCHMARK(matchReplay)->ArgName("fast")->Arg(0)->Arg(1)->Unit(benchmark::kSecond)->UseRealTime()->Iterations(1);
}  // namespace
