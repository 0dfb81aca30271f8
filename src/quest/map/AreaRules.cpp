/*
 * Works out what the area page needs from its status rows and from the clock. frontOf makes one
 * pass over the rows, takeUnborn compares them with the births noted on this device and saves the
 * result at once, and isListed checks a single event against today.
 */
#include "quest/map/AreaRules.h"

#include <algorithm>

#include "data/ZT_LocalData.h"
#include "quest/AreaInfo.h"
#include "quest/QuestDates.h"

namespace {
bool isShownOpen(const L_AREA_STATUS& area) { return area.DISP_FLAG == 1 && area.LOCK_FLAG == 1; }
}  // namespace

namespace AreaRules {
Front frontOf(const ListOf<L_AREA_STATUS>& areas) {
    Front front;
    int lastAnnounced = 0, lastCleared = 0;
    for (auto& area : areas) {
        // The last row that fits wins, so these two follow the order of the table, while nTopArea
        // is a true maximum.
        if (area->AREA_IS_CLEAR == 1 || (isShownOpen(*area) && area->COMMING_SOON_FLAG == 0)) front.nNextNum = front.nTalkNum = area->AREA_ID;
        if (area->COMMING_SOON_FLAG == 1) lastAnnounced = area->AREA_ID;
        if (area->AREA_IS_CLEAR == 1) lastCleared = area->AREA_ID;
        if (area->DISP_FLAG == 1) front.nTopArea = std::max(front.nTopArea, area->AREA_ID);
    }
    // With 1 to 4 cleared and 5 announced, the marker goes, but nTalkNum stays 4.
    if (lastAnnounced == lastCleared + 1) front.nNextNum = 0;
    return front;
}

std::vector<int> takeUnborn(const ListOf<L_AREA_STATUS>& areas) {
    const auto born = ZT_LocalData::loadOrEmpty<L_AREA_ANIMATION>();
    const auto note = [&born](int id) {
        L_AREA_ANIMATION& row = *born->emplace_back(make<L_AREA_ANIMATION>());
        row.AREA_ID = id;
        row.EFFECT_FLAG = 1;
    };
    // On a new device only the newest is news.
    if (born->empty())
        for (auto& area : areas)
            if (area->AREA_ID != 1 && isShownOpen(*area)) note(area->AREA_ID - 1);

    // With 1 to 4 open and no rows yet, 1, 2 and 3 have just been noted, so only 4 can be unborn.
    std::vector<int> unborn;
    for (auto& area : areas) {
        if (area->AREA_ID == 1 || !isShownOpen(*area) || area->EFFECT_FLAG != 0 || area->COMMING_SOON_FLAG != 0) continue;
        if (born->find(&L_AREA_ANIMATION::AREA_ID, area->AREA_ID)) continue;
        note(area->AREA_ID);
        unborn.push_back(area->AREA_ID);
    }
    // Saved before anything plays, so a birth that is cut short does not come again.
    ZT_LocalData::saveData(born);
    return unborn;
}

bool isListed(const AreaInfo& event) {
    constexpr int ofAWeekday = 1, lastOfAPeriod = 6;
    // Only kinds 1 to 6 keep to a schedule.
    if (event.TypeOfEvent < ofAWeekday || event.TypeOfEvent > lastOfAPeriod) return true;
    const bool hasBegun = event.TypeOfEvent == ofAWeekday ? QuestDates::GetDayOfWeek() == event.DayOfWeek : QuestDates::CheckEventStart(event.EventStart);
    return hasBegun && QuestDates::CheckEventEnd(event.EventEnd);
}
}  // namespace AreaRules
