/*
 * Opens the settings pages as a player would, moves their sliders and checks both the immediate
 * effect and what is stored. The fixture starts without stored settings, open() builds a page from
 * its prefab, and leave() destroys it and reloads the preferences, so later reads see only what
 * was saved. The last tests do without a page and check which shared text is chosen and where the
 * replies about game accounts end up.
 */
#include "../ui/Client.h"
#include "core/AudioMng.h"
#include "core/ZT_Clock.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "engine/sound/SoundGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "home/PageBase.h"
#include "settings/BGMSetting.h"
#include "settings/GameCenterRequests.h"
#include "settings/ShareTextController.h"

using namespace ZT_PlayerPrefs;

namespace {
class SettingsPages : public Client {
protected:
    void SetUp() override {
        Client::SetUp();
        // Deleted before the audio starts, so that no volume from another test is carried over.
        deleteAll();
        AudioMng::init();
    }
    void open(const char* name) {
        page = instantiate(Text("Graphics/Home/Prefab/") + name, canvas);
        page->get<PageBase>()->drawParts();
        wait();
    }
    void leave() {
        page->destroy();
        // The step lets the page's removal take effect before the preferences are read again;
        // settings are stored by then.
        step();
        Preferences::reload();
    }
    Ref<Object> panelOf(const char* name) const {
        // The sound page keeps its panels one level deeper than the others, so the plain Paper
        // object is the fallback.
        Ref<Object> sound = page->child("Paper/SoundSetting");
        return (sound ? sound : page->child("Paper"))->child(name);
    }
    void slide(const char* panel, float value) { panelOf(panel)->child("Slider")->get<Slider>()->setValue(value); }
    Text text(std::string_view path) { return page->child(path)->get<Label>()->text(); }

    template <class T>
    void store(std::string_view rows) {
        ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<T>(json(rows)));
    }

    Ref<Object> page;
};
}  // namespace

TEST_F(SettingsPages, VolumesHoldAtOnceAndAfterARestart) {
    // The display cuts off and does not round: 0.999 shows as 99, not 100.
    setData(CONFIG_BGM_VOLUME, 0.999f);
    setData(CONFIG_SE_VOLUME, 0);
    open("Setting");
    EXPECT_EQ(text("Paper/SoundSetting/BGMPanel/Value"), "99");
    EXPECT_EQ(text("Paper/SoundSetting/SEPanel/Value"), "0");

    slide("BGMPanel", 0.25f);
    slide("SEPanel", 0.5f);
    EXPECT_EQ(SoundGroup::named("BGM").volume(), 0.25f);
    EXPECT_EQ(SoundGroup::named("SE").volume(), 0.5f);
    leave();
    EXPECT_EQ(getData(CONFIG_BGM_VOLUME), 0.25f);
    EXPECT_EQ(getData(CONFIG_SE_VOLUME), 0.5f);
}

TEST_F(SettingsPages, EffectsAreHeardHalfASecondAfterTheirVolumeChanges) {
    open("Setting");
    slide("SEPanel", 0);
    wait();
    EXPECT_FALSE(AudioMng::isPlaySe());
    slide("SEPanel", 0.5f);
    wait(0.4);
    // Comes 0.4 seconds after the first change. At 0.6 the sample is heard, so the delay runs from
    // the first change and is not begun anew.
    slide("SEPanel", 0.6f);
    EXPECT_FALSE(AudioMng::isPlaySe());
    wait(0.2);
    EXPECT_TRUE(AudioMng::isPlaySe());
    AudioMng::stopSE();
    // Now 0.95 seconds have passed since the first change. A sample of its own for the second
    // change would have started at 0.9 and would still be noticed.
    wait(0.35);
    EXPECT_FALSE(AudioMng::isPlaySe()) << "one sample for both changes";
}

TEST_F(SettingsPages, TheNextStatusFollowsTheSwitchOfTheReminder) {
    Object::make("PushMng")->add("PushMng");
    auto status = make<U_STATUS>();
    status->USER_ID = 1, status->STM = 5, status->STM_MAX = 20;
    open("Setting");
    for (auto [level, wanted] : {std::pair{0, "cancel reminder 39390001"}, {1, "remind 39390001 after 900"}}) {
        slide("StaminaPanel", float(level));
        // The reminder is set or cancelled when a status arrives, so one is sent after each move
        // of the switch and the latest request to the device is compared.
        ZT_User::SetU_Status(status);
        EXPECT_TRUE(Device::asked().back().starts_with(wanted)) << Device::asked().back();
    }
}

TEST_F(SettingsPages, TheHomeSceneTakesItsFrameRateWhenThePageGoes) {
    // Levels 0, 1 and 2 stand for 20, 30 and 45 frames. The order 0, 2, 1 makes the rate change
    // from run to run.
    for (auto [level, rate] : {std::pair{0, 20}, {2, 45}, {1, 30}}) {
        const int before = Time::frameRate();
        open("PerformanceSetting");
        slide("HomePanel", float(level));
        // The quest slider gets the opposite level, so at 0 and 2 a mix-up of the two settings
        // would show.
        slide("QuestPanel", float(2 - level));
        // Moving the sliders must not touch the running rate; it changes only once the page is
        // gone.
        EXPECT_EQ(Time::frameRate(), before);
        leave();
        EXPECT_EQ(Time::frameRate(), rate);
        EXPECT_EQ(getData(CONFIG_HOME_QUALITY), level);
        EXPECT_EQ(getData(CONFIG_QUEST_QUALITY), 2 - level);
    }
}

