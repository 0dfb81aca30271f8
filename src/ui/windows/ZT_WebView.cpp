#include "ui/windows/ZT_WebView.h"

#include "core/ZT_Clock.h"
#include "core/ZT_Config.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/web/HtmlView.h"

namespace ZT_WebView {
Ref<HtmlView> createWebView(const Text& webViewUrl, const Object& goViewArea) {
    Text address = webViewUrl;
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
    return {side, int(height * (1 - place.anchorMax.y)), side, int(height * place.anchorMin.y)};
}
}  // namespace ZT_WebView
