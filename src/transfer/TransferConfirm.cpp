/*
 * Hands the start button's tap to TransferSteps, and only while the page accepts taps.
 */
#include "transfer/TransferConfirm.h"

#include "engine/input/Pointer.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferConfirm)

void TransferConfirm::onPageIn() { Pointer::ignoreRepeats(); }

void TransferConfirm::OnClickStartButton() {
    if (canTap()) TransferSteps::start();
}
