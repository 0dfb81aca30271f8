/*
 * Marks the page as ACT_OUT before going back, if taps are accepted at all.
 */
#include "transfer/TransferLastPage.h"

#include "home/Home.h"

REGISTER(TransferLastPage)

void TransferLastPage::leave(bool isOk) {
    if (!canTap()) return;
    ePhase = ACT_OUT;
    home().playSe_Button(isOk);
    home().prevPage();
}
