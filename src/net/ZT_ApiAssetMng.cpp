/*
 * Fetches asset bundles through one queue of shared requests, which update() drives. load()
 * answers at once from memory, or joins or appends a request; update() then lets it read the
 * stored file or download and save a new one, and reports finished ones from the front. Versions
 * noted in the preferences decide between file and server. A failed download opens one question
 * for the player, and while that stands no download is begun or advanced. Callbacks may call back
 * into this code, so the loops that run them work on copies of the queue.
 */
#include "net/ZT_ApiAssetMng.h"

#include <algorithm>

#include "core/AssetBundleMng.h"
#include "core/Debug.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/System.h"
#include "engine/assets/Archive.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "net/LocalServer.h"
#include "net/Net_wwwUnit.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/windows/ZT_WindowMng.h"

namespace ZT_ApiAssetMng {
namespace {
/// One bundle on its way.
struct GetAssetBundleAPI : Asset {
    // A stored file goes waiting, reading, ready, done; a new one goes waiting, downloading,
    // saving, ready, done. A file that cannot be read puts its request back to waiting.
    // Downloading and saving can end in failed, which reConnect() turns into waiting again.
    enum State { waiting, reading, downloading, saving, failed, ready, done };

    Text name, path;
    int version = 0;
    State state = waiting;
    Net_wwwUnit unit;
    Ref<Bundle> bundle;  // once it is ready
    std::vector<OnBundle> callbacks;

