/*
 * Prepares three kinds of card request and applies their replies: selling, marking a favourite and
 * buying room. The constructors only fill in the request; local tables, user status and result
 * fields in ZT_GameMaster change in onReply. When the reply to a sale or an expansion lacks its
 * result, -1 is stored, so an older value can't pass for a new one.
 */
#include "cards/CardRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Cards.h"
#include "data/records/Replies.h"
#include "engine/base/Format.h"

namespace {
constexpr int untoldOutcome = -1;  // a reply that keeps silent has granted nothing
}

std::vector<Text> itemIdList(const Dict<int, int>& counts) {
    std::vector<Text> items;
    for (auto [itemId, count] : counts) items.push_back(format("{0},{1}", itemId, count));
    return items;
}

SellCardAPI::SellCardAPI(const std::vector<int>& listCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess)
    : ZT_ApiBase("/card", "SellCardAPI", std::move(onSuccess)) {
    addParam("CARD_ID_LIST", listCardId);
    addParam("ITEM_ID_LIST", listItemId);
}

void SellCardAPI::onReply(const JsonValue& reply) {
    std::vector<int> sold;
    // The reply, not the request, decides which cards go: ids are read only when storeTable
    // succeeds, and otherwise sold stays empty.
    if (storeTable(reply, "ID_LIST"))
        for (auto& row : ZT_LocalData::loadData<ID_LIST>()) sold.push_back(row->ID);
    removeRows("L_CARD", "ID", sold);
    joinTable(reply, "L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nCardStatus = intOf(reply["STATUS"], untoldOutcome);
}

SetUserCardFavoriteAPI::SetUserCardFavoriteAPI(int nId, int nFavorite, OnSuccess onSuccess)
    : ZT_ApiBase("/card/", "SetUserCardFavoriteAPI", std::move(onSuccess)), nId_(nId) {
    addParam("ID", nId);
    addParam("FAVORITE", nFavorite);
}

void SetUserCardFavoriteAPI::onReply(const JsonValue& reply) {
    const auto box = ZT_LocalData::loadOrEmpty<L_CARD>();
    const Ref<L_CARD> card = box->find(&L_CARD::ID, nId_);
    // If the reply gives no value, the card's present one stands, or 0 for a card that isn't in
    // the box. nFavorite is set even then, before the early return.
    const int favorite = ZT_GameMaster::getInstance().nFavorite = intOf(reply["FAVORITE"], card ? card->FAVORITE : 0);
    if (!card) return;
    card->FAVORITE = favorite;
    // GetUserCardList prefers this in-memory list, so it has to be the same box that goes to
    // storage.
    gameData().listL_Card = box;
    ZT_LocalData::saveData(box);
}

ExpandCardBoxAPI::ExpandCardBoxAPI(int stoneCount, int possessionLimit, int ownedStone, OnSuccess onSuccess)
    : ZT_ApiBase("/card/", "ExpandCardBoxAPI", std::move(onSuccess)) {
    addParam("STONE_CNT", stoneCount);
    addParam("POSSESSION_LIMIT", possessionLimit);
    addParam("OWNED_STONE", ownedStone);
}

void ExpandCardBoxAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nCardBoxErrCode = intOf(reply["ERR_CODE"], untoldOutcome);
}
