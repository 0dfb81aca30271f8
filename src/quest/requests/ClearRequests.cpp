/*
 * Reports a cleared quest or event quest to the server and takes the reply into the local tables
 * and the shared game state. The constructors turn the run and its totals into parameters, with
 * addGains and addCourse for what both kinds send. Each onReply checks the keys of its own kind
 * and then calls takeClearReply, giving it the function that stores the progress of an area or an
 * event. What the quest brought goes partly into tables and partly into ZT_GameMaster, where later
 * steps can read it.
 */
#include "quest/requests/ClearRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Quests.h"
#include "engine/base/Format.h"

namespace {
// Can be run again for the same reply, because rows are joined by their key and not simply
// appended. The join mode differs by table: materials are replaced or added, while the item list
// only replaces rows it knows.
void takeGains(const JsonValue& reply) {
    joinTable(reply, "L_CARD", "ID", Join::addNew);
    // Comes after the join, so that the new cards are already in the table.
    markOwnedCards();
    // Set even from an empty list, so that no avatars from an earlier quest remain. The table
    // below is joined only if there are rows.
    ZT_GameMaster::getInstance().listU_Avatar = ZT_Master::convartClass_fromDics<L_USER_AVATAR>(reply["L_USER_AVATAR"]);
    if (reply["L_USER_AVATAR"].size() > 0) joinTable(reply, "L_USER_AVATAR", "ID", Join::addNew);
    joinTable(reply, "L_USER_AVATAR_ITEM", "ID", Join::addNew);
    joinTable(reply, "L_USER_AVATAR_BOOK", "AVATAR_ITEM_ID", Join::addNew);
    joinTable(reply, "L_USER_AVATAR_MATERIAL", "MATERIAL_ID", Join::replaceOrAdd);
    joinTable(reply, "L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
}

// Overwrites each of these fields, with a fallback where the reply may lack a value, so nothing of
// the previous quest's result stays behind.
void takeResult(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.cUserEventQuestResultItem = ZT_Master::convartClass_fromDics<L_TEMP_RESULT_ITEM>(reply["L_TEMP_RESULT_ITEM"]);
    master.cClearUserLDialog = ZT_Master::convartClass_fromDics<L_DIALOG>(reply["L_DIALOG"]);
    const JsonValue extra = reply["EX_RESULT"];
    // The value may come as a number or as text, and is kept as text: a whole 3 becomes "3". For
    // other kinds the empty text is the fallback.
    master.sClearUserExResult = extra.kind() == JsonValue::Kind::whole ? toText(extra.whole()) : extra.text("");
    master.nUserEventQuestYellPoint = intOf(reply["YELL_POINT"], 0);
    master.nUserEventQuestItemStatus = intOf(reply["ITEM_STATUS"], 0);
    // These three fall back to 1, unlike the points and the status above, which fall back to 0.
    master.nUserEventExpDouble = intOf(reply["EXP_DOUBLE"], 1);
    master.nUserEventGpDouble = intOf(reply["GP_DOUBLE"], 1);
    master.nUserEventDropDouble = intOf(reply["DROP_DOUBLE"], 1);
}

/// Playing again is offered only while the boxes have room.
void countGainsForRetry(const JsonValue& reply) {
    const auto prepared = ZT_LocalData::loadOrEmpty<L_TEMP_PREPARE>();
    if (prepared->empty()) return;
    // Only the first row counts, and any others are dropped before the table is saved.
    prepared->resize(1);
    // Adds to the stored count, so this must run once for a reply: 10 cards and 2 new ones make
    // 12, but a second run would make 14.
    prepared->front()->USER_CARD_CNT += int(reply["L_CARD"].size());
    prepared->front()->USER_COSTUME_CNT += int(reply["L_USER_AVATAR_ITEM"].size());
    // The copy in memory and the stored table are brought up to date together, so that they don't
    // disagree.
    ZT_GameData::getInstance().copyParams(prepared);
    ZT_LocalData::saveData(prepared);
}

void takeAreaProgress(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    ZT_GameData& data = ZT_GameData::getInstance();
    // Has to be read before U_QUEST is saved below, which overwrites the area the player was in.
    // Without a stored row the area is 0.
    const auto before = ZT_LocalData::loadFirst<U_QUEST>();
    master.nBeforeQuestAreaId = before ? before->AREA_ID : 0;
    master.cUserEventQuestUQuest = ZT_Master::convartClass_fromDic<U_QUEST>(reply["U_QUEST"]);
    data.setParam<U_QUEST>(reply["U_QUEST"]);
    ZT_LocalData::saveData(data.cU_Quest);

    // The columns named are the key by which a row of the reply finds its stored one. They differ
    // with how fine the table is, from a whole area down to a sub quest.
    updateRows(reply, "U_QUEST_DETAIL", {"AREA_ID", "STAGE_ID", "QUEST_ID", "QUEST_SUB_ID"});
    updateRows(reply, "L_QUEST_START_DETAIL_DATE", {"AREA_ID", "STAGE_ID", "QUEST_ID"}, "DENY_CONTINUE");
    storeTable(reply, "L_STAGE_MAP_RUROVO_TEXT");
    updateRows(reply, "L_STAGE_MAP_STATUS", {"AREA_ID"});
    updateRows(reply, "L_STAGE_PICTURE_STATUS", {"AREA_ID", "STAGE_ID"});
    updateRows(reply, "L_STAGE_STATUS", {"AREA_ID", "STAGE_ID", "QUEST_ID"});
    updateRows(reply, "L_STAGE_TALK", {"AREA_ID"});
    storeTable(reply, "L_AREA_BGM");
    // A reply without this flag leaves the former value standing, and does not clear it.
    master.nBossAnimationFlag = intOf(reply["BOSS_ANIMATION_FLAG"], master.nBossAnimationFlag);
}

void takeEventProgress(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.cUserEventQuestUQuest.clear();  // or the result would tell of an earlier quest's island
    master.cUserEventQuestUEvent = ZT_Master::convartClass_fromDic<U_EVENT>(reply["U_EVENT"]);
    updateRows(reply, "U_EVENT_DETAIL", {"EVENT_ID", "EVENT_QUEST_ID", "EVENT_QUEST_SUB_ID"});
    storeTable(reply, "L_EVENT_QUEST_START_DETAIL_DATE");
    // As with the boss animation, a missing flag keeps its former value.
    master.nKeyUnlockFlag = intOf(reply["KEY_UNLOCK_FLAG"], master.nKeyUnlockFlag);
}

/// A reply that breaks off halfway is asked for again, so the two steps that must not happen twice come last.
void takeClearReply(const JsonValue& reply, void (*takeProgress)(const JsonValue&)) {
    // Checked before anything is stored, so that a reply lacking one of these is caught while the
    // tables are still untouched. Keys with a fallback, such as EXP_DOUBLE, are not demanded here.
    requireKeys(reply, {"L_CARD", "L_USER_AVATAR", "L_USER_AVATAR_ITEM", "L_USER_AVATAR_BOOK", "L_USER_AVATAR_MATERIAL",
                        "L_TEMP_RESULT_ITEM", "L_DIALOG", "EX_RESULT", "U_STATUS", "YELL_POINT", "ITEM_STATUS"});
    takeGains(reply);
    takeResult(reply);
    // The only step in which area quests and event quests differ.
    takeProgress(reply);
    ZT_User::takeStatusAfterBattle(reply);
    countGainsForRetry(reply);
}
}  // namespace

void ClearQuestRequest::addGains(const QuestReport::Totals& totals) {
    addParam("EXP", totals.nExp);
    addParam("GP", totals.nGp);
    addParam("YELL", totals.nYell);
}

// Reads through cL_TempStatus and cLTempStage, so the run must have both when the request is
// built.
void ClearQuestRequest::addCourse(const QuestReport& report, const QuestReport::Totals& totals) {
    addParam("FRIEND_ID", totals.nFriendId);
    addParam("MAP_FRIEND_ID", totals.nMapFriendId);
    addParam("L_TEMP_GET_ITEM", totals.items);
    addParam("CONTINUE_COUNT", report.run.cL_TempStatus->CONTINUE_COUNT);
    // Sends just the id of the goal, while the entries for treasure, enemies and GP below send
    // what the run has gathered.
    addParam("L_TEMP_GOAL", report.nGoalId);
    addParam("TIMEZONE", report.run.cLTempStage->TIMEZONE);
    addParam("L_TEMP_TREASURE", report.run.cLTempTreasure);
    addParam("L_TEMP_ENEMY_DETAIL", report.run.cLTempEnemyDetail);
    addParam("L_TEMP_GP", report.run.cLTempGp);
}

// For a quest that was really played: the ids come from the stage of the run and the gains from
// the totals.
ClearUserQuestAPI::ClearUserQuestAPI(const QuestReport& report, const QuestReport::Totals& totals, const Ref<ListOf<U_TUTORIAL>>& tutorial,
                                     OnSuccess onSuccess)
    : ClearQuestRequest("/quest", "ClearUserQuestAPI", std::move(onSuccess)) {
    addParam("AREA_ID", report.run.cLTempStage->AREA_ID);
    addParam("STAGE_ID", report.run.cLTempStage->STAGE_ID);
    addParam("QUEST_ID", report.run.cLTempStage->QUEST_ID);
    addParam("QUEST_SUB_ID", report.run.cLTempStage->QUEST_SUB_ID);
    addParam("QUEST_MAP_ID", report.run.cLTempStage->QUEST_MAP_ID);
    addGains(totals);
    addParam("NOTE_LV", report.run.cLTempStage->NOTE_LV);
    addCourse(report, totals);
    addParam("L_TEMP_NOTE", report.run.cLTempNote);
    addParam("L_TEMP_DOOR", report.run.cLTempDoor);
    addParam("L_TEMP_SWITCH", report.run.cLTempSwitch);
    addParam("L_TEMP_NPC", report.run.cLTempNpc);
    addParam("L_TEMP_TALK", report.run.cLTempTalk);
    addParam("U_TUTORIAL", tutorial);
}

// Clears a quest for which there is no run to report. The caller names the quest by its ids, the
// numbers go out as 0 and the lists as none. The reply is handled just like that of a played
// quest.
ClearUserQuestAPI::ClearUserQuestAPI(int nAreaId, int nStageId, int nQuestId, int nQuestSubId, int nQuestMapId, OnSuccess onSuccess)
    : ClearQuestRequest("/quest", "ClearUserQuestAPI", std::move(onSuccess)) {
    addParam("AREA_ID", nAreaId);
    addParam("STAGE_ID", nStageId);
    addParam("QUEST_ID", nQuestId);
    addParam("QUEST_SUB_ID", nQuestSubId);
    addParam("QUEST_MAP_ID", nQuestMapId);
    for (const char* number : {"EXP", "GP", "YELL", "FRIEND_ID", "MAP_FRIEND_ID"}) addParam(number, 0);
    addParam("L_TEMP_GET_ITEM", Text(none));
    for (const char* number : {"CONTINUE_COUNT", "L_TEMP_GOAL", "TIMEZONE"}) addParam(number, 0);
    for (const char* list : {"L_TEMP_TREASURE", "L_TEMP_ENEMY_DETAIL", "L_TEMP_GP", "L_TEMP_NOTE", "L_TEMP_DOOR", "L_TEMP_SWITCH",
                             "L_TEMP_NPC", "L_TEMP_TALK", "U_TUTORIAL"})
        addParam(list, Text(none));
}

// The area's own keys are checked before takeClearReply stores anything, since takeAreaProgress
// runs only after the gains and the result have been taken.
void ClearUserQuestAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"U_QUEST", "U_QUEST_DETAIL"});
    takeClearReply(reply, takeAreaProgress);
}

