#include "transfer/TransferRequests.h"

#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ReplyTables.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"

namespace {
bool storeTransfer(const JsonValue& reply) {
    ZT_GameData& data = ZT_GameData::getInstance();
    data.setParam<U_TRANSFER>(reply["U_TRANSFER"]);
    return ZT_LocalData::saveData(data.cU_Transfer);
}

void takeAccount(const JsonValue& reply) {
    storeTransfer(reply);
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.nUserTransferLv = intOf(reply["LV"], master.nUserTransferLv);
    master.sUserTransferUserName = reply["USER_NAME"].text(master.sUserTransferUserName);
}
}  // namespace

PublishUserTransferAPI::PublishUserTransferAPI(const Text& sPassword, OnSuccess onSuccess)
    : ZT_ApiBase("/setting", "PublishUserTransferAPI", std::move(onSuccess)) {
    addParam("PASSWORD", sPassword);
}

void PublishUserTransferAPI::onReply(const JsonValue& reply) { takeAccount(reply); }

ConfirmUserTransferAPI::ConfirmUserTransferAPI(const Text& sCustomerId, const Text& sPassword, OnSuccess onSuccess)
    : ZT_ApiBase("/setting", "ConfirmUserTransferAPI", std::move(onSuccess)) {
    addParam("CUSTOMER_ID", sCustomerId);
    addParam("PASSWORD", sPassword);
}

void ConfirmUserTransferAPI::onReply(const JsonValue& reply) { takeAccount(reply); }

StartUserTransferAPI::StartUserTransferAPI(const Text& sCustomerId, const Text& sPassword, const Text& sAppVer,
                                           OnSuccess onSuccess)
    : ZT_ApiBase("/setting", "StartUserTransferAPI", std::move(onSuccess)) {
    addParam("CUSTOMER_ID", sCustomerId);
    addParam("PASSWORD", sPassword);
    addParam("APP_VERSION", sAppVer);
    addParam("PLATFORM_TYPE", ZT_Def::PLATFORM);
}

/// What fails here can be tried again: the server sends the same reply once more, and its code serves until the account is in
/// use.
void StartUserTransferAPI::onReply(const JsonValue& reply) {
    auto status = ZT_Master::convartClass_fromDic<U_STATUS>(reply["U_STATUS"]);
    if (!status || status->USER_ID <= 0) throw ConversionError("a transfer without its account");
    // It has the next start forget the tables of the former player, so it must be there before the new one is.
    if (!storeTransfer(reply)) throw ConversionError("the transfer can't be stored");
    ZT_User::setAccount(status);
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::USER_ID, status->USER_ID);
    ZT_PlayerPrefs::save();
}
