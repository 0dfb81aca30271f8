/*
 * A press counts only in front, and closing ends the whole chain.
 */
#include "ui/windows/ZT_WinMaterialDetailWindow.h"

#include "core/ZT_Sound.h"

REGISTER(ZT_WinMaterialDetailWindow)

void ZT_WinMaterialDetailWindow::CloseDialog() {
    if (!isInFront()) return;
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
}
