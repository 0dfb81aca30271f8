/*
 * Sends the requests about avatars, costumes and ranks, and turns their replies into changes of
 * the player's tables and codes on the blackboard. A constructor adds its arguments under the
 * names the server knows. An onReply lists on a CheckedReply which tables to replace, merge,
 * append to or edit and which numbers to read, and ends with apply(). Since nothing is to change
 * on a faulty reply, new steps belong before that call and should not write to shared state
 * directly. The helpers at the top hold the rules that several replies have in common.
 */
#include "avatar/requests/AvatarRequests.h"

#include "data/CheckedReply.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"

namespace {
ZT_GameMaster& blackboard() { return ZT_GameMaster::getInstance(); }

/// The book has one entry for an item, whatever comes.
void takeBook(CheckedReply& reply) {
    reply.merge<L_USER_AVATAR_BOOK>(&L_USER_AVATAR_BOOK::AVATAR_ITEM_ID, CheckedReply::addsNew);
    reply.index<L_USER_AVATAR_BOOK>(&L_USER_AVATAR_BOOK::AVATAR_ITEM_ID);
}

/// What was used up comes back disabled.
void takeRemainingItems(CheckedReply& reply) {
    reply.change<L_USER_AVATAR_ITEM>([](auto& items, auto& row) {
        auto known = std::ranges::find(items, row->ID, [](auto& item) { return item->ID; });
        // A row for an item the player does not hold is passed over, not added.
        if (known == items.end()) return;
        // With ENABLE 1 the row takes the old one's place; with any other value the item leaves
        // the list. A reply with item 7 at ENABLE 0 thus removes item 7. The casts to void give
        // both branches the same type, which the conditional operator needs here.
        row->ENABLE == 1 ? void(*known = row) : void(items.erase(known));
    });
    reply.index<L_USER_AVATAR_ITEM>(&L_USER_AVATAR_ITEM::ID);
}

// Matched by MATERIAL_ID, not by a row's own ID; addsNew lets in a material that the player has
// not had before.
void takeMaterials(CheckedReply& reply) { reply.merge<L_USER_AVATAR_MATERIAL>(&L_USER_AVATAR_MATERIAL::MATERIAL_ID, CheckedReply::addsNew); }

// Appends without comparing IDs, so it suits only replies whose rows are new to the player.
template <class T>
void takeAsFurtherRows(CheckedReply& reply) {
    reply.change<T>([](auto& rows, auto& row) { rows.push_back(row); });
}

// Both tables are replaced whole, so a reply has to bring the rows of all characters and not just
// of the one that changed. The second is the one that ZT_AvatarCharacter::GetUserAvatarRankUp
// looks in.
void takeCharacterRanks(CheckedReply& reply) {
    reply.replace<L_USER_AVATAR_CHARACTER_RANK>();
    reply.replace<L_USER_AVATAR_CHARACTER_RANK_UP>();
}
}  // namespace

// --- dressing ---

ChangeCostumeAPI::ChangeCostumeAPI(const ListOf<U_AVATAR>& listU_Avatar, const ListOf<U_AVATAR_ITEM>& listU_AvatarItem, OnSuccess onSuccess)
    : ZT_ApiBase("/avatar", "ChangeCostumeAPI", std::move(onSuccess)) {
    addParam("U_AVATAR", listU_Avatar);
    addParam("U_AVATAR_ITEM", listU_AvatarItem);
}

void ChangeCostumeAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    // Merged by ID, so the reply may hold just the avatars and items that the change has touched.
    // Unlike in takeBook, addsNew is not given.
    reply.merge<L_USER_AVATAR>(&L_USER_AVATAR::ID);
    reply.merge<L_USER_AVATAR_ITEM>(&L_USER_AVATAR_ITEM::ID);
    reply.replace<U_DECK_STATUS>();
    reply.number("IS_OVER_COST", blackboard().nIsOverCost);
    reply.apply();
}

ChangeCharacterAPI::ChangeCharacterAPI(const ListOf<U_AVATAR>& listU_Avatar, OnSuccess onSuccess)
    : ZT_ApiBase("/avatar", "ChangeCharacterAPI", std::move(onSuccess)) {
    addParam("U_AVATAR", listU_Avatar);
}

void ChangeCharacterAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    reply.replaceInMemory<L_USER_AVATAR>();
    // The deck's status is replaced along with the avatars, as it is after a change of costume.
    reply.replace<U_DECK_STATUS>();
    reply.status();
    reply.apply();
}

