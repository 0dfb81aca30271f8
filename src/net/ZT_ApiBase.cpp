/*
 * Carries one request to the game server from its parameters to its outcome. The constructor and
 * addParam() collect the parameters as JSON, connect() encrypts and sends them, and step() polls
 * the exchange until a worker deciphers the reply and onRead() passes it to accept(). eApiState is
 * shared with ZT_ApiMng, which sends on ENTRY, polls on CONNECT, goes on to the next request after
 * COMPLETE and stays with this one on ERROR. The button handlers at the end then decide whether it
 * is sent again or given up.
 */
#include "net/ZT_ApiBase.h"

#include <memory>
#include <random>

#include "core/AssetBundleMng.h"
#include "core/Debug.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Replies.h"
#include "engine/assets/Scene.h"
#include "engine/assets/Workers.h"
#include "engine/base/Format.h"
#include "net/EncryptDecrypt256.h"
#include "net/ZT_ApiMng.h"

namespace {
// Runs on a worker, so it works on the body alone. Text that cannot be decrypted gives an empty
// Json, which onRead() turns down as no object.
Json decipher(std::string_view body) {
    auto text = EncryptDecrypt256().DecryptRJ256(body);
    return text ? Json::parse(*text) : Json();
}
}  // namespace

ZT_ApiBase::ZT_ApiBase(std::string_view group, Text keyName, OnSuccess onSuccess, const char* transactionKey)
    : onConnected(std::move(onSuccess)), keyName_(std::move(keyName)), sTransactionId(ZT_ApiMng::createTransactionID(ZT_Config::getInstance().sUuId)) {
    const ZT_Config& config = ZT_Config::getInstance();
    // For the group "/user" and the key name "SetUserNameAPI" this appends
    // "/user/SetUserNameAPI.php" to the base address.
    sUrl = config.sApiUrl + Text(group) + phpName();
    if (Text session = ZT_PlayerPrefs::getData("SESSION_ID"); !session.empty()) addParam("SESSION_ID", session);
    if (ZT_PlayerPrefs::getData(ZT_PlayerPrefs::DEBUG_TIME_MACHINE_FLAG) == 1)
        addParam("TIME_MACHINE_TIME", ZT_Clock::getChosenTime().value_or(ZT_Clock::getServerTimeTimeMachine()).text());
    addParam("USER_ID", readInt(config.sUserId).value_or(0));
    addParam("UUID", config.sUuId);
    addParam(transactionKey, sTransactionId);
}

void ZT_ApiBase::sendAnonymously() {
    // Whoever names the transaction gets its answer again, and that may hold a new account: the time alone could be guessed.
    std::random_device chance;
    setTransaction(ZT_ApiMng::createTransactionID(format("{0}{1}{2}{3}", chance(), chance(), chance(), chance())));
    // These replace the player's own ids, which the constructor has put in.
    addParam("USER_ID", 0);
    addParam("UUID", "");
}

void ZT_ApiBase::putLast(std::string_view name) {
    // The value is copied first because remove() drops it; setting it anew puts it behind the
    // others, in the order in which setBinary() writes them.
    std::string value = dicParam.get(name);
    dicParam.remove(name);
    dicParam.set(name, std::move(value));
}

void ZT_ApiBase::setTransaction(const Text& sId) {
    sTransactionId = sId;
    addParam("TRANSACTIONID", sTransactionId);
}

void ZT_ApiBase::setBinary() {
    JsonWriter json;
    json.object();
    // The values are JSON text already, so they go in raw; writing them as strings would quote
    // them twice.
    for (auto& [name, value] : dicParam) json.key(name).raw(value);
    byteArray = "\"" + EncryptDecrypt256().EncryptRJ256(json.end().text()) + "\"";
}

void ZT_ApiBase::connect() {
    // Built once and kept: a repeat sends the same bytes with the same transaction, by which the
    // server recognises it. Parameters added after the first sending have no effect.
    if (byteArray.empty()) setBinary();
    Debug::Log("ApiRequest : " + sUrl);
    eApiState = CONNECT;
    wwwUnit.request(sUrl, byteArray);
}

void ZT_ApiBase::step() {
    if (wwwUnit.state() != Net_wwwUnit::CONNECT) return;  // its reply is being read
    switch (wwwUnit.step()) {
        case Net_wwwUnit::CONNECT: return;
        // ENTRY makes ZT_ApiMng::update() send it again. This covers the first two stalls; the
        // third arrives below as DISPOSE, with a null result.
        case Net_wwwUnit::TIMEOUT: eApiState = ENTRY; return onTimeOut();
        default: onCompleted(wwwUnit.result());
    }
}

