#include "transfer/TransferPublishIdConfirm.h"

#include "home/Home.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferPublishIdConfirm)

void TransferPublishIdConfirm::onPageStart() { TransferSteps::showCode(*child("TransferPublishIdConfirmBox")); }

void TransferPublishIdConfirm::OnConfirmButtonClick() {
    if (!canTap()) return;
    ePhase = ACT_OUT;
    home().playSe_Button(true);
    home().prevPage();
}
