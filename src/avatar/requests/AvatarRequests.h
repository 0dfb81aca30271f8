#pragma once
#include "data/records/Avatar.h"
#include "net/ZT_ApiBase.h"

// The requests about avatars, costumes and the ranks of characters. A reply that lacks something or holds a wrong kind of value
// changes nothing, and ends in the dialog of a failed request. Result codes come on the blackboard, 0 being success.

/// The kinds of rows that a costume's rank-up asks for.
struct RankUpType {
    static constexpr int GOLD = 0, MATERIAL = 1, COST = 2, AVATAR_ITEM = 3, AVATAR_RECYCLE = 4;
};

// --- dressing ---

/// `nIsOverCost` is 1 if the server has refused the dress and changed nothing.
class ChangeCostumeAPI : public ZT_ApiBase {
public:
    ChangeCostumeAPI(const ListOf<U_AVATAR>& listU_Avatar, const ListOf<U_AVATAR_ITEM>& listU_AvatarItem, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Who leads. The avatars are not stored before a `GetUserAvatarAPI`.
class ChangeCharacterAPI : public ZT_ApiBase {
public:
    ChangeCharacterAPI(const ListOf<U_AVATAR>& listU_Avatar, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// `ZT_Config::ERR_CODE` tells the result.
class CreateUserAvatarAPI : public ZT_ApiBase {
public:
    CreateUserAvatarAPI(int nCharacterId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

// --- the box ---

/// `nCostumeBoxErrCode` tells the result.
class ExpandCostumeBoxAPI : public ZT_ApiBase {
public:
    ExpandCostumeBoxAPI(int nStoneCnt, int nPossessionLimit, int nOwnedStone, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// Locks and unlocks.
class ChangeUserAvatarItemAPI : public ZT_ApiBase {
public:
    ChangeUserAvatarItemAPI(const ListOf<U_AVATAR_ITEM>& listU_AvatarItem, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// `nAvatarErrCode` tells the result; `listU_AvatarItem` and the tables INT_LIST and CNT_LIST what it has brought.
class RecycleAvatarItemAPI : public ZT_ApiBase {
public:
    RecycleAvatarItemAPI(const std::vector<int>& nId, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

// --- ranks ---

/// What the step from this rank to the next asks for. `nAvatarItemErrCode` tells the result.
class RequireRankUpMaterialListAPI : public ZT_ApiBase {
public:
    RequireRankUpMaterialListAPI(int nItemId, int nAvatarItemId, int nRank, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// With the item's present rank. `nAvatarItemErrCode` tells the result.
class RankUpAvatarItemAPI : public ZT_ApiBase {
public:
    RankUpAvatarItemAPI(int nU_AvatarItemId, int nRank, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

class GetMasterAvatarCharacterRankUpAPI : public ZT_ApiBase {
public:
    explicit GetMasterAvatarCharacterRankUpAPI(OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The types are 1 HP, 2 attack, 3 defence, 4 gold, 5 experience, or 99 for all that are left and the next rank. `nCharaCode` is 301
/// if something was lacking; `nNextRank`, `nRankUpFlag` and the five values tell what was gained.
class SetUserAvatarCharacterRankUpAPI : public ZT_ApiBase {
public:
    SetUserAvatarCharacterRankUpAPI(int nCharacterId, const std::vector<int>& listType, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

// --- whole tables ---

/// Its reply takes the place of the player's table of that class.
template <class Table>
class AvatarTableAPI : public ZT_ApiBase {
public:
    void onReply(const JsonValue& reply) override;

protected:
    AvatarTableAPI(const char* name, OnSuccess onSuccess) : ZT_ApiBase("/avatar/", name, std::move(onSuccess)) {}
    /// Sends rows, under the name of their class.
    template <class Row>
    AvatarTableAPI(const char* name, const ListOf<Row>& rows, OnSuccess onSuccess) : AvatarTableAPI(name, std::move(onSuccess)) {
        addParam(recordClass<Row>().name, rows);
    }
};

struct GetUserAvatarAPI : AvatarTableAPI<L_USER_AVATAR> {
    explicit GetUserAvatarAPI(OnSuccess onSuccess) : AvatarTableAPI("GetUserAvatarAPI", onSuccess) {}
};
struct GetUserAvatarBookAPI : AvatarTableAPI<L_USER_AVATAR_BOOK> {
    explicit GetUserAvatarBookAPI(OnSuccess onSuccess) : AvatarTableAPI("GetUserAvatarBookAPI", onSuccess) {}
};
struct GetUserAvatarItemAPI : AvatarTableAPI<L_USER_AVATAR_ITEM> {
    explicit GetUserAvatarItemAPI(OnSuccess onSuccess) : AvatarTableAPI("GetUserAvatarItemAPI", onSuccess) {}
};
struct GetUserAvatarMaterialAPI : AvatarTableAPI<L_USER_AVATAR_MATERIAL> {
    explicit GetUserAvatarMaterialAPI(OnSuccess onSuccess) : AvatarTableAPI("GetUserAvatarMaterialAPI", onSuccess) {}
};

struct SetUserAvatarAPI : AvatarTableAPI<L_USER_AVATAR> {
    SetUserAvatarAPI(const ListOf<U_AVATAR>& rows, OnSuccess onSuccess) : AvatarTableAPI("SetUserAvatarAPI", rows, onSuccess) {}
};
struct SetUserAvatarBookAPI : AvatarTableAPI<L_USER_AVATAR_BOOK> {
    SetUserAvatarBookAPI(const ListOf<L_USER_AVATAR_BOOK>& rows, OnSuccess onSuccess) : AvatarTableAPI("SetUserAvatarBookAPI", rows, onSuccess) {}
};
struct SetUserAvatarItemAPI : AvatarTableAPI<L_USER_AVATAR_ITEM> {
    SetUserAvatarItemAPI(const ListOf<U_AVATAR_ITEM>& rows, OnSuccess onSuccess) : AvatarTableAPI("SetUserAvatarItemAPI", rows, onSuccess) {}
    void onReply(const JsonValue& reply) override;  // the book too
};
struct SetUserAvatarMaterialAPI : AvatarTableAPI<L_USER_AVATAR_MATERIAL> {
    SetUserAvatarMaterialAPI(const ListOf<L_USER_AVATAR_MATERIAL>& rows, OnSuccess onSuccess)
        : AvatarTableAPI("SetUserAvatarMaterialAPI", rows, onSuccess) {}
};

struct ChangeUserAvatarAPI : AvatarTableAPI<L_USER_AVATAR> {
    ChangeUserAvatarAPI(const ListOf<U_AVATAR>& rows, OnSuccess onSuccess) : AvatarTableAPI("ChangeUserAvatarAPI", rows, onSuccess) {}
};
struct ChangeUserAvatarBookAPI : AvatarTableAPI<L_USER_AVATAR_BOOK> {
    ChangeUserAvatarBookAPI(const ListOf<U_AVATAR_BOOK>& rows, OnSuccess onSuccess) : AvatarTableAPI("ChangeUserAvatarBookAPI", rows, onSuccess) {}
};
struct ChangeUserAvatarMaterialAPI : AvatarTableAPI<L_USER_AVATAR_MATERIAL> {
    ChangeUserAvatarMaterialAPI(const ListOf<U_AVATAR_MATERIAL>& rows, OnSuccess onSuccess)
        : AvatarTableAPI("ChangeUserAvatarMaterialAPI", rows, onSuccess) {}
};
