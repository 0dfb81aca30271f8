/*
 * Empties the password field when the page starts, sends what was typed once the button is tapped,
 * and goes on to the page with the code if the request succeeds. A refused password opens a dialog
 * instead.
 */
#include "transfer/TransferPublishId.h"

#include "core/ZT_Sound.h"
#include "home/HomePages.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferPublishId)

void TransferPublishId::onPageStart() { TransferPassword = TransferSteps::showPublish(*child("TransferPublishBox")); }

void TransferPublishId::OnClickPublishButton() {
    if (!canTap()) return;
    ZT_Sound::playClick();
    if (!TransferSteps::publish(TransferPassword->text(), bind(this, &TransferPublishId::_onPublishUserTransferAPI)))
        TransferSteps::openPasswordRule(*child("TransferPublishBox"));
}

void TransferPublishId::_onPublishUserTransferAPI(bool success) {
    if (success && isDraw()) home().changePage(Home::TRANSFER_PUBLISH_ID_CONFIRM);
}
