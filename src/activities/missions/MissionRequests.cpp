/*
 * Builds the mission requests and spreads their replies over the blackboard, the user's status and
 * the stored tables. The constructors settle the parameters, and onReply later takes the answer
 * apart. The mission list needs the most work: the server's rows are merged with finished missions
 * already stored here, then duplicates and missions outside their dates are removed. Results of
 * clearing and receiving are left on the blackboard for the page to pick up.
 */
#include "activities/missions/MissionRequests.h"

#include <unordered_set>

#include "activities/missions/MissionList.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"

namespace {
// The part before the first space, or the whole text if there is none. The result points into the
// caller's text and must not outlive it.
std::string_view dayOf(std::string_view date) { return date.substr(0, date.find(' ')); }

/// What the server no longer sends: a daily mission stays for the day on which it was cleared, any other once it is received.
bool staysInHistory(const L_MISSION& mission, const Text& nowDate) {
    // A daily mission not yet cleared has an empty day, which matches no real date, so its stored
    // copy is not kept.
    if (mission.IS_EVENT == int(MissionList::MissionEventType::Daily)) return dayOf(mission.CLEARED_DATE) == dayOf(nowDate);
    return mission.IS_RECEIVED == MissionList::Received;
}

bool isListed(const L_MISSION& mission, const DateTime& now) {
    const auto dateOf = [&now](const Text& text) { return DateTime::parse(text).value_or(now); };  // none sets no bound
    const bool isCleared = !mission.CLEARED_DATE.empty();
    // A received mission is listed whatever its dates say. A cleared one is listed through the
    // last moment for receiving, or without limit if that date is missing.
    if (mission.IS_RECEIVED == MissionList::Received || (isCleared && dateOf(mission.RECEIVE_END_DATE) >= now)) return true;
    if (dateOf(mission.TRY_START_DATE) > now) return false;
    // For an uncleared mission the end itself still counts. A cleared one that gets here has
    // missed its receiving date, and drops out if it has an end date for trying.
    return mission.TRY_END_DATE.empty() || (!isCleared && dateOf(mission.TRY_END_DATE) >= now);
}

// The flag may arrive as text, boolean or number. Text that readBool cannot read counts as set
// when it is exactly "1".
bool flagOf(const JsonValue& value) {
    if (value.kind() == JsonValue::Kind::text) return readBool(value.view()).value_or(value.view() == "1");
    return value.boolean() || value.whole() == 1;
}
}  // namespace

GetMissionEventGroupListAPI::GetMissionEventGroupListAPI(int nEventType, OnSuccess onSuccess)
    : ZT_ApiBase("/mission", "GetMissionEventGroupListAPI", std::move(onSuccess)) {
    addParam("EVENT_TYPE", nEventType);
}

void GetMissionEventGroupListAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    storeTable(reply, "L_MISSION_EVENT_GROUP");
}

GetMissionListAPI::GetMissionListAPI(int nEventType, int nEventGroup, OnSuccess onSuccess)
    : ZT_ApiBase("/mission", "GetMissionListAPI", std::move(onSuccess)) {
    addParam("EVENT_TYPE", nEventType);
    addParam("EVENT_GROUP", nEventGroup);
    putTransactionLast();
}

void GetMissionListAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"NOW_DATE", "L_MISSION", "L_REWARD"});
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    ZT_User::SetU_Status(reply);
    // Must be stored before the merge below, where staysInHistory compares clearing days with it.
    master.sMissionNowDate = reply["NOW_DATE"].text();
    // The count is not among the required keys, so the present value is passed as the fallback.
    master.nMissionBatchReceiveCount = intOf(reply["BATCH_RECEIVE_COUNT"], master.nMissionBatchReceiveCount);

    const auto missions = make<ListOf<L_MISSION>>();
    appendRows(*missions, reply["L_MISSION"]);
    // The stored missions have to be read before SetLocalMission replaces the table, or the
    // history would be lost.
    for (auto& stored : ZT_LocalData::loadData<L_MISSION>())
        if (staysInHistory(*stored, master.sMissionNowDate)) missions->push_back(stored);
    std::unordered_set<int> seen;
    const DateTime now = ZT_Clock::getServerTime();
    // The server's rows come first, so they win: if mission 12 is in the reply and also stored,
    // the stored copy is erased. The id is noted before the dates are checked, so a server row
    // that is not listed still keeps out its older copy.
    std::erase_if(*missions, [&](auto& mission) { return !seen.insert(mission->MISSION_ID).second || !isListed(*mission, now); });
    MissionList::SetLocalMission(missions);
    storeTable(reply, "L_REWARD");
}

ClearMissionAPI::ClearMissionAPI(int nMissionId, int nMissionType, OnSuccess onSuccess)
    : ZT_ApiBase("/mission", "ClearMissionAPI", std::move(onSuccess)) {
    addParam("MISSION_ID", nMissionId);
    addParam("MISSION_TYPE", nMissionType);
}

void ClearMissionAPI::onReply(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.nMissionMissionId = requiredInt(reply, "MISSION_ID");
    master.nMissionMissionIsClear = requiredInt(reply, "IS_CLEAR");
    ZT_User::SetU_Status(reply);
}

bool ReceiveMissionRewardAPI::isBatchEnabled() { return readInt(ZT_CommonSetting::Get("MISSION_BATCH_RECEIVE_ENABLED")) == 1; }

ReceiveMissionRewardAPI::ReceiveMissionRewardAPI(int nMissionId, int nIsBatch, OnSuccess onSuccess)
    : ZT_ApiBase("/mission", "ReceiveMissionRewardAPI", std::move(onSuccess)) {
    addParam("MISSION_ID", nMissionId);
    // With batches switched off, the request carries nothing but the mission id. Otherwise the tab
    // and group come from the blackboard, which must be up to date before this object is built.
    if (!isBatchEnabled()) return;
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    addParam("EVENT_TYPE", int(master.eMissionEventType));
    addParam("EVENT_GROUP", master.nMissionBannerId);
    addParam("IS_BATCH", nIsBatch);
}

void ReceiveMissionRewardAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"IS_SUCCESS"});
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.nMissionRewardStatus = requiredInt(reply, "STATUS");
    master.nMissionRewardMissionId = requiredInt(reply, "MISSION_ID");
    master.bMissionRewardIsSuccess = flagOf(reply["IS_SUCCESS"]);
    // A reply without IS_BATCH leaves the blackboard's flag as it was.
    if (hasKey(reply, "IS_BATCH")) master.bMissionRewardIsBatch = flagOf(reply["IS_BATCH"]);
    // Emptied first, so ids from an earlier receipt do not mix with the new ones.
    master.listMissionRewardMissionId.clear();
    for (const JsonValue& id : reply["MISSION_ID_LIST"]) master.listMissionRewardMissionId.push_back(intOf(id, 0));
    ZT_User::SetU_Status(reply);
    joinTable(reply, "L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
}
