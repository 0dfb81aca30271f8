/*
 * Builds the requests that prepare, start or resume a quest and takes in their replies. Both
 * prepare requests end in `takePrepareReply`, which records the status and, if it is READY,
 * replaces the tables of the run. The start replies bring the player's status and a playing flag,
 * the resume check just such a flag. Results are left in `ZT_GameMaster` and `ZT_GameData`, where
 * the callers look them up.
 */
#include "quest/requests/QuestRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Battle.h"
#include "data/records/Replies.h"

namespace {
/// A table of a prepare reply, and what it means if the reply lacks it.
struct PreparedTable {
    // `malformed` tables are demanded before the first one is set. `untouched` keeps the old rows,
    // `emptied` clears them without a save, and `emptiedAndStored` saves the cleared table too.
    enum Absence { malformed, untouched, emptied, emptiedAndStored };
    const char* name;
    Absence absence;
    // For an ordinary quest such a table is neither demanded nor set nor cleared, even if the
    // reply contains it.
    bool eventOnly = false;
};

// Tables are stored in this order. L_TEMP_STATUS and L_TEMP_STAGE are missing here because
// `storePreparedTables` handles them itself, ahead of the list.
constexpr PreparedTable preparedLists[] = {
    {"L_TEMP_FRIEND", PreparedTable::malformed},
    {"L_TEMP_DECK", PreparedTable::malformed},
    {"L_TEMP_AVATAR_SKILL", PreparedTable::malformed},
    {"L_TEMP_BATTLE_SKILL", PreparedTable::malformed},
    {"L_TEMP_SKILL_UPPER", PreparedTable::malformed},
    {"L_TEMP_SKILL", PreparedTable::malformed},
    {"L_TEMP_SKILL_FLOOR", PreparedTable::emptied},
    {"L_TEMP_ENEMY", PreparedTable::malformed},
    {"L_TEMP_ENEMY_DETAIL", PreparedTable::malformed},
    {"L_TEMP_ENEMY_DROP", PreparedTable::malformed},
    {"L_TEMP_EVENT_POINT", PreparedTable::malformed, true},
    {"L_TEMP_GP", PreparedTable::malformed},
    {"L_TEMP_TREASURE", PreparedTable::malformed},
    {"L_TEMP_NOTE", PreparedTable::malformed},
    {"L_TEMP_BONUS_CHARACTER", PreparedTable::malformed},
    {"L_TEMP_BONUS_SYMBOL", PreparedTable::malformed},
    {"L_TEMP_BONUS_VOLUME", PreparedTable::malformed},
    {"L_TEMP_SIGNBOARD", PreparedTable::malformed},
    {"L_TEMP_GOAL", PreparedTable::malformed},
    {"QUEST_LIMIT_CHECK_DATA", PreparedTable::untouched, true},
    {"L_TEMP_RECOVERY", PreparedTable::untouched},
    {"L_TEMP_UNLOCK_KEY", PreparedTable::untouched, true},
    {"L_TEMP_UNLOCK", PreparedTable::emptiedAndStored, true},
    {"L_TEMP_DOOR", PreparedTable::untouched},
    {"L_TEMP_SWITCH", PreparedTable::untouched},
    {"L_TEMP_NPC", PreparedTable::untouched},
    {"L_TEMP_DAMAGE_EFFECT", PreparedTable::untouched},
    {"L_TEMP_EFFECT_TILE", PreparedTable::untouched},
    {"L_TEMP_BREAK_TILE", PreparedTable::untouched},
    {"L_TEMP_WARP", PreparedTable::untouched},
};

/// A table whose value is null stays as it is and is stored again.
void storePreparedList(const JsonValue& reply, const PreparedTable& table) {
    // The result of `find` is dereferenced at once, so a name added to `preparedLists` must also
    // be in the type list of `ZT_GameData`.
    const ZT_GameData::Slot& slot = *ZT_GameData::find(ZT_GameData::getInstance().GetTypeDataList(), table.name);
    if (hasKey(reply, table.name)) {
        slot.set(reply[table.name]);
        slot.save();
        return;
    }
    if (table.absence == PreparedTable::untouched) return;
    slot.clear();
    // L_TEMP_UNLOCK is saved when cleared, L_TEMP_SKILL_FLOOR is not: without a further save, its
    // stored rows stay as they were.
    if (table.absence == PreparedTable::emptiedAndStored) slot.save();
}

// Demands the required keys in a pass of its own, so that a reply lacking one is turned down
// before the tables of the previous quest are partly overwritten. An ordinary reply passes without
// L_TEMP_EVENT_POINT, an event's does not.
void storePreparedTables(const JsonValue& reply, bool isEvent) {
    requireKeys(reply, {"L_TEMP_STATUS"});
    for (auto& table : preparedLists)
        if (table.absence == PreparedTable::malformed && (isEvent || !table.eventOnly)) requireKeys(reply, {table.name});

    ZT_GameData& data = ZT_GameData::getInstance();
    data.setParam<L_TEMP_STATUS>(reply["L_TEMP_STATUS"]);
    ZT_LocalData::saveData(data.cL_TempStatus);
    // The stage may be absent; then the old stage and the old `nEventFlag` remain.
    // `QuestReport::send` later picks the kind of clear request by that flag.
    if (hasKey(reply, "L_TEMP_STAGE")) {
        data.setParam<L_TEMP_STAGE>(reply["L_TEMP_STAGE"]);
        ZT_LocalData::saveData(data.cL_TempStage);
        ZT_Config::getInstance().nEventFlag = data.cL_TempStage->EVENT_FLAG;
    }
    for (auto& table : preparedLists)
        if (isEvent || !table.eventOnly) storePreparedList(reply, table);
    if (!isEvent) return;
    // The table itself is `untouched` when absent, so it may still hold the limits of an earlier
    // event. The game master gets a new empty list in that case, not those old rows.
    ZT_GameMaster::getInstance().nQuestLimitCheckData =
        reply["QUEST_LIMIT_CHECK_DATA"].isNone() ? make<ListOf<QUEST_LIMIT_CHECK_DATA>>() : data.listQuest_Limit_Check_Data;
}

void takePrepareReply(const JsonValue& reply, bool isEvent) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Read before anything is changed, as the rest depends on it and there is no fallback value.
    const int status = requiredInt(reply, "STATUS");
    (isEvent ? master.nEventQuestStatus : master.nQuestStatus) = status;
    // A refusal such as NO_STAMINA, value 1, leaves the tables of the run as they were; the
    // status, the limit flag and the talk id below are taken over all the same.
    if (E_PREPARE_STATUS(status) == E_PREPARE_STATUS::READY) storePreparedTables(reply, isEvent);
    ZT_User::SetU_Status(reply);
    // If the flag was 1 and the reply doesn't mention it, an event quest resets it to 0 while an
    // ordinary quest keeps the 1.
    master.nQuestLimitFlag = intOf(reply["QUEST_LIMIT_FLAG"], isEvent ? 0 : master.nQuestLimitFlag);
    master.nQuestTalkId = intOf(reply["EX_TALK_ID"], master.nQuestTalkId);
}
}  // namespace

