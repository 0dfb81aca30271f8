/*
 * Fills a small question window with title and message. Both handlers just play a click and close
 * it; neither passes on an answer.
 */
#include "quest/stamina/ZT_WinRecovery.h"

#include "core/ZT_Sound.h"

REGISTER(ZT_WinRecovery)

void ZT_WinRecovery::setParam(const WinParams& dicParam) {
    setText("DialogTitle", dicParam.get(ZT_WindowMng::KEY_TITLE));
    setText("Message", dicParam.get(ZT_WindowMng::KEY_MESSAGE));
}

void ZT_WinRecovery::cbYesButtonClick() {
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
}

void ZT_WinRecovery::cbNoButtonClick() {
    ZT_Sound::playClick(false);
    ZT_WindowMng::closeWindow(0);
}
