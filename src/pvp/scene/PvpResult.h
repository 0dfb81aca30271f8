#pragma once
#include "pvp/scene/PvpPageBase.h"
#include "ui/windows/ZT_WindowMng.h"

/// Tells how a match has ended and what it has brought, and offers to ask the opponent for his friendship.
class PvpResult : public PvpPageBase {
    COMPONENT(PvpResult)
public:
    void start() override { ePhase = E_PHASE::SETUP; }
    void update() override;
    void onClick(const Ref<Object>& go);
    OPERATION(onClick);
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void _onApplyUserFriendAPI(bool bOk);

private:
    void _setup();
    void _showIssue();
    void _end();
};
