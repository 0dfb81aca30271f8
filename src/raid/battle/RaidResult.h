#pragma once
#include "raid/battle/RaidPageBase.h"
#include "ui/windows/ZT_WindowMng.h"

/// A page with nothing but the way home. The battle does not lead here: results are shown on the raid's map.
class RaidResult : public RaidPageBase {
    COMPONENT(RaidResult)
public:
    void start() override { ePhase = E_PHASE::SETUP; }
    void update() override;

    void onClick() { _fadeOut(); }
    OPERATION(onClick);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
};
