/*
 * Plays the click sound and closes the window, provided it is in front.
 */
#include "transfer/ZT_WinInheritingError.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"

REGISTER(ZT_WinInheritingError)

void ZT_WinInheritingError::cbCloseButtonClick() {
    if (!isInFront()) return;
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    ZT_WindowMng::closeWindow(0);
}
