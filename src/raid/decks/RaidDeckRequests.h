#pragma once
#include "cards/decks/DeckRequests.h"

/// The raid's decks with their totals and special cards, and the guild mates who would come along. All of it is stored.
class GetUserRaidDeckStatusAPI : public ZT_ApiBase {
public:
    GetUserRaidDeckStatusAPI(int nFriendId, int nRaidEventId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

// These two leave their rows in the registry's `listU_GuildRaidDeck` and `listU_GuildRaidDeckStatus`, and store nothing.

class SetUserRaidDeckAPI : public DeckSlotRequest {
public:
    SetUserRaidDeckAPI(int nBeforeDeckId, int nBeforeDeckOrder, int nBeforeCardId, int nAfterDeckId, int nAfterDeckOrder, int nAfterCardId,
                       OnSuccess onSuccess)
        : DeckSlotRequest("SetUserRaidDeckAPI", nBeforeDeckId, nBeforeDeckOrder, nBeforeCardId, nAfterDeckId, nAfterDeckOrder, nAfterCardId,
                          std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class SetUserRaidDeckMultiAPI : public WholeDeckRequest {
public:
    SetUserRaidDeckMultiAPI(int nDeckId, const std::vector<int>& nCardIdList, OnSuccess onSuccess)
        : WholeDeckRequest("SetUserRaidDeckMultiAPI", nDeckId, nCardIdList, std::move(onSuccess)) {}

private:
    void takeTables(const JsonValue& reply) override;
};
