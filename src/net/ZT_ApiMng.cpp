#include "net/ZT_ApiMng.h"

#include "core/Debug.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_LocalData.h"
#include "data/records/Replies.h"
#include "engine/base/DateTime.h"
#include "net/LocalServer.h"
#include "ui/windows/ZT_IconConnect.h"

namespace {
Dict<Text, Ref<ZT_ApiBase>> dicApi;  // in the order in which they came

/// Names the request under way, for support.
void saveJournal(const ZT_ApiBase& api) {
    auto row = make<APITRANSACTION>();
    row->TRANSACTIONID = api.transactionId();
    row->API = api.keyName();
    row->DODATE = ZT_ApiMng::createDate();
    ZT_LocalData::saveData(row);
}
}  // namespace

void ZT_ApiMng::init() { cancelConnect_all(); }

void ZT_ApiMng::update() {
    if (dicApi.empty()) return;
    const Ref<ZT_ApiBase> api = dicApi.begin()->second;
    switch (api->eApiState) {
        case ZT_ApiBase::ENTRY:
            if (ZT_WindowMng::isBackWindow()) break;
            showIcon(true);
            if (LocalServer::isReady()) connect(*api);
            break;
        case ZT_ApiBase::CONNECT: api->step(); break;
        case ZT_ApiBase::COMPLETE:
            remove();
            return update();  // the next one goes out in the same frame
        // Some faults have no window of their own. Nobody may be left without a way on.
        case ZT_ApiBase::ERROR:
            if (isErrorHidden()) showForgottenError(*api);
            break;
        default: break;
    }
}

void ZT_ApiMng::connect(ZT_ApiBase& api) {
    api.connect();
    saveJournal(api);
}

void ZT_ApiMng::remove() {
    dicApi.remove(dicApi.begin()->first);
    showIcon(false);
    ZT_LocalData::emptyData<APITRANSACTION>();
}

void ZT_ApiMng::showIcon(bool on) {
    if (std::exchange(showsIcon, on) != on) on ? ZT_IconConnect::draw() : ZT_IconConnect::hide();
}

bool ZT_ApiMng::send(const Ref<ZT_ApiBase>& api) { return send(api->keyName(), api); }

bool ZT_ApiMng::isQueued(std::string_view key) {
    const Ref<ZT_ApiBase>* queued = dicApi.find(key);
    return queued && (*queued)->eApiState != ZT_ApiBase::COMPLETE;
}

bool ZT_ApiMng::send(const Text& key, const Ref<ZT_ApiBase>& api) {
    if (!createApi(key, api)) return false;
    request(key);
    return true;
}

bool ZT_ApiMng::createApi(const Text& key, const Ref<ZT_ApiBase>& api) {
    if (const Ref<ZT_ApiBase>* queued = dicApi.find(key)) {
        if ((*queued)->eApiState != ZT_ApiBase::COMPLETE) return false;
        remove();  // its answer has led to the next one
    }
    dicApi.set(key, api);
    return true;
}

void ZT_ApiMng::request(std::string_view key) {
    if (const Ref<ZT_ApiBase>* queued = dicApi.find(key)) (*queued)->eApiState = ZT_ApiBase::ENTRY;
}

void ZT_ApiMng::reConnect() {
    if (dicApi.empty() || dicApi.begin()->second->eApiState == ZT_ApiBase::NONE) return;  // that one has not been sent yet
    dicApi.begin()->second->eApiState = ZT_ApiBase::ENTRY;
}

void ZT_ApiMng::cancelConnect_all() {
    for (auto& [key, api] : dicApi) {
        api->eApiState = ZT_ApiBase::NONE;
        api->wwwUnit.dispone();
    }
    dicApi.clear();
    listPrevErrorWindowId.clear();
    showIcon(false);
}

bool ZT_ApiMng::isConnect() { return !dicApi.empty(); }

Text ZT_ApiMng::createDate() { return DateTime::now().text("yyyy/MM/dd HH:mm:ss"); }

/// No two are equal, however quickly requests follow each other: the server carries each transaction out once.
Text ZT_ApiMng::createTransactionID(std::string_view uuid) {
    static DateTime last;
    last = std::max(DateTime::now(), last + TimeSpan{1});
    return Text(uuid) + last.text("yyyyMMddHHmmss") + toText(last.millisecond());
}
