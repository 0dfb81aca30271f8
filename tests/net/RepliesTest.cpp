/*
 * Runs the client's real request queues against an HTTP server on a thread of its own, which
 * answers every request with the current content of reply. A test sets reply, sends or loads
 * something, plays frames until the queue is empty or an error window appears, and then looks at
 * callbacks, files and stored versions. A failed request stays in its queue until the player
 * answers the window, so reply can be changed before the retry. Bundle callbacks add to told,
 * which shows their order.
 */
#include <httplib.h>

#include "../engine/assets/AssetTest.h"
#include "Online.h"
#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "data/MasterRequests.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Player.h"
#include "data/records/System.h"
#include "engine/app/App.h"
#include "net/EncryptDecrypt256.h"

namespace {
class AskAPI : public ZT_ApiBase {
public:
    explicit AskAPI(OnSuccess onSuccess = {}) : ZT_ApiBase("/test/", "AskAPI", std::move(onSuccess)) {
        addParam("TRANSACTIONID", Text("abc202001020304056"));  // else each is another
    }
    // Returns the request itself so that parameters can be chained; they appear in the body in the
    // order in which they were added.
    template <class T>
    Ref<AskAPI> with(const char* name, const T& value) { return addParam(name, value), this; }
    // Takes over a single table, so that a reply with a good code can still fail while its rows
    // are converted.
    void onReply(const JsonValue& reply) override { ZT_GameData::getInstance().setParam<U_STATUS>(reply["U_STATUS"]); }
};

/// A client and a server that sends just what it is given.
class Replies : public Online {
protected:
    void SetUp() override {
        Online::SetUp();
        // The request is noted down as it came, still enciphered, and reply is read at the moment
        // of answering.
        server.Post(".*", [this](const httplib::Request& request, httplib::Response& response) {
            path = request.path;
            body = request.body;
            response.set_content(reply, "text/plain");
        });
        server.Get(".*", [this](const httplib::Request&, httplib::Response& response) {
            ++downloads;
            response.set_content(reply, "application/zip");
        });
        // Each connection ends after one request, so none stays open waiting for another.
        server.set_keep_alive_max_count(1);
        // Binding comes before the thread starts, because the system picks a free port and the
        // address needs its number.
        const Text address = format("http://127.0.0.1:{0}", server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });
        ZT_Config& config = ZT_Config::getInstance();
        config.sApiUrl = address + "/api";
        config.sAssetBundleUrl = address + "/";
        config.sUserId = "5";
        config.sUuId = "abc";
    }
    void TearDown() override {
        // The configuration outlives the test, so the account is taken out again.
        ZT_Config::getInstance().sUserId = "0";
        ZT_Config::getInstance().sUuId = "";
        while (!server.is_running()) std::this_thread::yield();
        // Stopping has no effect on a server that is not running yet, and join would then wait for
        // ever; hence the wait for is_running. The thread must end before the members that its
        // handlers use are destroyed.
        server.stop();
        thread.join();
        Online::TearDown();
    }

    /// Rows as the list of bundles has them.
    void load(const char* name, int version) {
        M_ASSET_BUNDLE_LIST_2 row;
        row.ASSET_BUNDLE_NAME = row.ASSET_BUNDLE_PATH = name;
        row.VERSION = version;
        // Leaves "name+ " for a bundle and "name- " for a failure. The callback can come during
        // this very call if the bundle is in memory.
        ZT_ApiAssetMng::load(row, {&listener, [this, name](const Ref<Bundle>& bundle) { told += Text(name) + (bundle ? "+ " : "- "); }});
    }
    // Returns what the callbacks have told so far and empties it for the next step. An error
    // window ends the wait too, since the queue would not empty by itself.
    std::string loaded() {
        EXPECT_TRUE(until([] { return !ZT_ApiAssetMng::isConnect() || isErrorShown(); }));
        return std::exchange(told, "");
    }

    httplib::Server server;
    std::thread thread;
    std::string path, body, reply;
    int downloads = 0;
    std::string told;
    // Declared last and therefore destroyed first, before told, which its callbacks write to.
    Tracked listener;
};

// The smallest good reply. It has no U_STATUS, so AskAPI succeeds without changing the player's
// data.
const std::string success = EncryptDecrypt256("0123456789abcdefghijklmnopqrstuv", "ZYXWVUTSRQPONMLKJIHGFEDCBA987654").EncryptRJ256(R"({"RESULT":{"CODE":200}})");
}  // namespace

