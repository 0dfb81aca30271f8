/*
 * Builds the requests for master tables and handles their replies. Versions and server time go to
 * the registry and the clock, while pages of tables go on to MasterTables, which stores them and
 * notes the next page. A reply that lacks what the paging needs ends in a ConversionError.
 */
#include "data/MasterRequests.h"

#include "core/Debug.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/MasterTables.h"
#include "data/ReplyTables.h"
#include "data/records/Avatar.h"
#include "data/records/Replies.h"

namespace {
// -2 serves as the mark for a missing number because -1 is a valid last page, that of a table with
// a single page.
int required(const JsonValue& reply, const char* name) {
    constexpr int missing = -2;
    const int number = intOf(reply[name], missing);
    if (number == missing) throw ConversionError(Text("a page without ") + name);
    return number;
}
}  // namespace

void GetMasterManagementAPI::onReply(const JsonValue& reply) {
    if (const Text now = reply["NOW_DATE"].text(); !now.empty()) {
        // The text is kept as it came even if it can't be parsed; the clock is set only from a
        // date that can.
        ZT_GameMaster::getInstance().sMasterManagementNowDate = now;
        if (auto date = DateTime::parse(now)) ZT_Clock::setClock(*date);
    }
    ZT_GameData::getInstance().setParams<M_MASTER_MANAGEMENT>(reply["M_MASTER_MANAGEMENT"]);
}

GetMasterTableAPI::GetMasterTableAPI(const Text& tableId, int page, OnSuccess onSuccess)
    : ZT_ApiBase("", "GetMasterTableAPI", std::move(onSuccess)) {
    addParam("CATEGORY", Text(none));
    addParam("TABLEID", tableId.empty() ? Text("ALL") : tableId);
    addParam("PLATFORM", ZT_Def::PLATFORM);
    addParam("DOWNLOAD_CNT", page);
}

// Table and page are taken from the reply, not from what was asked for, since a request for "ALL"
// names no table. Both are left in ZT_GameMaster, also when a later check throws.
void GetMasterTableAPI::onReply(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.sMasterTableTableId = reply["TABLEID"].text();
    if (master.sMasterTableTableId.empty()) throw ConversionError("a page without TABLEID");
    master.nMasterTableDownloadCnt = required(reply, "DOWNLOAD_CNT");
    master.nMasterTableDownloadMaxCnt = required(reply, "DOWNLOAD_MAX_CNT");
    const Text& table = master.sMasterTableTableId;
    // A first page without its table is passed over, and the sync list stays as it was.
    if (hasKey(reply, table))
        MasterTables::recodeMasterTable(table, reply[std::string_view(table)], master.nMasterTableDownloadCnt, master.nMasterTableDownloadMaxCnt);
    else if (master.nMasterTableDownloadCnt > 0)
        throw ConversionError("a later page without " + table);  // or it would be asked for again and again
}

GetMasterAssetBundleAPI::GetMasterAssetBundleAPI(int platform, int downloadType, OnSuccess onSuccess)
    : ZT_ApiBase("", "GetMasterAssetBundleAPI", std::move(onSuccess), "TRANSACTION") {
    addParam("PLATFORM", platform);
    addParam("DOWNLOAD_TYPE", downloadType);
}

void GetMasterAssetBundleAPI::onReply(const JsonValue& reply) {
    // The reply names the list with L_, but it is stored as the M_ table. Page 0 of 0 makes it
    // first and last at once, so it replaces the old rows and is saved right away.
    MasterTables::recodeMasterTable("M_ASSET_BUNDLE_LIST_2", reply["L_ASSET_BUNDLE_LIST_2"], 0, 0);
}

CheckMasterTableAPI::CheckMasterTableAPI(OnSuccess onSuccess) : ZT_ApiBase("", "CheckMasterTableAPI", std::move(onSuccess)) {
    addParam("PLATFORM", ZT_Def::PLATFORM);
}

void CheckMasterTableAPI::onReply(const JsonValue& reply) {
    // The list has to be replaced first, as the loop below walks it.
    ZT_GameData::getInstance().setParams<M_MASTER_MANAGEMENT>(reply["M_MASTER_MANAGEMENT"]);
    // CheckDifferent returns true when the numbers of rows agree. A difference is only logged;
    // nothing is downloaded again here.
    for (auto& version : ZT_GameData::getInstance().listM_MasterManagement)
        if (!MasterTables::CheckDifferent(*version)) Debug::Log("another number of rows than the server has: " + version->TABLE_ID);
}

void SingleTableAPI::onReply(const JsonValue& reply) { storeTable(reply, table_); }

void GetMasterAvatarItemRankUpMaterialItemAPI::onReply(const JsonValue& reply) {
    // Goes straight to the registry, without the storeTable step of the single tables.
    gameData().setParams<M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM>(reply["M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM"]);
}

GetMasterSettingAPI::GetMasterSettingAPI(OnSuccess onSuccess)
    : SingleTableAPI("/setting", "GetMasterSettingAPI", "M_SETTING", std::move(onSuccess)) {
    addParam("PLATFORM", ZT_Def::PLATFORM);
}
