#pragma once
#include "engine/object/Component.h"
#include "pvp/scene/PvpMain.h"

/// A page of the match's scene. Its object bears the name of its class; it begins beneath the cover, and fades in when it is ready.
class PvpPageBase : public Component {
    COMPONENT(PvpPageBase)
public:
    enum class E_PHASE { NONE, SETUP, CONNECTING, WAIT, ACT_IN, DRAW, ACT_OUT, HIDE };

    E_PHASE ePhase = E_PHASE::NONE;
    Ref<PvpMain> cPvp;

    void wake() override;
    Text keyName() const { return Text(className()); }

protected:
    void _gotoFadeIn();   // and ACT_IN
    void _gotoFadeOut();  // and ACT_OUT
};
