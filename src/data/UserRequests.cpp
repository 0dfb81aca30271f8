/*
 * Sends the requests for the player's data and sorts their replies into the registry and the
 * device's store. GetUserTableAPI does the most: a filter kept in ZT_GameMaster decides about many
 * of the tables, lists go through storeTable, and some dictionaries are then merged from what was
 * just stored. The quest record, the missions, the status and the guild take their own ways. The
 * other requests pass on the status or a fixed set of tables.
 */
#include "data/UserRequests.h"

#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/MasterTables.h"
#include "data/ReplyTables.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Quests.h"
#include "data/records/Social.h"

namespace {
/// The registry's dictionary of these rows follows the stored ones.
template <class T>
void mergeStored(std::string_view key) {
    // Reads the device's store, so the rows must have been saved before. Entries are set by key
    // and none are removed.
    gameData().mergeParamDic(ZT_LocalData::loadData<T>(key));
}

// Gives null for missing and for empty rows alike, so callers have one case to handle.
template <class T>
Ref<ListOf<T>> filled(const JsonValue& rows) {
    auto list = ZT_Master::convartClass_fromDics<T>(rows);
    return list && !list->empty() ? list : nullptr;
}

template <class T>
Ref<T> firstOf(const JsonValue& rows) {
    auto list = filled<T>(rows);
    return list ? list->front() : nullptr;
}

void takeGuild(const JsonValue& reply) {
    ZT_Guild& guild = ZT_Guild::getInstance();
    guild.Code = ZT_GuildDef::E_CODE(intOf(reply["RESULT"]["GUILD_CODE"], int(ZT_GuildDef::E_CODE::SUCCESS)));
    // These four setters get null where the reply has no rows, whereas the guild list and the chat
    // flag below are left alone if the reply lacks them.
    guild.setGuild(firstOf<U_GUILD>(reply["U_GUILD"]));
    guild.setUser(firstOf<U_GUILD_MEMBER>(reply["U_GUILD_MEMBER"]));
    guild.setMember(filled<L_GUILD_MEMBER>(reply["L_GUILD_MEMBER"]));
    guild.setStampList(filled<L_CHAT_STAMP>(reply["L_CHAT_STAMP"]));
    if (const JsonValue guilds = reply["L_GUILD"]; !guilds.isNone())
        guild.setGuildList(ZT_Master::convartClass_fromDics<L_GUILD>(guilds));
    if (const JsonValue chat = reply["IS_UPDATE_CHAT"]; !chat.isNone()) guild.IsChatUpdate = intOf(chat, 0) == 1;
    guild.save();
}
}  // namespace

GetUserTableAPI::GetUserTableAPI(const Text& tableId, OnSuccess onSuccess)
    : ZT_ApiBase("/setting", "GetUserTableAPI", std::move(onSuccess), "TRANSACTION") {
    // onReply reads the filter from this shared place, so it must still hold this id when the
    // reply arrives. An empty id stands for all tables.
    ZT_GameMaster::getInstance().sUserTableTableId = tableId;
    addParam("TABLE_ID", tableId);
}

void GetUserTableAPI::onReply(const JsonValue& reply) {
    const Text& only = ZT_GameMaster::getInstance().sUserTableTableId;
    auto wants = [&only](std::string_view table) { return only.empty() || only == table; };
    // These are never empty: an empty one counts as left out.
    auto storeFilled = [&](std::string_view table, std::string_view filter) {
        // True only once the rows are saved, which mergeStored relies on below.
        return wants(filter) && reply[table].size() > 0 && storeTable(reply, table);
    };
    auto storeWanted = [&](std::initializer_list<std::string_view> tables) {
        for (auto table : tables)
            if (wants(table)) storeTable(reply, table);
    };

    storeFilled("L_USER_AVATAR", "L_USER_AVATAR");
    if (storeFilled("L_USER_AVATAR_BOOK", "L_USER_AVATAR_BOOK")) mergeStored<L_USER_AVATAR_BOOK>("AVATAR_ITEM_ID");
    if (storeFilled("L_USER_AVATAR_ITEM", "L_USER_AVATAR_ITEM")) mergeStored<L_USER_AVATAR_ITEM>("ID");
    storeFilled("L_USER_AVATAR_MATERIAL", "L_USER_AVATAR_MATERIAL");
    storeFilled("L_BOOK", "L_BOOK");
    storeFilled("L_CARD", "L_CARD");
    // Goes by the filter L_CARD: a request for L_CARD brings the card powers along, while one for
    // L_CARD_POWER stores neither table.
    if (storeFilled("L_CARD_POWER", "L_CARD")) mergeStored<L_CARD_POWER>("ID_CARD_ID");
    if (wants("L_MISSION") && !reply["L_MISSION"].isNone()) {
        gameData().setParams<L_MISSION>(reply["L_MISSION"]);
        MasterTables::rebuildMissions();
        // Saved after rebuildMissions, so the device gets the list as that leaves it.
        ZT_LocalData::saveData(gameData().listL_Mission);
    }
    storeWanted({"L_REWARD"});
    if (wants("U_PRESENT") && !reply["U_PRESENT"].isNone()) storeTable(reply, "L_PRESENT");
    storeWanted({"U_DECK", "U_DECK_STATUS", "U_PVP_DECK", "U_PVP_DECK_STATUS", "U_GUILD_RAID_DECK", "U_GUILD_RAID_DECK_STATUS",
                 "U_MATERIAL"});
    if (const JsonValue quest = reply["U_QUEST"]; wants("U_QUEST") && !quest.isNone()) {
        // The registry has U_QUEST as a single record and not as a list, so storeTable would not
        // find it.
        gameData().setParam<U_QUEST>(quest);
        ZT_LocalData::saveData(gameData().cU_Quest);
    }
    storeWanted({"U_QUEST_DETAIL"});
    // The area tables, status, friends and guild are handled whatever the filter says.
    storeTable(reply, "L_AREA_STATUS");
    ZT_User::SetU_Status(reply);
    storeTable(reply, "L_FRIEND");
    storeWanted({"U_EVENT", "U_EVENT_DETAIL", "U_EXPLORE"});
    takeGuild(reply);
    storeTable(reply, "L_AREA_BGM");
}

void GetUserInfoAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
}
void GetUserManagementAPI::onReply(const JsonValue& reply) {
    storeTable(reply, "M_USER_MANAGEMENT");
}

GetMainSceneDataAPI::GetMainSceneDataAPI(const Text& appVersion, OnSuccess onSuccess)
    : ZT_ApiBase("", "GetMainSceneDataAPI", std::move(onSuccess)) {
    addParam("APP_VERSION", appVersion);
    addParam("PLATFORM_TYPE", ZT_Def::PLATFORM);
}

void GetMainSceneDataAPI::onReply(const JsonValue& reply) {
    storeTables(reply, {"L_USER_AVATAR", "L_USER_AVATAR_ITEM", "L_FRIEND", "M_EVENT", "M_EVENT_QUEST"});
}