// The expected bodies were made by another program, out of the JSON that stands beside them.
TEST_F(Replies, AreAskedForWithTheseBytes) {
    auto row = make<U_TUTORIAL>();
    row->USER_ID = 5;
    // Quotes, a backslash and a line break have to be escaped twice, as each row is sent as a JSON
    // text inside the JSON.
    row->INS_DATE = "2020-01-02 \"x\\y\"\n";
    ListOf<U_TUTORIAL> rows;
    rows.assign(2, row);
    const std::pair<Ref<AskAPI>, const char*> cases[] = {
        // {"USER_ID":5,"UUID":"abc","TRANSACTIONID":"abc202001020304056"}
        {make<AskAPI>(),
         R"("S/HkAg9Kq+oAh5q4yxqQZ+zUCYZQ3QxmDvwzHoXG9Aso70GqOvjGYm2IEWtOAwK99//sivBP9/l50oRBJgttRg==")"},
        // {"USER_ID":5,"UUID":"abc","TRANSACTIONID":"abc202001020304056","NAME":"\u30ce\u30b6\ud83c\udf80\"\\\n\u007f","RATE":-1.5,"FLAG":true}
        {make<AskAPI>()->with("NAME", Text("ノザ🎀\"\\\n\x7f"))->with("RATE", -1.5)->with("FLAG", true),
         R"("S/HkAg9Kq+oAh5q4yxqQZ+zUCYZQ3QxmDvwzHoXG9As3qJ4jlJ+tz7y6LQcgW+9Tv6bhURU8Tfn0/SVnN41OUPLclovb+CuBBBKh1KMgo4n8+wT)"
         R"(VUJbC5Z0cb/ux1JTUfSdj6yLz4LqNOOTImk1x89p86ZTHteF9MIqcvPjtljX1I79ZDfY58KC7EXlab0FJSVvW7PYySsKWwXwM5RQN6A==")"},
        // {"USER_ID":5,"UUID":"abc","TRANSACTIONID":"abc202001020304056"…"U_TUTORIAL":["{\"USER_ID\":5,\"TUTORIAL_ID\":-1,\"NAVI_ID\":0,\"ENABLE\":…
        {make<AskAPI>()->with("U_TUTORIAL", rows),
         R"("S/HkAg9Kq+oAh5q4yxqQZ+zUCYZQ3QxmDvwzHoXG9As3qJ4jlJ+tz7y6LQcgW+9Tv6bhURU8Tfn0/SVnN41OUKHIFQiRN12AjKPKcUk0TGR5Ys1)"
         R"(RMyApqyOSXxmGqRhcsPC1kW7q0z5j1J8at0CKetqACqMelPV70nB68EC+vuiWnBkPcFu/XTQUAhXGrJzibf78J0wMMiOpdNS1LUmWCkQY0HsoER9)"
         R"(AG9OBaEghQRstB1xDJ8IHTyvAnyXFARhYxJEXQ27ORlqEChW3Rt+0PKYkT0e8imLg+a8A6Pn2DVH31WVQpzUjp9QopWxj6iDl8tQ0gYWSxqIW1Km)"
         R"(w/V9pyaCj76HhCpBZ6TH9AP8tIicP+ohlNo+9AnFY7aZ0Tr6Ff6nZRuvDODNDiBJ8qknDfzKi/JI/KKUIMBkeIdqJL2T8hvbxJYmSMq/331WTz+q)"
         R"(bfLbV/3jXWPSm4QOmqp3XRQ==")"},
    };
    for (auto& [api, expected] : cases) {
        // The answer must be a good one, or an error window would keep the request in the queue
        // and the wait would fail.
        reply = success;
        ASSERT_TRUE(ZT_ApiMng::send(api));
        ASSERT_TRUE(until([] { return !ZT_ApiMng::isConnect(); }));
        EXPECT_EQ(path, "/api/test//AskAPI.php");
        EXPECT_EQ(body, expected);
    }
}

