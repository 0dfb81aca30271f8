/*
 * Fills in the parameters of the deck requests and puts their replies where the screens look for
 * them. The constructors only add parameters; the work on a reply is done in onReply, which writes
 * to the registry, the configuration or the game master. ChangeRaidDeckAPI alone keeps its answer
 * in the request itself. Requests that alter a quest deck share takeDeck, and those that set its
 * cards also update the owned cards.
 */
#include "cards/decks/DeckRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_User.h"
#include "data/records/Cards.h"
#include "data/records/Replies.h"

namespace {
/// A table that the reply lacks has no rows: those of an earlier reply must not be merged again.
template <class T>
Ref<ListOf<T>> rowsOrEmpty(const JsonValue& rows) {
    return rows.isNone() ? make<ListOf<T>>() : ZT_Master::convartClass_fromDics<T>(rows);
}

// The two lists in the registry are replaced, not joined, so afterwards they hold the rows of this
// reply alone.
void takeDeck(const JsonValue& reply) {
    const auto slots = rowsOrEmpty<U_DECK>(reply["U_DECK"]);
    const auto totals = rowsOrEmpty<U_DECK_STATUS>(reply["U_DECK_STATUS"]);
    ZT_User::SetU_Status(reply);  // his total power is that of the main deck
    gameData().listU_Deck = slots;
    gameData().listU_DeckStatus = totals;
}

// Rows are matched by ID and the other owned cards stay as they are. A reply without such rows
// leaves the stored table untouched.
void takeTouchedCards(const JsonValue& reply) {
    if (reply["L_CARD"].size() > 0) joinTable(reply, "L_CARD", "ID", Join::replaceOrAdd);
}
}  // namespace

DeckSlotRequest::DeckSlotRequest(const char* name, int nBeforeDeckId, int nBeforeDeckOrder, int nBeforeCardId, int nAfterDeckId,
                                 int nAfterDeckOrder, int nAfterCardId, OnSuccess onSuccess)
    : ZT_ApiBase("/deck/", name, std::move(onSuccess)) {
    // To put card 57 into the empty slot 3 of deck 2, "before" is 2, 3, -1. "After" is 2, 5, 57 if
    // the card now stands in slot 5 of that deck, or -1, -1, 57 if it is not in the deck.
    addParam("BEFORE_DECK_ID", nBeforeDeckId);
    addParam("BEFORE_DECK_ORDER", nBeforeDeckOrder);
    addParam("BEFORE_U_CARD_ID", nBeforeCardId);
    addParam("AFTER_DECK_ID", nAfterDeckId);
    addParam("AFTER_DECK_ORDER", nAfterDeckOrder);
    addParam("AFTER_U_CARD_ID", nAfterCardId);
}

WholeDeckRequest::WholeDeckRequest(const char* name, int nDeckId, const std::vector<int>& nCardIdList, OnSuccess onSuccess)
    : ZT_ApiBase("/deck/", name, std::move(onSuccess)) {
    addParam("DECK_ID", nDeckId);
    addParam("CARD_ID_LIST", nCardIdList);
}

// The tables are taken whatever the status says. A reply without STATUS counts as -1, which is
// neither the editor's success (0) nor its refusal for cost (100). The value lies in the shared
// configuration, so the next whole deck overwrites it.
void WholeDeckRequest::onReply(const JsonValue& reply) {
    takeTables(reply);
    ZT_Config::getInstance().STATUS = intOf(reply["STATUS"], -1);
}

void SetUserDeckAPI::onReply(const JsonValue& reply) {
    takeDeck(reply);
    takeTouchedCards(reply);
}

void SetUserDeckMultiAPI::takeTables(const JsonValue& reply) {
    takeDeck(reply);
    takeTouchedCards(reply);
}

AutoUserDeckAPI::AutoUserDeckAPI(int nDeckId, OnSuccess onSuccess) : ZT_ApiBase("/deck/", "AutoUserDeckAPI", std::move(onSuccess)) {
    addParam("DECK_ID", nDeckId);
}

// Unlike the two requests that set cards, this one takes only slots, totals and the player's
// status; L_CARD is not read.
void AutoUserDeckAPI::onReply(const JsonValue& reply) { takeDeck(reply); }

ChangeDeckAPI::ChangeDeckAPI(int nMainDeckId, OnSuccess onSuccess) : ZT_ApiBase("/deck/", "ChangeDeckAPI", std::move(onSuccess)) {
    addParam("MAIN_DECK_ID", nMainDeckId);
}

void ChangeDeckAPI::onReply(const JsonValue& reply) {
    // The id goes to the configuration and the player's status is taken from the same reply, so
    // both follow one answer of the server.
    ZT_Config::getInstance().MAIN_DECK_ID = requiredInt(reply, "MAIN_DECK_ID");
    ZT_User::SetU_Status(reply);
}

ChangeRaidDeckAPI::ChangeRaidDeckAPI(int nMainDeckId, OnSuccess onSuccess) : ZT_ApiBase("/deck/", "ChangeRaidDeckAPI", std::move(onSuccess)) {
    addParam("MAIN_DECK_ID", nMainDeckId);
}

// Nothing shared is changed here: whoever sent the request has to read the id from it. It is 0 if
// the reply names none.
void ChangeRaidDeckAPI::onReply(const JsonValue& reply) { nMainRaidDeckId = intOf(reply["MAIN_RAID_DECK_ID"], 0); }

GetUserDeckStatusAPI::GetUserDeckStatusAPI(int nFriendId, int nAreaId, int nStageId, int nQuestId, int nEventFlag, int nFirstUserId,
                                           int nUserRaidBossId, OnSuccess onSuccess)
    : ZT_ApiBase("/deck", "GetUserDeckStatusAPI", std::move(onSuccess)) {
    addParam("FRIEND_ID", nFriendId);
    addParam("AREA_ID", nAreaId);
    addParam("STAGE_ID", nStageId);
    addParam("QUEST_ID", nQuestId);
    addParam("EVENT_FLAG", nEventFlag);
    addParam("FIRST_USER_ID", nFirstUserId);
    addParam("USER_RAID_BOSS_ID", nUserRaidBossId);
}

void GetUserDeckStatusAPI::onReply(const JsonValue& reply) {
    storeTables(reply, {"L_DECK_STATUS", "L_DECK_SPECIAL_CARD", "L_DECK_EVENT_SPECIAL_CARD", "L_DECK_LEADER_SPECIAL_CARD"});
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // A reply without the flag resets it to 0, so that the flag of a quest chosen earlier does not
    // linger.
    master.nQuestLimitFlag = intOf(reply["QUEST_LIMIT_FLAG"], 0);
    storeTable(reply, "QUEST_LIMIT_CHECK_DATA");
    // If the reply has no limits, the master gets a new empty list instead of the one in the
    // registry, which may still hold the limits of another quest.
    const bool hasLimits = !reply["QUEST_LIMIT_CHECK_DATA"].isNone();
    master.nQuestLimitCheckData = hasLimits ? gameData().listQuest_Limit_Check_Data : make<ListOf<QUEST_LIMIT_CHECK_DATA>>();
}
