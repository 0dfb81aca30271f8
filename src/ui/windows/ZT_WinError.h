#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Offers to send a failed request again, or to leave.
class ZT_WinError : public ZT_WinBase {
    COMPONENT(ZT_WinError)
public:
    void cbRetryClick();
    OPERATION(cbRetryClick);
    void cbTitleClick();
    OPERATION(cbTitleClick);
};
