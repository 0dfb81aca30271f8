/*
 * Runs the client's avatar code against an HTTP server inside the test's own process. A POST is
 * decrypted, handed to Game and encrypted again by answer, while a GET returns a file below the
 * content folder. SetUp starts the server, creates an account directly in Game, points ZT_Config
 * at the server and then fills the local tables and the bundle list. A test can set forgedReply to
 * replace what the client receives, and read asked to see which paths were posted to. TearDown
 * joins the thread before the members it uses go away.
 */
#pragma once
#include <httplib.h>

#include <fstream>

#include "../net/Online.h"
#include "avatar/model/AvatarModel.h"
#include "core/AssetBundleMng.h"
#include "data/ReplyTables.h"
#include "engine/draw/FigurePart.h"
#include "net/EncryptDecrypt256.h"
#include "server/Game.h"

/// A client with the veteran's costumes, the real bundles and the real server, whose replies can be replaced.
class Wardrobe : public Online {
protected:
    void SetUp() override {
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        Online::SetUp();
        game = std::make_unique<Game>(Game::Options{.content = content(), .seed = 1, .player = "veteran"});
        server.Post(".*", [this](const httplib::Request& request, httplib::Response& response) { response.set_content(answer(request), "text/plain"); });
        server.Get(".*", [](const httplib::Request& request, httplib::Response& response) { response.set_content(file(request.path), "application/zip"); });
        server.set_keep_alive_max_count(1);
        // Binding comes before the thread starts, because it yields the free port that the address
        // needs.
        const Text address = format("http://127.0.0.1:{0}", server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });

        const JsonValue account = json(game->answer("user/CreateUserAPI", Json::parse(R"({"TRANSACTIONID":"t","APP_VERSION":"1.0.0"})").root()));
        ZT_User::SetU_Status(account);
        storeTables(account, {"L_USER_AVATAR", "L_USER_AVATAR_ITEM", "L_USER_AVATAR_BOOK"});
        userId = int(account["U_STATUS"]["USER_ID"].whole());
        ZT_Config& config = ZT_Config::getInstance();
        config.sApiUrl = config.sAssetBundleUrl = address + "/";
        config.sUserId = toText(userId);
        config.sUuId = account["U_STATUS"]["UUID"].text();
        // The rows must be stored before the next line, which reads the avatar items back from the
        // local data.
        storeMaster<M_AVATAR_ITEM, M_TARGET_CHARACTER, M_TARGET_SET, M_AVATAR_ANIMATION>();
        data.dicM_AvatarItem = ZT_LocalData::loadData<M_AVATAR_ITEM>("AVATAR_ITEM_ID");
        for (auto& row : game->bundles()) data.dicM_AssetBundleList2->set(row->ASSET_BUNDLE_NAME, row);
        AssetBundleMng::init();
        hold("common");
    }
    // Waits until the server runs, since a stop before that would have no effect and join would
    // never return.
    void TearDown() override {
        while (!server.is_running()) std::this_thread::yield();
        server.stop();
        thread.join();
        AssetBundleMng::init();
        Online::TearDown();
    }

    /// Puts a bundle into memory, also under another one's name.
    void hold(const Text& name, const Text& as = "") { AssetBundleMng::add(as.empty() ? name : as, Bundle::open(file("/bundles/" + name), name)); }
    static Ref<L_USER_AVATAR> avatarOf(int character) { return ZT_LocalData::loadFirst<L_USER_AVATAR>({{"CHARACTER_ID", character}}); }
    static Ref<L_USER_AVATAR_ITEM> spare(int kind) { return ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"AVATAR_ITEM_ID", kind}, {"STATUS", 1}}); }

    /// Whether that part of her is seen, with the picture of that bundle.
    static bool shows(ZT_Avatar& avatar, std::string_view part, const Text& bundle, const char* picture) {
        Ref<Bundle> loaded = AssetBundleMng::getAssetBundle(bundle);
        return loaded && isSeen(avatar, part) && partOf(avatar, part)->sprite()->texture() == loaded->load<Texture>(picture);
    }
    static bool isSeen(ZT_Avatar& avatar, std::string_view part) { return partOf(avatar, part)->running(); }
    // Gives the first part whose object has that name, or an empty Ref. isSeen and shows use the
    // result directly, so they expect a name that exists.
    static Ref<FigurePart> partOf(ZT_Avatar& avatar, std::string_view name) {
        for (auto& part : avatar.object().getBelow<FigurePart>(true))
            if (part->object().name() == name) return part;
        return {};
    }

    std::unique_ptr<Game> game;
    int userId = 0;
    std::string forgedReply;  // in the place of the game's, unless empty
    std::vector<std::string> asked;
    Tracked listener;

private:
    static Text content() { return App::folder() + "../content"; }
    // A path that cannot be opened gives an empty string, not an error.
    static std::string file(const std::string& path) {
        std::ifstream in(content() + path, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
    template <class... T>
    void storeMaster() {
        // Runs once for each type in the pack and copies that table's rows into a fresh list
        // before saving it.
        auto store = [](auto rows) {
            auto list = make<decltype(rows)>();
            list->assign(rows.begin(), rows.end());
            ZT_LocalData::saveData(list);
        };
        (store(game->tables().all<T>()), ...);
    }
    // Runs on a thread of the server. The request is noted, decrypted and parsed even when
    // forgedReply is set, so a forged reply still needs a well-formed request.
    std::string answer(const httplib::Request& request) {
        asked.push_back(request.path);
        const Json parameters = Json::parse(*EncryptDecrypt256().DecryptRJ256(request.body.substr(1, request.body.size() - 2)));
        // Cuts two characters in front and four at the end, so "//a/b.xyz" becomes "a/b", and then
        // makes double slashes single.
        const Text script = replaceAll(request.path.substr(2, request.path.size() - 6), "//", "/");
        return EncryptDecrypt256().EncryptRJ256(forgedReply.empty() ? game->answer(script, parameters.root()) : forgedReply);
    }

    httplib::Server server;
    std::thread thread;
};
