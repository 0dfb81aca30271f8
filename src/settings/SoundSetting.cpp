/*
 * Carries three sliders over to the audio and the stored preferences. start() fills them from the
 * preferences and then sets IsInit; from then on a volume handler shows the new value, applies it
 * to the game's audio and the scenario player, and stores it. The stamina reminder is only stored.
 * save() is called once, when the component goes away.
 */
#include "settings/SoundSetting.h"

#include <cmath>

#include "core/AudioMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/base/Format.h"
#include "engine/scenario/ScenarioPlayer.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

REGISTER(SoundSetting)

using namespace ZT_PlayerPrefs;

void SoundSetting::start() {
    AudioMng::loadAudioClip(ZT_Def::SE_SAMPLE, "Sound/", AudioMng::GAME);
    for (auto [panel, title] : {std::pair{"BGMPanel", "BGM"}, {"SEPanel", "SE"}, {"StaminaPanel", "StaminaPushSetting_StaminaPushTitle"}})
        if (const Text text = ZT_CommonText::Get(title); !text.empty())  // none before the first tables
            child(format("{0}/Title", panel))->get<Label>()->setText(text);
    setBGMSlideBarValue();
    setSESlideBarValue();
    SetStaminaSliderValue(getData(CONFIG_STAMINA_NOTICE, 1));
    // Set last, so that value changes reported while the sliders are being filled are neither
    // applied nor stored.
    IsInit = true;
}

void SoundSetting::onDestroy() { save(); }

void SoundSetting::setBGMSlideBarValue() { setVolume("BGMPanel", getData(CONFIG_BGM_VOLUME, 1)); }
void SoundSetting::setSESlideBarValue() { setVolume("SEPanel", getData(CONFIG_SE_VOLUME, 1)); }
void SoundSetting::SetStaminaSliderValue(float value) { child("StaminaPanel/Slider")->get<Slider>()->setValue(value); }

void SoundSetting::setVolume(const char* name, float value) {
    Ref<Object> panel = child(name);
    panel->child("Slider")->get<Slider>()->setValue(value);
    // Rounded down, so 100 shows only at full volume: 0.456 gives 45 and 0.999 gives 99.
    panel->child("Value")->get<Label>()->setText(toText(int(std::floor(value * 100))));
}

void SoundSetting::setCurrentBGMValue(float value) {
    setVolume("BGMPanel", value);
    if (IsInit) ChangeBGMVolume(value);
}

void SoundSetting::ChangeBGMVolume(float value) {
    AudioMng::setVolumeBgm(value);
    ScenarioPlayer::setVolume(ScenarioPlayer::Channel::music, value);
    setData(CONFIG_BGM_VOLUME, value);
}

void SoundSetting::setCurrentSEValue(float value) {
    setVolume("SEPanel", value);
    if (IsInit) ChangeSEVolume(value);
}

void SoundSetting::ChangeSEVolume(float value) {
    AudioMng::setVolumeSe(value);
    using enum ScenarioPlayer::Channel;
    // These three channels of the scenario share the effects slider; its music follows the other
    // one.
    for (auto channel : {effect, ambience, voice}) ScenarioPlayer::setVolume(channel, value);
    setData(CONFIG_SE_VOLUME, value);
    // Silence needs no sample, and while one is pending a further move starts none.
    if (value > 0 && !IsSampleSEPlay) playSample();
}

/// At most one each half second, however much the slider moves.
Routine SoundSetting::playSample() {
    IsSampleSEPlay = true;
    // The wait comes before the sound, so a longer drag is heard after its later moves have set
    // their volume.
    co_await seconds(0.5);
    AudioMng::playSE(ZT_Def::SE_SAMPLE);
    IsSampleSEPlay = false;
}

void SoundSetting::OnSliderValueChange(float value) {
    if (IsInit) setData(CONFIG_STAMINA_NOTICE, value);
}
