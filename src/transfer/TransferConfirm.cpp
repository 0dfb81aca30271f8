#include "transfer/TransferConfirm.h"

#include "home/Home.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferConfirm)

void TransferConfirm::OnClickStartButton() {
    if (canTap()) TransferSteps::start();
}

void TransferConfirm::onClickCancelButton() {
    if (!canTap()) return;
    ePhase = ACT_OUT;
    home().playSe_Button(false);
    home().prevPage();
}
