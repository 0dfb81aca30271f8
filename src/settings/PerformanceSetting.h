#pragma once
#include "home/PageBase.h"

class Slider;

/// How smoothly the home scene and the battles move: levels 0 to 2, which `ZT_Def::frameRateOf` reads. The home scene takes its
/// own when the page goes, battles when they begin.
class PerformanceSetting : public PageBase {
    COMPONENT(PerformanceSetting)
public:
    void wake() override;
    void onDestroy() override;

    void SetHomeSliderValue(float value);
    void SetQuestSliderValue(float value);

private:
    Ref<Slider> slider(const char* panel) const;
};
