/*
 * Runs the client's request queue and its asset downloads against a game server in the same
 * process, which is told over HTTP, at `/control`, what faults to commit. A numbered request
 * leaves a count in `carriedOut` when the server does it and one in `done` or `failed` when its
 * sender hears of it, so the tests can compare the two sides. Server and network serve the whole
 * suite; `SetUp` empties the server's counts, points the client at the server and takes back the
 * faults left by the test before.
 */
#include <map>
#include <random>

#include "Online.h"
#include "core/ZT_Config.h"
#include "data/ZT_LocalData.h"
#include "data/records/Replies.h"
#include "data/records/System.h"
#include "engine/base/Http.h"
#include "engine/object/Time.h"
#include "server/Game.h"
#include "server/Network.h"

namespace {
std::map<int, int> carriedOut;  // how often the server has done each numbered request

// The count goes up before the answer is written. A request that is done again after its answer
// got lost would therefore show as 2.
const Routes routes{{"test/CountAPI",
                     [](Request& request) {
                         ++carriedOut[request.whole("NUMBER")];
                         request.reply.set("DONE", request.whole("NUMBER"));
                     },
                     Routes::changesAnyone}};

// A request that carries a number and expects the same number back, so an answer handed to the
// wrong request is noticed. Its constructor and destructor keep `alive`, by which a test sees
// whether the queue still holds any.
class CountAPI : public ZT_ApiBase {
public:
    CountAPI(int number, OnSuccess onSuccess) : ZT_ApiBase("/test", "CountAPI", std::move(onSuccess)), number_(number) {
        addParam("NUMBER", number);
        ++alive;
    }
    ~CountAPI() override { --alive; }
    void onReply(const JsonValue& reply) override { EXPECT_EQ(reply["DONE"].whole(), number_); }

    static inline int alive = 0;

private:
    int number_;
};

/// A client and the game server, which misbehaves as it is told.
class Requests : public Online {
protected:
    /// One for all: it takes seconds to end, since it waits for its clients.
    static void SetUpTestSuite() {
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        game = std::make_unique<Game>(Game::Options{App::folder() + "../content"});
        network = std::make_unique<Network>(*game, App::folder() + "../content", true);
        ASSERT_TRUE(network->start(0));
        Http::trust(network->certificate().pem());
    }
    static void TearDownTestSuite() {
        // The network was built on `*game`, so it has to go first.
        network.reset();
        game.reset();
    }
    void SetUp() override {
        Online::SetUp();
        // This map is global and outlives the fixture, while `done` and `failed` are members and
        // start empty with each test.
        carriedOut.clear();
        ZT_Config::getInstance().sApiUrl = game->address;
        fault("faults=none");
    }
    // Goes around the request queue and waits for the answer, so the fault is in place before the
    // caller sends anything. A failed assertion leaves only this helper; the calling test runs on.
    void fault(const Text& order) {
        const auto exchange = Http::get(game->address + "/control?" + order);
        ASSERT_TRUE(until([&] { return exchange->done(); }));
        ASSERT_EQ(exchange->result().error, "") << order;
    }
    // False means that the request was refused. Without a key of its own a request shares the name
    // "CountAPI" with the others and is refused while one of them is under way.
    bool send(int number, const Text& key = "CountAPI") {
        return ZT_ApiMng::send(key, make<CountAPI>(number, bind(&listener, [this, number](bool success) { (success ? done : failed)[number]++; })));
    }
    // Both are asked, because an open dialog still waits for an answer even if nothing is being
    // transferred.
    bool isIdle() { return !ZT_ApiMng::isConnect() && !ZT_WindowMng::isDrawWindow(); }

    static inline std::unique_ptr<Game> game;
    static inline std::unique_ptr<Network> network;
    Tracked listener;
    std::map<int, int> done, failed;  // what the senders have heard, by number
};
}  // namespace

