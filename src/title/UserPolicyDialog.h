#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Asks new players to agree to the terms. The back key does not get around it.
class UserPolicyDialog : public ZT_WinBase {
    COMPONENT(UserPolicyDialog)
public:
    void setParam(const WinParams& dicParam) override { readCommonKeys(dicParam); }

    void OnGoToPolicyButton();
    OPERATION(OnGoToPolicyButton);
};
