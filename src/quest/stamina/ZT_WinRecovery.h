#pragma once
#include "ui/windows/ZT_WinBase.h"

/// A small question about stamina that closes at either answer.
class ZT_WinRecovery : public ZT_WinBase {
    COMPONENT(ZT_WinRecovery)
public:
    void setParam(const WinParams& dicParam) override;
    void cbYesButtonClick();
    OPERATION(cbYesButtonClick);
    void cbNoButtonClick();
    OPERATION(cbNoButtonClick);
};