// A number has to end in one of three ways: refused at once, given up by a single-button dialog,
// or done and heard of exactly once. The last burst is sent in full, so between 1000 and 1011
// numbers are used.
TEST_F(Requests, SurviveAnyMixOfFaults) {
    // The fixed seed gives the same draws in each run.
    std::mt19937 random(4);
    auto chance = [&random](int count) { return int(random() % count); };
    // The text is put into the order as it stands, so "delay&value=0.02" becomes two parameters of
    // the query.
    const char* faults[] = {"cut", "close", "half", "garbage", "delay&value=0.02", "stall&value=0.02", "code&value=500", "code&value=600", "code&value=701"};
    int sent = 0, refused = 0, abandoned = 0;
    while (sent < 1000) {
        if (chance(3) == 0) fault(format("script=test/CountAPI&times={0}&fault={1}", 1 + chance(2), faults[chance(std::size(faults))]));
        for (int burst = 1 + chance(12); burst-- > 0; ++sent)
            if (!send(sent, format("CountAPI {0}", chance(20)))) ++refused;  // one of that name is under way
        // Runs until no dialog is open and nothing is under way. After answering a dialog it
        // returns false, since the answer may start new tries or be followed by another dialog.
        ASSERT_TRUE(until([&] {
            if (!isErrorShown()) return isIdle();
            // The right button tries again; a single one gives up all that wait.
            const bool leaves = buttonText("Right").empty();
            // Has to be taken before the dialog is answered. With 50 sent, 5 refused, 10 given up
            // and 30 done, 5 are still waiting, and these are what the single button gives up.
            const int waiting = sent - refused - abandoned - int(done.size());
            EXPECT_TRUE(answerError(leaves ? "Center" : "Right"));
            if (leaves) abandoned += waiting;
            return false;
        })) << sent;
    }
    // Without these two the sums below could hold although the faults never led to a refusal or to
    // giving up.
    EXPECT_GT(abandoned, 0);
    EXPECT_GT(refused, 0);
    EXPECT_EQ(int(done.size()), sent - refused - abandoned);
    for (auto [number, times] : done) EXPECT_EQ(times, 1) << number;
    for (auto [number, times] : carriedOut) EXPECT_EQ(times, 1) << number;
    // This holds in one direction only: a request that was given up may have been carried out
    // before its answer was lost.
    for (auto [number, times] : done) EXPECT_TRUE(carriedOut.contains(number)) << number;
    EXPECT_EQ(CountAPI::alive, 0);
    EXPECT_FALSE(ZT_IconConnect::isDraw());
}

TEST_F(Requests, AreSentAgainWhenTheConnectionRests) {
    watchStalls("20");
    fault("script=test/CountAPI&fault=delay&value=5&times=2");
    send(1);
    // The try that is to succeed has no limit: the game's seconds pass fast here, and a busy machine would miss it.
    const double secondTry = Time::real() + 30;
    EXPECT_TRUE(until([&] { return Time::real() > secondTry; }));
    watchStalls("");
    EXPECT_TRUE(until([&] { return done[1] == 1; }));
    // Orders of the first half that are not used up must not reach the second request.
    fault("faults=none");
    watchStalls("20");
    fault("script=test/CountAPI&fault=stall&value=5&times=3");
    send(2);
    EXPECT_TRUE(until(isErrorShown));
    EXPECT_TRUE(errorText().starts_with(ZT_CommonText::Get("Dialog_Mess_ClientError"))) << errorText();
    watchStalls("");
    EXPECT_TRUE(answerError("Right"));
    EXPECT_TRUE(until([&] { return done[2] == 1 && isIdle(); }));
    // The same request reports twice: as failed once, and as done after the player has chosen to
    // try again.
    EXPECT_EQ(failed[2], 1);
    // The whole map is compared, so neither a repeated try nor an unexpected number may have left
    // a count.
    EXPECT_EQ(carriedOut, (std::map<int, int>{{1, 1}, {2, 1}}));
}

/// So that support can tell what a game was doing when it broke down.
TEST_F(Requests, AreNamedInTheJournalAsLongAsTheyRun) {
    // The rows are joined without a separator: one running request reads as its name and id, none
    // as an empty text.
    auto journal = [] {
        Text names;
        for (auto& row : ZT_LocalData::loadData<APITRANSACTION>()) names += row->API + " " + row->TRANSACTIONID;
        return names;
    };
    auto request = make<CountAPI>(1, ZT_ApiBase::OnSuccess());
    fault("script=test/CountAPI&fault=delay&value=0.1");
    ZT_ApiMng::send(request);
    play();
    EXPECT_EQ(journal(), "CountAPI " + request->transactionId());
    EXPECT_TRUE(until([&] { return isIdle(); }));
    // The end of a request removes its row but leaves the table stored, now empty.
    EXPECT_TRUE(ZT_LocalData::isLocalData<APITRANSACTION>());
    EXPECT_EQ(journal(), "");
}

