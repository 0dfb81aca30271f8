#pragma once
#include "net/ZT_ApiBase.h"

/// Counts by item id, as requests tell them: "810,3".
std::vector<Text> itemIdList(const Dict<int, int>& counts);

/// Sells owned cards and material items. `ZT_GameMaster::nCardStatus` tells how it went. The box follows the reply even if
/// nobody waits for it any more.
class SellCardAPI : public ZT_ApiBase {
public:
    SellCardAPI(const std::vector<int>& listCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Makes an owned card a favourite (1) or none (0). The stored card and `ZT_GameMaster::nFavorite` follow the server's word.
class SetUserCardFavoriteAPI : public ZT_ApiBase {
public:
    SetUserCardFavoriteAPI(int nId, int nFavorite, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;

private:
    int nId_;
};

/// Buys room in the card box. `ZT_GameMaster::nCardBoxErrCode` tells how it went.
class ExpandCardBoxAPI : public ZT_ApiBase {
public:
    ExpandCardBoxAPI(int stoneCount, int possessionLimit, int ownedStone, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
