/*
 * Sends the exploration requests and spreads their replies over the local tables, the user's
 * status and ZT_GameMaster, where pages and windows pick them up. Setting out stores the running
 * exploration. Checking on it refreshes that record while it is under way, and once it has
 * finished also takes in the finds and the closing message.
 */
#include "activities/explore/ExploreRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ReplyTables.h"
#include "data/ZT_Guild.h"
#include "data/ZT_User.h"
#include "data/records/Cards.h"

namespace {
void takeFinds(const JsonValue& reply) {
    const auto take = [&reply](std::string_view table, std::string_view key, Join how) {
        // A table that is absent or empty in the reply is passed over, since a run need not bring
        // finds of this kind.
        if (reply[table].size() > 0) joinTable(reply, table, key, how);
    };
    joinTable(reply, "L_CARD", "ID", Join::addNew);
    // Follows the join above, so that the new cards are already in the table.
    markOwnedCards();
    take("L_USER_AVATAR_ITEM", "ID", Join::addNew);
    take("L_USER_AVATAR_BOOK", "AVATAR_ITEM_ID", Join::addNew);
    take("L_USER_AVATAR_MATERIAL", "MATERIAL_ID", Join::replaceOrAdd);
    // ZT_WinExploreComplete builds its list of finds from this table.
    storeTable(reply, "ITEM_ID_LIST");
    take("L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
}
}  // namespace

void GetExploreMenuAPI::onReply(const JsonValue& reply) {
    storeTable(reply, "L_EXPLORE_LIST");
    if (hasKey(reply, "IS_UPDATE_CHAT")) ZT_Guild::getInstance().IsChatUpdate = intOf(reply["IS_UPDATE_CHAT"], 0) == 1;
}

ExecExploreAPI::ExecExploreAPI(int nExplore, int nExploreType, OnSuccess onSuccess)
    : ZT_ApiBase("/explore/", "ExecExploreAPI", std::move(onSuccess)) {
    addParam("EXPLORE_ID", nExplore);
    addParam("EXPLORE_TYPE", nExploreType);
}

void ExecExploreAPI::onReply(const JsonValue& reply) {
    // Checked before anything is stored, so an incomplete reply does not change the status.
    requireKeys(reply, {"U_EXPLORE"});
    ZT_User::SetU_Status(reply);
    storeTable(reply, "U_EXPLORE");
}

CheckExploreAPI::CheckExploreAPI(int nExplore, int nExploreType, OnSuccess onSuccess)
    : ZT_ApiBase("/explore/", "CheckExploreAPI", std::move(onSuccess)) {
    addParam("EXPLORE_ID", nExplore);
    addParam("EXPLORE_TYPE", nExploreType);
}

void CheckExploreAPI::onReply(const JsonValue& reply) {
    // Kept for the caller whatever its value. A code other than `finished` and `underWay` stores
    // nothing else.
    const int code = ZT_Config::getInstance().ERR_CODE = requiredInt(reply, "ERR_CODE");
    if (code == underWay) storeTable(reply, "U_EXPLORE");
    if (code != finished) return;
    ZT_User::SetU_Status(reply);
    storeTables(reply, {"U_EXPLORE", "L_EXPLORE_LIST"});
    takeFinds(reply);

    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // A fresh list, so cards of an earlier run do not linger; without new cards it stays empty.
    master.lCard = make<ListOf<L_CARD>>();
    if (!reply["L_CARD"].isNone()) appendRows(*master.lCard, reply["L_CARD"]);
    master.exploreId = intOf(reply["EXPLORE_ID"], 0);
    master.charaIconPath = reply["CHARA_ICON_PATH"].text("");
    master.charaIconName = reply["CHARA_ICON_NAME"].text("");
    master.exploreMessage = reply["CHARA_MESSAGE"].text("");
}
