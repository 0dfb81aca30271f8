/*
 * Measures quests and raids on a client whose files already hold a run. StoredQuest stores the
 * tables and the rows of the run; open() and openRaid() then change the scene and step frames
 * until it can be played, so the data has to be stored first. On this base the benchmarks look at
 * repeated opening and its memory, the quiet board, battles under a rain of effects, and the
 * saving of the board.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include <chrono>
#include <ctime>
#include <fstream>
#include <thread>

#include "StoredClient.h"
#include "battle/BattleUnit.h"
#include "battle/ZT_BattleEffect.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/Filler.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"
#include "quest/battle/Battle.h"
#include "quest/board/Quest.h"
#include "raid/battle/RaidBattle.h"
#include "server/Definitions.h"

namespace {
/// The client with a run of a crowded board in its files.
class StoredQuest : public StoredClient {
public:
    StoredQuest() {
        storeGameTables();
        storeRun();
    }

    /// At the pace of the game, until the cover has gone. Returns the longest frame in milliseconds.
    double open() {
        const Ref<Quest> former = quest;
        ZT_Loading::drawFade();
        ZT_GameMain::changeScene(ZT_GameMain::QUEST);
        double longest = 0;
        // A Ref turns false once its object is gone, so the loop first waits for the former quest
        // to disappear. Otherwise find() could return that one, still in PLAY, and end the wait at
        // once. On the first opening there is no former quest, and only the new one is waited for.
        while (former || !(quest = Quest::find()) || quest->ePhase != Quest::E_PHASE::PLAY) {
            // 22,222 microseconds a frame. The sleep is not part of the result, and after a frame
            // that took longer it returns at once.
            const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(1000000 / 45);
            longest = std::max(longest, frame());
            std::this_thread::sleep_until(next);
        }
        return longest;
    }

    /// The same deck against the first group, until cards can be set.
    Ref<RaidBattle> openRaid() {
        // Reads back only the enemies of group 1 and stores them in place of all: 3 of the 12 rows
        // remain.
        ZT_LocalData::saveData(ZT_LocalData::loadData<L_TEMP_ENEMY_DETAIL>({{"ENEMY_GROUP_ID", 1}}));
        store<L_TEMP_RAID_STATUS>(R"({"HP": 1000, "HP_TOTAL": 1000, "TURN_MAX": 9, "ASSET_BG_PATH": "raid_bg_robot", "ASSET_BG_NAME": "Raid_Bg"})");
        ZT_GameMain::changeScene(ZT_GameMain::RAID_BATTLE);
        Ref<RaidBattle> raid;
        while (!(raid = RaidBattle::find()) || !raid->isCardSetPhase()) frame();
        return raid;
    }

    Ref<Quest> quest;

private:
    template <class T>
    static void store(const Text& rows) {
        // The rows come as JSON objects with commas between them and get their brackets here, so
        // one row and many are stored in the same way.
        ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<T>(Json::parse("[" + rows + "]").root()));
    }
    void storeGameTables() {
        Definitions tables((content_ / "tables").string());
        ZT_LocalData::saveData(make<ListOf<M_EFFECT>>(tables.all<M_EFFECT>()));
        ZT_LocalData::saveData(make<ListOf<M_SOUND>>(tables.all<M_SOUND>()));
        ZT_LocalData::saveData(make<ListOf<M_BATTLE_SOUND>>(tables.all<M_BATTLE_SOUND>()));
        for (auto& card : tables.all<M_CARD>()) gameData().dicM_Card->set(toText(card->CARD_ID), card);
        ZT_Sound::setup();
    }
    static void storeRun() {
        std::vector<Text> cards, groups, enemies;
        // The slot number is appended to "10", which gives the cards 101 to 109. This works for
        // single digits only.
        for (int i = 1; i <= 9; ++i) cards.push_back(format(R"({"DECK_ORDER": {0}, "CARD_ID": 10{0}, "ATTRIBUTE_TYPE": 1})", i));
        for (const char* shape : {"puff", "spike", "shell", "bat"}) {
            // The row is left open inside the last string, and each use below has to close it. For
            // the first shape the group ends in puff_1_Map and its enemies in puff_1. Groups are
            // numbered from 1, by how many are already there.
            const Text row = format(R"({"ENEMY_GROUP_ID": {0}, "ASSET_PATH": "enemy_{1}", "ASSET_NAME": "{1}_1)", groups.size() + 1, shape);
            groups.push_back(row + R"(_Map"})");
            // Three enemies to a group, with HP so high that the hits of 1,234 in busiestFrames()
            // do not end the battle within a run.
            enemies.insert(enemies.end(), 3, row + R"(", "HP": 9999999, "HP_MAX": 9999999})");
        }
        store<L_TEMP_DECK>(join(cards, ","));
        store<L_TEMP_ENEMY>(join(groups, ","));
        store<L_TEMP_ENEMY_DETAIL>(join(enemies, ","));
        // The front row of this table is the one that saveBoard() flips, so there has to be at
        // least one.
        store<L_TEMP_GP>(R"({"ID": "0", "TYPE": 1, "IS_GET": 0})");
        store<L_USER_AVATAR>(R"({"IS_ACTIVE": 1, "CHARACTER_ID": 1})");
        store<U_STATUS>(R"({"USER_ID": 1, "IS_TUTORIAL_DONE": 1})");
        store<L_TEMP_STATUS>(R"({"HP": 1000, "HP_TOTAL": 1000})");
        Text more;
        // Adds 6 * 4 = 24 fields to each of the four rows of the map, so the first has 28.
        for (int i = 0; i < 6; ++i) more += ",C,*1,OB1,DS";
        store<L_TEMP_STAGE>(format(R"({"RESOURCES_PATH": "area_001", "BG_ID": "1", "NOTE_LV": 4,
            "MAP_DATA": "OB,C,E1,OB2{0}\nS,*,C,E2{0},@\nOB1,DL,E3,RV{0}\nC,OB,*2,E4{0}"})", more));
        // Comes after the store of U_STATUS, so that the user is loaded from the row just written.
        ZT_User::loadUserStatus();
    }
};

double residentMegabytes() {
    // Gives freed heap memory back to the system first, so that it does not pass for growth.
    malloc_trim(0);
    long pages = 0;
    // The file begins with the total size and then the resident size, both in pages; the second
    // read overwrites the first. 25,600 pages of 4,096 bytes are 100 MB.
    std::ifstream("/proc/self/statm") >> pages >> pages;
    return double(pages * getpagesize()) / (1 << 20);
}

/// From the change of the scene to the board, fifty times: memory must not grow.
void openQuest(benchmark::State& state) {
    StoredQuest stored;
    // Five openings beforehand, so that whatever is loaded once and kept is already in the first
    // figure. Growth from there to the last figure comes from the repeated openings.
    for (int i = 0; i < 5; ++i) stored.open();
    state.counters["first_mb"] = residentMegabytes();
    double longest = 0;
    for (auto _ : state) longest = std::max(longest, stored.open());
    state.counters["last_mb"] = residentMegabytes();
    state.counters["longest_ms"] = longest;
}
BENCHMARK(openQuest)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(50);

void boardFrames(benchmark::State& state) {
    StoredQuest stored;
    stored.open();
    for (int i = 0; i < 90; ++i) Frame::step(1 / 30.0);  // the banner has gone
    frames(state);
}
BENCHMARK(boardFrames)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(300);

/// Large bursts land on three enemies at once, the next before the last have faded, with their numbers, while the circles turn and
/// the party is hit. Without them the battle waits for the player.
void busiestFrames(benchmark::State& state, StoredQuest& stored, CardBattle& battle, Tracked* owner) {
    std::vector<vec3> enemies;
    for (int i = 0; i < 3; ++i) enemies.push_back(battle.getUnit(E_CHARA_TYPE::ENEMY, i)->worldPos());
    // Called when a burst lands. It hits all three enemies and the party in the same frame, so the
    // numbers of all of them appear together.
    const auto land = bind(owner, [&battle](int, E_CHARA_TYPE, int, const Ref<L_TEMP_SKILL>&, bool) {
        for (int i = 0; i < 3; ++i) battle.damageEnemy(1, i, 1234, E_ATK_TYPE::SKILL, 1.5f, false, false);
        battle.damagePlayer(0, 1, 1, E_ATK_TYPE::SKILL, 1, false, true);
    });
    constexpr const char* bursts[] = {"Burst_Fire", "Burst_Water", "Burst_Wind", "Burst_Light", "Burst_Dark", "Burst_Song"};
    std::vector<double> times;
    std::clock_t mostWork = 0;
    for (auto _ : state) {
        // The number of times taken so far is the number of the frame. A burst starts in every
        // 30th, and the six names take turns: fire in frame 0, water in 30, fire again in 180.
        // That makes 9 bursts in 270 frames, or none with the argument 0.
        if (state.range(0) && times.size() % 30 == 0)
            battle.effects().create(bursts[times.size() / 30 % std::size(bursts)], battle.getEnemyAttackPoint(1), enemies, 1, E_CHARA_TYPE::ENEMY,
                                   0, {}, false, true, land, {});
        // Takes the CPU time of all threads of the process, whereas frame() returns the time that
        // passed, so the two can differ either way.
        const std::clock_t began = std::clock();
        times.push_back(stored.frame());
        mostWork = std::max(mostWork, std::clock() - began);
    }
    std::ranges::sort(times);
    // Needs the sorted list: of 270 frames this is index 267, the third longest.
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
    state.counters["longest_ms"] = times.back();
    state.counters["most_cpu_ms"] = double(mostWork) * 1000 / CLOCKS_PER_SEC;
}

void busiestBattle(benchmark::State& state) {
    StoredQuest stored;
    stored.open();
    Quest& quest = *stored.quest.get();
    // Swipes once per frame until the party meets an enemy and cards can be set. The battle is
    // looked at only when the quest is in its battle phase.
    while (!quest.isBattlePhase() || !quest.cBattle->isCardSetPhase()) {
        quest.onSwipe(Object::find("FieldTouch"), ZT_MouseEvent::UP);
        stored.frame();
    }
    busiestFrames(state, stored, quest, &quest);
}
BENCHMARK(busiestBattle)->ArgName("bursts")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime()->Iterations(270);

void busiestRaid(benchmark::State& state) {
    StoredQuest stored;
    // No swiping is needed here, as openRaid() returns only when cards can be set.
    RaidBattle& raid = *stored.openRaid().get();
    busiestFrames(state, stored, raid, &raid);
}
BENCHMARK(busiestRaid)->ArgName("bursts")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime()->Iterations(270);

/// Happens within the frame in which a coin is taken.
void saveBoard(benchmark::State& state) {
    StoredQuest stored;
    stored.open();
    for (auto _ : state) {
        // Each round changes the place, a coin and the items before it saves, so that no two saves
        // in a row write the same state. The place is only counted up; the party does not walk.
        ++stored.quest->cL_TempStatus->POINT_X;
        stored.quest->cLTempGp->front()->IS_GET ^= 1;
        stored.quest->addGetItem(0, int(ZT_QuestDef::E_ITEM::GP), 1, 0, 0);
        stored.quest->saveLocalData();
    }
}
BENCHMARK(saveBoard)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);
}  // namespace
