#pragma once
#include "engine/app/Device.h"
#include "engine/object/Object.h"

class HtmlView;

/// Loads web pages into a part of the screen.
namespace ZT_WebView {
using WebViewMargins = Device::WebView::Margins;

/// A page of the game's own site comes into the area's view, which is the result. Any other is left to the device, and stays hidden
/// until it is shown.
Ref<HtmlView> createWebView(const Text& webViewUrl, const Object& goViewArea);
WebViewMargins getAppropriateMargins(const Object& goViewArea);
/// From now on pages that no browser can show open in a window of the game, or the player hears why they can't.
void replaceMissingBrowser();
}  // namespace ZT_WebView
