#pragma once
#include "data/ZT_GuildDef.h"
#include "home/Home.h"
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

/// Base of the guild pages. They tell their buttons and their windows apart by name, and report each request's outcome in a
/// dialog.
class GuildPage : public PageBase {
    COMPONENT(GuildPage)
public:
    /// Of all the template's buttons.
    void onClick(Object* button);
    OPERATION(onClick);

    void hideParts() override;
    void update() override;

protected:
    using E_CODE = ZT_GuildDef::E_CODE;
    using E_BTN_TYPE = ZT_WindowMng::E_BTN_TYPE;
    /// The dialog for a result code.
    struct Outcome {
        E_CODE code;
        const char* window;
        const char* message = nullptr;  // the id of a text
        Text name = "";                 // that it speaks of
    };

    virtual void onButton(const Text&) {}
    virtual void onWindowClick(const Ref<Object>&, E_BTN_TYPE) {}
    /// The last window has gone, also by the back key, of which its opener hears nothing else. Who has joined a guild meanwhile
    /// goes on to it.
    virtual void onWindowsGone();

    /// The callback for a request: the page hears of it if it has succeeded, and if the page is not on its way out.
    template <class Page>
    Callback<void(bool)> answered(void (Page::*handler)()) {
        return bind(this, [this, handler](bool success) {
            if (success && !isLeaving_) (static_cast<Page*>(this)->*handler)();
        });
    }

    /// Opens the dialog of the last reply's code; for any other code one without a message.
    void report(std::initializer_list<Outcome> outcomes, const char* otherwise = "Win_Error");
    /// For a reply that has turned the player away from a guild, or has a code that the page does not know.
    void reportRefusal();
    void tell(const Text& window, const Text& message);
    void confirm(const Text& window, const char* message, const Text& name);
    /// One of the guilds' own templates.
    void openWindow(const Text& window, const WinParams& params);
    static Text ownGuildName();

    bool isLeaving() const { return isLeaving_; }

private:
    ZT_WindowMng::Buttons windowButtons();

    bool isLeaving_ = false, hadWindow_ = false;
};
