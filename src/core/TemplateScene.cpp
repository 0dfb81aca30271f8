/*
 * Moves through the phases, at most one per frame. PLAY lasts until other code sets FADE_OUT,
 * which only waits for a running fade to end.
 */
#include "core/TemplateScene.h"

#include "core/ZT_Loading.h"

REGISTER(TemplateScene)

void TemplateScene::update() {
    switch (ePhase) {
        case SETUP:
            ZT_Loading::startFadeIn();
            ePhase = FADE_IN;
            break;
        case FADE_IN:
            if (!ZT_Loading::isFade()) ePhase = PLAY;
            break;
        case FADE_OUT:
            if (!ZT_Loading::isFade()) ZT_GameMain::changeScene(eNextScene);
            break;
        default: break;
    }
}
