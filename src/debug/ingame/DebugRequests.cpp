/*
 * Sends the testers' account changes to the server and takes the tables of each reply into the
 * game's data. The constructors merely fill in parameters; the work is done in onReply once an
 * answer arrives. Both quest requests hand their reply to takeDebugProgress, while DebugAPI
 * refreshes the player's status first and then goes through a fixed list of tables.
 */
#include "debug/ingame/DebugRequests.h"

#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"

namespace {
bool hasMembers(const JsonValue& value) { return value.begin() != value.end(); }

// A table without members is skipped, so the rows stored earlier stay in place.
void storeUnlessEmpty(const JsonValue& reply, std::string_view table) {
    if (hasMembers(reply[table])) storeTable(reply, table);
}

/// Screens look these rows up by their ids too.
template <class Row>
void storeWithDictionary(const JsonValue& reply) {
    // The table's name comes from the row type, so the stored list and the dictionary built from
    // it cannot drift apart. The dictionary is left alone when storeTable reports that it took
    // nothing.
    const std::string_view table = recordClass<Row>().name;
    if (storeTable(reply, table)) gameData().setParamDic<Row>(reply[table], "ID");
}

void takeDebugProgress(const JsonValue& reply) {
    if (hasMembers(reply["U_QUEST"])) {
        // The rows must go into gameData first, because the save writes what cU_Quest holds.
        gameData().setParam<U_QUEST>(reply["U_QUEST"]);
        ZT_LocalData::saveData(gameData().cU_Quest);
    }
    storeUnlessEmpty(reply, "U_QUEST_DETAIL");
}
}  // namespace

DebugAPI::DebugAPI(int nDebugId, OnSuccess onSuccess) : ZT_ApiBase("/dev", "DebugAPI", std::move(onSuccess)) { addParam("DEV_ID", nDebugId); }

void DebugAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);  // without its date of recovery, emptied stamina would seem to be back at once
    const Ref<U_STATUS> status = gameData().cU_Status;
    // These values lie at the top of the reply under keys of their own, such as YELL for
    // YELL_POINT, so they are copied one by one and the status is saved once afterwards.
    for (auto [key, column] : {std::pair{"GOLD", &U_STATUS::GOLD},
                               {"YELL", &U_STATUS::YELL_POINT},
                               {"STM", &U_STATUS::STM},
                               {"PRESENT_COUNT", &U_STATUS::PRESENT_COUNT}})
        (*status).*column = intOf(reply[key], (*status).*column);
    ZT_LocalData::saveData(status);

    storeTable(reply, "L_USER_AVATAR_MATERIAL");
    storeWithDictionary<L_CARD>(reply);
    storeTable(reply, "L_ITEM_LIST");
    storeUnlessEmpty(reply, "U_QUEST_DETAIL");
    storeUnlessEmpty(reply, "U_EVENT_DETAIL");
    storeTable(reply, "U_TALK");
    storeWithDictionary<L_USER_AVATAR_ITEM>(reply);
    storeTable(reply, "U_DECK_STATUS");
}

DebugUserRenewalQuestAPI::DebugUserRenewalQuestAPI(int nKeyId, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "DebugUserRenewalQuestAPI", std::move(onSuccess)) {
    addParam("KEY_ID", nKeyId);
}

void DebugUserRenewalQuestAPI::onReply(const JsonValue& reply) { takeDebugProgress(reply); }

DebugUserQuestAPI::DebugUserQuestAPI(int nAreaId, int nStageId, int nQuestId, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "DebugUserQuestAPI", std::move(onSuccess)) {
    addParam("AREA_ID", nAreaId);
    addParam("STAGE_ID", nStageId);
    addParam("QUEST_ID", nQuestId);
}

void DebugUserQuestAPI::onReply(const JsonValue& reply) { takeDebugProgress(reply); }
