/*
 * Starts the client's scene for tests of the story and gathers what a talk answers and logs. A
 * script goes through play(), which boots it in the player, registers a talk for its sheet and
 * draws it. Time passes only through step(), and readToTheEnd() taps through the pages meanwhile.
 * The texts in answers, notes and complaints grow until a test clears them.
 */
#pragma once
#include <fstream>
#include <sstream>
#include <thread>

#include "../data/Tables.h"
#include "core/AssetBundleMng.h"
#include "data/records/System.h"
#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/assets/Scene.h"
#include "engine/base/Log.h"
#include "engine/object/Frame.h"
#include "engine/scenario/ScenarioPages.h"
#include "engine/scenario/ScenarioPlayer.h"
#include "story/ZT_TalvekMng.h"
#include "ui/windows/ZT_WindowMng.h"

/// The client's first scene with the story's common bundle in memory, but without a server or a display.
class StoryScene : public Tables {
protected:
    void SetUp() override {
        Tables::SetUp();
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        // Set after the file was read, so that the file cannot override it.
        Settings::set("first-scene", "UNIT_TEST");
        ASSERT_TRUE(Resources::open(App::folder() + "../content/resources.pack"));
        Device::record();
        Scene::load("Start");
        step(3);
        player = ZT_TalvekMng::Engine();
        addBundle("talvekcommon");
        // The log is shared by the whole program, so its former state is kept for TearDown.
        wasDebug_ = Log::debug();
        Log::setDebug(true);
        listener_ = Log::listen([this](const LogLine& line) { (line.kind == LogKind::info ? notes : complaints) += line.message + "\n"; });
    }
    void TearDown() override {
        // The listener writes into this fixture and must be gone before the fixture is.
        Log::unlisten(listener_);
        Log::setDebug(wasDebug_);
        ZT_TalvekMng::releaseForced();
        ZT_WindowMng::removeAll();
        AssetBundleMng::init();
        Device::connect();
        Frame::clear();
        Tables::TearDown();
    }

    // With knownAs, a bundle's content is registered under another name, which lets a test offer a
    // bundle that lacks the files asked for.
    static void addBundle(const Text& name, const Text& knownAs = "") {
        std::stringstream bytes;
        bytes << std::ifstream(App::folder() + "../content/bundles/" + name).rdbuf();
        AssetBundleMng::add(knownAs.empty() ? name : knownAs, Bundle::open(bytes.str(), name));
    }
    /// A talk at home, whose id is the number of talks so far.
    int addTalk(const Text& sheet) {
        auto talk = make<M_TALK>();
        talk->TALK_ID = ++talks_;
        talk->SHEET_NAME = talk->SCENARIOS_NAME = sheet;
        talk->SCENE_TYPE = ZT_TalvekMng::TALK_SCENE_TYPE_HOME;
        talk->ASSET_PATH = "talvekcommon";
        data.dicM_Talk->set(toText(talks_), talk);
        return talks_;
    }
    /// Plays rows that are parted by ";", their columns by "|".
    void play(const Text& rows) {
        // The number is taken before addTalk() raises it, so the first sheet is Test0 and its talk
        // has the id 1. Script and talk share the sheet's name, by which they belong together.
        const Text sheet = format("Test{0}", talks_);
        // The rows are added after format(), so braces in them are not taken for places to fill.
        // Texts cannot contain "|" or ";", which become tabs and line ends.
        const Text text = format("COMMAND|ARG_1|ARG_2|ARG_3|ARG_4|ARG_5|TEXT;Sheet|{0};", sheet) + rows;
        player->boot(ScenarioScript::read(replaceAll(replaceAll(text, "|", "\t"), ";", "\n"), sheet), "");
        draw(addTalk(sheet));
    }
    void draw(int talkId) {
        ZT_TalvekMng::drawTalvek(talkId, bind(player.get(), [this](bool isWell) { answers += isWell ? "+" : "-"; }), false);
    }

    static void step(int frames = 1) {
        while (frames-- > 0) {
            Frame::step(1 / 30.0);
            // Frames here take no real time, so work that is still under way gets a little of it.
            if (Frame::workUnderWay()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    /// Taps until the talk is over, and gives the texts of its pages.
    Text readToTheEnd() {
        Text read;
        // The limit keeps a talk that never ends from hanging the test.
        for (int frames = 0; frames < 5000 && ZT_TalvekMng::isDraw(); ++frames) {
            // The backlog holds all pages so far, so each round reads it afresh instead of adding
            // to the last reading.
            read.clear();
            for (auto& entry : player->backlog->entries()) read += entry.text;
            player->turnPage();
            step();
        }
        return read;
    }

    Ref<ScenarioPlayer> player;
    Text answers, notes, complaints;

private:
    int talks_ = 0, listener_ = 0;
    bool wasDebug_ = false;
};