// Parameters go into the request in the order of these calls, so the order matters as much as the
// names. The deck and the friend are given here and not repeated at the start.
PrepareQuestAPI::PrepareQuestAPI(int nAreaId, int nStageId, int nQuestId, int nQuestSubId, int nDeckId, int nFriendId, int nTimeZone,
                                 int nIsPlaying, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "PrepareQuestAPI", std::move(onSuccess)) {
    addParam("AREA_ID", nAreaId);
    addParam("STAGE_ID", nStageId);
    addParam("QUEST_ID", nQuestId);
    addParam("QUEST_SUB_ID", nQuestSubId);
    addParam("DECK_ID", nDeckId);
    addParam("FRIEND_ID", nFriendId);
    addParam("TIMEZONE", nTimeZone);
    addParam("IS_PLAYING", nIsPlaying);
}

// With false the status goes to `nQuestStatus` and the tables marked `eventOnly` are passed over.
void PrepareQuestAPI::onReply(const JsonValue& reply) { takePrepareReply(reply, false); }

// Has the ids of the event in place of area and stage, and a first user and raid boss in place of
// the time zone.
PrepareEventQuestAPI::PrepareEventQuestAPI(int nEventId, int nEventQuestId, int nEventQuestSubId, int nDeckId, int nFriendId,
                                           int nFirstUserId, int nUserRaidBossId, int nIsPlaying, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "PrepareEventQuestAPI", std::move(onSuccess)) {
    addParam("EVENT_ID", nEventId);
    addParam("EVENT_QUEST_ID", nEventQuestId);
    addParam("EVENT_QUEST_SUB_ID", nEventQuestSubId);
    addParam("DECK_ID", nDeckId);
    addParam("FRIEND_ID", nFriendId);
    addParam("FIRST_USER_ID", nFirstUserId);
    addParam("USER_RAID_BOSS_ID", nUserRaidBossId);
    addParam("IS_PLAYING", nIsPlaying);
}

