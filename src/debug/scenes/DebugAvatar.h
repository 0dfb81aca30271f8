#pragma once
#include "core/SceneBase.h"

/// Shows the avatar of the present rig as its template has it, without any costume.
class DebugAvatar : public SceneBase {
    COMPONENT(DebugAvatar)
public:
    enum E_PHASE { CONNECTING, WAIT, SETUP, FADE_IN, PLAY, FADE_OUT, MAX };
    E_PHASE ePhase = CONNECTING;
    Ref<Object> goChara;

    void update() override;

private:
    void _updateConnecting();
    void _updateSetup();
    void _updateFadeIn();
};
