#pragma once
#include <vector>

#include "net/ZT_ApiBase.h"
#include "social/friends/FriendState.h"

/// The player's relations take the place of the friend table.
class GetUserFriendAPI : public ZT_ApiBase {
public:
    explicit GetUserFriendAPI(OnSuccess onSuccess) : ZT_ApiBase("/friend/", "GetUserFriendAPI", std::move(onSuccess)) { isAwaited = true; }
    void onReply(const JsonValue& reply) override;
};

/// The supporters of a quest take the place of the friend table.
class GetUserFriendQuestAPI : public ZT_ApiBase {
public:
    GetUserFriendQuestAPI(int nAreaId, int nStageId, int nQuestId, int nEventType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Accepts those who have asked. The outcome is a `FriendStatus` in `ZT_Config::STATUS`; the friend table stays as it is.
class PermitUserFriendAPI : public ZT_ApiBase {
public:
    PermitUserFriendAPI(const std::vector<int>& listFriendId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Ends friendships.
class RefuseUserFriendAPI : public ZT_ApiBase {
public:
    RefuseUserFriendAPI(const std::vector<int>& listFriendId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Asks a player (`FriendState::Apply`), takes that back (`Cancel`) or turns him down (`NG`). The outcome is a `FriendStatus` in
/// `ZT_Config::STATUS`; the friend table stays as it is.
class ApplyUserFriendAPI : public ZT_ApiBase {
public:
    ApplyUserFriendAPI(int nFriendId, int nStateId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The player of this id, or nobody, takes the place of the friend table.
class SearchUserFriendAPI : public ZT_ApiBase {
public:
    SearchUserFriendAPI(int nFriendId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Sets (1) or clears (0) the mark. The friend's row comes first in `ZT_GameMaster::lFriend`; the stored table stays as it is.
class SetUserFriendFavoriteAPI : public ZT_ApiBase {
public:
    SetUserFriendFavoriteAPI(int nFriendId, int nFavorite, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Redeems the code of the player who has invited this one.
class AcceptInvitationAPI : public ZT_ApiBase {
public:
    AcceptInvitationAPI(int nInviteCode, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};
