#pragma once
#include "engine/object/Component.h"
#include "engine/object/Routine.h"

/// The volumes of music and effects, which hold as soon as a slider moves, and whether the device reminds of full stamina, which
/// holds from the player's next status on. A page of the home scene shows it, and a window of the title.
class SoundSetting : public Component {
    COMPONENT(SoundSetting)
public:
    void start() override;
    void onDestroy() override;

    void setCurrentBGMValue(float value);
    OPERATION(setCurrentBGMValue);
    void setCurrentSEValue(float value);
    OPERATION(setCurrentSEValue);
    void OnSliderValueChange(float value);  // the reminder: 1 on, 0 off
    OPERATION(OnSliderValueChange);

    // Each applies and stores a volume.
    void ChangeBGMVolume(float value);
    void ChangeSEVolume(float value);
    // Each puts the stored volume on its slider.
    void setBGMSlideBarValue();
    void setSESlideBarValue();
    void SetStaminaSliderValue(float value);

private:
    void setVolume(const char* name, float value);
    Routine playSample();

    bool IsInit = false;
    bool IsSampleSEPlay = false;  // one is about to be heard
};
