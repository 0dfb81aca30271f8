/*
 * Builds the friend and invitation requests and puts their replies where the pages read them. A
 * constructor names the address and adds the parameters; onReply() later takes the reply apart.
 * Rows go through takeRows() into the table in gameData() and mostly on into ZT_LocalData, while
 * outcomes land in ZT_Config::STATUS or ZT_GameMaster. Three of the requests save into the same
 * stored friend table, so its content depends on which of them was answered last.
 */
#include "social/friends/FriendRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Gains.h"
#include "data/records/Social.h"

namespace {
/// Rows that are no object leave the list as it is, but for the empty list as which servers write a table without rows.
template <class T>
Ref<ListOf<T>> takeRows(const JsonValue& reply) {
    // The record type alone picks the key in the reply, the conversion and the table, so the three
    // cannot disagree.
    const auto name = recordClass<T>().name;
    requireKeys(reply, {name});
    const JsonValue rows = reply[name];
    // Clearing on [] matters for a search that finds nobody: without it the rows of an earlier
    // reply would stay, and FriendSearch would take the first of them for the player found.
    if (rows.isObject()) gameData().copyParams(ZT_Master::convartClass_fromDics<T>(rows));
    else if (rows.isList() && rows.size() == 0) gameData().getParams<T>()->clear();
    return gameData().getParams<T>();
}
}  // namespace

void GetUserFriendAPI::onReply(const JsonValue& reply) {
    ZT_LocalData::saveData(takeRows<L_FRIEND>(reply));
    ZT_User::SetU_Status(reply);
}

GetUserFriendQuestAPI::GetUserFriendQuestAPI(int nAreaId, int nStageId, int nQuestId, int nEventType, OnSuccess onSuccess)
    : ZT_ApiBase("/friend/", "GetUserFriendQuestAPI", std::move(onSuccess)) {
    addParam("AREA_ID", nAreaId);
    addParam("STAGE_ID", nStageId);
    addParam("QUEST_ID", nQuestId);
    addParam("EVENT_TYPE", nEventType);
    putTransactionLast();
    isAwaited = true;
}

void GetUserFriendQuestAPI::onReply(const JsonValue& reply) { ZT_LocalData::saveData(takeRows<L_FRIEND>(reply)); }

PermitUserFriendAPI::PermitUserFriendAPI(const std::vector<int>& listFriendId, OnSuccess onSuccess)
    : ZT_ApiBase("/friend/", "PermitUserFriendAPI", std::move(onSuccess)) {
    addParam("FRIEND_ID_LIST", listFriendId);
}

void PermitUserFriendAPI::onReply(const JsonValue& reply) {
    // The rows must be present but are not copied; whoever needs the new relations has to send
    // GetUserFriendAPI.
    requireKeys(reply, {"L_FRIEND"});
    ZT_Config::getInstance().STATUS = requiredInt(reply, "STATUS");
    ZT_User::SetU_Status(reply);
}

RefuseUserFriendAPI::RefuseUserFriendAPI(const std::vector<int>& listFriendId, OnSuccess onSuccess)
    : ZT_ApiBase("/friend/", "RefuseUserFriendAPI", std::move(onSuccess)) {
    addParam("FRIEND_ID_LIST", listFriendId);
}

// No STATUS is read here, so ZT_Config::STATUS still holds the outcome of an earlier request.
void RefuseUserFriendAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"L_FRIEND"});
    ZT_User::SetU_Status(reply);
}

ApplyUserFriendAPI::ApplyUserFriendAPI(int nFriendId, int nStateId, OnSuccess onSuccess)
    : ZT_ApiBase("/friend/", "ApplyUserFriendAPI", std::move(onSuccess)) {
    addParam("FRIEND_ID", nFriendId);
    addParam("STATE_ID", nStateId);
}

void ApplyUserFriendAPI::onReply(const JsonValue& reply) { ZT_Config::getInstance().STATUS = requiredInt(reply, "STATUS"); }

SearchUserFriendAPI::SearchUserFriendAPI(int nFriendId, OnSuccess onSuccess)
    : ZT_ApiBase("/friend/", "SearchUserFriendAPI", std::move(onSuccess)) {
    addParam("FRIEND_ID", nFriendId);
}

void SearchUserFriendAPI::onReply(const JsonValue& reply) { ZT_LocalData::saveData(takeRows<L_FRIEND>(reply)); }

SetUserFriendFavoriteAPI::SetUserFriendFavoriteAPI(int nFriendId, int nFavorite, OnSuccess onSuccess)
    : ZT_ApiBase("/friend/", "SetUserFriendFavoriteAPI", std::move(onSuccess)) {
    addParam("FRIEND_ID", nFriendId);
    addParam("FAVORITE", nFavorite);
}

// takeRows() has already changed the table in gameData(), but saveData() is left out on purpose of
// this path: loads from ZT_LocalData still give the rows saved before.
void SetUserFriendFavoriteAPI::onReply(const JsonValue& reply) { ZT_GameMaster::getInstance().lFriend = takeRows<L_FRIEND>(reply); }

AcceptInvitationAPI::AcceptInvitationAPI(int nInviteCode, OnSuccess onSuccess)
    : ZT_ApiBase("/invite", "AcceptInvitationAPI", std::move(onSuccess)) {
    addParam("INVITE_CODE", nInviteCode);
}

void AcceptInvitationAPI::onReply(const JsonValue& reply) {
    requireKeys(reply, {"MESSAGE"});
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // The outcome and its message are kept for the page to show; a missing text becomes "". The
    // reward rows below are handled in the same way whatever IS_SUCCESS says.
    master.nInvitationIsSuccess = requiredInt(reply, "IS_SUCCESS");
    master.sInvitationMessage = reply["MESSAGE"].text("");
    ZT_LocalData::saveData(takeRows<L_REWARD>(reply));
    ZT_User::SetU_Status(reply);
}
