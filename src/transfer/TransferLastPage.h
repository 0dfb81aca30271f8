#pragma once
#include "home/PageBase.h"

/// The last page on either device. Only its own button has it animated; any other way out takes it away at once.
class TransferLastPage : public PageBase {
    COMPONENT(TransferLastPage)
public:
    void hideParts() override { if (isDraw()) hideNatural(); }

protected:
    void leave(bool isOk);  // for the page before
};
