/*
 * Plays talks through the whole story system, both those of the game's table and small scripts
 * written in the tests. Each test fills the tables and bundles it needs, draws a talk and lets
 * frames pass. It then compares the pages read, the answers given to the caller and the lines
 * logged. Several tests leave something out on purpose, to see that the caller still gets his
 * answer and that no overlay or dialog stays behind.
 */
#include "StoryScene.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Master.h"
#include "data/Filler.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Slider.h"
#include "settings/SoundSetting.h"
#include "story/ZT_TalvekAssetFile.h"
#include "story/ZT_TalvekComponent.h"
#include "story/ZT_TalvekRecieveMessageComponent.h"
#include "ui/windows/ZT_IconConnect.h"

namespace {
class TalkPlay : public StoryScene {
protected:
    template <class T>
    void store(const Text& rows) {
        // The brackets turn rows parted by commas into the list that the conversion takes.
        ZT_LocalData::saveData(ZT_Master::convartClass_fromDics<T>(json("[" + rows + "]")));
    }
};
}  // namespace

TEST_F(TalkPlay, EveryTalkOfTheGamePlaysToItsEndReadOrSkipped) {
    std::ifstream table(App::folder() + "../content/tables/M_TALK.tsv");
    for (const char* part : {"home", "ext", "gacha", "quest001", "quest002", "quest003", "event101", "event107", "event109"}) addBundle(Text("talvek") + part);
    std::string line;
    // The first line holds the column names.
    std::getline(table, line);
    while (std::getline(table, line)) {
        const std::vector<Text> cells = split(line, "\t");
        const int id = addTalk(cells[2]);
        const Ref<M_TALK> talk = data.dicM_Talk->get(toText(id));
        // Sets the talk's bundle and loads it in one go, as the talk must find it when it is
        // drawn. Column 2 has the sheet, 7 the bundle, 10 the scene type and 11 the area.
        addBundle(talk->ASSET_PATH = cells[7]);
        talk->SCENE_TYPE = *readInt(cells[10]);
        talk->AREA_ID = *readInt(cells[11]);
        answers.clear();
        draw(id);
        EXPECT_GT(length16(readToTheEnd()), 60) << line;
        // The same talk is drawn again and skipped this time, so each talk brings two answers.
        draw(id);
        ZT_TalvekMng::skipTalvek();
        for (int frames = 0; frames < 1000 && ZT_TalvekMng::isDraw(); ++frames) step();
        // Complaints are not cleared between talks, so a single one makes all later talks fail
        // too. The first line reported is the one to look at.
        EXPECT_EQ(answers + complaints, "++") << line;
    }
}

TEST_F(TalkPlay, ScriptsBranchOnWhatTheGameTells) {
    store<U_EVENT_DETAIL>(R"({"EVENT_ID": 5, "EVENT_QUEST_ID": 1, "EVENT_QUEST_SUB_ID": 2, "CLEAR_COUNT": 7, "KEY_IS_GET": 1})");
    // Talk 90 counts as read through the row in L_TALK below, and talk 91 does not. The script
    // asks for the first by its label and for the second by its sheet.
    store<M_TALK>(R"({"TALK_ID": 90, "SHEET_NAME": "Old", "LABEL_NAME": "OldStart"}, {"TALK_ID": 91, "SHEET_NAME": "Unread"})");
    store<L_TALK>(R"({"TALK_ID": 90})");
    store<L_STAGE_PICTURE_STATUS>(R"({"AREA_ID": 2, "TIMEZONE": 4}, {"AREA_ID": 2, "TIMEZONE": 1})");
    store<L_AREA_STATUS>(R"({"AREA_ID": 2, "AREA_IS_CLEAR": 1})");
    UserSelectQuestInfo::SelectAreaId = 2;
    addBundle("talvekhome");
    // These parameters live on in the scripts below, which use n, t and b without declaring them.
    // The blank before the page's text belongs to it and is kept.
    play("Param|n|int|9;Param|b|bool;Param|t|text|x;|||||| <param=n>");
    EXPECT_EQ(readToTheEnd(), " 9");
    // The order of these cases matters, since values carry over. "one" is not a number, so n keeps
    // the 7 of the case before, while the sub id 3 has no row and gives 0. Later n is 3 and t is
    // 02, so n<3 does not jump and "a" is shown, n >= 3 passes over "b", and t == 02 passes over
    // "c". The sheet Next then ends the script before "d".
    for (auto [rows, shown] : {
             std::pair{"SendMessage|ZT_GetClearCountByEventId|n|5|1|2;||||||<param=n>", "7"},
             {"SendMessage|ZT_CheckKeyByEventId|n|5|one|2;||||||<param=n>", "7"},
             {"SendMessage|ZT_CheckKeyByEventId|n|5|1|3;||||||<param=n>", "0"},
             {"SendMessage|ZT_GetBgIdExt|n;SendMessage|ZT_GetBgId|t;SendMessage|ZT_CheckActivePlanet|b;||||||<param=n><param=t><param=b>", "302False"},
             {"SendMessage|ZT_GetBgId|n;SendMessage|zt_getareaid|n;||||||<param=n>", "3"},
             {"SendMessage|ZT_CheckRead|OldStart|b;Jump|A|!b;||||||read;Label|A;SendMessage|ZT_CheckRead|Unread|b;Jump|B|b;||||||new;Label|B", "readnew"},
             {"Jump|C|n<3;||||||a;Jump|C|n >= 3;||||||b;Label|C;Jump|D|t == 02;||||||c;Label|D;Sheet|Next;||||||d", "a"},
             {"SendMessage|ZT_GetUserName|t;||||||[<param=t>];End;||||||more", "[]"},
         }) {
        play(rows);
        EXPECT_EQ(readToTheEnd(), shown) << rows;
    }
    play("SendMessage|DebugTestLog|one|two;DebugLog||||||three");
    readToTheEnd();
    // The message's name is matched by its exact letters: zt_getareaid is only noted as unknown,
    // and n stayed 3 above.
    EXPECT_TRUE(notes.ends_with("Unknown Message:zt_getareaid\nonetwo\nthree\n")) << notes;
    EXPECT_EQ(complaints, "");
}