TEST_F(SettingsPages, TheQuestTabHasTheSongsOfOpenAreas) {
    store<M_MUSIC>(R"([{"MUSIC_ID":1,"MUSIC_NAME":"Wind"},{"MUSIC_ID":2,"MUSIC_NAME":"Sea"}])");
    store<M_BGM>(R"([{"AREA_ID":1,"QUEST_TYPE":1,"MUSIC_ID":1},{"AREA_ID":2,"QUEST_TYPE":1,"MUSIC_ID":1},
                     {"AREA_ID":3,"QUEST_TYPE":1,"MUSIC_ID":1},{"AREA_ID":4,"QUEST_TYPE":1,"MUSIC_ID":1},
                     {"AREA_ID":5,"QUEST_TYPE":1,"MUSIC_ID":2,"BGM_LEVEL":2,"RESOURCES_BGM_PATH":"area_005","RESOURCES_BGM_FILE_NAME":"Sea"},{"AREA_ID":5,"QUEST_TYPE":0,"MUSIC_ID":1}])");
    // Only area 5 passes. Area 1 is not displayed, area 2 has LOCK_FLAG 0, area 3 is still to come
    // and area 4 has no row. An open area thus has LOCK_FLAG 1, whatever the name suggests.
    store<L_AREA_STATUS>(R"([{"AREA_ID":1,"DISP_FLAG":0,"LOCK_FLAG":1},{"AREA_ID":2,"DISP_FLAG":1,"LOCK_FLAG":0},
                             {"AREA_ID":3,"DISP_FLAG":1,"LOCK_FLAG":1,"COMMING_SOON_FLAG":1},{"AREA_ID":5,"DISP_FLAG":1,"LOCK_FLAG":1}])");
    Preferences::setInt("BGM_TAB", 1);
    Preferences::setInt("BGM_AREA", 5);
    Preferences::setText("BGM_PATH", "area_005");
    Preferences::setText("BGM_FILE", "Sea_1");
    // Titles are kept as Base64, and the page has to decode them to show "Sea LV.2".
    Preferences::setText("BGM_TITLE", toBase64("Sea"));
    Preferences::setText("BGM_LEVEL", "LV.2");
    open("BgmSetting");
    Ref<Object> songs = page->child("Paper/TabContainer/ScrollView/ScrollContent");
    ASSERT_EQ(songs->childCount(), 1);
    EXPECT_EQ(songs->child(0)->child("MusicTitle")->get<Label>()->text(), "Sea");
    EXPECT_EQ(text("Paper/NowPlayingPanel/NowPlaying/Text"), "Sea LV.2");

    // A title that cannot be decoded discards the whole stored choice: path and file fall back to
    // the default song and the level becomes empty.
    Preferences::setText("BGM_TITLE", "not*base64");
    const Ref<BGMSetting> music = page->get<BGMSetting>();
    music->GetTempBGMSetting();
    EXPECT_EQ(music->TempBGMPath + " " + music->TempBGMFile + " " + music->TempBGMLv, "bgm_001 MyRoom_DefaultBGM ");
}

TEST_F(SettingsPages, SharedTextsAreThoseOfTheseDaysFirst) {
    const DateTime now = ZT_Clock::getServerTime();
    // 90000 seconds are 25 hours, so both times fall on another day than now.
    const Text before = (now + TimeSpan::ofSeconds(-90000)).text(), after = (now + TimeSpan::ofSeconds(90000)).text();
    const auto row = [](const char* id, const Text& start, const Text& end) {
        return format(R"({"ID":"{0}","START_DATE":"{1}","END_DATE":"{2}"})", id, start, end);
    };
    // Without any rows the result is still an object, with an empty ID, so callers need no null
    // check.
    EXPECT_EQ(ShareTextController::GetShareText()->ID, "");
    // An empty or unreadable date leaves that side open. Rows with a date must win over the one
    // without; in the last case there is no such row in force, and "always" is what remains.
    for (const Text& current : {row("current", "", after), row("current", before, ""), row("current", "some day", "?"), row("always", "", "")}) {
        store<M_TWITTER>("[" + join(std::vector{row("always", "", ""), row("over", "", before), row("early", after, ""), current}, ",") + "]");
        // Asked repeatedly, because a choice that varies from call to call could be right once by
        // luck.
        for (int i = 0; i < 8; ++i) EXPECT_TRUE(current.find(ShareTextController::GetShareText()->ID) != Text::npos) << current;
    }
}

TEST_F(SettingsPages, AnAccountFoundByItsGameServiceLeavesThePlayersOwnAlone) {
    SetUserGameCenterIdAPI("G1", {}).onReply(json(R"({"U_STATUS":{"USER_ID":7},"GAMECENTER_ENABLE":1})"));
    EXPECT_EQ(ZT_GameMaster::getInstance().nGameCenterEnabled, 1);
    // This account is only a candidate, so it goes to uGameCenterIDStatus while the player's own
    // status keeps user 7. The null status in the next reply must not wipe it out either.
    GetUserGameCenterIdAPI("G2", {}).onReply(json(R"({"U_STATUS":{"USER_ID":8}})"));
    GetUserGameCenterIdAPI("G3", {}).onReply(json(R"({"U_STATUS":null})"));
    EXPECT_EQ(ZT_GameMaster::getInstance().uGameCenterIDStatus->USER_ID, 8);
    EXPECT_EQ(ZT_User::Status()->USER_ID, 7);
}