TEST_F(Requests, AskWhatToDoAboutADownloadThatRests) {
    watchStalls("20");
    ZT_Config::getInstance().sAssetBundleUrl = game->address + "/asset/";
    const auto row = game->bundles().front();
    fault("fault=stall&value=5&script=" + row->ASSET_BUNDLE_NAME);
    bool arrived = false;
    ZT_ApiAssetMng::load(*row, {&listener, [&arrived](const Ref<Bundle>& bundle) { arrived = bool(bundle); }});
    EXPECT_TRUE(until(isErrorShown));
    EXPECT_TRUE(errorText().starts_with(ZT_CommonText::Get("Dialog_Mess_ClientError"))) << errorText();
    watchStalls("");  // a busy machine would miss the limit with the good download too
    EXPECT_TRUE(answerError("Right"));
    EXPECT_TRUE(until([&] { return arrived && !ZT_ApiAssetMng::isConnect(); }));
}

TEST_F(Requests, EndADownloadWithThePageOnlyIfNobodyElseWaits) {
    ZT_Config::getInstance().sAssetBundleUrl = game->address + "/asset/";
    const auto row = game->bundles().back();
    // First the page alone waits for the bundle, then the listener waits for it too. Only in the
    // second round may the download outlive the page.
    for (bool isShared : {false, true}) {
        bool arrived = false;
        fault("fault=delay&value=0.5&script=" + row->ASSET_BUNDLE_NAME);
        const Ref<Object> page = Object::make("Page");
        ZT_ApiAssetMng::load(*row, bind(page.get(), [](const Ref<Bundle>&) {}));
        if (isShared) ZT_ApiAssetMng::load(*row, {&listener, [&arrived](const Ref<Bundle>& bundle) { arrived = bool(bundle); }});
        ZT_ApiAssetMng::update();
        page->destroy();
        step();
        // The page has to be gone by now, because this is where a download without anyone waiting
        // is dropped.
        ZT_ApiAssetMng::disponeUnwanted();
        EXPECT_EQ(ZT_ApiAssetMng::isContainsKey(row->ASSET_BUNDLE_NAME), isShared);
        // The second round needs this wait as well: the callback writes to `arrived`, which ends
        // with the round, while the listener lives on.
        EXPECT_TRUE(until([] { return !ZT_ApiAssetMng::isConnect(); }));
        EXPECT_EQ(arrived, isShared);
    }
}

/// Each code has its dialog, and none leaves the player without one.
TEST_F(Requests, ExplainEveryRefusal) {
    struct Case {
        int code;
        const char *title, *message, *buttons;
    };
    for (auto [code, title, message, buttons] : {
             Case{300, "Error!!", "お問い合わせしてください", "ＯＫ"},
             {400, "Error!!", "お問い合わせしてください", "ＯＫ"},
             {401, "Error!!", "お問い合わせしてください", "お問い合わせ 引き継ぎ"},
             {409, "Error!!", "お問い合わせしてください", "ＯＫ"},
             {500, "Error!!", "通信エラーです。", "タイトル 再接続"},
             {600, "Error!!", "通信エラーです。", "タイトル 再接続"},
             {700, "ログインエラー", "ほかの端末でログインされました", "ＯＫ"},
             {701, "連携エラー", "すでにほかの", "ＯＫ"},
             {702, "Error!!", "お問い合わせしてください", "ＯＫ"},
             {801, "データ更新", "データの更新のため", "タイトル"},
             {802, "データ更新", "日付が変更されたため", "タイトル"},
             {901, "メンテナンス", "只今メンテナンス中です。", "タイトル"},
             {1000, "Error!!", "アプリのバージョンを更新してください", "タイトル"},
             {2000, "Error!!", "お問い合わせしてください", "ＯＫ"},
             {0, "Error!!", "お問い合わせしてください", "ＯＫ"},
         }) {
        SCOPED_TRACE(code);
        // The request of the case before still hangs behind its dialog under the same name and
        // would have the next one refused.
        ZT_ApiMng::cancelConnect_all();
        fault(format("script=test/CountAPI&fault=code&value={0}", code));
        send(code);
        ASSERT_TRUE(until(isErrorShown));
        Ref<Object> window = Object::find("Win_Error");
        EXPECT_EQ(window->child("Title")->getFirstBelow<Label>()->text(), title);
        EXPECT_TRUE(errorText().find(message) != errorText().npos) << errorText();
        // Two buttons read "Left Right". A single one in the centre leaves a blank in front, which
        // is trimmed away.
        EXPECT_EQ(trimmed(buttonText("Left") + " " + buttonText("Center") + buttonText("Right")), buttons);
        ZT_WindowMng::onClickEscape();
        wait(0.4);
        EXPECT_TRUE(isErrorShown()) << "the back key must not take the way on";
        ZT_WindowMng::removeAll();
    }
}
