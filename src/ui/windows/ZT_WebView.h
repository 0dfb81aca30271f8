#pragma once
#include "engine/app/Device.h"
#include "engine/object/Object.h"

/// Loads web pages into a part of the screen.
namespace ZT_WebView {
/// It stays hidden until it is shown.
void createWebView(const Text& webViewUrl, const Object& goViewArea);
Device::WebView::Margins getAppropriateMargins(const Object& goViewArea);
}  // namespace ZT_WebView
