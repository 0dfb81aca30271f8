/*
 * Builds the requests to "/talk" that record a watched talk, fetch the watched ones and ask for
 * the next. The first two add the quest place currently selected, so the selection must be set
 * before they are constructed; the third takes its place from its arguments.
 */
#include "story/TalkRequests.h"

#include "core/UserSelectQuestInfo.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"

namespace {
std::vector<std::pair<const char*, int>> selectedPlace() {
    using namespace UserSelectQuestInfo;
    return {{"STAGE_ID", SelectStageId}, {"QUEST_ID", SelectQuestId}, {"QUEST_SUB_ID", SelectQuestSubId}, {"QUEST_MAP_ID", SelectQuestMapId},
            {"TIMEZONE", TIMEZONE}};
}

Text selectedQuestType() { return UserSelectQuestInfo::QuestType == UserSelectQuestInfo::EventQuest ? "EventQuest" : "NormalQuest"; }
}  // namespace

// The area comes from the caller, but stage, quest and time zone come from the current selection.
SetUserTalkAPI::SetUserTalkAPI(int nTalkId, int nAreaId, int nNoteLv, OnSuccess onSuccess)
    : ZT_ApiBase("/talk", "SetUserTalkAPI", std::move(onSuccess)) {
    addParam("TALK_ID", nTalkId);
    addParam("AREA_ID", nAreaId);
    addParam("NOTE_LV", nNoteLv);
    for (auto [key, value] : selectedPlace()) addParam(key, value);
    addParam("QUEST_TYPE", selectedQuestType());
    // Called after the last addParam, here and in CheckUserTalkAPI; the list request goes without
    // it.
    putTransactionLast();
}

GetUserTalkListAPI::GetUserTalkListAPI(OnSuccess onSuccess) : ZT_ApiBase("/talk", "GetUserTalkListAPI", std::move(onSuccess)) {
    addParam("AREA_ID", UserSelectQuestInfo::SelectAreaId);
    for (auto [key, value] : selectedPlace()) addParam(key, value);
    addParam("QUEST_TYPE", selectedQuestType());
}

void GetUserTalkListAPI::onReply(const JsonValue& reply) {
    // The key is required before the table is stored from the reply.
    requireKeys(reply, {"U_TALK"});
    storeTable(reply, "U_TALK");
}

CheckUserTalkAPI::CheckUserTalkAPI(OnSuccess onSuccess, int nSceneType, int nAreaId, int nStageId, int nQuestId, int nQuestSubId)
    : ZT_ApiBase("/talk", "CheckUserTalkAPI", std::move(onSuccess)) {
    addParam("SCENE_TYPE", nSceneType);
    addParam("AREA_ID", nAreaId);
    addParam("STAGE_ID", nStageId);
    addParam("QUEST_ID", nQuestId);
    addParam("QUEST_SUB_ID", nQuestSubId);
    putTransactionLast();
}

// A missing id becomes -1, so the result of an earlier check does not linger.
void CheckUserTalkAPI::onReply(const JsonValue& reply) { ZT_GameMaster::getInstance().nNextUserTalkId = intOf(reply["NEXT_TALK_ID"], -1); }
