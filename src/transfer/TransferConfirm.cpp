#include "transfer/TransferConfirm.h"

#include "home/Home.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferConfirm)

void TransferConfirm::OnClickStartButton() {
    if (canTap()) TransferSteps::start(bind(this, &TransferConfirm::_onStartUserTransferAPI));
}

void TransferConfirm::onClickCancelButton() {
    if (!canTap()) return;
    home().playSe_Button(false);
    home().prevPage();
}

void TransferConfirm::_onStartUserTransferAPI(bool success) {
    if (success) TransferSteps::openQuit(bind(this, &TransferConfirm::onWindowClick));
}

void TransferConfirm::onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) { TransferSteps::quit(); }