    Text file() const { return ZT_Def::LOCAL_ASSETBUNDLE_DIR + name + ".pack"; }
    // Waiting counts as well: when update() asks, a request with a usable file has already moved
    // on to reading, so one that still waits needs the server.
    bool isDownload() const { return state == waiting || state == downloading; }
    bool isWanted() const { return std::ranges::any_of(callbacks, &OnBundle::operator bool); }
    // Only marks the request. Calling back from here would let a quick file overtake bundles that
    // were asked for earlier; update() keeps the order.
    void finish(const Ref<Bundle>& arrived) { state = ready, bundle = arrived; }
    void report();
    void dispone();
    void noteVersion();
    void read();
    void download();
    void save(std::string bytes);
    void fail(const char* message, const Text& reason);
};

std::vector<Ref<GetAssetBundleAPI>> queue;  // in the order in which they were asked for
int nErrorWindowId = 0;
int windowBefore = 0;  // in front when the trouble began
bool hasNewVersions = false;

/// Bundles are named by the server, and their names become names of files and of preferences.
bool isNameSafe(const Text& name) {
    const bool isSafe = !name.empty() && !ZT_PlayerPrefs::isTaken(name) && !Files::path(name).empty();
    if (!isSafe) logError("a bundle with a refused name: " + name);
    return isSafe;
}

/// Whether the file kept on this device is as new as the list wants it. Only the digits of its version count.
bool isStored(const GetAssetBundleAPI& request) {
    // A noted "1.2" counts as 12 and so satisfies a wanted 10 or 12, but not 13. If no number can
    // be read, the bundle counts as not stored.
    Text digits = ZT_PlayerPrefs::getData(request.name);
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    const auto version = readLong(digits);
    return version && *version >= request.version;
}

/// Of the file kept on this device.
void GetAssetBundleAPI::noteVersion() {
    const Text text = toText(version);
    // An unchanged version leaves hasNewVersions alone, so a run that only read files writes no
    // preferences.
    if (ZT_PlayerPrefs::getData(name) == text) return;
    ZT_PlayerPrefs::setData(name, text);
    hasNewVersions = true;
}

void GetAssetBundleAPI::report() {
    // Done comes first and the callbacks are taken out of the request, so that one which loads the
    // same name again does not join this finished request. The bundle is registered before they
    // run, so they can find it in memory.
    state = done;
    if (bundle) AssetBundleMng::add(name, bundle);
    for (auto& callback : std::exchange(callbacks, {})) callback(bundle);
}

void GetAssetBundleAPI::dispone() {
    // Requests that are being read or saved are left to finish and still report.
    if (state != downloading && state != failed) return;
    unit.dispone();
    state = done;
}

void GetAssetBundleAPI::read() {
    state = reading;
    Bundle::openLater(file(), bind(this, [this](Ref<Bundle> bundle) {
        if (state != reading) return;
        if (bundle) {
            // The list may have gone back to an older version. What it names after that is newer than this file.
            noteVersion();
            return finish(bundle);
        }
        Debug::Log("Local Load Error : " + name);
        ZT_PlayerPrefs::remove(name);  // so that it is downloaded
        // With its noted version gone, isStored() is false the next time, so update() sends this
        // request to the server instead of reading the same file again.
        state = waiting;
    }));
}

void GetAssetBundleAPI::download() {
    // Called again in each frame in which this request has its turn. While the local server is not
    // ready it stays waiting and keeps its turn.
    if (state == waiting) {
        if (!LocalServer::isReady()) return;
        state = downloading;
        unit.request(ZT_Config::getInstance().sAssetBundleUrl + path, {});
    }
    switch (unit.step()) {
        case Net_wwwUnit::DONE: return save(unit.result()->body);
        case Net_wwwUnit::FAIL: return fail("Dialog_Mess_DownloadError", unit.result()->error);
        // A first stall already asks the player here; there is no silent repeat as in ZT_ApiBase.
        case Net_wwwUnit::TIMEOUT:
        case Net_wwwUnit::DISPOSE: return fail("Dialog_Mess_ClientError", "it rests");
        default: return;
    }
}

/// Nothing is kept that is no bundle, and no version is noted before its file is there.
void GetAssetBundleAPI::save(std::string bytes) {
    state = saving;
    const auto isSaved = std::make_shared<bool>(false);
    // The loader reports through isSaved whether the file was written. If there is no room or the
    // write fails, the bundle is still used straight from its bytes, but its version stays
    // unnoted, so a later session does not take it for stored.
    Bundle::openLater(
        [isSaved, bytes = std::move(bytes), name = name, file = file(), path = Files::path(file())]() -> std::shared_ptr<Archive> {
            auto archive = Archive::fromBytes(bytes, name);
            *isSaved = archive && Files::hasRoomFor(bytes.size()) && Files::write(file, bytes);
            // Or each download would stay in memory until the scene ends.
            if (auto stored = *isSaved ? Archive::fromFile(path, name) : nullptr) return stored;
            return archive;
        },
        bind(this, [this, isSaved](Ref<Bundle> bundle) {
            if (state != saving) return;
            if (!bundle) return fail("Dialog_Mess_DownloadError", "no bundle");
            if (*isSaved) noteVersion();
            finish(bundle);
        }));
}

void onRetry_asset() {
    // The requests are still failed while their callbacks hear of it, so isContainsKey() holds and
    // they can tell a retry from a final no. The callbacks stay in the request for the next
    // attempt, and are copied because one of them may add another through load().
    for (auto& request : std::vector(queue))
        if (request->state == GetAssetBundleAPI::failed)
            for (auto& callback : std::vector(request->callbacks)) callback({});
    ZT_WindowMng::closeWindow(windowBefore);
    reConnect();
}

void onTitle_asset() {
    auto requests = queue;
    cancelConnect_all();
    for (auto& request : requests)
        if (request->state == GetAssetBundleAPI::failed) request->report();
    ZT_WindowMng::closeWindow(0);
    ZT_Loading::drawFade();
    ZT_GameMain::changeScene(ZT_GameMain::TITLE);
}

void GetAssetBundleAPI::fail(const char* message, const Text& reason) {
    logWarning(name + ": " + reason);
    state = failed;
    if (nErrorWindowId != 0) return;  // the answer to the open question counts for this one too
    using namespace ZT_WindowMng;
    // The buttons act on the whole queue, not on the request that failed first, so their listener
    // outlives every request.
    static Tracked listener;
    auto on = [](void (*act)()) { return OnButtonClick(&listener, [act](const Ref<Object>&, E_BTN_TYPE) { act(); }); };
    // Read before the error window is added, so that it names the window underneath, to which
    // onRetry_asset() returns.
    windowBefore = getCurrentWindowId();
    constexpr int assetDownload = 20;
    nErrorWindowId = addCommonPrefab(ADD, "Win_Error",
                                     {{KEY_TITLE, ZT_CommonText::Get("Dialog_Title_Error")},
                                      {KEY_MESSAGE, ZT_CommonText::Get(message) + ZT_Master::getErrorCode(assetDownload, 0, "GetAssetBundle")},
                                      {KEY_R_BTN, ZT_CommonText::Get("Btn_Reconnect")},
                                      {KEY_L_BTN, ZT_CommonText::Get("Btn_Title")},
                                      {KEY_ENABLE_ESCAPE, "0"}},
                                     TWO, {.right = on(onRetry_asset), .left = on(onTitle_asset)});
    ZT_Navigation::releaseForced();
}
}  // namespace

void init() {
    cancelConnect_all();
    hasNewVersions = false;
}

void update() {
    if (queue.empty()) return;
    // The failed requests go back to waiting without their callbacks hearing of it.
    if (nErrorWindowId != 0 && !ZT_WindowMng::isDrawWindow()) reConnect();  // a new scene has taken the question away
    // Files are read side by side, downloads come one after the other: the next begins in the frame in which one has ended.
    const auto waiting = queue;
    bool isLoading = false;
    for (auto& request : waiting) {
        if (request->state == GetAssetBundleAPI::waiting && isStored(*request)) request->read();
        // A download under way is not stepped either while a question is open or isBackWindow()
        // holds, so its stall clock stands still meanwhile.
        if (request->isDownload() && !isLoading && nErrorWindowId == 0 && !ZT_WindowMng::isBackWindow()) request->download();
        // A failed request blocks the downloads behind it just as a running one does. One that has
        // gone on to saving no longer does, which lets the next start in this same pass.
        isLoading = isLoading || request->isDownload() || request->state == GetAssetBundleAPI::failed;
    }
    // Reports stop at the first request that is not finished: with A downloading and B ready, B
    // waits until A has been reported or given up.
    for (auto& request : waiting) {
        if (request->state == GetAssetBundleAPI::ready) request->report();
        if (request->state != GetAssetBundleAPI::done) break;
    }
    std::erase_if(queue, [](auto& request) { return request->state == GetAssetBundleAPI::done; });
    // The preferences are written once for a whole batch, when the last request has left the
    // queue.
    if (queue.empty() && std::exchange(hasNewVersions, false)) ZT_PlayerPrefs::save();
}

bool load(std::string_view name, OnBundle onBundle) {
    // withdraw() and isContainsKey() lower their key too and compare it with the name as the row
    // spells it, so rows need lower case names to be found.
    const Text key = lower(name);
    if (Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(key)) return onBundle(bundle), true;
    Ref<M_ASSET_BUNDLE_LIST_2> row = ZT_GameData::getInstance().dicM_AssetBundleList2->get(key);
    if (!row || !isNameSafe(row->ASSET_BUNDLE_NAME)) return onBundle({}), false;
    load(*row, std::move(onBundle));
    return true;
}

void load(const M_ASSET_BUNDLE_LIST_2& row, OnBundle onBundle) {
    const Text& name = row.ASSET_BUNDLE_NAME;
    if (Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(name)) return onBundle(bundle);
    if (!isNameSafe(name)) return onBundle({});
    // A second call for the same name only adds its callback; path and version stay those of the
    // first. Finished requests are passed over, because their callbacks have already been called
    // and a new one would be dropped with them.
    auto found = std::find_if(queue.begin(), queue.end(), [&](auto& request) {
        return request->name == name && request->state != GetAssetBundleAPI::done;
    });
    if (found == queue.end()) {
        auto request = make<GetAssetBundleAPI>();
        request->name = name;
        request->path = row.ASSET_BUNDLE_PATH;
        request->version = row.VERSION;
        found = queue.insert(queue.end(), request);
    }
    (*found)->callbacks.push_back(std::move(onBundle));
}

void withdraw(std::string_view name, const Tracked* owner) {
    const Text key = lower(name);
    for (auto& request : queue) {
        // Once reading or downloading has begun, the callback stays in place.
        if (request->name != key || request->state != GetAssetBundleAPI::waiting) continue;
        std::erase_if(request->callbacks, [owner](const OnBundle& callback) { return callback.owner() == owner; });
        // Only marked here, as erasing would upset the loop over the queue; update() removes it
        // without a report.
        if (request->callbacks.empty()) request->state = GetAssetBundleAPI::done;
    }
}

RoutineWait arrival(Tracked* owner, const std::vector<Text>& names, std::function<void(int, int)> onEach) {
    auto arrived = std::make_shared<int>(0);
    // A name listed twice is counted twice, and an empty list is complete at once. Bundles in
    // memory are counted inside load(), so onEach may be called before this function returns.
    const int wanted = int(names.size());
    for (const Text& name : names) {
        const bool isKnown = load(name, bind(owner, [=](const Ref<Bundle>& bundle) {
            // Counting this call would end the wait too early: with one of two bundles there, a
            // retry of the other would make it 2 of 2. A name that the list lacks is not in the
            // queue, so it does count and cannot hold up the routine.
            if (!bundle && isContainsKey(name)) return;  // it is tried again
            ++*arrived;
            if (onEach) onEach(*arrived, wanted);
        }));
        if (!isKnown) logWarning("the list of asset bundles lacks " + name);
    }
    return until([arrived, wanted] { return *arrived >= wanted; });
}

bool isContainsKey(std::string_view key) {
    constexpr std::string_view prefix = "GetAssetBundleAPI_";
    // The prefix is matched in its exact case, before lowering: "GetAssetBundleAPI_Quest" becomes
    // "quest".
    const Text name = lower(key.starts_with(prefix) ? key.substr(prefix.size()) : key);
    return std::any_of(queue.begin(), queue.end(),
                       [&](auto& request) { return request->name == name && request->state != GetAssetBundleAPI::done; });
}

bool isConnect() { return !queue.empty(); }
// Includes requests that are done but not yet swept out by update().
int getConnectCount() { return int(queue.size()); }

float getProgressValue() {
    // Between downloads, and while files are only read or saved, this is 0.
    for (auto& request : queue)
        if (request->state == GetAssetBundleAPI::downloading) return request->unit.getProgress();
    return 0;
}

bool isErrorWindow() { return nErrorWindowId != 0; }

void reConnect() {
    // Nothing is sent from here. Clearing the window id lets update() begin downloads again, and
    // it picks up the requests that are now waiting.
    nErrorWindowId = 0;
    for (auto& request : queue)
        if (request->state == GetAssetBundleAPI::failed) request->state = GetAssetBundleAPI::waiting;
}

void disponeAllConnect() {
    nErrorWindowId = 0;
    // Entries stay in the queue until the next update(), which erases those that are done without
    // calling anybody.
    for (auto& request : queue) request->dispone();
}

void disponeUnwanted() {
    for (auto& request : queue)
        if (!request->isWanted()) request->dispone();
}

void cancelConnect_all() {
    disponeAllConnect();
    queue.clear();
}
}  // namespace ZT_ApiAssetMng
