/*
 * Declares an event's banner, which keeps the group given to Init for the later press.
 */
#pragma once
#include "activities/EventBanner.h"

struct L_MISSION_EVENT_GROUP;

/// Leads to the missions of one event.
class MissionBannerComponent : public EventBanner {
    COMPONENT(MissionBannerComponent)
public:
    void Init(const Ref<L_MISSION_EVENT_GROUP>& missionBanner);
    void setRemainText(const Text& remainTimeText) { showEndDate(object(), remainTimeText, "MissionBanner_LimitTimeText"); }
    void OnMissionButtonClick();
    OPERATION(OnMissionButtonClick);

private:
    // Empty until Init gets a group; a press then does nothing.
    Ref<L_MISSION_EVENT_GROUP> lMissionBanner;
};
