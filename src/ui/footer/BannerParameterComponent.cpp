/*
 * Answers a tap on a banner by opening what its values name: a web page in the browser or a web
 * view, a screen of the game, the event quests or the fan group.
 */
#include "ui/footer/BannerParameterComponent.h"

#include "engine/app/Device.h"
#include "home/Home.h"
#include "home/TryLink.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(BannerParameterComponent)

void BannerParameterComponent::OnEventBannerClick() {
    Ref<Object> goHome = Object::find("Home");
    Ref<Home> home = goHome ? goHome->get<Home>() : nullptr;
    // Checked before the sound, so a tap that comes too early or under a window passes without any
    // sign.
    if (!home || !home->isPageDrawComplete() || !home->isDialogEnd() || !home->isTutorialEnd() || ZT_WindowMng::isDrawWindow())
        return;
    home->playSe_Button(true);
    switch (moveType) {
        case browser: Device::browser->open(address(false)); break;
        case browserWithParam: Device::browser->open(address(true)); break;
        case webView:
        case inAppBrowser: TryLink::openWebView(address(false)); break;
        case webViewWithParam:
        case inAppBrowserWithParam: TryLink::openWebView(address(true)); break;
        case inAppScene: TryLink::openScreen(*home, moveValue); break;
        case inAppEventQuest: TryLink::openQuests(*home, true); break;
        case fanGroup: Device::fanGroup->open(); break;
        // none, gacha and unknown numbers end here, with just the sound played.
        default: break;
    }
}

Text BannerParameterComponent::address(bool withParam) const { return withParam ? TryLink::filled(moveValue) : TryLink::joined(moveValue); }