/// Whatever comes, the player can try again, and what was there before stays.
TEST_F(Replies, ThatAreBrokenCanBeAskedForAgain) {
    // A value to recognise: neither the broken replies nor the good one at the end may change it.
    data.cU_Status->LV = 7;
    // Nesting this deep must be refused as an ordinary error and not exhaust the stack.
    const std::string depth(100'000, '[');
    // The cases go from outside to inside: texts that are no JSON object, a RESULT of the wrong
    // kind, a CODE that is no number or far too large, and finally a good code with a table that
    // can't be converted, such as a level of 9999999999, which exceeds a 32-bit int.
    for (const std::string text : {
             "", "nothing", "[]", "\"text\"", "17", "null", "{\"RESULT\":", R"({"RESULT":[]})", R"({"RESULT":"200"})",
              R"({"RESULT":{"CODE":"many"}})", R"({"RESULT":{"CODE":null}})", R"({"RESULT":{"CODE":99999999999999999999999}})",
             R"({"RESULT":{"CODE":200},"U_STATUS":[1]})", R"({"RESULT":{"CODE":200},"U_STATUS":{"LV":"9999999999"}})",
             R"({"RESULT":{"CODE":200},"U_STATUS":{"LV":{}}})", R"({"RESULT":{"CODE":200},"U_STATUS":{"LV":null}})", depth.c_str(),
         }) {
        SCOPED_TRACE(text.substr(0, 80));
        int done = 0, failed = 0;
        // Enciphered properly, so that the broken text gets past the cipher and reaches the code
        // that reads it.
        reply = EncryptDecrypt256().EncryptRJ256(text);
        ASSERT_TRUE(ZT_ApiMng::send(make<AskAPI>(bind(&listener, [&](bool success) { ++(success ? done : failed); }))));
        ASSERT_TRUE(until(isErrorShown));
        EXPECT_EQ(buttonText("Left"), "タイトル");
        // Changed while the window is open, so that the retry behind the right button gets a good
        // answer.
        reply = success;
        ASSERT_TRUE(answerError("Right"));
        ASSERT_TRUE(until([] { return !ZT_ApiMng::isConnect(); }));
        // The same callback hears of both attempts: once of the failure and once of the success.
        EXPECT_EQ(done, 1);
        EXPECT_EQ(failed, 1);
        EXPECT_EQ(data.cU_Status->LV, 7);
    }
}

TEST_F(Replies, KeepBundlesAndTheirVersions) {
    reply = packed({{"a.txt", "a"}});
    load("quest", 12);
    // The second request joins the first one: one download, but both callbacks are called.
    load("quest", 12);
    EXPECT_EQ(loaded(), "quest+ quest+ ");
    EXPECT_EQ(downloads, 1);
    EXPECT_EQ(Files::read(ZT_Def::LOCAL_ASSETBUNDLE_DIR + Text("quest.pack")), reply);
    load("quest", 13);
    // No frame has been played since the call, so the callback came during load, and the higher
    // version did not lead to another download.
    EXPECT_EQ(std::exchange(told, ""), "quest+ ") << "it is in memory";

    // Version 12 is wanted. A stored 12 or 13 will do, and "v12" is read as 12. An older, missing
    // or unreadable version, or one too large for a number, leads to a download.
    const std::pair<const char*, int> versions[] = {
        {"12", 0}, {"13", 0}, {"v12", 0}, {"11", 1}, {"", 1}, {"none", 1}, {"9999999999999999999999999999999999999999", 1}};
    for (auto [stored, expected] : versions) {
        // Out of memory first, or load would answer from there and never look at the stored
        // version.
        AssetBundleMng::unload("quest", true);
        ZT_PlayerPrefs::setData("quest", stored);
        downloads = 0;
        load("quest", 12);
        EXPECT_EQ(loaded(), "quest+ ") << stored;
        EXPECT_EQ(downloads, expected) << stored;
        // The version asked for is noted even where 13 was stored and nothing was downloaded.
        EXPECT_EQ(ZT_PlayerPrefs::getData("quest"), "12") << stored;
    }
    AssetBundleMng::unload("quest", true);
    // The stored version still fits, so only the content can show that the file is of no use. The
    // bundle must arrive all the same, without an error for the player.
    Files::write(ZT_Def::LOCAL_ASSETBUNDLE_DIR + Text("quest.pack"), "torn");
    load("quest", 12);
    EXPECT_EQ(loaded(), "quest+ ");
    AssetBundleMng::unload("quest", true);
}

TEST_F(Replies, ThatAreNoBundlesAreNotKept) {
    const std::string bundle = packed({{"a.txt", "a"}});
    for (const std::string& broken : {std::string(), std::string("<html>"), bundle.substr(0, bundle.size() / 2)}) {
        reply = broken;
        load("torn", 1);
        // Nothing is told while the window is open; loaded has returned because of the window.
        EXPECT_EQ(loaded(), "");
        EXPECT_TRUE(errorText().starts_with(ZT_CommonText::Get("Dialog_Mess_DownloadError"))) << errorText();
        // Neither a version nor a file may remain, or a later load would take the broken bundle
        // for a stored one.
        EXPECT_EQ(ZT_PlayerPrefs::getData("torn"), "");
        EXPECT_FALSE(Files::exists(ZT_Def::LOCAL_ASSETBUNDLE_DIR + Text("torn.pack")));
        ZT_WindowMng::removeAll();  // as a new scene does it
        // The request is still waiting for an answer, so its window comes back by itself.
        ASSERT_TRUE(until(isErrorShown));
        reply = bundle;
        EXPECT_TRUE(answerError("Right"));
        // One request tells two things: the failure that was still outstanding above, then the
        // success of the retry.
        EXPECT_EQ(loaded(), "torn- torn+ ");
        // Memory, version and file are all cleared, as any one of them could spare the next case
        // its download.
        AssetBundleMng::unload("torn", true);
        ZT_PlayerPrefs::remove("torn");
        Files::remove(ZT_Def::LOCAL_ASSETBUNDLE_DIR + Text("torn.pack"));
    }
}

TEST_F(Replies, NameNoFilesOutsideTheirFolder) {
    // The last two would stay inside the folder as paths but are refused as well; a bundle's name
    // is also the key of its version in the preferences.
    for (const char* name : {"", "../x", "/tmp/x", "a/../../x", "..", "userid", "SESSION_ID"}) {
        load(name, 1);
        EXPECT_EQ(loaded(), Text(name) + "- ");
    }
    EXPECT_EQ(downloads, 0);
    // A folder below their own is allowed.
    load("folder/x", 1);
    reply = packed({{"a.txt", "a"}});
    EXPECT_EQ(loaded(), "folder/x+ ");
}

TEST_F(Replies, ReportBundlesInTheOrderOfAsking) {
    reply = packed({{"a.txt", "a"}});
    // With its file and version in place, this bundle needs no download and could be ready first,
    // yet it must wait for the one asked for earlier.
    Files::write(ZT_Def::LOCAL_ASSETBUNDLE_DIR + Text("near.pack"), reply);
    ZT_PlayerPrefs::setData("near", "1");
    load("far", 1);
    load("near", 1);
    EXPECT_TRUE(ZT_ApiAssetMng::isContainsKey("GetAssetBundleAPI_far"));
    // A name that is not in the list fails at once: load returns false and the callback runs
    // before those of the two waiting bundles.
    EXPECT_FALSE(ZT_ApiAssetMng::load("unlisted", {&listener, [this](const Ref<Bundle>& bundle) { told += bundle ? "?+ " : "?- "; }}));
    EXPECT_EQ(loaded(), "?- far+ near+ ");
    EXPECT_EQ(downloads, 1);
    for (const char* name : {"far", "near"}) AssetBundleMng::unload(name, true);
}

TEST_F(Replies, StartMusicOnlyIfItIsStillWanted) {
    // The length is given because the text contains zero bytes, at the first of which it would
    // otherwise end.
    reply = packed({{"tune.wav", std::string("RIFF\x28\0\0\0WAVEfmt \x10\0\0\0\1\0\2\0\x44\xAC\0\0\x10\xB1\2\0\4\0\x10\0data\4\0\0\0\0\0\0\0", 48)}});
    // The music's bundle is looked up by name in this list, so it must be entered there;
    // "unlisted" is left out on purpose.
    data.setParamDic<M_ASSET_BUNDLE_LIST_2>(json(R"([{"ASSET_BUNDLE_NAME":"music","ASSET_BUNDLE_PATH":"music"}])"), "ASSET_BUNDLE_NAME");
    // What happens while the tune is still loading, and whether it should play afterwards. A
    // request for other music that can't be found does not displace it, but stopping or releasing
    // does.
    const std::pair<void (*)(), bool> cases[] = {
        {[] { ZT_Sound::loadPlayBGM("other", "unlisted", 0); }, true},
        {[] { ZT_Sound::stopBGM(0); }, false},
        {ZT_Sound::releaseAsset, false},  // as a change of scene does
    };
    for (auto [meanwhile, plays] : cases) {
        ZT_Sound::loadPlayBGM("tune", "music", 0);
        meanwhile();
        loaded();
        // The clip is loaded in all three cases; only the start of the music depends on what
        // happened meanwhile.
        EXPECT_TRUE(AudioMng::isLoadAudioClip("tune"));
        EXPECT_EQ(AudioMng::isPlayBgm(), plays);
        AudioMng::stop();
        ZT_Sound::releaseAsset();
        AssetBundleMng::unload("music", true);
    }
}

TEST_F(Replies, WithoutTheirTablesNameFailAlsoAfterAChangeOfScene) {
    // The code reports success, but without TABLEID the request must still count as failed.
    reply = EncryptDecrypt256().EncryptRJ256(R"({"RESULT":{"CODE":200},"DOWNLOAD_CNT":0,"DOWNLOAD_MAX_CNT":0})");
    ZT_ApiMng::send(make<GetMasterTableAPI>("M_TEXT", 0, bind(&listener, [this](bool success) { told += success ? "+" : "-"; })));
    ASSERT_TRUE(until(isErrorShown));
    const Text first = errorText();
    ZT_WindowMng::removeAll();  // as a new scene does it
    ASSERT_TRUE(until(isErrorShown));
    EXPECT_EQ(errorText(), first);
    reply = EncryptDecrypt256().EncryptRJ256(R"({"RESULT":{"CODE":200},"TABLEID":"M_TEXT","DOWNLOAD_CNT":0,"DOWNLOAD_MAX_CNT":0})");
    ASSERT_TRUE(answerError("Right"));
    ASSERT_TRUE(until([] { return !ZT_ApiMng::isConnect(); }));
    // The window was shown twice, but the failure is told only once.
    EXPECT_EQ(told, "-+");
}
