#pragma once
#include <fstream>
#include <sstream>
#include <thread>

#include "../../data/Tables.h"
#include "core/AssetBundleMng.h"
#include "data/Filler.h"
#include "data/records/Avatar.h"
#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/assets/Scene.h"
#include "engine/draw/Texture.h"
#include "engine/object/Frame.h"
#include "quest/board/Quest.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/tiles/ZT_TileBase.h"

/// The whole client with the quest's bundles in memory, but without a server or a display. A test stores the tables of a run,
/// as a prepare request would, and plays it.
class QuestScene : public Tables {
protected:
    using Play = Quest::E_SUB_PHASE_PLAY;

    void SetUp() override {
        Tables::SetUp();
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        Settings::set("first-scene", "UNIT_TEST");
        ASSERT_TRUE(Resources::open(App::folder() + "../content/resources.pack"));
        Device::record();
        store<U_STATUS>(R"({"USER_ID": 1, "IS_TUTORIAL_DONE": 1})");
        store<L_USER_AVATAR>(R"({"IS_ACTIVE": 1, "CHARACTER_ID": 1})");
        store<L_TEMP_DECK>(R"({"DECK_ORDER": 1, "CARD_ID": 101, "HP": 1000, "ATT": 500, "DEF": 0, "COOL_TIME": 0, "IS_LEADER": 1})");
        store<L_TEMP_STATUS>(R"({"HP": 1000, "HP_TOTAL": 1000, "QUEST_START_FLAG": 1})");
        store<L_TEMP_ENEMY>("");
        store<L_TEMP_ENEMY_DETAIL>("");
    }
    void TearDown() override {
        ZT_WindowMng::removeAll();
        AssetBundleMng::init();
        Device::connect();
        Frame::clear();
        Tables::TearDown();
    }

    /// The rows are JSON objects, parted by commas.
    template <class T>
    void store(const Text& rows) {
        ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<T>(json("[" + rows + "]")));
    }
    void storeMap(const Text& sMap, const Text& sBundle = "area_001") {
        auto stage = make<L_TEMP_STAGE>();
        stage->MAP_DATA = sMap;
        stage->RESOURCES_PATH = sBundle;
        stage->SMALL_DAMAGE_RATE = 0.1f;
        stage->BIG_DAMAGE_RATE = 0.5f;
        ZT_LocalData::saveData(stage);
    }

    /// Opened once for all tests, and its pictures kept: decoding them takes longer than any test.
    static Ref<Bundle> bundle(const char* name) {
        static auto& kept = *new Dict<Text, std::pair<Ref<Bundle>, std::vector<Ref<Texture>>>>;
        auto& [opened, pictures] = kept[name];
        if (opened) return opened;
        std::stringstream bytes;
        bytes << std::ifstream(App::folder() + "../content/bundles/" + name).rdbuf();
        opened = Bundle::open(bytes.str(), name);
        pictures = opened->loadAll<Texture>();
        return opened;
    }

    /// Starts the program anew, with nothing but what is stored, and plays until the player is asked.
    void open() {
        ZT_WindowMng::removeAll();
        Frame::clear();
        Scene::load("Start");
        step(3);
        ZT_User::loadUserStatus();
        Scene::load("Quest");
        for (const char* name : {"quest", "area_001", "common", "battle_prefabs", "battle_effect_001", "enemy_snow"})
            AssetBundleMng::add(name, bundle(name));
        ASSERT_TRUE(until([this] { return bool(quest = Quest::find()); }));
        rest();
    }
    void open(const Text& sMap) {
        storeMap(sMap);
        open();
    }

    static void step(int frames = 1) {
        while (frames-- > 0) {
            Frame::step(1 / 30.0);
            if (Frame::workUnderWay()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    template <class F>
    bool until(F condition) {
        for (int frames = 0; frames < 3000 && !condition(); ++frames) step();
        return condition();
    }
    /// Until nothing goes on without the player: a choice, a dead end, a window, a battle or the end.
    void rest() {
        int searching = 0;
        ASSERT_TRUE(until([&] {
            if (ZT_WindowMng::isDrawWindow() || quest->isBattlePhase() || quest->ePhase == Quest::E_PHASE::FADE_OUT) return true;
            if (quest->ePhase != Quest::E_PHASE::PLAY || !quest->cChara->isWait(quest->nPlayerId)) return false;
            searching = quest->eSubPhasePlay == Play::SEARCH && quest->dicPlayGmk.empty() ? searching + 1 : 0;
            return quest->eSubPhasePlay == Play::WAIT || quest->eSubPhasePlay == Play::GOAL || searching > 3;
        }));
    }
    /// Swipes up for each "u" and down for each "d".
    void walk(std::string_view ways) {
        for (char way : ways) {
            ASSERT_EQ(quest->eSubPhasePlay, Play::WAIT) << "at " << place();
            quest->onSwipe(Object::find("FieldTouch"), way == 'u' ? ZT_MouseEvent::UP : ZT_MouseEvent::DOWN);
            rest();
        }
    }
    void answer(const char* window, ZT_WindowMng::E_BTN_TYPE eButton) {
        step(15);
        ASSERT_TRUE(Object::find(window)) << window;
        quest->onWindowClick(Object::find(window), eButton);
        step(15);
    }

    Text place() const {
        const Cell cell = quest->cChara->getTilePos(quest->nPlayerId);
        return format("{0},{1}", cell.x, cell.y);
    }
    int hp() const { return quest->cL_TempStatus->HP; }
    bool isAtGoal() const { return quest->eSubPhasePlay == Play::GOAL; }

    Ref<Quest> quest;
};
