#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The testers' switches of a quest. An entry bears the number of its switch in its name and reports as the right button.
class ZT_WinQuestDebug : public ZT_WinBase {
    COMPONENT(ZT_WinQuestDebug)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }
};
