/*
 * Takes the tables or the main deck's id out of the replies about decks for matches, so that the
 * pages find them in the store, the registry or the configuration.
 */
#include "pvp/decks/PvPDeckRequests.h"

#include "core/ZT_Config.h"
#include "data/ReplyTables.h"
#include "data/records/Cards.h"

void GetUserPvPDeckStatusAPI::onReply(const JsonValue& reply) { storeTables(reply, {"U_PVP_DECK_STATUS", "L_PVP_DECK_SPECIAL_CARD"}); }

void SetUserPvPDeckAPI::onReply(const JsonValue& reply) { storeTables(reply, {"U_PVP_DECK", "U_PVP_DECK_STATUS", "L_PVP_DECK_SPECIAL_CARD"}); }

void SetUserPvPDeckMultiAPI::takeTables(const JsonValue& reply) {
    // Goes to the registry, where takeOverDeck picks up the rows; only the special cards are
    // stored at once.
    gameData().setParams<U_PVP_DECK>(reply["U_PVP_DECK"]);
    gameData().setParams<U_PVP_DECK_STATUS>(reply["U_PVP_DECK_STATUS"]);
    storeTable(reply, "L_PVP_DECK_SPECIAL_CARD");
}

ChangePvPDeckAPI::ChangePvPDeckAPI(int nMainPvPDeckId, OnSuccess onSuccess) : ZT_ApiBase("/deck/", "ChangePvPDeckAPI", std::move(onSuccess)) {
    addParam("MAIN_PVP_DECK_ID", nMainPvPDeckId);
}

void ChangePvPDeckAPI::onReply(const JsonValue& reply) { ZT_Config::getInstance().MAIN_PVP_DECK_ID = requiredInt(reply, "MAIN_PVP_DECK_ID"); }