ClearUserEventQuestAPI::ClearUserEventQuestAPI(const QuestReport& report, const QuestReport::Totals& totals,
                                               const Ref<ListOf<U_TUTORIAL>>& tutorial, OnSuccess onSuccess)
    : ClearQuestRequest("/quest", "ClearUserEventQuestAPI", std::move(onSuccess)) {
    // An event run keeps its ids in the same stage fields as an area run, one level shifted in
    // meaning: a stage with area 5, stage 2 and quest 1 is sent as event 5, event quest 2 and sub
    // quest 1.
    addParam("EVENT_ID", report.run.cLTempStage->AREA_ID);
    addParam("EVENT_QUEST_ID", report.run.cLTempStage->STAGE_ID);
    addParam("EVENT_QUEST_SUB_ID", report.run.cLTempStage->QUEST_ID);
    addGains(totals);
    addParam("TOTAL_DAMAGED", totals.nTotalDamaged);
    addParam("L_TEMP_UNLOCK_KEY", report.run.cLTempUnlockKey);
    addParam("KEY_VALUE", totals.nKeyValue);
    addCourse(report, totals);
    // The points are sent twice, as those taken and as totals by kind.
    addParam("L_TEMP_EVENT_POINT", totals.takenEventPoints);
    addParam("EP", totals.eventPointsByKind);
    addParam("L_TEMP_TALK", report.run.cLTempTalk);
    addParam("L_TEMP_DOOR", report.run.cLTempDoor);
    addParam("L_TEMP_SWITCH", report.run.cLTempSwitch);
    addParam("L_TEMP_NPC", report.run.cLTempNpc);
    addParam("U_TUTORIAL", tutorial);
    addParam("L_TEMP_DECK", report.run.cLTempDeck);
}

// Checks the event's keys first for the same reason as the area request, and hands on
// takeEventProgress, so the tables of the areas are left alone.
void ClearUserEventQuestAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"U_EVENT", "U_EVENT_DETAIL", "L_EVENT_QUEST_START_DETAIL_DATE"});
    takeClearReply(reply, takeEventProgress);
}
