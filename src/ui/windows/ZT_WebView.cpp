/*
 * Decides where a web page appears. An address that the area's `HtmlView` takes as its own loads
 * there; others go to the device's web view, with margins worked out from the area's anchors. For
 * a missing browser a handler opens the game's web window or a notice with the address.
 */
#include "ui/windows/ZT_WebView.h"

#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/web/HtmlView.h"
#include "ui/windows/ZT_WindowMng.h"

namespace ZT_WebView {
Ref<HtmlView> createWebView(const Text& webViewUrl, const Object& goViewArea) {
    Text address = webViewUrl;
    // An address that already has a "?" gets the time as a further parameter with "&", others
    // start their parameters with "?".
    if (const auto chosen = ZT_Clock::getChosenTime())  // the pages show the same day as the game
        address += (address.find('?', 1) == address.npos ? "?" : "&") + ("time_machine_time=" + chosen->text());
    if (const Ref<HtmlView> view = goViewArea.getFirstBelow<HtmlView>(true)) {
        view->site = ZT_Config::getInstance().sWebUrl;
        if (view->isOwn(address)) return view->load(address), view;
    }
    Device::webView->setMargins(getAppropriateMargins(goViewArea));
    Device::webView->load(address);
    return {};
}

/// The area's anchors are shares of the screen's height; at the sides the camera may leave bars.
Device::WebView::Margins getAppropriateMargins(const Object& goViewArea) {
    const RectPlace& place = goViewArea.rect();
    Ref<Object> camera = Object::find("Front_Camera");
    const int side = camera ? int(float(Screen::width()) * camera->get<Camera>()->viewport.x) : 0;
    const auto height = float(Screen::height());
    // On a screen 1000 high, anchors from 0.125 to 0.75 leave 250 above the area and 125 below it.
    return {side, int(height * (1 - place.anchorMax.y)), side, int(height * place.anchorMin.y)};
}

void replaceMissingBrowser() {
    // Static, because the callbacks bound to it are called long after this function has returned.
    static Tracked owner;
    Device::browser->onMissing = bind(&owner, [](const Text& address) {
        using namespace ZT_WindowMng;
        if (address.starts_with(ZT_Config::getInstance().sWebUrl))
            return void(addLoadPrefab(ADD, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", address}}));
        // `former` is read before the notice opens, so its button gives `closeWindow` the window
        // that was in front until then, not the notice.
        addCommonPrefab(ADD, "Win_NoBrowser",
                        {{KEY_TITLE, "ブラウザがありません"}, {KEY_MESSAGE, "このページは、ブラウザでごらんください。\n\n" + address}, {KEY_C_BTN, ZT_CommonText::Get("OK")}},
                        ONE, {.center = bind(&owner, [former = getCurrentWindowId()](const Ref<Object>&, E_BTN_TYPE) { closeWindow(former); })});
    });
}
}  // namespace ZT_WebView
