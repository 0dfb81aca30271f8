/*
 * Checks files and saved preferences in a real folder, with writers that are killed, starved of
 * handles or run side by side. The tests write through Files or Preferences and then read back,
 * look at the disk itself or compare the lines in log. Preferences keeps its values in memory:
 * reload drops them, and the next get reads the file again. A test of what was saved therefore has
 * to reload first.
 */
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "DataFolder.h"
#include "engine/object/Frame.h"

using FilesTest = DataFolder;
using PreferencesTest = DataFolder;

namespace {
// The mask keeps the permission bits and drops the file type. A path that does not exist gives 0,
// because facts starts zeroed.
int modeOf(const std::filesystem::path& path) {
    struct stat facts {};
    stat(path.c_str(), &facts);
    return facts.st_mode & 0777;
}

/// While it lives no file can be opened, not even by root.
class NoMoreHandles {
public:
    NoMoreHandles() {
        getrlimit(RLIMIT_NOFILE, &usual_);
        // Only the soft limit falls to 0. The hard one stays, since a process without privileges
        // could not raise it again in the destructor.
        const rlimit none{0, usual_.rlim_max};
        setrlimit(RLIMIT_NOFILE, &none);
    }
    NoMoreHandles(const NoMoreHandles&) = delete;
    ~NoMoreHandles() { setrlimit(RLIMIT_NOFILE, &usual_); }

private:
    rlimit usual_{};
};
}  // namespace

TEST_F(FilesTest, NamesThatLeadOutAreRefused) {
    std::ofstream(folder / "secret") << "secret";
    // The last name is given with its length of 9, else it would end at the zero byte and be the
    // harmless "save".
    for (std::string_view name : {std::string_view(""), {".."}, {"/etc/hostname"}, {"../secret"}, {"a/../../secret"}, {"a/.."},
                                  {"./../secret"}, {"..//secret"}, {"save\0.txt", 9}}) {
        EXPECT_TRUE(Files::path(name).isNone()) << name;
        EXPECT_FALSE(Files::exists(name) || Files::read(name) || Files::write(name, "mine") || Files::remove(name)) << name;
        EXPECT_FALSE(Files::makeFolder(name)) << name;
    }
    EXPECT_TRUE(Files::list("..").empty());
    // Still the 6 bytes of "secret", so no write or remove got through to it.
    EXPECT_EQ(std::filesystem::file_size(folder / "secret"), 6);
    // Two dots lead out only as a whole part of a path, not inside a name.
    EXPECT_TRUE(Files::write("..save..", "a name like others"));
}

TEST_F(FilesTest, FilesAreTheOwnersAlone) {
    ASSERT_TRUE(Files::write("shots/new/b.png", "b"));
    ASSERT_TRUE(Files::write("shots/new/a.png", std::string("a\0a", 3)));
    ASSERT_TRUE(Files::write("shots/new/a.txt", ""));
    EXPECT_EQ(modeOf(folder / "data/shots/new/a.png"), 0600);
    for (const char* made : {"data", "data/shots", "data/shots/new"}) EXPECT_EQ(modeOf(folder / made), 0700) << made;

    EXPECT_EQ(Files::read("shots/new/a.png"), std::string("a\0a", 3));
    EXPECT_EQ(Files::read("shots/new/a.txt"), "");
    EXPECT_FALSE(Files::read("shots/new"));
    // b.png was written first, so this also asks for the order of names.
    EXPECT_EQ(Files::list("shots/new", ".png"), (std::vector<Text>{"a.png", "b.png"}));
    // The second call finds nothing to remove and still reports success.
    EXPECT_TRUE(Files::remove("shots/new/a.png") && Files::remove("shots/new/a.png"));
    EXPECT_FALSE(Files::exists("shots/new/a.png"));
}

TEST_F(FilesTest, FaultsAreToldByTheirReason) {
    EXPECT_FALSE(Files::read("missing"));
    // A missing file is an ordinary answer and leaves no line in the log.
    EXPECT_TRUE(log.empty());
    Files::write("save", "old");
    // Gives what follows the last ": " of the one line logged. The call under test is the
    // argument, so it has run and logged before the body starts. The log is emptied for the next
    // call.
    auto reasonOf = [this](bool done) {
        const std::string line = done || log.size() != 1 ? "" : log[0];
        log.clear();
        return line.substr(line.rfind(": ") + 2);
    };
    {
        const NoMoreHandles now;
        EXPECT_EQ(reasonOf(Files::write("save", "new")), "Too many open files");
        EXPECT_EQ(reasonOf(Files::read("save").has_value()), "Too many open files");
    }
    // The write that failed above must have left the old content.
    EXPECT_EQ(Files::read("save"), "old");
    Files::makeFolder("folder");
    EXPECT_EQ(reasonOf(Files::read("folder").has_value()), "Is a directory");
    EXPECT_EQ(reasonOf(Files::write("folder", "new")), "Is a directory");
}

TEST_F(FilesTest, AFileIsTheOldOrTheNewOne) {
    const size_t size = 200'000;
    Files::write("save", std::string(size, 'a'));
    std::set<char> seen;
    // Each write repeats a single letter, so a mix of two writes would show as a second letter and
    // a cut one as a wrong size.
    killDuring([&](int i) { Files::write("save", std::string(size, char('a' + i % 26))); },
               [&] {
                   std::string bytes = Files::read("save").value_or("");
                   ASSERT_EQ(bytes.size(), size);
                   ASSERT_EQ(bytes.find_first_not_of(bytes[0]), bytes.npos);
                   seen.insert(bytes[0]);
               });
    // The file begins with 'a', and so does round 0. A second letter proves that a later write was
    // finished.
    EXPECT_GT(seen.size(), 1) << "nothing was written before a kill";
    // Setting the same folder again clears away what killed writers left unfinished, so that
    // "save" is the only entry.
    Files::setFolder(Files::folder());
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "data"), {}), 1) << "unfinished files are left";
}