// With true the status goes to `nEventQuestStatus`, and L_TEMP_EVENT_POINT becomes a required
// table.
void PrepareEventQuestAPI::onReply(const JsonValue& reply) { takePrepareReply(reply, true); }

StartQuestAPI::StartQuestAPI(int nAreaId, int nStageId, int nQuestId, int nQuestSubId, int nIsPlaying, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "StartQuestAPI", std::move(onSuccess)) {
    addParam("AREA_ID", nAreaId);
    addParam("STAGE_ID", nStageId);
    addParam("QUEST_ID", nQuestId);
    addParam("QUEST_SUB_ID", nQuestSubId);
    addParam("IS_PLAYING", nIsPlaying);
}

void StartQuestAPI::onReply(const JsonValue& reply) {
    // Taken first, so the new status is in place even if the reply turns out to lack IS_PLAYING,
    // which has no fallback here.
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nQuestIsPlaying = requiredInt(reply, "IS_PLAYING");
}

StartEventQuestAPI::StartEventQuestAPI(int nEventId, int nEventQuestId, int nEventQuestSubId, int nFirstUserId, int nUserRaidBossId,
                                       int nIsPlaying, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "StartEventQuestAPI", std::move(onSuccess)) {
    addParam("EVENT_ID", nEventId);
    addParam("EVENT_QUEST_ID", nEventQuestId);
    addParam("EVENT_QUEST_SUB_ID", nEventQuestSubId);
    addParam("FIRST_USER_ID", nFirstUserId);
    addParam("USER_RAID_BOSS_ID", nUserRaidBossId);
    addParam("IS_PLAYING", nIsPlaying);
}

void StartEventQuestAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    // Kept apart from the `nQuestIsPlaying` of ordinary quests; whoever waits for an event's start
    // must read this one.
    ZT_GameMaster::getInstance().nEventQuestIsPlaying = requiredInt(reply, "IS_PLAYING");
}

// The ids come from the stage stored at the last preparation. EVENT_FLAG goes along, so one
// request serves both kinds of quest.
CheckResumeQuestAPI::CheckResumeQuestAPI(const L_TEMP_STAGE& stage, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "CheckResumeQuestAPI", std::move(onSuccess)) {
    addParam("AREA_ID", stage.AREA_ID);
    addParam("STAGE_ID", stage.STAGE_ID);
    addParam("QUEST_ID", stage.QUEST_ID);
    addParam("QUEST_SUB_ID", stage.QUEST_SUB_ID);
    addParam("QUEST_MAP_ID", stage.QUEST_MAP_ID);
    addParam("EVENT_FLAG", stage.EVENT_FLAG);
    // Must follow the last `addParam`, since a parameter added later would come after the
    // transaction.
    putTransactionLast();
}

void CheckResumeQuestAPI::onReply(const JsonValue& reply) {
    // A reply without the key gives -1, which also overwrites a 1 left by an earlier check, so the
    // quest doesn't pass as resumable.
    ZT_GameMaster::getInstance().nResumeQuestIsPlaying = intOf(reply["IS_PLAYING"], -1);
}
