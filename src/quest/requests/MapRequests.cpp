#include "quest/requests/MapRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ReplyTables.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"

namespace {
/// Throws before the first is stored if a row of any does not fit.
void storeAllOrNone(const JsonValue& reply, std::initializer_list<std::string_view> tables) {
    for (auto table : tables)
        if (!reply[table].isNone())
            readRows(*ZT_GameData::find(gameData().GetTypeDataList(), table)->type, reply[table], "", [](auto&, auto&) {});
    storeTables(reply, tables);
}
}  // namespace

// The script lies behind two slashes.
GetAreaStageQuestAPI::GetAreaStageQuestAPI(OnSuccess onSuccess) : ZT_ApiBase("/quest/", "GetAreaStageQuestAPI", std::move(onSuccess)) {}

void GetAreaStageQuestAPI::onReply(const JsonValue& reply) {
    storeAllOrNone(reply, {"L_AREA_STATUS", "L_STAGE_STATUS", "L_STAGE_MAP_STATUS", "L_STAGE_PICTURE_STATUS", "L_STAGE_MAP_RUROVO_TEXT",
                           "L_AREA_TALK", "L_STAGE_TALK", "L_QUEST_START_DETAIL_DATE", "L_EVENT_QUEST_START_DETAIL_DATE", "L_AREA_BGM",
                           "L_DOUBLE"});
    if (hasKey(reply, "IS_UPDATE_CHAT")) ZT_Guild::getInstance().IsChatUpdate = intOf(reply["IS_UPDATE_CHAT"], 0) == 1;
}

GetEventScheduleAPI::GetEventScheduleAPI(OnSuccess onSuccess) : ZT_ApiBase("/quest", "GetEventScheduleAPI", std::move(onSuccess)) {}

void GetEventScheduleAPI::onReply(const JsonValue& reply) {
    const Ref<U_EVENT> position = ZT_Master::convartClass_fromDic<U_EVENT>(reply["U_EVENT"]);
    ZT_Master::convartClass_fromDics<U_EVENT_DETAIL>(reply["U_EVENT_DETAIL"]);  // throws while nothing is stored yet
    // The last three come with the map as well, but a link may lead to the events before the map was ever opened.
    storeAllOrNone(reply, {"M_EVENT", "M_EVENT_QUEST", "L_EVENT_QUEST_START_DETAIL_DATE", "L_STAGE_MAP_RUROVO_TEXT", "L_STAGE_TALK"});
    if (position) ZT_GameMaster::getInstance().cUserEventQuestUEvent = position;
    if (updateRows(reply, "U_EVENT_DETAIL", {"EVENT_ID", "EVENT_QUEST_ID", "EVENT_QUEST_SUB_ID"}))
        gameData().listU_EventDetail = ZT_LocalData::loadData<U_EVENT_DETAIL>();
}

RefreshEventScheduleAPI::RefreshEventScheduleAPI(OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "RefreshEventScheduleAPI", std::move(onSuccess)) {}

void RefreshEventScheduleAPI::onReply(const JsonValue& reply) {
    ZT_Master::convartClass_fromDic<U_STATUS>(reply["U_STATUS"]);  // throws while nothing is stored yet
    storeAllOrNone(reply, {"M_EVENT", "M_EVENT_QUEST", "U_EVENT", "U_EVENT_DETAIL"});
    ZT_User::SetU_Status(reply);
}
