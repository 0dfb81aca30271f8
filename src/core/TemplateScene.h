#pragma once
#include "core/SceneBase.h"
#include "core/ZT_GameMain.h"

/// What new scenes begin with: it fades in, plays, and fades out toward the next one.
class TemplateScene : public SceneBase {
    COMPONENT(TemplateScene)
public:
    enum E_PHASE { SETUP, FADE_IN, PLAY, FADE_OUT, MAX };
    E_PHASE ePhase = SETUP;
    ZT_GameMain::E_SCENE eNextScene = ZT_GameMain::HOME;

    void update() override;
};
