#pragma once
#include "story/TalkList.h"
#include "ui/windows/ZT_WinBase.h"

/// The window in which watched talks are seen again: "Win_TalkMenu" in "Graphics/Talvek/Prefab/". Its back button is its close button.
class ZT_WinTalkMenu : public ZT_WinBase, public TalkList {
    COMPONENT(ZT_WinTalkMenu)
public:
    ZT_WinTalkMenu() : TalkList("talvekcommon") {}
    void wake() override;
    void start() override;
    void onDestroy() override { releaseConnectIcon(); }
    void setParam(const WinParams&) override;
    void OnBackButtonClick();

private:
    Routine _updateConnecting();
    void InitializeScene();
    void releaseConnectIcon();

    bool bHoldsConnectIcon = false;
};
