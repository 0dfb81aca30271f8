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
    auto show = [](const Ref<Object>& panel, const char* title, float level) {
        panel->child("Title")->get<Label>()->setText(ZT_CommonText::Get(title));
        panel->child("Slider")->get<Slider>()->setValue(level);
    };
    show(child("Paper/HomePanel"), "PerformanceSetting_HomeQualityTitle", getData(CONFIG_HOME_QUALITY, 2));
    show(child("Paper/QuestPanel"), "PerformanceSetting_QuestQualityTitle", getData(CONFIG_QUEST_QUALITY, 2));
}

void PerformanceSetting::onDestroy() { save(); }

void PerformanceSetting::onHomeLevel(float level) {
    setData(CONFIG_HOME_QUALITY, level);
    Time::setFrameRate(ZT_Def::frameRateOf(level));
}

void PerformanceSetting::onQuestLevel(float level) { setData(CONFIG_QUEST_QUALITY, level); }
