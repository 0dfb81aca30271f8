/*
 * Runs the short news through the header, one line at a time. update compares the text in the
 * player's status with the last one seen; a change makes Initialize read the lines anew, and
 * otherwise _updateNews moves the present line on. A tap opens what the line at nNewsPointer
 * names.
 */
#include "home/news/News.h"

#include "data/ZT_GameData.h"
#include "data/ZT_User.h"
#include "data/records/Gains.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/app/Device.h"
#include "engine/base/Log.h"
#include "engine/object/Time.h"
#include "engine/ui/Label.h"
#include "home/HomePages.h"
#include "ui/footer/Footer.h"

REGISTER(News)

namespace {
void openNewsScreen(Home& home, const Text& key) {
    if (const Ref<Footer> footer = Object::findActive<Footer>()) footer->onEndTap("");
    if (key == "NozacoinShop" || key == "StoneShop") return home.changePage(Home::NOZACOIN_SHOP);
    // BoxGacha skips openScreen and goes to the quests, as does a key that openScreen turns down.
    if (key == "BoxGacha" || !TryLink::openScreen(home, key)) TryLink::openQuests(home, false);  // only banners lead to the box
}
}  // namespace

// Taken before any line has moved, as showLine sends each new one back to this place.
void News::start() { startPos = goNewsText->position(); }

void News::update() {
    if (!bIsSetUp) return;
    if (const Ref<U_STATUS> status = ZT_User::Status(); status->MY_ROOM_SHORT_NEWS != sNews) {
        // Stored before it is read, so a text that can't be read is tried once and not in every
        // frame.
        sNews = status->MY_ROOM_SHORT_NEWS;
        Initialize();
    }
    if (!listL_ShortNews.empty()) _updateNews();
}

// Empties the list first, so each early return leaves a blank ticker. The pointer goes back to 0
// here because a new list may be shorter than the old one.
void News::Initialize() {
    listL_ShortNews.clear();
    nNewsPointer = 0;
    goNewsText->get<Label>()->setText("");
    const Json news = Json::parse(sNews);
    if (!news || news.root()["L_SHORT_NEWS"].isNone()) return;
    try {
        gameData().setParams<L_SHORT_NEWS>(news.root()["L_SHORT_NEWS"]);
    } catch (const ConversionError& error) {
        return logWarning(Text("the news can't be read: ") + error.what());
    }
    listL_ShortNews.assign(gameData().listL_ShortNews->begin(), gameData().listL_ShortNews->end());
    if (!listL_ShortNews.empty()) showLine();
}

void News::showLine() {
    const Ref<Label> label = goNewsText->get<Label>();
    label->setText(listL_ShortNews[nNewsPointer]->DESCRIPTION);
    // Measured after the text is set, since _updateNews needs the width of this very line.
    fWidthText = label->preferredWidth();
    goNewsText->setPosition(startPos);
}

void News::_updateNews() {
    const vec3 place = goNewsText->position();
    // With an object 400 wide and a text of 300, the line runs until x falls below -400. The step
    // is scaled by the frame time, so the pace doesn't hang on the frame rate.
    if (place.x >= -(0.25f * object().sizeDelta().x + fWidthText)) return goNewsText->setPosition(place - vec3(fMoveDistanceSec * Time::delta(), 0, 0));
    // Starts over after the last line: of three, 2 is followed by 0. A single line follows itself.
    nNewsPointer = (nNewsPointer + 1) % listL_ShortNews.size();
    showLine();
}

void News::OnShortNews() {
    using enum TryLink::Kind;
    Home& home = *object().getAbove<Home>();
    if (listL_ShortNews.empty() || !home.isPageDrawComplete() || !home.isDialogEnd() || ZT_WindowMng::isDrawWindow()) return;
    home.playSe_Button(true);
    const L_SHORT_NEWS& line = *listL_ShortNews[nNewsPointer];
    switch (ShortNewsTryMoveType(line.TRY_MOVE_TYPE)) {
        case Browser:
        case BrowserClear:
        case WebViewClear: return void(Device::browser->open(TryLink::joined(line.SETTING_KEY)));
        case WebView:
        case InAppBrowser: return TryLink::openWebView(TryLink::joined(line.SETTING_KEY));
        case InAppBrowserWithParam: return TryLink::openWebView(TryLink::filled(line.SETTING_KEY));
        case AppScene: return openNewsScreen(home, line.SETTING_KEY);
        case EventQuest: return openNewsScreen(home, "EventQuest");
        case FanGroup: return Device::fanGroup->open();
        default: return;
    }
}
