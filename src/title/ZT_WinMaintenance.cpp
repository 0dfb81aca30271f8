#include "title/ZT_WinMaintenance.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"

REGISTER(ZT_WinMaintenance)

void ZT_WinMaintenance::setParam(const WinParams& dicParam) {
    setText("Title/Text", dicParam.get(ZT_WindowMng::KEY_TITLE));
    setText("Message", dicParam.get(ZT_WindowMng::KEY_MESSAGE));
}

void ZT_WinMaintenance::cbCloseButtonClick() {
    if (!isInFront()) return;
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    ZT_WindowMng::closeWindow(0);
}
