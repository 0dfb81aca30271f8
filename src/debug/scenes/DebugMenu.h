#pragma once
#include "core/SceneBase.h"
#include "core/ZT_GameMain.h"

/// The first scene of a tester's build: a button for every scene of the game.
class DebugMenu : public SceneBase {
    COMPONENT(DebugMenu)
public:
    enum E_PHASE { SETUP, FADE_IN, PLAY, FADE_OUT, END, MAX };
    E_PHASE ePhase = SETUP;
    Ref<Object> goScroll, goGrid;
    ZT_GameMain::E_SCENE eSceneNext = ZT_GameMain::TITLE;

    void update() override;
    /// Goes on to the title.
    void cbTouchStart();
    OPERATION(cbTouchStart);

private:
    void _updateSetup();
    void _updateFadeIn();
    void _updateFadeOut();
    void _onClick(ZT_GameMain::E_SCENE eScene);
    void standInForTitle();
};
