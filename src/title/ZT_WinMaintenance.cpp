/*
 * Puts the given title and message into the notice, whose button closes it only while it is in
 * front.
 */
#include "title/ZT_WinMaintenance.h"

#include "core/ZT_Sound.h"

REGISTER(ZT_WinMaintenance)

void ZT_WinMaintenance::setParam(const WinParams& dicParam) {
    setText("Title/Text", dicParam.get(ZT_WindowMng::KEY_TITLE));
    setText("Message", dicParam.get(ZT_WindowMng::KEY_MESSAGE));
}

void ZT_WinMaintenance::cbCloseButtonClick() {
    if (!isInFront()) return;
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
}