// The player may open the game a second time, if only to read that it is already running.
TEST_F(FilesTest, ASecondGameSparesWhatTheFirstIsWriting) {
    const pid_t writer = fork();
    if (writer == 0) {
        bool isWritten = true;
        for (int i = 0; i < 100; ++i) isWritten &= Files::write("save", std::string(100'000, 'a'));
        // Leaves without the clean-up of the test program, which belongs to the parent. The exit
        // code is 0 if all writes succeeded.
        _exit(!isWritten);
    }
    int outcome = 0;
    // Repeats the clean-up for as long as the child runs: waitpid with WNOHANG gives 0 until it
    // has ended.
    do Files::setFolder(Files::folder());
    while (waitpid(writer, &outcome, WNOHANG) == 0);
    EXPECT_EQ(outcome, 0);
}

TEST_F(FilesTest, ManyThreadsWriteAtOnce) {
    std::atomic<int> written = 0;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([thread, &written] {
            for (int i = 0; i < 50; ++i) {
                // The names of two threads never meet: thread 2 writes file100 to file149.
                const std::string name = "file" + std::to_string(thread * 50 + i);
                written += Files::write(name, name);
            }
        });
    for (auto& thread : threads) thread.join();
    EXPECT_EQ(written, 200);
    for (int i = 0; i < 200; ++i) EXPECT_EQ(*Files::read("file" + std::to_string(i)), "file" + std::to_string(i));
}

TEST_F(PreferencesTest, SurviveAKill) {
    Preferences::setInt("version", 0);
    ASSERT_TRUE(Preferences::save());
    int highest = 0;
    killDuring(
        [](int i) {
            Preferences::setInt("version", i);
            // The length goes from 0 to 99,900 and starts over, so saves differ in size: round
            // 1234 pads with 23,400 letters.
            Preferences::setText("padding", std::string(i % 1000 * 100, 'x'));
            Preferences::save();
        },
        [&] {
            Preferences::reload();
            // Version 0 was saved before the first kill, so the default of -1 can only mean that
            // the file was lost or unreadable.
            int version = Preferences::getInt("version", -1);
            ASSERT_GE(version, 0);
            highest = std::max(highest, version);
        });
    EXPECT_GT(highest, 0);
    EXPECT_TRUE(log.empty());
}

TEST_F(PreferencesTest, KeepTheirKinds) {
    Preferences::setInt("音量 \"1\"", -7);
    // A whole number set as a float must stay a float in the file. That is why getInt gives its
    // default for it below.
    Preferences::setFloat("speed", 2);
    Preferences::setText("name", "ねこ\n🐈");
    // JSON has no form for NaN, so reading it back must give the default.
    Preferences::setFloat("broken", NAN);
    Preferences::setInt("gone", 1);
    Preferences::remove("gone");
    // Nothing calls save here. The frame has to write the changes before reload drops them.
    Frame::step(1);
    Preferences::reload();
    EXPECT_EQ(Preferences::getInt("音量 \"1\""), -7);
    EXPECT_EQ(Preferences::getFloat("speed"), 2);
    EXPECT_EQ(Preferences::getText("name"), "ねこ\n🐈");
    EXPECT_FALSE(Preferences::has("gone"));

    EXPECT_EQ(Preferences::getInt("speed", 5), 5) << "another kind gives the default";
    EXPECT_EQ(Preferences::getFloat("name", 5), 5);
    EXPECT_EQ(Preferences::getFloat("broken", 5), 5);
    EXPECT_TRUE(Preferences::getText("speed", none).isNone());
}

TEST_F(PreferencesTest, AFileThatCannotBeReadIsNotReplaced) {
    Preferences::setInt("userid", 7);
    ASSERT_TRUE(Preferences::save());
    Preferences::reload();
    {
        const NoMoreHandles now;
        // The first get after reload opens the file, which fails here, and so gives 0.
        EXPECT_EQ(Preferences::getInt("userid"), 0);
    }
    Preferences::setInt("volume", 1);
    // Saving now would replace the unread file with one that holds only the volume, and the userid
    // would be lost.
    EXPECT_FALSE(Preferences::save());
    Preferences::reload();
    EXPECT_EQ(Preferences::getInt("userid"), 7);
}

TEST_F(PreferencesTest, ABrokenFileGivesOneLineAndDefaults) {
    for (std::string broken : {"", "{\"a\":1", "[1]", "\x01\x02", "{\"a\":1,}"}) {
        log.clear();
        Files::write("preferences.json", broken);
        Preferences::reload();
        EXPECT_EQ(Preferences::getInt("a", 3), 3) << broken;
        EXPECT_FALSE(Preferences::has("a")) << broken;
        // Two lookups give one line, so the failed reading is not repeated for each.
        EXPECT_EQ(log.size(), 1) << broken;
    }
    // Unlike a file that cannot be opened, a broken one may be replaced.
    Preferences::setInt("a", 4);
    EXPECT_TRUE(Preferences::save());
    Preferences::reload();
    EXPECT_EQ(Preferences::getInt("a"), 4);
}
