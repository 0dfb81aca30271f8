/*
 * Fills the box from the transfer record stored on the device.
 */
#include "transfer/TransferPublishIdConfirm.h"

#include "transfer/TransferSteps.h"

REGISTER(TransferPublishIdConfirm)

void TransferPublishIdConfirm::onPageStart() { TransferSteps::showCode(*child("TransferPublishIdConfirmBox")); }
