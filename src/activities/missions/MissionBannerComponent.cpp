/*
 * Shows the banner of an event and, on a press, has the MissionList above it open that event's
 * missions.
 */
#include "activities/missions/MissionBannerComponent.h"

#include "activities/missions/MissionList.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"

REGISTER(MissionBannerComponent)

void MissionBannerComponent::Init(const Ref<L_MISSION_EVENT_GROUP>& missionBanner) {
    // Without a group the banner stays as it is.
    if (!missionBanner) return;
    lMissionBanner = missionBanner;
    showPicture(missionBanner->ASSET_NAME);
    setRemainText(missionBanner->END_DATE);
}

void MissionBannerComponent::OnMissionButtonClick() {
    const Ref<MissionList> page = object().getAbove<MissionList>();
    if (!lMissionBanner || !page || !page->isOpen()) return;
    ZT_Sound::playClick();
    // Set first, because the list that opens asks for the missions of this id.
    ZT_GameMaster::getInstance().nMissionBannerId = lMissionBanner->ID;
    page->changeListType();
}
