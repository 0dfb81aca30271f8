/*
 * Builds the raid's deck requests and takes in their replies. The status reply goes into the
 * stored tables and the game master, while both change replies share one helper that hands their
 * deck rows and totals to the registry.
 */
#include "raid/decks/RaidDeckRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/records/Cards.h"

namespace {
void takeRaidDeck(const JsonValue& reply) {
    gameData().setParams<U_GUILD_RAID_DECK>(reply["U_GUILD_RAID_DECK"]);
    gameData().setParams<U_GUILD_RAID_DECK_STATUS>(reply["U_GUILD_RAID_DECK_STATUS"]);
}
}  // namespace

GetUserRaidDeckStatusAPI::GetUserRaidDeckStatusAPI(int nFriendId, int nRaidEventId, OnSuccess onSuccess)
    : ZT_ApiBase("/deck", "GetUserRaidDeckStatusAPI", std::move(onSuccess)) {
    addParam("FRIEND_ID", nFriendId);
    addParam("EVENT_ID", nRaidEventId);
}

void GetUserRaidDeckStatusAPI::onReply(const JsonValue& reply) {
    storeTables(reply, {"U_GUILD_RAID_DECK", "U_GUILD_RAID_DECK_STATUS", "L_GUILD_RAID_DECK_STATUS", "L_GUILD_FRIEND",
                        "L_GUILD_RAID_DECK_SPECIAL_CARD", "L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD"});
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // With 0 as the fallback, a reply that lacks the field clears the number left by an earlier
    // request.
    master.nUserRaidDeckStatusFriendSpecialCard = intOf(reply["RAID_FRIEND_SPECIAL_CARD"], 0);
    master.nUserRaidDeckStatusFriendEventSpecialCard = intOf(reply["RAID_FRIEND_EVENT_SPECIAL_CARD"], 0);
}

// One slot or a whole deck: both replies carry the same two tables.
void SetUserRaidDeckAPI::onReply(const JsonValue& reply) { takeRaidDeck(reply); }

void SetUserRaidDeckMultiAPI::takeTables(const JsonValue& reply) { takeRaidDeck(reply); }
