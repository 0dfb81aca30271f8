/*
 * Boots the client from its "Start" scene against a small HTTP server in the same process and
 * checks which scene follows and what stays stored. The fixture binds that server to a free port,
 * writes its address into the settings and serves from a second thread. A test sets status and
 * answer first and then calls boot(), which loads the scene and steps frames until another one is
 * active. The remaining tests go on from such a boot and change scenes through ZT_GameMain.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "../data/Tables.h"
#include "core/AssetBundleMng.h"
#include "core/Main.h"
#include "core/ResourceMng.h"
#include "core/SceneMng.h"
#include "core/ZT_GameMain.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/assets/Scene.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"
#include "net/ZT_ApiMng.h"
#include "ui/windows/ZT_WindowMng.h"

namespace {
/// The whole client on a device in Japan, without a game server. The time service answers as told.
class Boot : public Tables {
protected:
    void SetUp() override {
        Tables::SetUp();
        Frame::clear();
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        ASSERT_TRUE(Resources::open(App::folder() + "../content/resources.pack"));
        Device::record();
        // POSIX counts offsets westward, so "JST-9" means nine hours ahead of UTC. The C library
        // takes the new value over with tzset().
        setenv("TZ", "JST-9", 1);
        tzset();
        service.Get("/", [this](auto&, auto& reply) {
            reply.status = status;
            reply.set_content(answer, "text/html");
        });
        service.set_keep_alive_max_count(1);
        // Binding happens on this thread, so the port is known and stored before the server's
        // thread starts.
        Settings::set("time-service", "http://127.0.0.1:" + toText(service.bind_to_any_port("127.0.0.1")) + "/");
        Settings::set("first-scene", "Empty");
        thread = std::thread([this] { service.listen_after_bind(); });
    }
    // stop() has no effect on a server that isn't running yet. If a test ended before the thread
    // got to listening, join() would wait forever.
    void TearDown() override {
        while (!service.is_running()) std::this_thread::yield();
        service.stop();
        thread.join();
        zone ? setenv("TZ", zone->c_str(), 1) : unsetenv("TZ");
        tzset();
        ZT_ApiMng::cancelConnect_all();
        ZT_WindowMng::removeAll();
        Device::connect();
        Frame::clear();
        Tables::TearDown();
    }

    static void step(int frames = 3) {
        while (frames-- > 0) Frame::step(1 / 30.0);
    }
    /// The scene that opens.
    static Text boot() {
        Frame::clear();
        Scene::load("Start");
        step(1);
        // The reply comes from another thread in real time while frames are simulated, hence the
        // pause of a millisecond. After 5000 frames the loop gives up, and the result "Start"
        // fails the test instead of hanging it.
        for (int i = 0; i < 5000 && Scene::active() == "Start"; ++i) {
            step(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        step();
        return Scene::active();
    }

    // The server's thread reads both when a request comes in, so they are set before boot().
    int status = 200;
    std::string answer;

private:
    // Copied when the fixture is built, before SetUp() changes the variable. An unset variable is
    // kept apart from an empty one, so that TearDown() can restore either.
    const std::optional<std::string> zone = getenv("TZ") ? std::optional<std::string>(getenv("TZ")) : std::nullopt;
    httplib::Server service;
    std::thread thread;
};
}  // namespace

TEST_F(Boot, OpensTheGameUntilTheServiceEnds) {
    // An object with a number in "st" decides by itself: 1601441999.9 is just early enough for 0,
    // 1601442000 gives 2. A reply that can't be read leaves the stored value as it was, and a
    // stored 2 closes the game where a stored 1 still opens it.
    struct {
        int status;
        const char* answer;
        int storedBefore;
        const char* scene;
        int stored;
    } cases[] = {
        {200, R"({"st": 1601441999.9})", 2, "Empty", 0},        // 2020-09-30 13:59:59.9
        {200, R"({"id": "x", "st": 1601442000})", 1, "ServiceEnd2", 2},
        {503, R"({"st": 1601442000.5})", 0, "ServiceEnd2", 2},  // late, but an answer
        {200, R"({"st": 1e300})", 0, "ServiceEnd2", 2},
        {200, R"({"st": "soon"})", 2, "Empty", 0},
        {200, "<html>", 2, "ServiceEnd2", 2},
        {200, "", 1, "Empty", 1},
        {200, "[1601442000]", 0, "Empty", 0},
    };
    for (auto& [code, text, before, scene, after] : cases) {
        status = code;
        answer = text;
        ZT_PlayerPrefs::setData(ZT_PlayerPrefs::SERVICE_END, before);
        EXPECT_EQ(boot(), scene) << text;
        EXPECT_EQ(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::SERVICE_END), after) << text;
    }
    EXPECT_EQ(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_QUEST_QUALITY), 2);
    // Bad replies are expected to pass without a line in the log.
    for (auto& line : log) ADD_FAILURE() << line;
}

TEST_F(Boot, LeavesNothingOfAnEarlierSceneBehind) {
    boot();
    AssetBundleMng::add("guide", {}, AssetBundleMng::SYS);
    AssetBundleMng::add("quest", {});
    ZT_WindowMng::addCommonPrefab(ZT_WindowMng::ADD, "Win_Question", {}, ZT_WindowMng::ONE);

    // Two parts of the game may want to leave at the same time. The last one wins.
    ZT_GameMain::changeScene(ZT_GameMain::OPENING);
    ZT_GameMain::changeScene(ZT_GameMain::SERVICE_END);
    step();
    EXPECT_EQ(Scene::active(), "ServiceEnd");
    EXPECT_FALSE(Object::find("Opening"));
    EXPECT_FALSE(ZT_WindowMng::isDrawWindow());
    EXPECT_TRUE(AssetBundleMng::isAssetBundle("guide"));
    EXPECT_FALSE(AssetBundleMng::isAssetBundle("quest"));

    // Here a frame passes in between, so the second request meets a change already under way. One
    // "Opening" root must result, not two. The active scene is "Empty" because SetUp() made that
    // the first scene.
    ZT_GameMain::changeScene(ZT_GameMain::OPENING);
    step(1);
    ZT_GameMain::changeScene(ZT_GameMain::OPENING);
    step();
    EXPECT_EQ(Scene::active(), "Empty");
    int openings = 0;
    for (Object* root : Object::roots()) openings += root->name() == "Opening";
    EXPECT_EQ(openings, 1);

    // addScene() puts a scene beside the present one, so the roots of both are found.
    SceneMng::getInstance()->addScene("ServiceEnd");
    EXPECT_TRUE(Object::find("Opening"));
    EXPECT_TRUE(Object::find("ServiceEnd"));
}

TEST_F(Boot, ProvidesTheSharedAssetsAndCountsAsAChangeOfScene) {
    Settings::set("first-scene", "ServiceEnd");
    ASSERT_EQ(boot(), "ServiceEnd");
    for (const char* key : {"Font", "SpriteDefault", "ShaderMesh", "ShaderParticle", "Button_Animation"})
        EXPECT_TRUE(ResourceMng::getInstance()->isLoad(key)) << key;
    // After this single changeScene() the previous scene is already SERVICE_END, so the boot
    // itself was recorded as a change.
    ZT_GameMain::changeScene(ZT_GameMain::SERVICE_END2);
    step();
    EXPECT_EQ(ZT_GameMain::getPrevScene(), ZT_GameMain::SERVICE_END);
}
