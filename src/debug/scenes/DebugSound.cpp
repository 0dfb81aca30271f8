/*
 * Steps through the sound table with two separate choices, one for music and one for effects, and
 * offers three volumes. DebugTool runs the phases and passes on clicks by object name. In PLAY the
 * labels follow what AudioMng reports, so a sound that ends by itself also resets its button.
 */
#include "debug/scenes/DebugSound.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "data/records/System.h"
#include "debug/scenes/DebugControls.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"

REGISTER(DebugSound)

void DebugSound::wake() {
    DebugTool::wake();
    Time::setFrameRate(ZT_Def::FPS_LV4);
}

void DebugSound::update() {
    DebugTool::update();
    // Must follow the base update, whose setup phase creates `goBeat`.
    DebugControls::setText(goBeat, toText(AudioMng::nBeat));
}

void DebugSound::_updateSetup() {
    ZT_Sound::setup();
    for (auto& [sName, row] : ZT_Sound::getSoundList()) listSeList.push_back(sName);
    const Text sFirst = listSeList.empty() ? Text("") : listSeList.front();
    addVolumeSlider("master_volume", 500);
    addTextButton("bgm_name", sFirst, {0, 300});
    goPlayBtnBgm = addButton("Button_bgm", "play", "Play", 200);
    addVolumeSlider("bgm_volume", 100);
    addTextButton("se_name", sFirst, {0, -100});
    goPlayBtnSe = addButton("Button_se", "play", "Play", -200);
    addVolumeSlider("se_volume", -300);
    goBeat = addLabel("Beat", "Beat", {300, -450});
    // Matches the sliders, which start at 1 but have no effect before PLAY.
    AudioMng::setVolumeMaster(1);
    AudioMng::setVolumeBgm(1);
    AudioMng::setVolumeSe(1);
    finishSetup();
}

void DebugSound::_updatePlay() {
    showPlaying(goPlayBtnBgm, bPlayBgm, AudioMng::isPlayBgm());
    showPlaying(goPlayBtnSe, bPlaySe, AudioMng::isPlaySe());
}

void DebugSound::onControl(const Text& sName) {
    constexpr float fade = 0.3f;
    // An empty list has no entry to play, and its size would be a division by zero below.
    if (listSeList.empty()) return;
    if (sName == "Button_bgm") return bPlayBgm ? AudioMng::stopBGM(fade) : AudioMng::playBGM(listSeList[nBgmNum], fade);
    if (sName == "Button_se") return ZT_Sound::loadPlaySE(listSeList[nSeNum]);
    int& nChosen = sName == "bgm_name" ? nBgmNum : nSeNum;
    // Wraps at the end: with 3 sounds, index 2 goes to (2 + 1) % 3 = 0.
    nChosen = (nChosen + 1) % int(listSeList.size());
    DebugControls::setText(goCanvasUI->child(sName), listSeList[nChosen]);
}
