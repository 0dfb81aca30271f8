/*
 * Prepares the window for watching talks again. wake() starts a routine that shows the connection
 * icon and waits for the talk bundle; only then is the back button connected and the list
 * requested. The icon is given back when loading ends or when the window is destroyed, whichever
 * comes first.
 */
#include "story/ZT_WinTalkMenu.h"

#include "core/ZT_Sound.h"
#include "engine/ui/controls/Button.h"
#include "net/ZT_ApiAssetMng.h"
#include "story/ZT_TalvekMng.h"
#include "ui/windows/ZT_IconConnect.h"

REGISTER(ZT_WinTalkMenu)

void ZT_WinTalkMenu::wake() {
    findParts(*this);
    _updateConnecting();
}

void ZT_WinTalkMenu::start() { ZT_WindowMng::setFilterAlpha(192); }

void ZT_WinTalkMenu::setParam(const WinParams&) {
    ZT_TalvekMng::avatarObj = Object::find("QuestUserAvatar");
    // The avatar may be missing; if found, ZT_TalvekMng keeps the reference to the hidden object.
    if (ZT_TalvekMng::avatarObj) ZT_TalvekMng::avatarObj->setActive(false);
}

Routine ZT_WinTalkMenu::_updateConnecting() {
    ZT_IconConnect::draw();
    bHoldsConnectIcon = true;
    const std::vector<Text> bundles{TalkAssetPath};
    co_await ZT_ApiAssetMng::arrival(this, bundles);
    InitializeScene();
}

void ZT_WinTalkMenu::releaseConnectIcon() {
    // The exchange clears the flag, so the call from onDestroy() after a finished load does not
    // hide an icon that somebody else is showing by then.
    if (std::exchange(bHoldsConnectIcon, false)) ZT_IconConnect::hide(false);
}

void ZT_WinTalkMenu::InitializeScene() {
    releaseConnectIcon();
    child("TalkMenuBox/BackBtn")->get<Button>()->onClick.add(bind(this, &ZT_WinTalkMenu::OnBackButtonClick));
    requestList();
}

void ZT_WinTalkMenu::OnBackButtonClick() {
    if (!isFullyShown()) return;
    ZT_Sound::playClick();
    // start() had set 192.
    ZT_WindowMng::setFilterAlpha(32);
    press(ZT_WindowMng::ZERO);
}
