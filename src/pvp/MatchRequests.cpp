/*
 * Sends the requests of matches and spreads their replies over the shared data. The constructors
 * add the parameters; onReply writes into the one L_TEMP_PVP_STATUS of gameData, into
 * ZT_GameMaster and into the stored tables. onReply returns nothing, so the outcome has to be read
 * from there.
 */
#include "pvp/MatchRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Social.h"

namespace {
L_TEMP_PVP_STATUS& matchStatus() { return *gameData().cL_TempPvpStatus; }

void takeHolding(const JsonValue& reply) { matchStatus().IS_HOLDING = requiredInt(reply, "IS_HOLDING"); }

void takeBattlePoints(const JsonValue& reply) {
    matchStatus().BP_COUNT = requiredInt(reply, "BP");
    matchStatus().BP_HEAL_TIME = reply["BP_HEAL_DATE"].text("");
}

/// A match may be reported twice, so nothing is simply appended.
void takePrize(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Rows are matched by their key, so a card reported again replaces itself instead of standing
    // there twice. Marking comes after the join, to take in the new cards.
    if (reply["L_CARD"].size() > 0) joinTable(reply, "L_CARD", "ID", Join::replaceOrAdd);
    markOwnedCards();
    // Holds the avatars of this reply alone, while the join below merges them into the owned ones.
    master.listU_Avatar = ZT_Master::convartClass_fromDics<L_USER_AVATAR>(reply["L_USER_AVATAR"]);
    for (auto [table, key] : {std::pair{"L_USER_AVATAR", "ID"}, {"L_USER_AVATAR_ITEM", "ID"}, {"L_USER_AVATAR_BOOK", "AVATAR_ITEM_ID"},
                              {"L_USER_AVATAR_MATERIAL", "MATERIAL_ID"}})
        if (reply[table].size() > 0) joinTable(reply, table, key, Join::replaceOrAdd);
    if (reply["L_ITEM_LIST"].size() > 0) joinTable(reply, "L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
    master.cPvPResultItem = ZT_Master::convartClass_fromDics<L_TEMP_PVP_RESULT_ITEM>(reply["L_TEMP_PVP_RESULT_ITEM"]);
}
}  // namespace

GetPvPTopDataAPI::GetPvPTopDataAPI(OnSuccess onSuccess) : ZT_ApiBase("/pvp", "GetPvPTopDataAPI", std::move(onSuccess)) {}

void GetPvPTopDataAPI::onReply(const JsonValue& reply) {
    L_TEMP_PVP_STATUS& status = matchStatus();
    takeBattlePoints(reply);
    status.WIN_COUNT = requiredInt(reply, "WIN");
    status.LOSE_COUNT = requiredInt(reply, "LOSE");
    status.WINNING_STREAK = requiredInt(reply, "WINNING_STREAK");
    status.WINNING_STREAK_MAX = requiredInt(reply, "WINNING_STREAK_MAX");
    takeHolding(reply);
    storeTable(reply, "L_TEMP_PVP_OPPENENT", "OPPONENT");
}

PreparePvpAPI::PreparePvpAPI(int nDeckId, int nPlayerId, int, OnSuccess onSuccess) : ZT_ApiBase("/pvp", "PreparePvpAPI", std::move(onSuccess)) {
    addParam("DECK_ID", nDeckId);
    addParam("PLAYER_ID", nPlayerId);
}

void PreparePvpAPI::onReply(const JsonValue& reply) {
    const int nStatus = ZT_GameMaster::getInstance().nPvpStatus = requiredInt(reply, "STATUS");
    // Just a status of 0 brings the tables. Any other leaves the earlier match data as it was,
    // apart from the holding flag.
    if (nStatus == 0) {
        requireKeys(reply, {"L_TEMP_PVP_STATUS", "L_TEMP_PVP_USER", "L_TEMP_PVP_DECK"});
        // Copied into the existing object, so references to it stay valid.
        matchStatus().copy(*ZT_Master::convartClass_fromDic<L_TEMP_PVP_STATUS>(reply["L_TEMP_PVP_STATUS"]));
        ZT_LocalData::saveData(gameData().cL_TempPvpStatus);
        storeTables(reply, {"L_TEMP_PVP_USER", "L_TEMP_PVP_DECK"});
    }
    // Comes after the copy, which could otherwise overwrite the flag with the row's own value.
    takeHolding(reply);
}

StartPvpAPI::StartPvpAPI(int nIsPlaying, OnSuccess onSuccess) : ZT_ApiBase("/pvp", "StartPvpAPI", std::move(onSuccess)) {
    addParam("IS_PLAYING", nIsPlaying);
    // With this set, the CONFIGURED dialog of ZT_ApiMng leads to the title wherever the player is.
    isAwaited = true;
}

void StartPvpAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    ZT_GameMaster::getInstance().nQuestIsPlaying = requiredInt(reply, "IS_PLAYING");
    takeHolding(reply);
}

RecoveryUserBpAPI::RecoveryUserBpAPI(int nStoneCnt, OnSuccess onSuccess) : ZT_ApiBase("/user", "RecoveryUserBpAPI", std::move(onSuccess)) {
    addParam("STONE_CNT", nStoneCnt);
}

void RecoveryUserBpAPI::onReply(const JsonValue& reply) {
    takeHolding(reply);
    takeBattlePoints(reply);
    // The points above are taken whatever this code says, so a caller must look at it before
    // reporting success.
    matchStatus().RECOVERY_ERROR = requiredInt(reply, "ERR_CODE");
    ZT_User::SetU_Status(reply);
}

ClearPvpAPI::ClearPvpAPI(int nDeckId, int nPlayerId, const Ref<ListOf<L_TEMP_PVP_LOG>>& listLog, const Ref<ListOf<L_TEMP_PVP_DECK>>& listDeck,
                         const Ref<ListOf<L_TEMP_PVP_USER>>& listUser, const L_TEMP_PVP_STATUS& cStatus, OnSuccess onSuccess)
    : ZT_ApiBase("/pvp", "ClearPvpAPI", std::move(onSuccess)) {
    addParam("DECK_ID", nDeckId);
    addParam("PLAYER_ID", nPlayerId);
    addParam("L_TEMP_PVP_USER", listUser);
    addParam("L_TEMP_PVP_DECK", listDeck);
    addParam("L_TEMP_PVP_LOG", listLog);
    addParam("L_TEMP_PVP_STATUS", cStatus);
    isAwaited = true;
}

void ClearPvpAPI::onReply(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Checked before takePrize changes any table.
    requireKeys(reply, {"U_STATUS", "IS_HOLDING"});
    takePrize(reply);
    // The old values must be copied before SetU_Status takes in the reply. A mere reference to the
    // live object could show the new ones.
    master.cBeforeUStatus = make<U_STATUS>();
    master.cBeforeUStatus->copy(*gameData().cU_Status);
    master.cPvPBeforeUStatus = ZT_Master::convartClass_fromDic<U_STATUS>(reply["U_STATUS"]);
    ZT_User::SetU_Status(reply);
    // Not the nPvpStatus that PreparePvpAPI sets: the two differ in the case of one letter.
    // Without ITEM_STATUS it becomes 0.
    master.nPvPStatus = intOf(reply["ITEM_STATUS"], 0);
    takeHolding(reply);
    matchStatus().ERR_MESSAGE = reply["ERROR_MESSAGE"].text("");
}
