#pragma once
#include "engine/object/Component.h"
#include "raid/battle/RaidMain.h"

/// A page of the raid's scene. Its object bears the name of its class.
class RaidPageBase : public Component {
    COMPONENT(RaidPageBase)
public:
    enum class E_PHASE { NONE, SETUP, CONNECTING, WAIT, ACT_IN, DRAW, ACT_OUT, HIDE };

    E_PHASE ePhase = E_PHASE::NONE;
    std::vector<Ref<Object>> listUiParts;
    Ref<RaidMain> cRaid;

    void wake() override;
    Text keyName() const { return Text(className()); }

protected:
    void _fadeIn();
    void _fadeOut();
};
