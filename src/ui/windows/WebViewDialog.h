#pragma once
#include "ui/windows/ZT_WinBase.h"

class HtmlView;

/// A page of the game's web server, in a window as large as the screen: help, notices, rules.
///
///     addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH, {{"WebViewURL", address}});
class WebViewDialog : public ZT_WinBase {
    COMPONENT(WebViewDialog)
public:
    void setParam(const WinParams& dicParam) override;
    void start() override { InitWebViewDialog(); }
    void update() override;
    void onDisable() override { show(false); }
    void onDestroy() override;

    void InitWebViewDialog();  // dresses the close button
    /// Loads a page into the window's "ViewArea".
    void initWebViewInstance(const Text& webViewUrl);
    void OnClickCloseButton() { CloseDialog(); }
    OPERATION(OnClickCloseButton);
    void CloseDialog();
    OPERATION(CloseDialog);
    void SetCloseButtonEvent() {}  // the template binds it

private:
    void showState();
    void show(bool shown);

    Ref<HtmlView> webViewObjInstance;
    bool bLoadingFlag = false;  // the home screen's news opened it and wait for its end
    bool hasPage = false, isPageShown = false;  // of another site, which the device shows
};
