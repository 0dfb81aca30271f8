/*
 * Shows a web page in a window, either in a view of the game or, when `createWebView` returns
 * nothing, in the device's web view. `hasPage` marks the second case, and showing, hiding and
 * removing the device's page depend on it. `update` asks again and again whether the window is in
 * front, and `show` passes on just the changes.
 */
#include "ui/windows/WebViewDialog.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "engine/web/HtmlView.h"
#include "ui/widgets/UiParts.h"
#include "ui/windows/ZT_WebView.h"

REGISTER(WebViewDialog)

void WebViewDialog::setParam(const WinParams& dicParam) {
    object().setSize(object().parent()->parent()->size());
    bLoadingFlag = readBool(dicParam.get("LoadingFlag")).value_or(false);
    if (const Text* address = dicParam.find("WebViewURL")) initWebViewInstance(*address);
}

void WebViewDialog::initWebViewInstance(const Text& webViewUrl) {
    Ref<Object> area = child("ViewArea");
    if (!area) return;
    webViewObjInstance = ZT_WebView::createWebView(webViewUrl, *area);
    // No view means that the device has the page, which stays hidden until `update` finds this
    // window in front.
    hasPage = !webViewObjInstance;
    if (webViewObjInstance) {
        webViewObjInstance->onState = bind(this, &WebViewDialog::showState);
        webViewObjInstance->onLink = bind(this, [] { ZT_Sound::playClick(); });
    }
    showState();
}

void WebViewDialog::showState() {
    using enum HtmlView::State;
    const HtmlView::State state = webViewObjInstance ? webViewObjInstance->state() : empty;
    child("ViewArea/Loading")->setActive(state == loading);
    child("ViewArea/Failed")->setActive(state == failed);
    child("ViewArea/Elsewhere")->setActive(state == empty);
}

void WebViewDialog::InitWebViewDialog() {
    UiParts::dress(child("CenterButton/Button"), "_UI_Dialog_Button_No");
    if (Text text = ZT_CommonText::Get("OkButtonText"); !text.empty()) setText("CenterButton/Text", text);
}

/// The page of another site lies above the whole game, so it hides from windows that open over this one.
void WebViewDialog::update() { show(isInFront()); }

void WebViewDialog::show(bool shown) {
    // `exchange` stores the new value while it compares, so repeated calls end here.
    if (!hasPage || std::exchange(isPageShown, shown) == shown) return;
    shown ? Device::webView->show() : Device::webView->hide();
}

void WebViewDialog::onDestroy() {
    // Clearing the flag keeps the page from being removed twice, as `CloseDialog` already calls
    // this before the object goes.
    if (std::exchange(hasPage, false)) Device::webView->remove();
}

void WebViewDialog::CloseDialog() {
    if (!isFullyShown()) return;
    ZT_Sound::playClick();
    onDestroy();
    Ref<Object> home = Object::find("Home");
    if (home && bLoadingFlag) home->call("_onCloseWebView");
    home ? ZT_WindowMng::closeWindow(0) : close();
}
