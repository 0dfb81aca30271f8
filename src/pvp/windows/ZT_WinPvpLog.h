#pragma once
#include "pvp/windows/PvpWinBase.h"

/// The log of a match as text, a turn on each page.
class ZT_WinPvpLog : public PvpWinBase {
    COMPONENT(ZT_WinPvpLog)
public:
    void setParam(const WinParams& dicParam) override;
    void onPageChangeClick(const Ref<Object>& go);
    OPERATION(onPageChangeClick);

private:
    void showPage();

    std::vector<Text> listMessage;
    int nPage = 0;
};
