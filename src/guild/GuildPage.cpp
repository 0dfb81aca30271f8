/*
 * Carries what the guild pages share: button presses and window answers reach the derived page
 * through virtual handlers, and the outcome of a request becomes a dialog. While a window is open
 * the page's own update rests; when the last one closes, the page hears of it once. Leaving sets a
 * flag that silences late replies and that notice.
 */
#include "guild/GuildPage.h"

#include "core/ZT_CommonText.h"
#include "data/ZT_Guild.h"
#include "engine/ui/Label.h"
#include "guild/GuildViews.h"
#include "home/HomePages.h"

REGISTER(GuildPage)

namespace {
WinParams withClickSounds(WinParams params) {
    using namespace ZT_WindowMng;
    // Right and centre buttons sound like consent, the left one like cancelling, so confirm puts
    // "No" on the left.
    for (const char* key : {KEY_SE_R_CLICK, KEY_SE_C_CLICK}) params.set(key, ZT_Def::SE_CLICK_OK);
    params.set(KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL);
    return params;
}
}  // namespace

void GuildPage::onClick(Object* button) {
    if (!button || !canTap()) return;
    home().playSe_Button(button->name() != "Button_back");
    onButton(button->name());
}

/// A page that still waits for the server goes like any other.
void GuildPage::hideParts() {
    isLeaving_ = true;
    // A waiting phase is ended before the base class hides the parts; the flag above keeps the
    // reply from reaching the page afterwards.
    if (ePhase == CONNECTING || ePhase == WAIT) ePhase = DRAW;
    PageBase::hideParts();
}

void GuildPage::update() {
    // The exchange stores this frame's state and returns the last one's. Open then closed gives
    // true and false, which happens in a single frame, so onWindowsGone runs once for each
    // closing.
    const bool hadWindow = std::exchange(hadWindow_, ZT_WindowMng::isDrawWindow());
    if (hadWindow_) return;
    if (hadWindow && !isLeaving_) onWindowsGone();
    PageBase::update();
}

void GuildPage::onWindowsGone() {
    if (ZT_Guild::getInstance().isMember()) home().changePage(Home::GUILD_MENU);
}

void GuildPage::report(std::initializer_list<Outcome> outcomes, const char* otherwise) {
    // The first row with the reply's code wins. A row without a message opens its window with an
    // empty text, as does a code that no row has.
    for (const Outcome& outcome : outcomes)
        if (outcome.code == ZT_Guild::getInstance().Code)
            return tell(outcome.window, outcome.message ? ZT_CommonText::Get(outcome.message, literal(outcome.name)) : Text(""));
    tell(otherwise, "");
}

void GuildPage::reportRefusal() {
    using namespace ZT_GuildDef;
    report({{E_CODE::DISSOLVED, "Win_Error", MESS_DISSOLVED},
            {E_CODE::OVER_MEMBER, "Win_Error", MESS_OVER_MEMBER},
            {E_CODE::DESMISSAL, "Win_Error", MESS_APPLY_DESMISSAL},
            {E_CODE::EXPULSION, "Win_Error", MESS_EXPULSION_GUILD}});
}

void GuildPage::tell(const Text& window, const Text& message) {
    using namespace ZT_WindowMng;
    const WinParams params{{KEY_TITLE, ""}, {KEY_C_BTN, "Ｏ  Ｋ"}, {KEY_MESSAGE, message}};
    closeWindow(0);  // what was asked is answered: the back key doesn't bring it back
    addCommonNoTitlePrefab(CHANGE, window, withClickSounds(params), ONE, windowButtons());
}

void GuildPage::confirm(const Text& window, const char* message, const Text& name) {
    using namespace ZT_WindowMng;
    const WinParams params{{KEY_TITLE, ""},
                           {KEY_MESSAGE, ZT_CommonText::Get(message, literal(name))},
                           {KEY_L_BTN, ZT_CommonText::Get("No")},
                           {KEY_R_BTN, ZT_CommonText::Get("Yes")}};
    // The answer arrives in onWindowClick, which has to tell the question by the window's name.
    addCommonNoTitlePrefab(CHANGE, window, withClickSounds(params), TWO, windowButtons());
}

void GuildPage::openWindow(const Text& window, const WinParams& params) {
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, window, GuildViews::PREFAB_PATH, withClickSounds(params), windowButtons());
}

ZT_WindowMng::Buttons GuildPage::windowButtons() {
    const ZT_WindowMng::OnButtonClick onPress = bind(this, &GuildPage::onWindowClick);
    // All three buttons share one handler, which gets the pressed one as its second argument.
    return {onPress, onPress, onPress};
}

Text GuildPage::ownGuildName() {
    const auto& own = ZT_Guild::getInstance().Guild();
    // Without a guild the name is empty.
    return own ? own->NAME : Text("");
}
