#pragma once
#include "engine/base/Text.h"

class Home;

/// Missions and items tell where to go for them: a kind and a value that the server sets. What the two do differently stands in
/// `MissionList` and `ItemList`.
namespace TryLink {
enum class Kind { None, Browser, WebView, BrowserClear, WebViewClear, AppScene, EventQuest, FanGroup, InAppBrowser, InAppBrowserWithParam };

/// What does not begin with "http" lies on the game's web site.
Text joined(const Text& value);
/// That, with the player's shown id for {0}. {1} becomes the device's id on the game's own site, and nothing elsewhere.
Text filled(const Text& value);

void openWebView(const Text& address);
void openQuests(Home& home, bool isEvent);
/// Changes to the page of a name such as "CardMenu", "Gacha" or "EventQuest". False, and nothing, for an unknown one.
bool openScreen(Home& home, std::string_view name);
}  // namespace TryLink
