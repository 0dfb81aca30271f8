/*
 * The retry press closes the window before it asks for the reconnection.
 */
#include "ui/windows/ZT_WinError.h"

#include "net/ZT_ApiMng.h"

REGISTER(ZT_WinError)

void ZT_WinError::cbRetryClick() {
    if (!isInFront()) return;
    close();
    ZT_ApiMng::reConnect();
}

void ZT_WinError::cbTitleClick() { leave(); }
