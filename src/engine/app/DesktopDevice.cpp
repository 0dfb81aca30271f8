/*
 * Serves the device interfaces on a desktop, through SDL and through helper programs such as
 * xdg-open and notify-send that `launch` starts. Nothing here blocks until such a program ends:
 * its exit code arrives in a later frame, and routines wait for it. The web view and the fan group
 * go through `Device::browser`, so whichever object stands there handles their addresses too.
 * `connect` fills the global pointers during static initialisation, and `Device::record` can
 * replace them later.
 */
#include <SDL.h>

#include <fstream>
#include <map>

#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/app/Launch.h"
#include "engine/app/Settings.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/object/Routine.h"
#include "engine/object/Time.h"

namespace {
/// Seconds in which xdg-open fails if there is no program for something. Where it fails later, it has waited for the end of one.
constexpr double timeToFail = 3;

Routine reportShared(bool copied, Text picture, Callback<void(bool)> done) {
    // Shared with the callback of `launch`, which may still write to it after this routine has
    // given up waiting and ended.
    const auto code = std::make_shared<std::optional<int>>();
    const double end = Time::now() + timeToFail;
    if (picture.empty())
        *code = 0;
    else if (!Files::exists(picture) || !launch({"xdg-open", Files::path(picture)}, [code](int ended) { *code = ended; }))
        *code = -1;
    // A result that is known at once also waits a frame, so `done` is never called from inside
    // `share`.
    co_await nextFrame();
    co_await until([code, end] { return *code || Time::now() >= end; });
    // A viewer that is still open after the 3 seconds has left no code, which counts as 0 and so
    // as success.
    done(copied && code->value_or(0) == 0);
}

struct DesktopBrowser : Device::Browser {
    bool open(const Text& address) override {
        const Text start = lower(address.substr(0, 8));
        if (!start.starts_with("http://") && !start.starts_with("https://")) {
            logError("only web addresses are opened, not " + address);
            return false;
        }
        // True means only that xdg-open has started. If it ends with code 3 after half a second,
        // `onMissing` hears of it; the same code after ten seconds is ignored.
        const bool opened = launch({"xdg-open", address}, [address, end = Time::now() + timeToFail](int code) {
            if (code != 0 && Time::now() < end) Device::browser->onMissing(address);
        });
        if (!opened) logError("no browser: xdg-open is missing"), onMissing(address);
        return opened;
    }
};

// Opens a page once it is both loaded and shown, in whichever order the two calls come.
struct DesktopWebView : Device::WebView, Tracked {
    void setMargins(Margins) override {}
    void load(const Text& address) override {
        address_ = address;
        if (shown_) open();
    }
    void show() override {
        if (!std::exchange(shown_, true) && !address_.empty()) open();
    }
    void hide() override { shown_ = false; }
    void runScript(const Text&) override {}  // the browser's pages are its own
    void remove() override {
        hide();
        address_.clear();
        onMessage = onError = onLoaded = nullptr;
    }

private:
    // Taking the address out leaves the field empty, so hiding and showing again does not open the
    // same page twice.
    void open() { reportLoaded(std::exchange(address_, {})); }
    Routine reportLoaded(Text address) {
        const bool opened = Device::browser->open(address);
        co_await nextFrame();
        opened ? onLoaded(address) : onError("no browser");
    }
    Text address_;  // waits to be shown
    bool shown_ = false;
};

struct DesktopShareSheet : Device::ShareSheet {
    void share(const Text& text, const Text& link, const Text& picture, Callback<void(bool)> done) override {
        // SDL returns 0 on success, so this is true if the clipboard has taken the text and, on a
        // line below it, the link.
        reportShared(SDL_SetClipboardText((text + "\n" + link).c_str()) == 0, picture, std::move(done));
    }
};

struct DesktopVibration : Device::Vibration {
    /// Phones and game pads have a motor; without one the window asks for attention.
    void run(int milliseconds) override {
        // The search is repeated at each call until a motor has been opened, which is then kept.
        if (!motor_ && SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0 && SDL_NumHaptics() > 0) {
            motor_ = SDL_HapticOpen(0);
            if (motor_) SDL_HapticRumbleInit(motor_);
        }
        // Without the lower bound, -1 would become 4294967295 as an unsigned length. A motor that
        // fails to rumble also ends in the flash.
        if (!motor_ || SDL_HapticRumblePlay(motor_, 1, Uint32(std::max(milliseconds, 0))) != 0)
            SDL_FlashWindow(SDL_GL_GetCurrentWindow(), SDL_FLASH_BRIEFLY);
    }

private:
    SDL_Haptic* motor_ = nullptr;
};

struct DesktopNotifications : Device::Notifications, Tracked {
    void add(int id, const Text& title, const Text& text, double delay) override {
        cancel(id);
        waiting_[id] = remind(title, text, Time::real() + delay);
    }
    // For an unknown id `[]` makes an entry with a routine that was never started, and stops that;
    // `add` comes this way with every new id.
    void cancel(int id) override { waiting_[id].stop(); }
    void cancelAll() override {
        for (auto& [id, routine] : waiting_) routine.stop();
    }

private:
    Routine remind(Text title, Text text, double due) {
        co_await until([due] { return Time::real() >= due; });
        // The "--" ends the options, so a title that begins with a dash is still taken as a title.
        // If the program can't be started, the log gets the words.
        if (!launch({"notify-send", "--app-name=Ringdeck", "--", title, text})) logInfo(title + ": " + text);
    }
    std::map<int, Routine> waiting_;
};

struct DesktopAnalytics : Device::Analytics {
    void event(const Text& name, const Dict<Text, Text>& values) override {
        Text line = "event " + name;
        for (const auto& [key, value] : values) line += " " + key + "=" + value;
        logInfo(line);
    }
};

struct DesktopFanGroup : Device::FanGroup {
    void open() override { Device::browser->open(Settings::text("fan-page")); }
};

struct DesktopSystem : Device::System {
    Text model() const override {
        std::ifstream file("/sys/devices/virtual/dmi/id/product_name");
        std::string name;
        std::getline(file, name);
        return name.empty() ? "PC" : trimmed(name);
    }
    Text version() const override {
        std::ifstream file("/etc/os-release");
        // The prefix is 12 characters long; the quotation marks around the value are dropped.
        // Without such a line SDL's name of the platform has to do.
        for (std::string line; std::getline(file, line);)
            if (line.starts_with("PRETTY_NAME=")) return replaceAll(line.substr(12), "\"", "");
        return SDL_GetPlatform();
    }
    void quit() override { App::quit(); }
};
}  // namespace

namespace Device {
std::unique_ptr<Browser> browser;
std::unique_ptr<WebView> webView;
std::unique_ptr<ShareSheet> shareSheet;
std::unique_ptr<Vibration> vibration;
std::unique_ptr<Notifications> notifications;
std::unique_ptr<Analytics> analytics;
std::unique_ptr<FanGroup> fanGroup;
std::unique_ptr<System> system;

void connect() {
    browser = std::make_unique<DesktopBrowser>();
    webView = std::make_unique<DesktopWebView>();
    shareSheet = std::make_unique<DesktopShareSheet>();
    vibration = std::make_unique<DesktopVibration>();
    notifications = std::make_unique<DesktopNotifications>();
    analytics = std::make_unique<DesktopAnalytics>();
    fanGroup = std::make_unique<DesktopFanGroup>();
    system = std::make_unique<DesktopSystem>();
}
// The variable exists only for the call in its initialiser. Static objects of other source files
// can't rely on the services, since the order between files is not fixed.
[[maybe_unused]] const bool connected = (connect(), true);
}  // namespace Device