TEST_F(TalkPlay, AScriptWaitsForTheInputFieldEvenWhenSkippedAndTheEditorGivesFixedAnswers) {
    const auto receiver = player->get<ZT_TalvekRecieveMessageComponent>();
    receiver->inputFiled->object().setActive(true);
    // The script stops at this message until the typing ends. Skipping does not pass it, so there
    // is no answer even after 30 frames.
    play("Param|name|text;SendMessage|InputFileld;||||||<param=name>");
    ZT_TalvekMng::skipTalvek();
    step(30);
    EXPECT_EQ(answers, "");
    // Puts the typed text into the parameter of that name and lets the script go on. It is still
    // being skipped, so one frame is enough to end it.
    receiver->OnEndEditInputFiled("name", "Mio");
    step();
    EXPECT_EQ(answers, "+");
    EXPECT_EQ(player->parameters.insertInto("<param=name>"), "Mio");

    receiver->bIsScenariosEditor = true;
    // In the editor the answers do not come from the tables. The parameter name still holds Mio
    // from the script above and comes out empty.
    play("Param|kept|bool|true;Param|active|bool;SendMessage|ZT_CheckRead|None|kept;SendMessage|ZT_CheckAllGetNote|kept;"
         "SendMessage|ZT_CheckActivePlanet|active;SendMessage|ZT_GetSceneName|name;||||||<param=kept><param=active><param=name>");
    EXPECT_EQ(readToTheEnd(), "TrueTrue");
}

TEST_F(TalkPlay, WhoeverWaitsIsAnsweredOnceWhateverIsMissing) {
    // An unknown id is answered as well done at once, without a frame. A missing script or bundle
    // is answered as failed.
    draw(777);
    EXPECT_EQ(answers, "+") << "a talk that does not exist";
    draw(addTalk("NoScript"));
    const int lost = addTalk("NoBundle");
    data.dicM_Talk->get(toText(lost))->ASSET_PATH = "nowhere";
    draw(lost);
    step(10);
    EXPECT_EQ(answers, "+--");
    EXPECT_FALSE(ZT_TalvekMng::isDraw() || ZT_IconConnect::isDraw());

    // A fault inside a script is only logged. The talk still ends well, and a jump in a circle
    // without any page is broken off instead of hanging the frame.
    for (auto [rows, complaint] : {
             std::pair{"Picture|room.png;||||||without the part's bundle", "talvekhome"},
             {"Jump|Nowhere;||||||never", "no label Nowhere"},
             {"Dance;Window|Round;||||||still", "no command Dance\nno window Round"},
             {"Label|Again;Jump|Again", "in a circle"},
         }) {
        answers.clear(), complaints.clear();
        play(rows);
        draw(1);  // is dropped
        readToTheEnd();
        // A single sign also shows that the talk drawn in between got no answer of its own.
        EXPECT_EQ(answers, "+") << rows;
        EXPECT_NE(complaints.find(complaint), Text::npos) << complaints;
    }

    // This script has a page in each round, so a reader could go round forever. When skipped,
    // nobody stops at the page, and the player gives up after mostRowsWithoutReader rows, at
    // rowsAFrame rows in each frame.
    play("Label|Round;||||||and round;Wait|5;Jump|Round");
    ZT_TalvekMng::skipTalvek();
    step(ScenarioPlayer::mostRowsWithoutReader / ScenarioPlayer::rowsAFrame + 2);
    // The first sign is left from the last case above, and the second belongs to this talk.
    EXPECT_EQ(answers, "++");
    EXPECT_FALSE(player->isSkip || ZT_TalvekMng::bIsSkip);
}

