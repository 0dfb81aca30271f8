#include "ui/windows/ZT_WinMaterialDetailWindow.h"

#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"

REGISTER(ZT_WinMaterialDetailWindow)

void ZT_WinMaterialDetailWindow::CloseDialog() {
    if (!isInFront()) return;
    ZT_Sound::loadPlaySE(ZT_Def::SE_CLICK_OK, "");
    ZT_WindowMng::closeWindow(0);
}
