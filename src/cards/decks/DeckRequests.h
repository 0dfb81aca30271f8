#pragma once
#include "net/ZT_ApiBase.h"

// Cards are named by the ids of the owned copies.

/// One slot of a deck of any kind. "Before" is the slot with the card that it holds, "after" the card that is to stand there with its
/// place in the same deck. What there is none of is -1.
class DeckSlotRequest : public ZT_ApiBase {
protected:
    DeckSlotRequest(const char* name, int nBeforeDeckId, int nBeforeDeckOrder, int nBeforeCardId, int nAfterDeckId, int nAfterDeckOrder,
                    int nAfterCardId, OnSuccess onSuccess);
};

/// A whole deck of any kind. Whether it was taken is the configuration's `STATUS`.
class WholeDeckRequest : public ZT_ApiBase {
public:
    void onReply(const JsonValue& reply) final;

protected:
    WholeDeckRequest(const char* name, int nDeckId, const std::vector<int>& nCardIdList, OnSuccess onSuccess);
    virtual void takeTables(const JsonValue& reply) = 0;
};

// The decks for quests. The three requests that change one leave the slots and totals of their reply in the registry's `listU_Deck`
// and `listU_DeckStatus`; the deck view merges them into the stored ones.

class SetUserDeckAPI : public DeckSlotRequest {
public:
    SetUserDeckAPI(int nBeforeDeckId, int nBeforeDeckOrder, int nBeforeCardId, int nAfterDeckId, int nAfterDeckOrder, int nAfterCardId,
                   OnSuccess onSuccess)
        : DeckSlotRequest("SetUserDeckAPI", nBeforeDeckId, nBeforeDeckOrder, nBeforeCardId, nAfterDeckId, nAfterDeckOrder, nAfterCardId,
                          std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

class SetUserDeckMultiAPI : public WholeDeckRequest {
public:
    SetUserDeckMultiAPI(int nDeckId, const std::vector<int>& nCardIdList, OnSuccess onSuccess)
        : WholeDeckRequest("SetUserDeckMultiAPI", nDeckId, nCardIdList, std::move(onSuccess)) {}

private:
    void takeTables(const JsonValue& reply) override;
};

/// The server fills a deck.
class AutoUserDeckAPI : public ZT_ApiBase {
public:
    AutoUserDeckAPI(int nDeckId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class ChangeDeckAPI : public ZT_ApiBase {
public:
    ChangeDeckAPI(int nMainDeckId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class ChangeRaidDeckAPI : public ZT_ApiBase {
public:
    ChangeRaidDeckAPI(int nMainDeckId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;

    int nMainRaidDeckId = 0;  // as the server has answered
};

/// What each deck comes to in the quest that is being chosen, and that quest's limits.
class GetUserDeckStatusAPI : public ZT_ApiBase {
public:
    GetUserDeckStatusAPI(int nFriendId, int nAreaId, int nStageId, int nQuestId, int nEventFlag, int nFirstUserId, int nUserRaidBossId,
                         OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