TEST_F(TalkPlay, FilesThatFailTogetherShareADialogAndAreAllTriedAgain) {
    // The bundle is there under the expected name but holds other files, so the pictures fail and
    // not the bundle.
    addBundle("talvekext", "talvekhome");
    play("||||||first;Picture|room.png;Picture|room_night.png|Other;||||||second");
    step(30);
    EXPECT_EQ(complaints, "LoadResource Error : load from room.png\nLoadResource Error : load from room_night.png\n");
    auto retry = [] {
        Object::find("Win_Error")->call("onRightButtonClick");
        step(30);
    };
    retry();
    ASSERT_EQ(Object::find("Common_Canvas/Window")->childCount(), 2) << "the filter, and the dialog once more";
    // Now the right content takes the place of the wrong one under the same name, and trying again
    // succeeds for both pictures.
    addBundle("talvekhome");
    retry();
    EXPECT_FALSE(ZT_WindowMng::isDrawWindow());
    EXPECT_EQ(readToTheEnd(), "firstsecond");

    play("Sound|effect|nothing.ogg;||||||never");
    step(30);
    EXPECT_TRUE(Object::find("Win_Error"));
    // A sound is looked up without its ending, so the complaint names nothing and not nothing.ogg.
    EXPECT_TRUE(complaints.ends_with("load from nothing\n"));
    const auto file = player->get<ZT_TalvekComponent>()->FindAsset({"nameless"}, {});
    file->load({}, {});
    step(2);
    EXPECT_EQ(file->error, "LoadResource Error : load from ");
}

TEST_F(TalkPlay, AChangeOfSceneEndsATalkQuietlyAndLeavesOthersTheirOverlay) {
    // This overlay does not belong to the talk and must outlast its release.
    ZT_IconConnect::draw();
    play("||||||page");
    step(2);
    ZT_TalvekMng::releaseForced();
    // The second release finds no talk and must neither answer nor take down the overlay of
    // others.
    ZT_TalvekMng::releaseForced();
    step(30);
    EXPECT_EQ(answers, "");
    EXPECT_TRUE(ZT_IconConnect::isDraw());
    EXPECT_FALSE(ZT_TalvekMng::isDraw() || player->child("UI/MessageWindowManager/MessageBackground/SkipButton")->active());
    ZT_IconConnect::hide(true);
}

TEST_F(TalkPlay, AllVolumesBeginAsThatOfTheMusicAndThenFollowTheSliders) {
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::CONFIG_BGM_VOLUME, 0.25f);
    // The effects' own volume of 0 is not looked at when the story starts, as all four channels
    // get the music's 0.25.
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::CONFIG_SE_VOLUME, 0.f);
    ZT_TalvekMng::init();
    using enum ScenarioPlayer::Channel;
    for (auto channel : {music, effect, ambience, voice}) EXPECT_EQ(ScenarioPlayer::volume(channel), 0.25f);

    const Ref<Object> page = Resources::load<Template>("Graphics/Home/Prefab/Setting")->instantiate(Object::find("Common_Canvas"));
    const auto sliders = page->getFirstBelow<SoundSetting>(true);
    sliders->start();
    // The music's slider moves only the music, and the slider for effects moves effects, ambience
    // and voices alike.
    sliders->child("BGMPanel/Slider")->get<Slider>()->setValue(0.5f);
    sliders->child("SEPanel/Slider")->get<Slider>()->setValue(0.75f);
    for (auto channel : {music, effect, ambience, voice}) EXPECT_EQ(ScenarioPlayer::volume(channel), channel == music ? 0.5f : 0.75f);
}

TEST_F(TalkPlay, NamePlatesTakeTheSettingsColoursUpToItsFirstFault) {
    // An entry with only two numbers is passed over. Of ノザ the first three numbers count, and 0.5
    // gives 127.5 of 255. The x in the entry bad ends the reading, so late never gets its 0.2,
    // which would be 51, and keeps the common 113. The name with one blank has a colour without
    // the setting, but with two blanks it is another name.
    store<M_SETTING>(R"({"SETTING_KEY": "TALVEK_CHARA_NAME_COLOR", "SETTING_VALUE": "short:1-1,ノザ:0.5-0-0-9:more,bad:x-0-0,late:0.2-0-0"})");
    const auto plate = player->child("UI/MessageWindowManager/MessageWindow/RootChildren/MessageTexts/Name")->get<Image>();
    for (auto [name, red] : {std::pair{"ノザ", 127.5f}, {"late", 113.f}, {"ジュ ヴ", 241.f}, {"ジュ  ヴ", 113.f}}) {
        play(format("|{0}|||||hello", name));
        step(3);
        EXPECT_NEAR(plate->color().r * 255, red, 0.01) << name;
        readToTheEnd();
    }
}
