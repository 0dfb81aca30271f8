/*
 * Holds the values of one campaign banner and leads a tap to the browser, the fan group, the
 * quests or a web view, by moveType.
 */
#include "home/news/InfoBannerParameterComponent.h"

#include "core/ZT_Sound.h"
#include "engine/app/Device.h"
#include "home/Home.h"
#include "home/TryLink.h"
#include "home/news/Campaign.h"

REGISTER(InfoBannerParameterComponent)

void InfoBannerParameterComponent::OnClickInfoBanner() {
    ZT_Sound::playClick();
    // These two types have their address made by TryLink::filled, the others by TryLink::joined.
    const bool withParam = moveType == Campaign::browserWithParam || moveType == Campaign::inAppBrowserWithParam;
    const Text address = withParam ? TryLink::filled(moveValue) : TryLink::joined(moveValue);
    Home& home = *object().getAbove<Home>();
    switch (moveType) {
        case Campaign::browser:
        case Campaign::browserWithParam: Device::browser->open(address); break;
        case Campaign::fanGroup:
        case Campaign::board: Device::fanGroup->open(); break;
        case Campaign::inAppEventQuest:
            // The click is heard even when the page isn't drawn yet and the tap leads nowhere.
            if (home.isPageDrawComplete()) TryLink::openQuests(home, true);
            break;
        case Campaign::inAppBrowser:
        case Campaign::inAppBrowserWithParam:
            if (!ZT_WindowMng::isDrawWindow()) TryLink::openWebView(address);
            break;
        default: break;
    }
}