CreateUserAvatarAPI::CreateUserAvatarAPI(int nCharacterId, OnSuccess onSuccess) : ZT_ApiBase("/avatar/", "CreateUserAvatarAPI", std::move(onSuccess)) {
    addParam("CHARACTER_ID", nCharacterId);
}

void CreateUserAvatarAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    // The new avatar and her items join the rows already there; the book is merged instead, as it
    // may know the items.
    takeAsFurtherRows<L_USER_AVATAR>(reply);
    takeAsFurtherRows<L_USER_AVATAR_ITEM>(reply);
    takeBook(reply);
    // Goes to ZT_Config, where the other requests here put their codes on the blackboard.
    reply.whole("ERR_CODE", ZT_Config::getInstance().ERR_CODE);
    reply.apply();
}

// --- the box ---

ExpandCostumeBoxAPI::ExpandCostumeBoxAPI(int nStoneCnt, int nPossessionLimit, int nOwnedStone, OnSuccess onSuccess)
    : ZT_ApiBase("/avatar", "ExpandCostumeBoxAPI", std::move(onSuccess)) {
    addParam("STONE_CNT", nStoneCnt);
    addParam("POSSESSION_LIMIT", nPossessionLimit);
    addParam("OWNED_STONE", nOwnedStone);
}

void ExpandCostumeBoxAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    reply.status();
    reply.number("ERR_CODE", blackboard().nCostumeBoxErrCode);
    reply.apply();
}

ChangeUserAvatarItemAPI::ChangeUserAvatarItemAPI(const ListOf<U_AVATAR_ITEM>& listU_AvatarItem, OnSuccess onSuccess)
    : ZT_ApiBase("/avatar/", "ChangeUserAvatarItemAPI", std::move(onSuccess)) {
    addParam("U_AVATAR_ITEM", listU_AvatarItem);
}

void ChangeUserAvatarItemAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    reply.change<L_USER_AVATAR_ITEM>([](auto& items, auto& row) {
        auto known = std::ranges::find(items, row->ID, [](auto& item) { return item->ID; });
        // Only an item that is known and still enabled is updated. A disabled row is ignored here,
        // whereas takeRemainingItems would remove the item.
        if (known != items.end() && row->ENABLE == 1) *known = row;
    });
    takeBook(reply);
    reply.apply();
}

RecycleAvatarItemAPI::RecycleAvatarItemAPI(const std::vector<int>& nId, OnSuccess onSuccess)
    : ZT_ApiBase("/avatar", "RecycleAvatarItemAPI", std::move(onSuccess)) {
    addParam("ID", nId);
}

void RecycleAvatarItemAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    reply.replace<INT_LIST>();
    reply.rows<L_BOOK>();  // has to be there, but the book follows from the cards
    reply.then(markOwnedCards);
    // Thrown before apply(), so a reply without the items leaves the tables as they were.
    if (json["L_USER_AVATAR_ITEM"].isNone()) throw ConversionError("L_USER_AVATAR_ITEM is missing");
    // Hands on the rows just as they came, including disabled ones that takeRemainingItems drops
    // from the player's table. It is queued with then() and not assigned here, so that a failure
    // further down leaves the old list in place.
    reply.then([items = reply.rows<L_USER_AVATAR_ITEM>()] { blackboard().listU_AvatarItem = items; });
    takeRemainingItems(reply);
    takeMaterials(reply);
    reply.replace<CNT_LIST>();
    takeBook(reply);
    reply.status();
    reply.number("ERR_CODE", blackboard().nAvatarErrCode);
    reply.apply();
}

// --- ranks ---

RequireRankUpMaterialListAPI::RequireRankUpMaterialListAPI(int nItemId, int nAvatarItemId, int nRank, OnSuccess onSuccess)
    : ZT_ApiBase("/avatar/", "RequireRankUpMaterialListAPI", std::move(onSuccess)) {
    addParam("U_ITEM_ID", nItemId);
    addParam("M_AVATAR_ITEM_ID", nAvatarItemId);
    addParam("RANK", nRank);
}

void RequireRankUpMaterialListAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    reply.replace<M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM>();
    // This reply spells its key without the underscore that the others have in ERR_CODE.
    reply.whole("ERRCODE", blackboard().nAvatarItemErrCode);
    reply.apply();
}

