/*
 * Plays the show of an eleven-card draw once and reports its frame times and the number of
 * downloads. StoredDraw prepares the client: sound, a silenced home scene, the drawn cards in the
 * game data, and their pictures, which are either loaded beforehand or removed from the files and
 * offered by a server on this machine. Then tenCardShow opens the show and steps frames until the
 * OK button is there, asking for any pictures still due on the way.
 */
#include <benchmark/benchmark.h>
#include <httplib.h>

#include "StoredClient.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "data/records/Replies.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Button.h"
#include "gacha/show/Gacha.h"
#include "home/Home.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "server/Definitions.h"

namespace {
/// A home scene that asks nothing, and a lucky draw of eleven cards, three of them new.
class StoredDraw : public StoredClient {
public:
    explicit StoredDraw(bool downloads) {
        Definitions tables((content_ / "tables").string());
        ZT_LocalData::saveData(make<ListOf<M_SOUND>>(tables.all<M_SOUND>()));
        ZT_Sound::setup();
        const Ref<Home> home = Resources::load<Template>("Scenes/Home")->instantiate()->get<Home>();
        // The scene is wanted only for what it puts on the screen. Its routines are stopped, it is
        // disabled and its requests are cancelled, so that it does not interfere with the show.
        Routine::stopAll(home);
        home->setEnabled(false);
        ZT_ApiMng::cancelConnect_all();
        ZT_Loading::startFadeIn();
        ZT_ApiAssetMng::load("gacha", {});

        const auto cards = ZT_GameMaster::getInstance().lCard2 = make<ListOf<L_CARD>>();
        gameData().listIdList = make<ListOf<ID_LIST>>();
        for (int id : {104, 204, 107, 304, 210, 406, 504, 318, 604, 609, 114}) {
            const Ref<M_CARD> kind = tables.find(&M_CARD::CARD_ID, id);
            gameData().dicM_Card->set(toText(id), kind);
            cards->emplace_back(joined<L_CARD>(*kind))->ID = id;
            // This list marks the new cards. Its ID is the same number as the ID of the card's row
            // above, so the two can be matched.
            if (kind->RARE >= 6) gameData().listIdList->emplace_back(make<ID_LIST>())->ID = id;
            pictures_.push_back(lower(kind->ASSET_PATH + "_m"));
        }
        downloads ? keepPicturesOnServer() : fetchPictures();
        // At least 45 frames, and more for as long as a load is under way, so that no load from
        // the setup runs into the measured show.
        for (int i = 0; i < 45 || ZT_ApiAssetMng::isConnect(); ++i) pacedFrame();
    }
    ~StoredDraw() {
        // The thread returns from listening only once the server is stopped, so this comes before
        // the join. Without downloads no thread was started, hence the check.
        server_.stop();
        if (serving_.joinable()) serving_.join();
    }

    void fetchPictures() {
        // The exchange empties the list, so a second call asks for nothing. Without downloads the
        // constructor has already used it up, and the call during the show has no effect.
        for (const Text& name : std::exchange(pictures_, {})) ZT_ApiAssetMng::load(name, {});
    }

    // Atomic, because the server counts on its own threads while the benchmark reads.
    std::atomic<int> downloaded = 0;

private:
    void keepPicturesOnServer() {
        for (const Text& name : pictures_) {
            // Both the file and the stored entry of the picture go, so that the client has to
            // download it again.
            std::filesystem::remove(folder_ / (name + ".pack"));
            ZT_PlayerPrefs::remove(name);
            (*gameData().dicM_AssetBundleList2->find(name))->ASSET_BUNDLE_PATH = name;
        }
        server_.set_mount_point("/", (content_ / "bundles").string());
        server_.set_file_request_handler([this](auto&, auto&) { ++downloaded; });
        // The port is bound before the thread starts, because the address for the client needs its
        // number.
        ZT_Config::getInstance().sAssetBundleUrl = format("http://127.0.0.1:{0}/", server_.bind_to_any_port("127.0.0.1"));
        serving_ = std::thread([this] { server_.listen_after_bind(); });
    }

    std::vector<Text> pictures_;
    httplib::Server server_;
    std::thread serving_;
};

/// From the reply to the OK button; each new card is looked at for two seconds.
void tenCardShow(benchmark::State& state) {
    StoredDraw stored(state.range(0));
    PacedFrames frames;
    for (auto _ : state) {
        Gacha::open();
        for (int lookedAt = 0; !Object::find("GachaResultBackGround/OkButton");) {
            if (frames.count() == 150) stored.fetchPictures();  // among the comets
            frames.step();
            // Counts only frames in which the caption is up. At 45 frames a second, every 90th is
            // two seconds of looking, and the click moves the show on.
            if (Object::find("NewCardCaption") && ++lookedAt % 90 == 0) Object::find("CardThumbnail0")->get<Button>()->click();
        }
    }
    state.counters["downloads"] = stored.downloaded.load();
    frames.tell(state);
}
// A single round, because the cards and pictures are prepared once, outside the loop.
BENCHMARK(tenCardShow)->ArgName("downloads")->Arg(0)->Arg(1)->Unit(benchmark::kSecond)->UseRealTime()->Iterations(1);
}  // namespace
