#pragma once
#include "engine/base/Dict.h"
#include "engine/object/Callback.h"

/// What the device offers beside picture, sound and touch, each service behind a small interface that can be replaced as a whole:
///
///     Device::browser->open("https://…");
namespace Device {
/// Web pages outside the game: http and https only, all else is refused.
struct Browser {
    Callback<void(const Text&)> onMissing;  // an address that no program on this device can show

    virtual ~Browser() = default;
    virtual bool open(const Text& address) = 0;
};

/// A web page in a frame above everything. A desktop opens the browser instead.
struct WebView {
    struct Margins {
        int left = 0, top = 0, right = 0, bottom = 0;  // pixels between the edges of the screen and the page
    };
    Callback<void(const Text&)> onMessage, onError, onLoaded;  // a script's message, a reason, an address

    virtual ~WebView() = default;
    virtual void setMargins(Margins margins) = 0;
    virtual void load(const Text& address) = 0;
    virtual void show() = 0;
    virtual void hide() = 0;
    virtual void runScript(const Text& script) = 0;
    virtual void remove() = 0;  // with its page and its three reports
};

/// Hands something to other people's eyes. A desktop copies the words and shows the picture.
struct ShareSheet {
    virtual ~ShareSheet() = default;
    /// The picture is a file of the data folder, or empty. Reports in a later frame whether it worked.
    virtual void share(const Text& text, const Text& link, const Text& picture, Callback<void(bool)> done) = 0;
};

struct Vibration {
    virtual ~Vibration() = default;
    virtual void run(int milliseconds) = 0;
};

/// Reminders that also reach a player who has left the game. A desktop shows them while the game runs.
struct Notifications {
    virtual ~Notifications() = default;
    virtual void add(int id, const Text& title, const Text& text, double delay) = 0;  // seconds; replaces the one of the same id
    virtual void cancel(int id) = 0;
    virtual void cancelAll() = 0;
};

/// Counts what players do. A desktop writes it to the log.
struct Analytics {
    virtual ~Analytics() = default;
    virtual void event(const Text& name, const Dict<Text, Text>& values) = 0;
};

/// The official fan group's page, which phones open in an app of its own.
struct FanGroup {
    virtual ~FanGroup() = default;
    virtual void open() = 0;
};

struct System {
    virtual ~System() = default;
    virtual Text model() const = 0;    // "ThinkPad X1"
    virtual Text version() const = 0;  // "Debian GNU/Linux 12 (bookworm)"
    virtual void quit() = 0;           // after this frame
};

extern std::unique_ptr<Browser> browser;
extern std::unique_ptr<WebView> webView;
extern std::unique_ptr<ShareSheet> shareSheet;
extern std::unique_ptr<Vibration> vibration;
extern std::unique_ptr<Notifications> notifications;
extern std::unique_ptr<Analytics> analytics;
extern std::unique_ptr<FanGroup> fanGroup;
extern std::unique_ptr<System> system;

/// The real services, which are there from the start.
void connect();
/// Puts recorders in the place of all services: nothing leaves the program, and `asked` tells line by line what was wanted,
/// such as "open https://…" or "quit". For tests and tours.
void record();
std::vector<Text>& asked();
}  // namespace Device
