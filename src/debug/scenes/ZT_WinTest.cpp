/*
 * A click in front opens another Win_Test up to entry 1, and closes beyond that.
 */
#include "debug/scenes/ZT_WinTest.h"

REGISTER(ZT_WinTest)

void ZT_WinTest::cbWindowClick() {
    if (!isInFront()) return;
    if (nEntryId > 1) return ZT_WindowMng::closeWindow(0);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_Test", ZT_WindowMng::COMMON_PREFAB_PATH, {});
}
