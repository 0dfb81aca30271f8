/*
 * Runs the phases that the testers' scenes share: setup, fade-in, play, fade-out and the way back
 * to the debug menu. A scene adds its controls in its setup step and closes it with `finishSetup`;
 * until then that step is called again every frame. Clicks on the controls made here come to
 * `_onClick`, which deals with "exit" itself and hands other names to `onControl`.
 */
#include "debug/scenes/DebugTool.h"

#include "core/AudioMng.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_Loading.h"
#include "debug/scenes/DebugControls.h"

REGISTER(DebugTool)

void DebugTool::update() {
    switch (ePhase) {
        case SETUP: return _updateSetup();
        case FADE_IN: return _updateFadeIn();
        case PLAY: return _updatePlay();
        case FADE_OUT: return _updateFadeOut();
        case MAX: return;
    }
}

void DebugTool::finishSetup() {
    addTextButton("exit", "Exit", {0, -500}, 64);
    ZT_Loading::startFadeIn();
    ePhase = FADE_IN;
}

void DebugTool::_updateFadeIn() {
    if (!ZT_Loading::isFade()) ePhase = PLAY;
}

void DebugTool::_updateFadeOut() {
    if (ZT_Loading::isFade()) return;
    // In MAX `update` does nothing, so the scene change is asked for once.
    ePhase = MAX;
    ZT_GameMain::changeScene(ZT_GameMain::DEBUG_MENU);
}

// --- controls ----------------------------------------------------------------------------------------------------------------

Ref<Object> DebugTool::addLabel(std::string_view sName, const Text& sText, vec2 vecPos, int nSize) {
    const Ref<Object> go = DebugControls::createText(sName, goCanvasUI, sText, nSize);
    go->setAnchoredPosition(vecPos);
    return go;
}

Ref<Object> DebugTool::addTextButton(std::string_view sName, const Text& sText, vec2 vecPos, int nSize) {
    const Ref<Object> go = addLabel(sName, sText, vecPos, nSize);
    GX_wxUtility::addButton_None(*go, bind(this, &DebugTool::_onClick));
    // A finger need not hit the letters.
    const Ref<Object> goReach = GX_wxUtility::createImage("Reach", go, {});
    // Invisible, as it is there for the touch alone.
    goReach->get<Image>()->setColor({0, 0, 0, 0});
    // The anchors stretch it over the text and the size is added to that, so a text of 200 by 70
    // gets a reach of 256 by 106.
    goReach->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}, .sizeDelta{56, 36}});
    return go;
}

Ref<Object> DebugTool::addButton(std::string_view sName, std::string_view sLabelName, const Text& sLabel, float y) {
    const Ref<Object> go = DebugControls::createButton(sName, goCanvasUI, sLabelName, sLabel, 64, bind(this, &DebugTool::_onClick));
    go->setAnchoredPosition({0, y});
    return go;
}

void DebugTool::addVolumeSlider(std::string_view sName, float y) {
    DebugControls::createSlider(sName, goCanvasUI, bind(this, &DebugTool::_onSlider))->setAnchoredPosition({0, y});
}

bool DebugTool::showPlaying(const Ref<Object>& goButton, bool& bShown, bool bPlaying) {
    // Stores the new state and compares the old one with it, so the label is written only on a
    // change. The caller's flag is up to date either way.
    if (std::exchange(bShown, bPlaying) == bPlaying) return false;
    // Needs a button whose label was named "play" in `addButton`.
    DebugControls::setText(goButton->child("play"), bPlaying ? "Stop" : "Play");
    return true;
}

void DebugTool::releaseSounds() {
    // Stopped first, so that no clip is unloaded while it plays.
    AudioMng::stop();
    AudioMng::unloadAudioClip(false);
}

void DebugTool::_onClick(const Ref<Object>& go) {
    // Clicks during a fade are dropped, so `onControl` finds the setup finished and "exit" cannot
    // start a second fade-out.
    if (ePhase != PLAY) return;
    if (go->name() != "exit") return onControl(go->name());
    ZT_Loading::startFadeOut();
    ePhase = FADE_OUT;
}

void DebugTool::_onSlider(const Ref<Object>& go, float fValue) {
    if (ePhase != PLAY) return;
    // The names are those passed to `addVolumeSlider`; a slider with another name changes nothing.
    if (go->name() == "master_volume") AudioMng::setVolumeMaster(fValue);
    if (go->name() == "bgm_volume") AudioMng::setVolumeBgm(fValue);
    if (go->name() == "se_volume") AudioMng::setVolumeSe(fValue);
}
