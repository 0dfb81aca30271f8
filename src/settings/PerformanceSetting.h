#pragma once
#include "home/PageBase.h"

/// How smoothly the home scene and the battles move: levels 0 to 2, which `ZT_Def::frameRateOf` reads. Battles look at theirs when
/// they begin.
class PerformanceSetting : public PageBase {
    COMPONENT(PerformanceSetting)
public:
    void onPageStart() override;
    void onDestroy() override;

    void onHomeLevel(float level);
    OPERATION(onHomeLevel);
    void onQuestLevel(float level);
    OPERATION(onQuestLevel);
    void SetHomeSliderValue(float value);
    void SetQuestSliderValue(float value);
};
