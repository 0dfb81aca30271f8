#pragma once
#include "data/Record.h"
#include "engine/base/Json.h"
#include "engine/object/Callback.h"
#include "engine/object/Object.h"
#include "net/Net_wwwUnit.h"
#include "ui/windows/ZT_WindowMng.h"

/// Base of every request to the game server. Each is named after the script that it calls:
///
///     class SetUserNameAPI : public ZT_ApiBase {
///     public:
///         SetUserNameAPI(const Text& name, OnSuccess onSuccess) : ZT_ApiBase("/user", "SetUserNameAPI", std::move(onSuccess)) {
///             addParam("USER_NAME", name);
///         }
///         void onReply(const JsonValue& reply) override { ZT_User::SetU_Status(reply); }
///     };
///
///     ZT_ApiMng::send(make<SetUserNameAPI>(name, bind(this, &Opening::onNamed)));
///
/// A reply that is broken, refused or does not fit its tables becomes a dialog, and the feature hears false when the player has
/// answered it.
class ZT_ApiBase : public Asset {
public:
    enum E_API_STATE { NONE, ENTRY, CONNECT, COMPLETE, ERROR };
    using OnSuccess = Callback<void(bool)>;

    const Text& keyName() const { return keyName_; }
    Text phpName() const { return "/" + keyName_ + ".php"; }
    const Text& transactionId() const { return sTransactionId; }
    bool isAwaited = false;  // nothing goes on without its success, so whoever gives it up gets to the title

    // What the buttons of the error dialogs do.
    void onRetry(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);
    void onTitle(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);
    void onTransfer(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);
    void onInquiry(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);
    void onDataReset(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);
    void onGameCenterClose(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE);

protected:
    /// `group` is the script's folder on the server, such as "/user". A few scripts spell the name of the transaction differently.
    ZT_ApiBase(std::string_view group, Text keyName, OnSuccess onSuccess, const char* transactionKey = "TRANSACTIONID");

    template <class T>
    void addParam(std::string_view name, const T& value) {
        JsonWriter json;
        write(json, value);
        dicParam.set(name, json.text());
    }
    /// For requests that are sent before the player is known.
    void sendAnonymously();
    void putLast(std::string_view name);
    void putTransactionLast() { putLast("TRANSACTIONID"); }
    /// Of an earlier request: the server carries it out if it has not yet, and answers as it did then.
    void setTransaction(const Text& sId);
    void setUrl(Text url) { sUrl = std::move(url); }  // for the request that asks where the others go

    /// Takes what it needs out of an accepted reply. A value that does not fit its column ends it, as an error.
    virtual void onReply(const JsonValue&) {}
    /// Whether the reply counts although its result is no success.
    virtual bool isAccepted(int) const { return false; }
    /// It has stalled and is sent again.
    virtual void onTimeOut() {}

    OnSuccess onConnected;

private:
    friend class ZT_ApiMng;

    void setBinary();
    void connect();
    void step();
    void onCompleted(const HttpResult* result);
    void onRead(const Json& json);
    void accept(const JsonValue& reply);
    void leave();  // the player gives the request up, and with it all that wait behind it

    /// Records travel as the text of their JSON, lists as lists, a list that is none as null.
    template <class T>
    static void write(JsonWriter& json, const T& value) {
        if constexpr (std::is_base_of_v<DB_TableBase, T>) {
            json.value(value.toJson());
        } else if constexpr (requires { value->toJson(); }) {
            json.value(value->toJson());
        } else if constexpr (requires { value->begin(); }) {
            if (value) return write(json, *value);
            json.null();
        } else if constexpr (requires { value.begin(); } && !std::is_convertible_v<T, std::string_view>) {
            json.list();
            for (auto& element : value) write(json, element);
            json.end();
        } else {
            json.value(value);
        }
    }

    Text keyName_, sUrl, sTransactionId;
    Dict<Text, std::string> dicParam;  // as JSON
    E_API_STATE eApiState = NONE;
    Net_wwwUnit wwwUnit;
    std::string byteArray;
};
