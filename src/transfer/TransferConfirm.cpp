#include "transfer/TransferConfirm.h"

#include "transfer/TransferSteps.h"

REGISTER(TransferConfirm)

void TransferConfirm::OnClickStartButton() {
    if (canTap()) TransferSteps::start();
}
