#pragma once
#include "engine/object/Routine.h"
#include "net/ZT_ApiBase.h"

struct RESULT;

/// The queue of requests to the game server. One is under way at a time; one that failed holds the others up until the player has
/// chosen to try again or to leave.
class ZT_ApiMng {
public:
    enum E_SERVER_ERROR {
        NORMAL = 200, LOGIC = 300, PARAMETER = 400, AUTHENTICATION = 401, CONFLICT = 409, SERVER = 500, SERVERBUSY = 600, MULTIPLELOGIN = 700,
        CONFIGURED = 701, FORCED_UPDATE = 800, FORCED_SYNC = 801, DATE_UPDATE = 802, MAINTENANCE = 900, EMERGENCY_MAINTENANCE = 901,
        SERVICE_END_1 = 902, SERVICE_END_2 = 903, APP_VERSION_UP = 1000, CHEAT_ERROR = 2000,
    };
    /// The hundreds of a code.
    enum class E_ERROR_CATEGORY {
        LOGIC = 3, PARAMETER, SERVER, SERVERBUSY, MULTIPLELOGIN, FORCED_UPDATE, MAINTENANCE, APP_VERSION_UP, CHEAT_ERROR = 20,
    };

    static bool isMaintenance(int code) { return code == MAINTENANCE || code == EMERGENCY_MAINTENANCE; }

    static void init();
    static void update();

    /// Queues and starts a request under its own name. False, and nothing, if one of that name is still queued.
    static bool send(const Ref<ZT_ApiBase>& api);
    /// Under a key of its own, so that several of one kind can be queued.
    static bool send(const Text& key, const Ref<ZT_ApiBase>& api);
    /// The two halves of that. A request that is queued and not started holds up those behind it.
    static bool createApi(const Text& key, const Ref<ZT_ApiBase>& api);
    static void request(std::string_view key);
    /// For routines: sends a request, whose constructor takes its callback last, and waits until it has succeeded. Failures are the
    /// business of the queue and its dialogs.
    ///
    ///     co_await ZT_ApiMng::answer<GetEventPointListAPI>(this, 0);
    template <class Api, class... Args>
    static RoutineWait answer(Tracked* owner, const Args&... args) {
        auto done = std::make_shared<bool>(false);
        const auto api = make<Api>(args..., bind(owner, [done](bool success) { *done |= success; }));
        api->isAwaited = true;
        send(api);
        return until([done] { return *done; });
    }

    static void reConnect();          // sends the request under way again, as the same transaction
    static void cancelConnect_all();  // nobody hears of them any more
    static bool isConnect();
    static bool isQueued(std::string_view key);  // and not yet answered
    static Text createTransactionID(std::string_view uuid);
    static Text createDate();  // now, as the journal writes it

    // Each shows the window of the fault, if there is one, and tells whether there was a fault.
    static bool isClientError(ZT_ApiBase& api, const HttpResult* result);  // none: given up after three stalls
    static bool isServerError(ZT_ApiBase& api, const RESULT& result);
    static int firstErrorWindow();  // the window in front when the trouble began, to go back to

private:
    static void connect(ZT_ApiBase& api);
    static void remove();
    static void showIcon(bool on);
    static void clearTheWay();  // for an error window
    static bool isErrorHidden();  // no window tells of it: it has none, or others have closed it
    static void showForgottenError(ZT_ApiBase& api);

    static inline std::vector<int> listPrevErrorWindowId;  // in front at each error since the last success
    static inline bool showsIcon = false;                  // asked for by the request under way
};
