/*
 * Sends the requests for draws and spreads their replies over shared state that outlives the
 * request. Each constructor adds its parameters, and each `onReply` writes numbers and drawn cards
 * into `ZT_GameMaster`, the error code and the texts of a stamp sheet into `ZT_Config`, and rows
 * into `gameData()` and local data. The helpers at the top decide what a missing key or an empty
 * table does to the old value: `takeNumbers` leaves it, `replaceRows` empties it. `ERR_CODE` is
 * one field for several requests, so it has to be read before another reply overwrites it.
 */
#include "gacha/GachaRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ReplyTables.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"

namespace {
using BoardNumber = std::pair<const char*, int ZT_GameMaster::*>;

/// A key that is missing leaves its field alone; null is 0.
void takeNumbers(const JsonValue& reply, std::initializer_list<BoardNumber> numbers) {
    for (auto [key, field] : numbers)
        if (hasKey(reply, key)) ZT_GameMaster::getInstance().*field = intOf(reply[key], 0);
}

// Used for the list of draws and for a draw itself, so the ticket counts can follow what a draw
// has consumed.
void takeTickets(const JsonValue& reply) {
    takeNumbers(reply, {{"GACHA_TICKET_FLAG", &ZT_GameMaster::nGachaTicketFlag},
                        {"L_LIMITED_GACHA_TICKET", &ZT_GameMaster::nGachaTicketCount},
                        {"L_CONFIRM_GACHA_TICKET", &ZT_GameMaster::nGachaTicketRankCount}});
}

// A table of size 0 gives a new empty list instead of a null `Ref`, so `takeDrawnCards` can call
// `empty()` on the result at once.
template <class T>
Ref<ListOf<T>> rowsOrNone(const JsonValue& table) {
    return table.size() > 0 ? ZT_Master::convartClass_fromDics<T>(table) : make<ListOf<T>>();
}

template <class T>
Ref<T> rowOrBlank(const JsonValue& row) {
    return row.size() > 0 ? ZT_Master::convartClass_fromDic<T>(row) : make<T>();
}

/// Where a draw's reply has no rows, those of the draw before must not stay.
template <class T>
void replaceRows(Ref<ListOf<T>>& list, const JsonValue& table) {
    // The list in memory and the one handed to local data are the same, also when it is empty:
    // after a draw with 3 bonus rows, a reply without any leaves 0 rows.
    list = rowsOrNone<T>(table);
    ZT_LocalData::saveData(list);
}

// `lCard` is replaced by each reply, `lCard2` only by one that has the key. Without rows in
// `L_CARD` the card table is neither joined nor marked. Otherwise the rows are joined by `ID`
// before the owned cards are marked.
void takeDrawnCards(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    if (hasKey(reply, "L_CARD2")) master.lCard2 = rowsOrNone<L_CARD>(reply["L_CARD2"]);
    master.lCard = rowsOrNone<L_CARD>(reply["L_CARD"]);
    if (master.lCard->empty()) return;
    joinTable(reply, "L_CARD", "ID", Join::addNew);
    markOwnedCards();
}

void takeVoltage(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    takeNumbers(reply, {{"BEFORE_VOLTAGE_POINT", &ZT_GameMaster::nBeforeVoltagePoint},
                        {"AFTER_VOLTAGE_POINT", &ZT_GameMaster::nAfterVoltagePoint},
                        {"IS_VOLTAGE_COUNT", &ZT_GameMaster::nIsVoltageCount},
                        {"IS_VOLTAGE_OVER_COUNT", &ZT_GameMaster::nIsVoltageOverCount}});
    // Both keys hold a single record, not a table, hence `rowOrBlank`: a key with an empty value
    // blanks the old record, and a missing key keeps it.
    for (auto [key, row] : {std::pair{"MUSIC_VOLTAGE_CARD_LIST", &master.listMusicVoltageCardList},
                            {"MUSIC_VOLTAGE_ID_LIST", &master.listMusicVoltageIdList}})
        if (hasKey(reply, key)) *row = rowOrBlank<ID_LIST>(reply[key]);
    if (!hasKey(reply, "L_MUSIC_VOLTAGE_REWARD")) return;
    replaceRows(gameData().listL_MusicVoltageReward, reply["L_MUSIC_VOLTAGE_REWARD"]);
    // The list in `gameData()` holds this reply's rewards alone, while the game master's grows:
    // replies with 2 rewards and then 1 leave 1 row in the former and add 3 to the latter. Nothing
    // here empties it.
    for (auto& reward : gameData().listL_MusicVoltageReward) master.listMusicVoltageReward->push_back(reward);
}
}  // namespace

void GetGachaMenuAPI::onReply(const JsonValue& reply) {
    storeTables(reply, {"L_GACHA_MENU", "L_BREAKING_NEWS"});
    // Only 1 sets the flag. Null counts as 0 and clears it, and a missing key leaves it as it was.
    if (hasKey(reply, "IS_UPDATE_CHAT")) ZT_Guild::getInstance().IsChatUpdate = intOf(reply["IS_UPDATE_CHAT"], 0) == 1;
}

GetGachaListAPI::GetGachaListAPI(int nGachaId, OnSuccess onSuccess) : ZT_ApiBase("/gacha/", "GetGachaListAPI", std::move(onSuccess)) {
    addParam("GACHA_ID", nGachaId);
    putLast("UUID");
    putTransactionLast();
    ZT_Config::getInstance().ERR_CODE = 0;  // a reply with null keeps it, and that of a refused draw would come back for ever
}

