/*
 * Runs the content builder as a separate process on a small folder of its own and reads what it
 * prints. The first three tests write faulty sources and expect the file and the line in the
 * complaint. The last one builds several times and compares the versions in the bundle list. The
 * helper build also checks that the builder speaks exactly when it fails, so each test relies on
 * this too.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

namespace fs = std::filesystem;

namespace {
class ContentBuild : public testing::Test {
protected:
    // Something may be left of an earlier run that broke off under the same process id.
    ContentBuild() { fs::remove_all(folder); }
    ~ContentBuild() override { fs::remove_all(folder); }

    void write(const std::string& name, const std::string& text) {
        fs::create_directories((folder / name).parent_path());
        // The stream is a temporary, so the file is written and closed at the end of this
        // statement, before a build can read it.
        std::ofstream(folder / name) << text;
    }

    /// What the builder says; empty if all went well.
    std::string build() {
        fs::path tools = fs::read_symlink("/proc/self/exe").parent_path();
        std::ostringstream command;
        // A path is streamed in quotes, so a folder with spaces stays one argument. Errors are
        // joined to the output, since the pipe carries only that.
        command << CONTENT "/build.py " << folder << " " << folder / "out" << " --sounds " << tools / "sounds" << " 2>&1";
        std::string said;
        FILE* pipe = popen(command.str().c_str(), "r");
        // The output is read to its end before pclose, or the builder could fail on a closed pipe.
        // The character is an int so that EOF differs from every byte.
        for (int c; (c = fgetc(pipe)) != EOF;) said += char(c);
        bool failed = pclose(pipe);
        // A warning with a good exit code fails here, and so does a silent failure.
        EXPECT_EQ(failed, !said.empty()) << said;
        return said;
    }

    std::map<std::string, long> versions() {
        std::map<std::string, long> found;
        std::ifstream list(folder / "out/bundles.tsv");
        std::string name, path;
        // The version is entered after the size check, in the step of the loop. Without a list the
        // map is simply empty.
        for (long version, size; list >> name >> path >> version >> size; found[name] = version)
            EXPECT_EQ(fs::file_size(folder / "out" / path), size);
        return found;
    }

    // The process id keeps tests that run at the same time out of each other's folders.
    fs::path folder = fs::temp_directory_path() / ("content-" + std::to_string(getpid()));
};
}  // namespace

TEST_F(ContentBuild, FaultsAreToldWithFileAndLine) {
    for (auto [name, text, complaint] : {
             std::tuple{"a.svg", "<svg width='4' height='4'>\n<g>\n</svg>", "a.svg:3: "},
             {"b.art", "# ours\nWindow panel\nOther nothing", "b.art:3: no drawing \"nothing\""},
             {"c.art", "Window panel paper 28 3 4 5", "c.art:1: "},
             {"c.figure", "Nobody", "c.figure:1: "},
             {"d.prefab", "<a>\n<b></a>", "d.prefab:2: "},
             {"e.song", "bar 4\nvoice harp\n  C4:3 |", "e.song:3: a bar has 3"},
         }) {
        write(std::string("resources/") + name, text);
        EXPECT_NE(build().find(complaint), std::string::npos) << complaint;
        // The faulty file has to go, or the next build would stumble over it as well.
        fs::remove(folder / "resources" / name);
    }
}

TEST_F(ContentBuild, AFaultOfACardsPictureIsToldWithItsLine) {
    write("resources/Hello.txt", "hello");
    write("tables/M_CARD.tsv", "CARD_ID\tCARD_CATEGORY\tTYPE\tRARE\tATTRIBUTE_TYPE\tCARD_NAME\tASSET_NAME\tASSET_PATH\n7\t0\t1\t1\t1\tNoza\t7\tCard_7");
    for (auto [scene, complaint] : {
             std::pair{"mars\tday\t\tsmile\tdrum", "what is \"mars\"?"},
             {"town\tday\t\tsmile R:drumm\tdrum", "what is \"R:drumm\"?"},
             {"town\tday\t\tsmile\tdrum.purpel@1,2", "what is \"drum.purpel@1,2\"?"},
         }) {
        // The scene begins at PLACE, so the doubled tab leaves AIR empty. The three cases put the
        // fault into PLACE, WHO and THINGS, and the whole word is quoted back.
        write("tables/S_CARD_PICTURE.tsv", std::string("CARD_ID\tPLACE\tHOUR\tAIR\tWHO\tTHINGS\n7\t") + scene);
        EXPECT_NE(build().find(std::string("S_CARD_PICTURE.tsv:2: ") + complaint), std::string::npos) << complaint;
    }
}

TEST_F(ContentBuild, AFaultOfAScriptIsToldWithItsLine) {
    write("resources/Hello.txt", "hello");
    write("tables/M_TALK.tsv", "SCENARIOS_NAME\tSHEET_NAME\tLABEL_NAME\tASSET_PATH\tSCENE_TYPE\nTea\tTea\t\ttea\t1\n");
    // A sheet that jumps to itself has no way out. The last row has an empty command, so its
    // second column is the speaker, and its text is too long for one page.
    for (auto [row, complaint] : {
             std::pair{"Picture\tnoza_somersault.png", "no picture"},
             {"Jump\tCoffee", "no label"},
             {"Jump\tTea", "the talk never ends"},
             {"SendMessage\tZT_GetUserName\tnobody", "ZT_GetUserName can't take"},
             {"\tノザ\t\t\t\t\tこの一行は、窓にはいりきらないほど長いのです。", "a page has room"},
         }) {
        write("story/Tea.scenarios", std::string("COMMAND\tARG_1\tARG_2\tARG_3\tARG_4\tARG_5\tTEXT\nSheet\tTea\n") + row);
        EXPECT_NE(build().find(std::string("Tea.scenarios:3: ") + complaint), std::string::npos) << complaint;
    }
}

TEST_F(ContentBuild, OnlyChangedBundlesGetANewVersion) {
    write("resources/Hello.txt", "hello");
    write("bundles/cards/One.art", "One panel");
    write("bundles/sounds/Tap.sound", "voice wood\n  C5:0.1");
    EXPECT_EQ(build(), "");
    auto before = versions();
    // The loose resource is no bundle and has no entry.
    EXPECT_EQ(before.size(), 2);

    write("bundles/cards/One.art", "One button warm");
    write("bundles/sounds/Tap.sound", "voice wood\n  C5:0.1");  // written anew, but the same
    EXPECT_EQ(build(), "");
    auto after = versions();
    EXPECT_NE(after["cards"], before["cards"]);
    EXPECT_EQ(after["sounds"], before["sounds"]);

    // With the old output gone, the same sources must still give the same versions. They can't
    // depend on a counter or on what was built before.
    fs::remove_all(folder / "out");
    EXPECT_EQ(build(), "");
    EXPECT_EQ(versions(), after);
}
