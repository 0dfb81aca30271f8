/*
 * Asks the server for groups, for offers and for an exchange, and puts the replies where the
 * screens read them. The two list requests insist on their tables and store them. An exchange
 * instead joins the rows it brings to the tables of what the user owns, removes what was paid and
 * leaves the verdict on ZT_GameMaster for the row that asked.
 */
#include "activities/exchange/ExchangeRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_User.h"

namespace {
/// Cards or costumes that were the price.
void removePaid(const JsonValue& reply, std::string_view list, std::string_view table) {
    if (!storeTable(reply, list)) return;
    std::vector<int> ids;
    for (const JsonValue& row : reply[list]) ids.push_back(intOf(row["ID"], 0));
    // An empty list removes nothing, so the table is left alone.
    if (!ids.empty()) removeRows(table, "ID", ids);
}

void takeVerdict(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.nExchangeIsGivePresent = intOf(reply["IS_GIVE_PRESENT"], 0);
    master.nExchangeErrCode = intOf(reply["ERR_CODE"], 0);
    master.sExchangeErrMsg = reply["ERR_MSG"].text("");
}
}  // namespace

GetExchangeGroupListAPI::GetExchangeGroupListAPI(int nEventType, OnSuccess onSuccess)
    : ZT_ApiBase("/exchange", "GetExchangeGroupListAPI", std::move(onSuccess)) {
    addParam("EVENT_TYPE", nEventType);
}

// What is stored is another tab's, so a reply without its tables is a broken one.
void GetExchangeGroupListAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"L_EXCHANGE_EVENT_GROUP"});
    storeTable(reply, "L_EXCHANGE_EVENT_GROUP");
}

GetExchangeListAPI::GetExchangeListAPI(int nEventType, int nGroupId, OnSuccess onSuccess)
    : ZT_ApiBase("/exchange", "GetExchangeListAPI", std::move(onSuccess)) {
    addParam("EVENT_TYPE", nEventType);
    addParam("GROUP_ID", nGroupId);
}

void GetExchangeListAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"L_EXCHANGE", "L_EXCHANGE_ITEM"});
    storeTables(reply, {"L_EXCHANGE", "L_EXCHANGE_ITEM"});
}

ExecExchangeAPI::ExecExchangeAPI(int nExchangeId, int nCount, OnSuccess onSuccess)
    : ZT_ApiBase("/exchange", "ExecExchangeAPI", std::move(onSuccess)) {
    addParam("EXCHANGE_ID", nExchangeId);
    addParam("GIVEN_LIMIT", nCount);
    // An empty reply yields 0, 0 and an empty text, so an earlier exchange's verdict can't pass
    // for this one's.
    takeVerdict({});  // none so far, also if it fails
}

void ExecExchangeAPI::onReply(const JsonValue& reply) {
    // Joins a table only if the reply has rows for it, and tells whether that was done. The
    // replyKey is for a list that goes by another name in the reply, as BG_LIST does for
    // U_BACKGROUND.
    const auto take = [&reply](std::string_view table, std::string_view key, Join how, std::string_view replyKey = "") {
        return reply[replyKey.empty() ? table : replyKey].size() > 0 && joinTable(reply, table, key, how, replyKey);
    };
    ZT_User::SetU_Status(reply);
    take("L_CARD", "ID", Join::addNew);
    if (take("L_BOOK", "CARD_ID", Join::addNew)) markOwnedCards();
    take("L_USER_AVATAR_BOOK", "ID", Join::addNew);
    take("L_USER_AVATAR_ITEM", "ID", Join::addNew);
    take("L_USER_AVATAR_MATERIAL", "ID", Join::replyFirst);
    take("U_BACKGROUND", "BG_ID", Join::replyFirst, "BG_LIST");
    take("L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
    // Removal follows the joins, so an ID that is both added and paid ends up removed.
    removePaid(reply, "DELETE_CARD_ID_LIST", "L_CARD");
    removePaid(reply, "DELETE_AVATAR_ITEM_ID_LIST", "L_USER_AVATAR_ITEM");
    takeVerdict(reply);
}