void GetGachaListAPI::onReply(const JsonValue& reply) {
    int& code = ZT_Config::getInstance().ERR_CODE;
    // Falls back on the present code, which the constructor has set to 0. `ExecGachaAPI` needs no
    // such preparation, as its fallback is 0 itself.
    code = intOf(reply["ERR_CODE"], code);
    storeTables(reply, {"L_GACHA_LIST", "U_EVENT_POINT", "M_GACHA_TOP_ICON", "M_GACHA_BANNER", "L_BREAKING_NEWS"});
    takeTickets(reply);
    takeNumbers(reply, {{"NOW_VOLTAGE_POINT", &ZT_GameMaster::nNowVoltagePoint},
                        {"MAX_VOLTAGE_POINT", &ZT_GameMaster::nMaxVoltagePoint},
                        {"IS_FEVER_SINGLE", &ZT_GameMaster::nIsFeverSingle},
                        {"IS_FEVER_TIME_SINGLE", &ZT_GameMaster::nIsFeverTimeSingle},
                        {"IS_FEVER_NTIMES", &ZT_GameMaster::nIsFeverNTimes},
                        {"IS_FEVER_TIME_NTIMES", &ZT_GameMaster::nIsFeverTimeNTimes},
                        {"IS_PURCHASE_GACHA", &ZT_GameMaster::nIsPurchaseGacha}});
}

ExecGachaAPI::ExecGachaAPI(int nGachaId, int nGivenLimit, int nYellPoint, int nNozacoin, int nPurchaseFlag, OnSuccess onSuccess)
    : ZT_ApiBase("/gacha/", "ExecGachaAPI", std::move(onSuccess)) {
    addParam("GACHA_ID", nGachaId);
    addParam("GIVEN_LIMIT", nGivenLimit);
    addParam("OWNED_POINT", nYellPoint);
    addParam("OWNED_STONE", nNozacoin);
    addParam("PURCHASE_FLAG", nPurchaseFlag);
}

// Runs for a refused draw too. The user's status changes only if the reply brings one, but the
// lists of IDs, stamp rows and bonuses are replaced in either case, so that a refusal leaves none
// of the last draw's rows there.
void ExecGachaAPI::onReply(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    ZT_Config& config = ZT_Config::getInstance();
    if (reply["U_STATUS"].size() > 0) ZT_User::SetU_Status(reply);
    takeDrawnCards(reply);
    replaceRows(gameData().listIdList, reply["ID_LIST"]);
    replaceRows(gameData().listL_SpecialGacha, reply["L_SPECIAL_GACHA"]);
    replaceRows(gameData().listL_BonusReward, reply["L_BONUS_REWARD"]);
    config.ERR_CODE = intOf(reply["ERR_CODE"], 0);
    config.SPECIAL_GACHA_RESULT_MESSAGE = reply["SPECIAL_GACHA_RESULT_MESSAGE"].text();
    storeTable(reply, "U_EVENT_POINT");
    // Only a step-up draw takes over the offer that comes with the reply, and only if it has
    // content, so `rowOrBlank` never gives a blank here.
    if (master.gachaStepUp == 1 && reply["L_GACHA_LIST"].size() > 0) master.listGachaEvent = rowOrBlank<L_GACHA_LIST>(reply["L_GACHA_LIST"]);
    takeTickets(reply);
    takeVoltage(reply);
    joinTable(reply, "L_ITEM_LIST", "ITEM_ID", Join::replaceKnown);
}

SpecialGachaRequest::SpecialGachaRequest(const char* script, int nSpecialGachaId, int nGachaCount, int nSheetCount, OnSuccess onSuccess)
    : ZT_ApiBase("/gacha/", script, std::move(onSuccess)) {
    addParam("SPECIAL_GACHA_ID", nSpecialGachaId);
    addParam("GACHA_COUNT", nGachaCount);
    addParam("SHEET_COUNT", nSheetCount);
}

// `ResetSpecialGachaAPI` uses this as it is, and `GetSpecialGachaListAPI` calls it first and then
// reads the rest of its reply.
void SpecialGachaRequest::onReply(const JsonValue& reply) { replaceRows(gameData().listL_SpecialGacha, reply["L_SPECIAL_GACHA"]); }

void GetSpecialGachaListAPI::onReply(const JsonValue& reply) {
    SpecialGachaRequest::onReply(reply);
    ZT_Config& config = ZT_Config::getInstance();
    config.SPECIAL_GACHA_ID = reply["SPECIAL_GACHA_ID"].text();
    config.GACHA_TIMES_TYPE = reply["GACHA_TIMES_TYPE"].text();
    config.SPECIAL_COUNT = intOf(reply["COUNT"], 0);
    config.SPECIAL_GACHA_RESULT_MESSAGE = reply["SPECIAL_GACHA_RESULT_MESSAGE"].text();
    config.ROULETTE_SHEET_MAX = reply["ROULETTE_SHEET_MAX"].text();
    config.ROULETTE_FLAG = reply["ROULETTE_FLAG"].text();
    // Null keeps the former sheet count, whereas `COUNT` above falls to 0.
    config.SHEET_COUNT = intOf(reply["SHEET_COUNT"], config.SHEET_COUNT);
}

GetLimitedGachaTicketListAPI::GetLimitedGachaTicketListAPI(int nItemId, OnSuccess onSuccess)
    : ZT_ApiBase("/item", "GetLimitedGachaTicketListAPI", std::move(onSuccess)) {
    addParam("ITEM_ID", nItemId);
    putTransactionLast();
}

void GetLimitedGachaTicketListAPI::onReply(const JsonValue& reply) {
    if (hasKey(reply, "LIMITED_GACHA_TICKET_NAME"))
        ZT_GameMaster::getInstance().sLimitedGachaTicketName = reply["LIMITED_GACHA_TICKET_NAME"].text();
    storeTable(reply, "L_LIMITED_GACHA_TICKET");
}
