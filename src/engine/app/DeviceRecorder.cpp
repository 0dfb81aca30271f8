/*
 * Turns requests to the device into lines of text in one shared list, in the order of the calls.
 * `Device::record` empties the list and puts a recorder in each of the eight places; `asked` then
 * hands out the list. The wording matters to others: the `asked` condition in `Sight::unmet`
 * searches these lines for a part of them.
 */
#include "engine/app/Device.h"
#include "engine/base/Format.h"
#include "engine/object/Routine.h"

namespace {
std::vector<Text> lines;

void note(const Text& line) { lines.push_back(line); }

// Success comes a frame late, as the desktop's own report does, so callers meet the same order of
// events.
Routine reportLater(Callback<void(bool)> done) {
    co_await nextFrame();
    done(true);
}

struct RecordingBrowser : Device::Browser {
    // The comma notes the line first and then yields true: every address counts as opened, and
    // `onMissing` stays silent.
    bool open(const Text& address) override { return note("open " + address), true; }
};

// Calls none of the three reports, so a page loaded here gets no answer.
struct RecordingWebView : Device::WebView {
    void setMargins(Margins m) override { note(format("page margins {0} {1} {2} {3}", m.left, m.top, m.right, m.bottom)); }
    void load(const Text& address) override { note("page " + address); }
    void show() override { note("page show"); }
    void hide() override { note("page hide"); }
    void runScript(const Text& script) override { note("page script " + script); }
    void remove() override { note("page remove"); }
};

struct RecordingShareSheet : Device::ShareSheet {
    void share(const Text& text, const Text& link, const Text& picture, Callback<void(bool)> done) override {
        note("share " + text + " " + link + " " + picture);
        reportLater(std::move(done));
    }
};

struct RecordingVibration : Device::Vibration {
    void run(int milliseconds) override { note("vibrate " + toText(milliseconds)); }
};

struct RecordingNotifications : Device::Notifications {
    void add(int id, const Text& title, const Text& text, double delay) override {
        // No timer runs, and adding the same id twice leaves two lines.
        note(format("remind {0} after {1}: {2}: {3}", id, delay, title, text));
    }
    void cancel(int id) override { note("cancel reminder " + toText(id)); }
    void cancelAll() override { note("cancel reminders"); }
};

struct RecordingAnalytics : Device::Analytics {
    void event(const Text& name, const Dict<Text, Text>& values) override {
        Text line = "event " + name;
        // A value "3" under "level" turns the event "start" into "event start level=3", laid out
        // as in the desktop's log.
        for (const auto& [key, value] : values) line += " " + key + "=" + value;
        note(line);
    }
};

struct RecordingFanGroup : Device::FanGroup {
    void open() override { note("fan group"); }
};

struct RecordingSystem : Device::System {
    Text model() const override { return "Test Phone"; }
    Text version() const override { return "Test OS 1 / 2"; }
    // Leaves only a line; the program runs on.
    void quit() override { note("quit"); }
};
}  // namespace

namespace Device {
void record() {
    lines.clear();
    browser = std::make_unique<RecordingBrowser>();
    webView = std::make_unique<RecordingWebView>();
    shareSheet = std::make_unique<RecordingShareSheet>();
    vibration = std::make_unique<RecordingVibration>();
    notifications = std::make_unique<RecordingNotifications>();
    analytics = std::make_unique<RecordingAnalytics>();
    fanGroup = std::make_unique<RecordingFanGroup>();
    system = std::make_unique<RecordingSystem>();
}

// This is the list itself, so later requests appear in it and a caller may clear it between two
// steps.
std::vector<Text>& asked() { return lines; }
}  // namespace Device
