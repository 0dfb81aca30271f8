#pragma once
#include "cards/decks/DeckRequests.h"

/// The totals of all groups, and the slots with special cards. Both are stored.
class GetUserPvPDeckStatusAPI : public ZT_ApiBase {
public:
    explicit GetUserPvPDeckStatusAPI(OnSuccess onSuccess) : ZT_ApiBase("/deck", "GetUserPvPDeckStatusAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// Its reply has all decks, and is stored.
class SetUserPvPDeckAPI : public DeckSlotRequest {
public:
    SetUserPvPDeckAPI(int nBeforeDeckId, int nBeforeDeckOrder, int nBeforeCardId, int nAfterDeckId, int nAfterDeckOrder, int nAfterCardId,
                      OnSuccess onSuccess)
        : DeckSlotRequest("SetUserPvPDeckAPI", nBeforeDeckId, nBeforeDeckOrder, nBeforeCardId, nAfterDeckId, nAfterDeckOrder, nAfterCardId,
                          std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// Nine ids, 0 for an empty slot. Its reply has this deck only, and stays in the registry for the deck view to merge.
class SetUserPvPDeckMultiAPI : public WholeDeckRequest {
public:
    SetUserPvPDeckMultiAPI(int nDeckId, const std::vector<int>& nCardIdList, OnSuccess onSuccess)
        : WholeDeckRequest("SetUserPvPDeckMultiAPI", nDeckId, nCardIdList, std::move(onSuccess)) {}

private:
    void takeTables(const JsonValue& reply) override;
};

/// The answer is the configuration's `MAIN_PVP_DECK_ID`.
class ChangePvPDeckAPI : public ZT_ApiBase {
public:
    ChangePvPDeckAPI(int nMainPvPDeckId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