RankUpAvatarItemAPI::RankUpAvatarItemAPI(int nU_AvatarItemId, int nRank, OnSuccess onSuccess)
    : ZT_ApiBase("/avatar", "RankUpAvatarItemAPI", std::move(onSuccess)) {
    addParam("U_AVATAR_ITEM_ID", nU_AvatarItemId);
    addParam("RANK", nRank);
}

void RankUpAvatarItemAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    reply.merge<L_USER_AVATAR>(&L_USER_AVATAR::ID);
    takeBook(reply);
    // Items used up by the step leave the player's table here, and the raised one, if it comes
    // back enabled, replaces its old row.
    takeRemainingItems(reply);
    takeMaterials(reply);
    // Held in memory only, unlike the replace that ChangeCostumeAPI uses for the same table.
    reply.replaceInMemory<U_DECK_STATUS>();
    reply.status();
    reply.number("ERR_CODE", blackboard().nAvatarItemErrCode);
    reply.apply();
}

GetMasterAvatarCharacterRankUpAPI::GetMasterAvatarCharacterRankUpAPI(OnSuccess onSuccess)
    : ZT_ApiBase("/avatarcharacter", "GetMasterAvatarCharacterRankUpAPI", std::move(onSuccess)) {}

void GetMasterAvatarCharacterRankUpAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    // The two master tables come together with the player's own ranks, so one request refreshes
    // both sides.
    reply.replace<M_AVATAR_CHARACTER_RANK_UP>();
    reply.replace<M_AVATAR_CHARACTER_RANK_UP_EFFECT>();
    takeCharacterRanks(reply);
    reply.apply();
}

SetUserAvatarCharacterRankUpAPI::SetUserAvatarCharacterRankUpAPI(int nCharacterId, const std::vector<int>& listType, OnSuccess onSuccess)
    : ZT_ApiBase("/avatarcharacter/", "SetUserAvatarCharacterRankUpAPI", std::move(onSuccess)) {
    addParam("CHARACTER_ID", nCharacterId);
    addParam("TYPE", listType);
}

void SetUserAvatarCharacterRankUpAPI::onReply(const JsonValue& json) {
    ZT_GameMaster& master = blackboard();
    CheckedReply reply(json);
    reply.number("CHARA_CODE", master.nCharaCode);
    reply.status();
    takeCharacterRanks(reply);
    // The items and the deck's status may be absent from this reply. Each is asked for only if it
    // is there, as a missing table would otherwise count as a faulty reply.
    if (!json["L_ITEM_LIST"].isNone())
        reply.change<L_ITEM_LIST>([](auto& items, auto& row) {
            // Overwrites each entry with the same ITEM_ID and does not stop at the first. An item
            // that is not in the list yet is not added.
            for (auto& item : items)
                if (item->ITEM_ID == row->ITEM_ID) item = row;
        });
    if (!json["U_DECK_STATUS"].isNone()) reply.replace<U_DECK_STATUS>();
    // These have no check for absence, unlike the two tables above, so the server has to send them
    // even where nothing was gained.
    reply.number("RANK", master.nNextRank);
    reply.number("RANK_UP_FLAG", master.nRankUpFlag);
    reply.number("HP_VALUE", master.nHpValue);
    reply.number("ATK_VALUE", master.nAtkValue);
    reply.number("DEF_VALUE", master.nDefValue);
    reply.number("GP_VALUE", master.nGpValue);
    reply.number("EXP_VALUE", master.nExpValue);
    reply.apply();
}

// --- whole tables ---

template <class Table>
void AvatarTableAPI<Table>::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    reply.replace<Table>();
    reply.apply();
}

// The body of onReply is in this source file and not in the header, so each table that a request
// class uses has to be instantiated here. A request for a further table needs its own line, or it
// will not link.
template class AvatarTableAPI<L_USER_AVATAR>;
template class AvatarTableAPI<L_USER_AVATAR_BOOK>;
template class AvatarTableAPI<L_USER_AVATAR_ITEM>;
template class AvatarTableAPI<L_USER_AVATAR_MATERIAL>;

void SetUserAvatarItemAPI::onReply(const JsonValue& json) {
    CheckedReply reply(json);
    // Two tables come back here, so this replaces the inherited handler, which takes just one. The
    // book is exchanged whole and not merged as in takeBook, so entries that the reply leaves out
    // are gone.
    reply.replace<L_USER_AVATAR_ITEM>();
    reply.replace<L_USER_AVATAR_BOOK>();
    reply.apply();
}
