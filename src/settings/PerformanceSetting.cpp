/*
 * Shows the stored quality levels of the home scene and the quests on two sliders and stores them
 * again when the page is destroyed. Until then the sliders alone hold what the player has set. The
 * home level also sets the frame rate at that moment, while the quest level is just stored.
 */
#include "settings/PerformanceSetting.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/object/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

REGISTER(PerformanceSetting)

using namespace ZT_PlayerPrefs;

void PerformanceSetting::wake() {
    PageBase::wake();
    child("Paper/HomePanel/Title")->get<Label>()->setText(ZT_CommonText::Get("PerformanceSetting_HomeQualityTitle"));
    child("Paper/QuestPanel/Title")->get<Label>()->setText(ZT_CommonText::Get("PerformanceSetting_QuestQualityTitle"));
    // Both levels start at 2 if nothing has been stored yet.
    SetHomeSliderValue(getData(CONFIG_HOME_QUALITY, 2));
    SetQuestSliderValue(getData(CONFIG_QUEST_QUALITY, 2));
}

Ref<Slider> PerformanceSetting::slider(const char* panel) const { return child(panel)->child("Slider")->get<Slider>(); }
void PerformanceSetting::SetHomeSliderValue(float value) { slider("Paper/HomePanel")->setValue(value); }
void PerformanceSetting::SetQuestSliderValue(float value) { slider("Paper/QuestPanel")->setValue(value); }

void PerformanceSetting::onDestroy() {
    // The sliders must still exist at this point, as a new setting is held nowhere else.
    const float home = slider("Paper/HomePanel")->value();
    setData(CONFIG_HOME_QUALITY, home);
    setData(CONFIG_QUEST_QUALITY, slider("Paper/QuestPanel")->value());
    save();
    Time::setFrameRate(ZT_Def::frameRateOf(home));
}