/// Long replies take longer than a frame to read, so that happens beside the frames.
void ZT_ApiBase::onCompleted(const HttpResult* result) {
    // A null result has to count as a fault here, because the body is read from it right after.
    if (ZT_ApiMng::isClientError(*this, result)) {
        eApiState = ERROR;
        return;
    }
    auto json = std::make_shared<Json>();
    // The worker gets its own copy of the body, and self keeps the request alive even if the queue
    // is cleared before the reply has been read.
    Workers::run([json, body = result->body] { *json = decipher(body); }, [json, self = Ref(this)] { self->onRead(*json); });
}

void ZT_ApiBase::onRead(const Json& json) {
    if (eApiState != CONNECT) return;  // given up meanwhile
    // Set in advance, so that each way out short of COMPLETE, be it an unreadable reply, a refused
    // one or a value that does not fit, leaves the request in ERROR.
    eApiState = ERROR;
    const JsonValue reply = json.root();
    HttpResult broken;
    broken.error = "no reply that can be read";
    if (!reply.isObject()) {
        ZT_ApiMng::isClientError(*this, &broken);
        return;
    }
    try {
        accept(reply);
    } catch (const ConversionError& error) {
        broken.error = error.what();
        ZT_ApiMng::isClientError(*this, &broken);
    }
}

void ZT_ApiBase::accept(const JsonValue& reply) {
    if (const JsonValue result = reply["RESULT"]; !result.isNone()) {
        RESULT& record = *ZT_GameData::getInstance().cResult;
        // The record is shared by all requests. Without this, a result that brings no CODE would
        // be judged by what an earlier reply left there, such as 200.
        record.CODE = -1;
        ZT_GameData::getInstance().setParam<RESULT>(result);
        if (ZT_ApiMng::isServerError(*this, record)) {
            Debug::Log("ERROR CODE : " + toText(record.CODE));
            if (!isAccepted(record.CODE)) return;
        }
    }
    onReply(reply);
    // onReply() has stored the data before the feature hears of success. COMPLETE must also come
    // before the callback, or ZT_ApiMng would refuse a new request of the same name sent from
    // inside it.
    eApiState = COMPLETE;
    onConnected(true);
}

// --- what the player chooses when it has failed ------------------------------------------------------------------------------

void ZT_ApiBase::onRetry(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    // The callback stays bound, so after this false the feature can still hear true from the
    // repeat.
    onConnected(false);
    ZT_WindowMng::closeWindow(ZT_ApiMng::firstErrorWindow());
    ZT_ApiMng::reConnect();
}

void ZT_ApiBase::leave() {
    onConnected(false);
    // Comes after the callback, so whatever that has queued is dropped too. The queue may have
    // held the last reference to this request, so neither this method nor its callers touch a
    // member afterwards.
    ZT_ApiMng::cancelConnect_all();
    ZT_WindowMng::closeWindow(0);
}

void ZT_ApiBase::onTitle(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    leave();
    ZT_Loading::drawFade();
    ZT_GameMain::changeScene(ZT_GameMain::TITLE);
}

/// Accounts are taken over in the title. From elsewhere the player gets there first.
void ZT_ApiBase::onTransfer(const Ref<Object>& window, ZT_WindowMng::E_BTN_TYPE button) {
    constexpr int INHERITING = 2;  // of Title::E_MODE
    if (Scene::active() != "Title") return onTitle(window, button);
    leave();
    Object::find("Title")->call("gotoMode", INHERITING);
}

void ZT_ApiBase::onInquiry(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    // The request is not given up: it stays in ERROR, and ZT_ApiMng::update() shows an error again
    // once no window tells of it.
    onConnected(false);
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH,
                                {{"WebViewURL", ZT_Master::getInquiryUrl()}});
}

void ZT_ApiBase::onDataReset(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    // Leaving comes before the wiping: a reply still being read then finds its request no longer
    // in CONNECT and cannot write into the emptied data.
    leave();
    AssetBundleMng::unload_all(AssetBundleMng::SYS);
    ZT_LocalData::removeAssetDataAll_v1();
    ZT_PlayerPrefs::deleteAll();
    ZT_LocalData::removeDataAll(true);
    ZT_GameData::getInstance().resetAll();
    ZT_Loading::drawFade();
    ZT_GameMain::changeScene(ZT_GameMain::TITLE);
}

void ZT_ApiBase::onGameCenterClose(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) { leave(); }
