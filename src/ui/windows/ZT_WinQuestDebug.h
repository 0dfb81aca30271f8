#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The list of all testers' menus: the footer's, a quest's, a raid's. Each row is a switch that bears its number in its name, and
/// reports every change as the right button.
class ZT_WinQuestDebug : public ZT_WinBase {
    COMPONENT(ZT_WinQuestDebug)
public:
    /// In the place of the window in front. Rows beyond `switches` begin off.
    static void open(const std::vector<Text>& labels, const std::vector<bool>& switches, const ZT_WindowMng::OnButtonClick& onRow);

    void setParam(const WinParams& dicParam) override;
    void onToggleClick(const Ref<Object>& go);

private:
    void addRow(Object& goGrid, int nRow, const WinParams& dicParam);
};
