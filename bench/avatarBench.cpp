/*
 * Measures avatars on the home page: trying on clothes in the fitting room, up to six avatars in
 * constant motion, and one avatar changing its dress. Each benchmark builds its own AvatarRoom,
 * which copies the needed bundles into a temporary folder and lists them as downloaded. Loading
 * moves on through the update in AvatarRoom::frame(), so the code waits by stepping frames until
 * the loads are done. The counters report the longest frame by the clock and the most processor
 * time that the main thread spent in one.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <unistd.h>

#include <chrono>
#include <ctime>
#include <filesystem>

#include "World.h"
#include "avatar/dressing/AvatarChange.h"
#include "avatar/list/ZT_AvatarList.h"
#include "avatar/model/AvatarModel.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Config.h"
#include "data/ReplyTables.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/System.h"
#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/assets/Template.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"
#include "engine/ui/Canvas.h"
#include "home/HomePages.h"
#include "home/MyPage.h"
#include "home/ZT_HomeBg.h"
#include "net/ZT_ApiAssetMng.h"
#include "server/Game.h"
#include "ui/footer/Footer.h"

namespace {
/// My page at night with all that it shows but the banners. Costumes lie on the disk as earlier downloads have left them.
class AvatarRoom {
public:
    AvatarRoom() {
        beginWorld();
        Settings::read(App::folder() + "ringdeck.conf", {});  // for the key of the stored tables
        Resources::open((content_ / "resources.pack").string());
        // offer() copies into this folder and writes to the tables of gameData(), so both are made
        // ready before the loop over the bundles.
        std::filesystem::create_directories(folder_);
        Files::setFolder(folder_.string());
        gameData().init();
        AssetBundleMng::init();
        ZT_ApiAssetMng::init();
        for (auto& file : std::filesystem::directory_iterator(content_ / "bundles")) {
            const Text name = file.path().filename().string();
            // Only what the scenes here use gets copied. openFittingRoom() adds one more bundle
            // itself.
            if (name.starts_with("costume_") || name == "common" || name == "bg_00001") offer(name);
        }
        ZT_PlayerPrefs::save();
        for (const char* name : {"common", "bg_00001"}) ZT_ApiAssetMng::load(name, {});
        while (ZT_ApiAssetMng::isConnect()) frame();

        AssetBundleMng::getAssetBundle("bg_00001")->load<Template>("Home_Bg_Night")->instantiate(canvas("BG"));
        Ref<Object> front = canvas("UI");
        Ref<Object> page = instantiate("Graphics/Home/Prefab/MyPage", front);
        // Here and at the footer only the component is switched off and its object stays in the
        // scene, while the banner is switched off as a whole object.
        page->get<MyPage>()->setEnabled(false);
        page->child("Layout/Banner")->setActive(false);
        Ref<Template> home = Resources::load<Template>("Scenes/Home");
        home->instantiateChild("UI_Canvas/Layout/Header", front);
        home->instantiateChild("UI_Canvas/Layout/Footer", front)->get<Footer>()->setEnabled(false);
    }
    ~AvatarRoom() {
        Frame::clear();
        AssetBundleMng::init();
        // The folder goes last, after the objects have been cleared and the bundle manager has
        // been reset.
        std::filesystem::remove_all(folder_);
    }

    /// In milliseconds.
    double frame(const std::function<void()>& act = [] {}) {
        const auto began = std::chrono::steady_clock::now();
        const double workedBefore = worked();
        // What `act` does falls inside the measured span and comes before the update and the step,
        // so a load that it starts counts from this very frame.
        act();
        ZT_ApiAssetMng::update();
        Frame::step(1 / 30.0);
        glFinish();
        // This maximum also takes in frames spent on building and waiting. The benchmarks
        // therefore set it back to 0 right before their timed loop.
        mostWork = std::max(mostWork, worked() - workedBefore);
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - began).count();
    }

    void offer(const Text& name) {
        // copy_file() throws if the target exists, so a name can be offered just once per room.
        std::filesystem::copy_file(content_ / "bundles" / name.c_str(), folder_ / (name + ".pack"));
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = name;
        row->VERSION = 1;
        gameData().dicM_AssetBundleList2->set(name, row);
        // The stored "1" and the row's VERSION of 1 have to agree for the bundle to pass as
        // already downloaded.
        ZT_PlayerPrefs::setData(name, "1");
    }

    /// With both hands full.
    Ref<ZT_Avatar> add(int character, vec2 place, float scale) {
        Ref<ZT_Avatar> avatar = AvatarModel::create(ZT_Avatar::E_VERSION::SECOND, character, nullptr);
        // The height serves as depth too: a place of (1, -2.5) becomes (1, -2.5, -2.5), so avatars
        // in different rows also differ in depth.
        avatar->setPos({place, place.y});
        avatar->setScale(vec3(scale));
        avatar->cAvatarInfo.nLeftId = avatar->cAvatarInfo.nRightId = 1;
        dress(*avatar, character, 3);
        while (!avatar->isLoadComplete()) frame();
        return avatar;
    }
    static void dress(ZT_Avatar& avatar, int character, int series) {
        // Series 5 and character 2 give costume_521_head_max and costume_522_body_max. The two
        // hand items are the same for every character.
        avatar.setup(character, format("costume_{0}{1}1_head_max", series, character), format("costume_{0}{1}2_body_max", series, character),
                     "costume_9301_iteml", "costume_9401_itemr");
    }

    double mostWork = 0;  // of the main thread in one frame, which other programs do not add to

private:
    static double worked() {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
    }
    static Ref<Object> canvas(const char* layer) {
        return Template::read(format(R"(<canvas camera="Camera" sorting-layer="{0}"/>)", layer), Resources::source(), "Room")->instantiate();
    }

    const std::filesystem::path content_ = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../content";
    const std::filesystem::path folder_ = std::filesystem::temp_directory_path() / ("ringdeck-avatars-" + std::to_string(getpid()));
};

/// The fitting room of the veteran, in the scene itself.
Ref<AvatarChange> openFittingRoom(AvatarRoom& room) {
    // The game's server side runs within this process and is asked directly, without a network.
    // The seed is fixed, so that runs start from the same account.
    Game game({.content = App::folder() + "../content", .seed = 1, .player = "veteran"});
    const Json account = Json::parse(game.answer("user/CreateUserAPI", Json::parse(R"({"TRANSACTIONID":"t","APP_VERSION":"1.0.0"})").root()));
    ZT_User::SetU_Status(account.root());
    storeTables(account.root(), {"L_USER_AVATAR", "L_USER_AVATAR_ITEM"});
    ZT_Config::getInstance().sUserId = toText(ZT_User::Status()->USER_ID);
    // These definitions are handed over straight from the server's tables instead of through a
    // reply.
    for (auto& item : game.tables().all<M_AVATAR_ITEM>()) gameData().dicM_AvatarItem->set(toText(item->AVATAR_ITEM_ID), item);
    for (auto& row : game.tables().all<M_TARGET_CHARACTER>()) gameData().listM_TargetCharacter->push_back(row);
    room.offer("uiparts");
    ZT_ApiAssetMng::load("uiparts", {});
    while (ZT_ApiAssetMng::isConnect()) room.frame();

    // This clears everything that the room's constructor has put on show, so the home scene stands
    // alone from here on. The camera it makes is renamed and switched off, and UI_Camera takes
    // over.
    beginWorld();
    Object::make("UI_Camera")->add<Camera>();
    Object::find("Camera")->setName("Back_Camera");
    Object::find("Back_Camera")->setActive(false);
    const Ref<Home> home = instantiate("Scenes/Home", nullptr)->getFirstBelow<Home>(true);
    // Home's own routines are stopped and its component is disabled before the next frame, so it
    // can't carry on with its usual course while the page is laid over it.
    Routine::stopAll(home.get());
    home->setEnabled(false);
    home->background().get<Canvas>()->setCameraName("UI_Camera");
    home->layOver(Home::AVATAR_CHANGE, "Graphics/Avatar/Prefab/AvatarChange");
    // Waits for 60 frames that end without a load under way. A load in between holds the count but
    // doesn't set it back.
    for (int after = 0; after < 60; after += !ZT_ApiAssetMng::isConnect()) room.frame();
    return Object::findActive<AvatarChange>();
}

/// Taps on one piece of clothing after the other, of both rigs, with all that the page does about it.
void tryingOn(benchmark::State& state) {
    AvatarRoom room;
    const Ref<AvatarChange> page = openFittingRoom(room);
    const int costumes = int(page->get<ZT_AvatarList>()->ShowAvatarList.size());
    // With a single piece each tap would choose the same one again, and nothing would change.
    if (costumes < 2) return state.SkipWithError("nothing to try on");
    double longest = room.mostWork = 0;
    int tap = 0;
    for (auto _ : state) {
        // With five costumes the taps choose 0, 1, 2, 3, 4 and then 0 again.
        longest = std::max(longest, room.frame([&] { page->ChangeCostume(2, tap++ % costumes, true); }));
        // A pass ends after five frames without a load, so the work that follows the arrival of
        // the clothes is still caught.
        for (int after = 0; after < 5; after += !ZT_ApiAssetMng::isConnect()) longest = std::max(longest, room.frame());
    }
    state.counters["longest frame, ms"] = longest;
    state.counters["main thread, ms"] = room.mostWork;
}
BENCHMARK(tryingOn)->Iterations(24)->Unit(benchmark::kMillisecond);

/// None of them ever stands still.
void sixAvatars(benchmark::State& state) {
    AvatarRoom room;
    std::vector<Ref<ZT_Avatar>> avatars;
    // Three avatars to a row: number 0 stands at (-1.4, -2.5), number 4 at (0, -1.4). An argument
    // of 0 adds none and gives the cost of the bare room to compare with.
    for (int i = 0; i < state.range(0); ++i) avatars.push_back(room.add(i + 1, {float(i % 3 - 1) * 1.4f, float(i / 3) * 1.1f - 2.5f}, 0.3f));
    int motion = 0;
    // The shared loop steps frames without ZT_ApiAssetMng::update(). That suffices because add()
    // returns only after an avatar has finished loading.
    frames(state, [&](float) {
        // The counter is shared, so avatars that come to rest in the same frame get different
        // motions: the first PANIC, the next the one after it, and after ten it starts over.
        for (auto& avatar : avatars)
            if (avatar->isStand()) avatar->playAnim_fixed(ZT_Avatar::E_ANIM(ZT_Avatar::PANIC + motion++ % 10));
    });
}
BENCHMARK(sixAvatars)->ArgName("avatars")->Arg(0)->Arg(6)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The longest frame from the try until head and clothes are on: out of bundles that are read from the disk, then out of those in memory.
void changeOfDress(benchmark::State& state) {
    AvatarRoom room;
    Ref<ZT_Avatar> avatar = room.add(1, {0, -2}, 0.6f);
    double longest = room.mostWork = 0;
    int change = 0;
    for (auto _ : state) {
        // Changes 0 to 5 dress characters 1 to 6 in series 5, and changes 6 to 11 in series 6.
        // Change 12 returns to the first dress, so the 24 passes go through 12 dresses twice. The
        // avatar was first dressed in series 3, which doesn't come up again.
        longest = std::max(longest, room.frame([&] { AvatarRoom::dress(*avatar, change % 6 + 1, change / 6 % 2 + 5); }));
        // Only frames after which the avatar is complete are counted, so the pass runs five frames
        // past the end of loading.
        for (int after = 0; after < 5; after += avatar->isLoadComplete()) longest = std::max(longest, room.frame());
        ++change;
    }
    state.counters["longest frame, ms"] = longest;
    state.counters["main thread, ms"] = room.mostWork;
}
BENCHMARK(changeOfDress)->Iterations(24)->Unit(benchmark::kMillisecond);
}  // namespace
