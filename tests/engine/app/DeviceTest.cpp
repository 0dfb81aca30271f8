/*
 * Calls the desktop's side of the device functions and checks how they start other programs and
 * report back. Small shell scripts take the place of xdg-open and notify-send: they lie in the
 * test's data folder, which is put at the front of PATH. The programs run beside the test, so it
 * waits for the files they write, or steps frames until a report arrives.
 */
#include "engine/app/Device.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "../base/DataFolder.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"

namespace {
/// Programs of the desktop that write down what they were called with.
class DesktopTest : public DataFolder {
protected:
    void SetUp() override {
        DataFolder::SetUp();
        Device::connect();
        for (const char* name : {"xdg-open", "notify-send"}) {
            // Puts each argument in brackets of its own and ends each call with a line break, in a
            // file next to the script. One argument "a b" gives [a b], while two give [a][b].
            Files::write(name, "#!/bin/sh\nfor part; do printf '[%s]' \"$part\"; done >>\"$0.calls\"\necho >>\"$0.calls\"\n");
            chmod(Files::path(name).c_str(), 0700);
        }
        path_ = std::getenv("PATH");
        // The old path stays behind the folder, since the scripts need programs such as sleep.
        setenv("PATH", (Files::folder() + ":" + path_).c_str(), 1);
    }
    void TearDown() override {
        // PATH belongs to the whole process and would reach the tests that follow.
        setenv("PATH", path_.c_str(), 1);
        Frame::clear();
        DataFolder::TearDown();
    }
    /// The programs run on their own: waits until so many calls have ended.
    std::vector<Text> calls(const char* program, size_t count) {
        for (int tries = 0;; ++tries) {
            auto lines = split(Files::read(Text(program) + ".calls").value_or(""), "\n");
            // What comes after the last line break is empty or a call still being written, so it
            // does not count.
            lines.pop_back();
            // Gives up after 500 waits of 10 ms, about 5 seconds, and returns what there is. The
            // comparison then fails instead of the test hanging.
            if (lines.size() >= count || tries == 500) return lines;
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
    }
    Text path_;
};
}  // namespace

TEST_F(DesktopTest, OpensWebAddressesAndNothingElse) {
    // "httpx" only begins like a web address, and "--help" would reach the program as an option.
    for (const char* address : {"", "file:///etc/passwd", "javascript:alert(1)", "/bin/sh", "--help", "httpx://a.example"})
        EXPECT_FALSE(Device::browser->open(address)) << address;
    // The address has to arrive unchanged as a single argument. A shell would run the part in $(
    // ), and split the text at the semicolon and the space.
    const Text odd = "https://a.example/?a=$(id)&b='\";c d";
    EXPECT_TRUE(Device::browser->open(odd));
    EXPECT_EQ(calls("xdg-open", 1), std::vector<Text>{"[" + odd + "]"});
}

TEST_F(DesktopTest, TellsWhatNoProgramCanShow) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);  // for the clipboard
    constexpr char address[] = "https://a.example/";
    Tracked owner;
    Text missing;
    Device::browser->onMissing = bind(&owner, [&](const Text& page) { missing = page; });
    Files::write("picture.png", "");
    struct Ending {
        const char* command;
        double after;
        bool shown;
    };
    // Most desktops end with 4 if there is no program, the others with 3. Some wait for its end, and it may end badly.
    for (auto [command, after, shown] :
         {Ending{"exit 0", 0, true}, {"exit 3", 0, false}, {"exit 4", 0, false}, {"sleep 0.1; exit 4", 60, true}}) {
        Files::write("xdg-open", format("#!/bin/sh\n{0}\n", command));
        chmod(Files::path("xdg-open").c_str(), 0700);
        missing = "";
        std::optional<bool> shared;
        Device::browser->open(address);
        Device::shareSheet->share("text", "link", "picture.png", bind(&owner, [&](bool worked) { shared = worked; }));
        // For the last case a minute goes by at once while the program still sleeps. It then
        // counts as shown, and its bad end afterwards changes nothing.
        Frame::step(after);
        // Goes on for at least 40 rounds, about 0.2 seconds, so that a wrong report from the
        // program that sleeps for 0.1 would still be noticed. After that it ends as soon as both
        // answers are as expected, or after 500 rounds.
        for (int tries = 0; tries < 500 && (tries < 40 || !shared || missing.empty() != shown); ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            Frame::step(0.005);
        }
        EXPECT_EQ(missing, shown ? "" : address) << command;
        // Without any report the optional is empty and equals neither true nor false, so silence
        // fails too.
        EXPECT_EQ(shared, shown) << command;
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(DesktopTest, RemindersComeOnTimeUnlessCancelled) {
    Device::notifications->add(1, "old", "text", 1);
    Device::notifications->add(2, "two", "text", 1);
    Device::notifications->add(3, "three", "text", 1);
    // The same id replaces the first reminder, text and time included. "old" must not appear after
    // one second.
    Device::notifications->add(1, "one", "--text", 2);
    Device::notifications->cancel(3);
    Device::notifications->cancel(4);
    Frame::step(0.9);
    Frame::step(0.2);
    // After 1.1 seconds only "two" has come: 3 was cancelled and 1 is due at 2. The "--" ends the
    // options, so that a text such as "--text" is shown and not read as one.
    EXPECT_EQ(calls("notify-send", 1), std::vector<Text>{"[--app-name=Ringdeck][--][two][text]"});
    Frame::step(1);
    EXPECT_EQ(calls("notify-send", 2).back(), "[--app-name=Ringdeck][--][one][--text]");
}

TEST_F(DesktopTest, AWebViewOpensItsPageOnceItIsShown) {
    Tracked owner;
    std::vector<Text> reports;
    Device::webView->onLoaded = bind(&owner, [&](const Text& address) { reports.push_back(address); });
    Device::webView->load("https://a.example/");
    // A count of 0 does not wait, so this only looks at the calls that have ended by now.
    EXPECT_TRUE(calls("xdg-open", 0).empty());
    Device::webView->show();
    EXPECT_TRUE(reports.empty());
    // The report comes with the next frame and not from within show().
    Frame::step(0.1);
    EXPECT_EQ(reports, std::vector<Text>{"https://a.example/"});
    Device::webView->remove();
    // Waits for the program to end, and shows that load, show and remove together opened the page
    // once.
    EXPECT_EQ(calls("xdg-open", 1).size(), 1u);
}
