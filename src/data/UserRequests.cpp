#include "data/UserRequests.h"

#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/MasterTables.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "guild/ZT_Guild.h"

namespace {
ZT_GameData& data() { return ZT_GameData::getInstance(); }

/// Takes a table of a reply into the registry and its file.
class Tables {
public:
    Tables(const JsonValue& reply, Text only) : reply_(reply), only_(std::move(only)) {}

    bool wants(std::string_view table) const { return only_.empty() || only_ == table; }

    /// Whatever was asked for.
    template <class T>
    void take(const char* key = nullptr) const {
        const JsonValue rows = reply_[key ? std::string_view(key) : recordClass<T>().name];
        if (rows.isNone()) return;
        data().setParams<T>(rows);
        ZT_LocalData::saveData(data().getParams<T>());
    }
    template <class T>
    void takeWanted() const {
        if (wants(recordClass<T>().name)) take<T>();
    }
    /// Tables that are never empty: an empty one counts as left out. True if it came.
    template <class T>
    bool takeFilled(std::string_view filter) const {
        if (!wants(filter) || reply_[recordClass<T>().name].size() == 0) return false;
        take<T>();
        return true;
    }
    /// The same, with the registry's dictionary of these rows.
    template <class T>
    void takeFilledDic(std::string_view filter, const char* key) const {
        if (takeFilled<T>(filter)) data().mergeParamDic(ZT_LocalData::loadData<T>(key));
    }

private:
    const JsonValue& reply_;
    Text only_;
};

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
    const JsonValue code = reply["RESULT"]["GUILD_CODE"];
    guild.Code = code.kind() == JsonValue::Kind::text ? readInt(code.view()).value_or(ZT_GuildDef::SUCCESS) : int(code.whole(ZT_GuildDef::SUCCESS));
    guild.setGuild(firstOf<U_GUILD>(reply["U_GUILD"]));
    guild.setUser(firstOf<U_GUILD_MEMBER>(reply["U_GUILD_MEMBER"]));
    guild.listMember = filled<L_GUILD_MEMBER>(reply["L_GUILD_MEMBER"]);
    guild.Stamp = filled<L_CHAT_STAMP>(reply["L_CHAT_STAMP"]);
    if (const JsonValue guilds = reply["L_GUILD"]; !guilds.isNone()) guild.listGuild = ZT_Master::convartClass_fromDics<L_GUILD>(guilds);
    if (const JsonValue chat = reply["IS_UPDATE_CHAT"]; !chat.isNone()) guild.IsChatUpdate = chat.view() == "1" || chat.whole() == 1;
    guild.save();
}
}  // namespace

GetUserTableAPI::GetUserTableAPI(const Text& tableId, OnSuccess onSuccess)
    : ZT_ApiBase("/setting", "GetUserTableAPI", std::move(onSuccess), "TRANSACTION") {
    ZT_GameMaster::getInstance().sUserTableTableId = tableId;
    addParam("TABLE_ID", tableId);
}

void GetUserTableAPI::onReply(const JsonValue& reply) {
    const Tables tables(reply, ZT_GameMaster::getInstance().sUserTableTableId);
    tables.takeFilled<L_USER_AVATAR>("L_USER_AVATAR");
    tables.takeFilledDic<L_USER_AVATAR_BOOK>("L_USER_AVATAR_BOOK", "AVATAR_ITEM_ID");
    tables.takeFilledDic<L_USER_AVATAR_ITEM>("L_USER_AVATAR_ITEM", "ID");
    tables.takeFilled<L_USER_AVATAR_MATERIAL>("L_USER_AVATAR_MATERIAL");
    tables.takeFilled<L_BOOK>("L_BOOK");
    tables.takeFilled<L_CARD>("L_CARD");
    tables.takeFilledDic<L_CARD_POWER>("L_CARD", "ID_CARD_ID");
    if (tables.wants("L_MISSION") && !reply["L_MISSION"].isNone()) {
        data().setParams<L_MISSION>(reply["L_MISSION"]);
        MasterTables::rebuildMissions();
        ZT_LocalData::saveData(data().listL_Mission);
    }
    tables.takeWanted<L_REWARD>();
    if (tables.wants("U_PRESENT") && !reply["U_PRESENT"].isNone()) tables.take<L_PRESENT>();
    tables.takeWanted<U_DECK>();
    tables.takeWanted<U_DECK_STATUS>();
    tables.takeWanted<U_PVP_DECK>();
    tables.takeWanted<U_PVP_DECK_STATUS>();
    tables.takeWanted<U_GUILD_RAID_DECK>();
    tables.takeWanted<U_GUILD_RAID_DECK_STATUS>();
    tables.takeWanted<U_MATERIAL>();
    if (const JsonValue quest = reply["U_QUEST"]; tables.wants("U_QUEST") && !quest.isNone()) {
        data().setParam<U_QUEST>(quest);
        ZT_LocalData::saveData(data().cU_Quest);
    }
    tables.takeWanted<U_QUEST_DETAIL>();
    tables.take<L_AREA_STATUS>();
    ZT_User::SetU_Status(reply);
    tables.take<L_FRIEND>();
    tables.takeWanted<U_EVENT>();
    tables.takeWanted<U_EVENT_DETAIL>();
    tables.takeWanted<U_EXPLORE>();
    takeGuild(reply);
    tables.take<L_AREA_BGM>();
}

void GetUserInfoAPI::onReply(const JsonValue& reply) { ZT_User::SetU_Status(reply); }

GetMainSceneDataAPI::GetMainSceneDataAPI(const Text& appVersion, OnSuccess onSuccess)
    : ZT_ApiBase("", "GetMainSceneDataAPI", std::move(onSuccess)) {
    addParam("APP_VERSION", appVersion);
    addParam("PLATFORM_TYPE", ZT_Def::PLATFORM);
}

void GetMainSceneDataAPI::onReply(const JsonValue& reply) {
    const Tables tables(reply, {});
    tables.take<L_USER_AVATAR>();
    tables.take<L_USER_AVATAR_ITEM>();
    tables.take<L_FRIEND>();
    tables.take<M_EVENT>();
    tables.take<M_EVENT_QUEST>();
}
