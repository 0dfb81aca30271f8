#include "settings/PerformanceSetting.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/object/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

REGISTER(PerformanceSetting)

using namespace ZT_PlayerPrefs;

void PerformanceSetting::onPageStart() {
    child("Paper/HomePanel/Title")->get<Label>()->setText(ZT_CommonText::Get("PerformanceSetting_HomeQualityTitle"));
    child("Paper/QuestPanel/Title")->get<Label>()->setText(ZT_CommonText::Get("PerformanceSetting_QuestQualityTitle"));
    SetHomeSliderValue(getData(CONFIG_HOME_QUALITY, 2));
    SetQuestSliderValue(getData(CONFIG_QUEST_QUALITY, 2));
}

void PerformanceSetting::SetHomeSliderValue(float value) { child("Paper/HomePanel/Slider")->get<Slider>()->setValue(value); }
void PerformanceSetting::SetQuestSliderValue(float value) { child("Paper/QuestPanel/Slider")->get<Slider>()->setValue(value); }

void PerformanceSetting::onDestroy() { save(); }

void PerformanceSetting::onHomeLevel(float level) {
    setData(CONFIG_HOME_QUALITY, level);
    Time::setFrameRate(ZT_Def::frameRateOf(level));
}

void PerformanceSetting::onQuestLevel(float level) { setData(CONFIG_QUEST_QUALITY, level); }
