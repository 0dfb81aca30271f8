/*
 * Builds the three requests of the box gacha and files their replies into the shared state.
 * Constructors set the parameters and clear what a reply might leave untouched; onReply then
 * copies tables into the local store, and numbers into ZT_GameMaster and ZT_Config. Many keys of a
 * reply are optional, so small helpers decide whether a missing one keeps the old value or leaves
 * a table alone. The page and the result screen read everything from that state afterwards, not
 * from the request.
 */
#include "gacha/box/BoxGachaRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Cards.h"
#include "data/records/Replies.h"

namespace {
/// Null is 0; without the key the number stays.
void takeBoxNumber(const JsonValue& reply, std::string_view key, int& number) {
    if (hasKey(reply, key)) number = intOf(reply[key], 0);
}

void takeBoxCode(const JsonValue& reply) {
    int& code = ZT_Config::getInstance().ERR_CODE;
    // The present code doubles as the fallback, so a reply that brings none keeps what was there.
    code = intOf(reply["ERR_CODE"], code);
}

// Guards the joins and stores below: a table without rows is passed over, and what is stored stays
// as it is.
bool bringsRows(const JsonValue& reply, std::string_view table) { return reply[table].size() > 0; }

void takeBoxCards(const JsonValue& reply) {
    const auto drawn = make<ListOf<L_CARD>>();
    // The new list goes in before the check for rows, so a draw without cards leaves an empty list
    // here instead of the cards of the draw before.
    ZT_GameMaster::getInstance().lCard = drawn;
    if (!bringsRows(reply, "L_CARD")) return;
    readRows(recordClass<L_CARD>(), reply["L_CARD"], "", [&](const Text& key, const Ref<DB_TableBase>& row) { drawn->add(key, row); });
    joinTable(reply, "L_CARD", "ID", Join::addNew);
    // Comes after the join, so that the cards just added are in the table when the marks are set.
    markOwnedCards();
}
}  // namespace

GetBoxGachaListAPI::GetBoxGachaListAPI(int nBoxGachaId, OnSuccess onSuccess) : ZT_ApiBase("/gacha/", "GetBoxGachaListAPI", std::move(onSuccess)) {
    addParam("BOX_GACHA_ID", nBoxGachaId);
    putLast("UUID");
    putTransactionLast();
    ZT_Config::getInstance().ERR_CODE = 0;  // a reply may leave it as it is
}

void GetBoxGachaListAPI::onReply(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    takeBoxCode(reply);
    storeTables(reply, {"L_BOX_GACHA_LIST", "L_BOX_GACHA"});
    takeBoxNumber(reply, "L_CONFIRM_BOX_GACHA_TICKET", master.nBoxGachaTicketRankCount);
    takeBoxNumber(reply, "NEXT_BOX_FLAG", master.nNextBoxFlag);
    takeBoxNumber(reply, "RESET_BOX_FLAG", master.nResetBoxFlag);
}

ExecBoxGachaAPI::ExecBoxGachaAPI(int nGachaId, int nGivenLimit, int nTicket, OnSuccess onSuccess)
    : ZT_ApiBase("/gacha/", "ExecBoxGachaAPI", std::move(onSuccess)) {
    addParam("BOX_GACHA_ID", nGachaId);
    addParam("GIVEN_LIMIT", nGivenLimit);
    addParam("TICKET_COUNT", nTicket);
    // A refusal must not show the prizes of the draw before.
    gameData().listIdList = make<ListOf<ID_LIST>>();
    gameData().listItemIdList = make<ListOf<ITEM_ID_LIST>>();
    ZT_LocalData::saveData(gameData().listItemIdList);
}

void ExecBoxGachaAPI::onReply(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    ZT_User::SetU_Status(reply);
    takeBoxCards(reply);
    if (bringsRows(reply, "L_USER_AVATAR_ITEM")) joinTable(reply, "L_USER_AVATAR_ITEM", "ID", Join::addNew);
    if (bringsRows(reply, "L_USER_AVATAR_BOOK")) joinTable(reply, "L_USER_AVATAR_BOOK", "AVATAR_ITEM_ID", Join::replaceOrAdd);
    if (bringsRows(reply, "L_USER_AVATAR_MATERIAL")) joinTable(reply, "L_USER_AVATAR_MATERIAL", "MATERIAL_ID", Join::replaceOrAdd);
    // Without rows the empty lists from the constructor stay in force. Storing happens per table,
    // so a draw can bring prizes and no special places.
    for (const char* table : {"ID_LIST", "ITEM_ID_LIST"})
        if (bringsRows(reply, table)) storeTable(reply, table);
    takeBoxCode(reply);
    takeBoxNumber(reply, "L_CONFIRM_BOX_GACHA_TICKET", master.nBoxGachaTicketRankCount);
    takeBoxNumber(reply, "NEXT_BOX_DIALOG_FLAG", master.nNextBoxDialogFlag);
    if (bringsRows(reply, "L_ITEM_LIST")) joinTable(reply, "L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
}

ResetBoxGachaAPI::ResetBoxGachaAPI(int nBoxGachaId, int nBoxCount, OnSuccess onSuccess)
    : ZT_ApiBase("/gacha/", "ResetBoxGachaAPI", std::move(onSuccess)) {
    addParam("BOX_GACHA_ID", nBoxGachaId);
    addParam("BOX_COUNT", nBoxCount);
}

// Stored without a check for rows, unlike the tables of a draw: the reply is the whole content of
// the next box, not an addition to the present one.
void ResetBoxGachaAPI::onReply(const JsonValue& reply) { storeTable(reply, "L_BOX_GACHA"); }
