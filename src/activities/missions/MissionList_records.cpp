/*
 * Keeps the locally stored mission and reward tables in step with what the player clears and
 * receives. The two setters put a table into the game data and save it in one step, so memory and
 * storage change together. Receiving marks missions as history and drops rewards that have lost
 * their last open mission, while clearing just stamps a date. The remaining functions load, order
 * and look up records for the list that shows them.
 */
#include <algorithm>

#include "activities/missions/MissionList.h"
#include "core/ZT_Clock.h"
#include "data/ZT_GameData.h"
#include "data/ZT_User.h"

void MissionList::SetLocalMission(const Ref<ListOf<L_MISSION>>& missions) { ZT_LocalData::saveData(gameData().listL_Mission = missions); }
void MissionList::SetLocalMissionReward(const Ref<ListOf<L_REWARD>>& rewards) { ZT_LocalData::saveData(gameData().listL_Reward = rewards); }

Ref<ListOf<L_MISSION>> MissionList::GetLocalMissionList(const ZT_LocalData::Conditions& conditions) {
    return ZT_LocalData::loadData<L_MISSION>(conditions);
}

Ref<ListOf<L_REWARD>> MissionList::GetLocalMissionRewardList() { return ZT_LocalData::loadData<L_REWARD>(); }

/// A whole batch at once, so that each table is written once.
void MissionList::ReceiveLocalMissionReward(const Ref<U_STATUS>& status, std::span<const int> missionIds) {
    // A status whose USER_ID is not positive is ignored, and the missions are marked all the same.
    if (status && status->USER_ID > 0) ZT_User::SetU_Status(status);
    const Ref<ListOf<L_MISSION>> missions = gameData().listL_Mission;
    std::vector<int> unused;  // rewards that no open mission shows any more
    for (auto& mission : missions) {
        if (std::ranges::count(missionIds, mission->MISSION_ID) == 0) continue;
        mission->IS_RECEIVED = Received;
        mission->LIST_STATUS = int(MissionDisplayStatusCode::Log);
        unused.push_back(mission->REWARD_ID);
    }
    SetLocalMission(missions);
    // Missions may share a reward. If 4 and 5 both give reward 7 and just 4 was received, 5 is
    // still Normal, so 7 leaves the list and its record stays.
    for (auto& mission : missions)
        if (mission->LIST_STATUS == int(MissionDisplayStatusCode::Normal)) std::erase(unused, mission->REWARD_ID);
    const auto rewards = GetLocalMissionRewardList();
    // The number of erased records is the condition, so the table is written again only when
    // something was removed.
    if (rewards && std::erase_if(*rewards, [&](auto& reward) { return std::ranges::count(unused, reward->REWARD_ID) > 0; }))
        SetLocalMissionReward(rewards);
}

// A filled CLEARED_DATE is what makes the row offer its receive button. The reward records stay
// untouched.
void MissionList::ClearLocalMissionReward(int missionId) {
    for (auto& mission : gameData().listL_Mission)
        if (mission->MISSION_ID == missionId) mission->CLEARED_DATE = ZT_Clock::getServerTime().text();
    SetLocalMission(gameData().listL_Mission);
}

Ref<ListOf<L_MISSION>> MissionList::sortLocalMissionList(Ref<ListOf<L_MISSION>> missions, MissionDisplayStatusCode status) {
    if (!missions) return {};
    const DateTime now = ZT_Clock::getServerTime();  // once: an order must not change while it is sorted
    // A mission without a readable date counts as cleared right now, which puts it at the front of
    // the history.
    const auto clearedAt = [&now](const Ref<L_MISSION>& mission) { return DateTime::parse(mission->CLEARED_DATE).value_or(now); };
    // The history runs from the latest clearing backwards. showMissionList relies on this when it
    // cuts off the tail.
    if (status == MissionDisplayStatusCode::Log)
        std::ranges::stable_sort(*missions, std::greater(), clearedAt);
    else
        std::ranges::stable_sort(*missions, {}, [](const Ref<L_MISSION>& mission) { return mission->VIEW_ORDER; });
    return missions;
}

DateTime MissionList::getDateTimeObj(const Text& date) { return DateTime::parse(date).value_or(ZT_Clock::getServerTime()); }

Ref<L_REWARD> MissionList::GetRewardInfo(int rewardId, const Ref<ListOf<L_REWARD>>& rewards) {
    return rewards ? rewards->find(&L_REWARD::REWARD_ID, rewardId) : nullptr;
}

Text MissionList::getMissionTryUrl(const L_MISSION& mission) {
    return mission.TRY_MOVE_VALUE.empty() ? mission.TRY_MOVE_VALUE : TryLink::filled(mission.TRY_MOVE_VALUE);
}
