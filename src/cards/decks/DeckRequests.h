#pragma once
#include "net/ZT_ApiBase.h"

// The decks for quests. Cards are named by the ids of the owned copies. The three requests that change a deck leave the slots and
// totals of their reply in the registry's `listU_Deck` and `listU_DeckStatus`; the deck view merges them into the stored ones.

/// "Before" is a slot with the card that it holds, "after" the card that is to stand there with its place in the same deck. What
/// there is none of is -1.
class SetUserDeckAPI : public ZT_ApiBase {
public:
    SetUserDeckAPI(int nBeforeDeckId, int nBeforeDeckOrder, int nBeforeCardId, int nAfterDeckId, int nAfterDeckOrder, int nAfterCardId,
                   OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// A whole deck. Whether it was taken is the configuration's `STATUS`.
class SetUserDeckMultiAPI : public ZT_ApiBase {
public:
    SetUserDeckMultiAPI(int nDeckId, const std::vector<int>& nCardIdList, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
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
