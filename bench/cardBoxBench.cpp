/*
 * Measures a card box of 1,000 cards: opening it, sorting it by changing keys and scrolling
 * through it. ThousandCards fills the tables, copies the bundles to a temporary folder and shows
 * the menu page, from which open() goes on to the list. The cards' pictures are only registered,
 * not loaded, so they are still arriving when a list has just opened. Frames are timed by two
 * clocks, since the main thread's own time is steadier than the elapsed one.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <unistd.h>

#include <ctime>
#include <filesystem>

#include "World.h"
#include "cards/CardSprite.h"
#include "cards/list/ZT_CardList.h"
#include "cards/pages/CardList.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/assets/Template.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"
#include "engine/ui/controls/ScrollView.h"
#include "net/ZT_ApiAssetMng.h"
#include "server/Definitions.h"
#include "ui/widgets/UiParts.h"

namespace {
/// A box of 1,000 of the game's own cards, whose pictures lie on the disk as earlier downloads have left them.
class ThousandCards {
public:
    ThousandCards() {
        Settings::read(App::folder() + "ringdeck.conf", {});
        beginWorld();
        Resources::open((content_ / "resources.pack").string());
        std::filesystem::create_directories(folder_);
        Files::setFolder(folder_.string());
        gameData().init();
        GX_Sprite::init();
        AssetBundleMng::init();
        ZT_ApiAssetMng::init();
        // Comes after the init calls and the making of the folder, since it fills the tables and
        // copies files.
        fillBox();
        // These two are loaded at once and waited for below, while the card pictures from
        // fillBox() stay on the disk until something asks for them.
        for (const char* name : {"common", "uiparts"}) offer(name), ZT_ApiAssetMng::load(name, {});
        ZT_PlayerPrefs::save();  // now, not in a measured frame
        while (ZT_ApiAssetMng::isConnect()) frame();
        // Possible only now, as the bundle has to be loaded before its sprites can be taken out.
        GX_Sprite::add("ZT_SP_Attribute", AssetBundleMng::getAssetBundle("common")->loadAll<Sprite>("ZT_SP_Attribute"), GX_Sprite::SYS);
        Template::read(R"(<canvas name="UI_Canvas" camera="Camera"><image name="Layout" margins="0"/></canvas>)", Resources::source(), "Box")
            ->instantiate();
        UiParts::dress(Object::find("Layout"), "_UI_Background");
        // The box is opened from the menu: the font and the common pictures are there by then.
        menu_ = instantiate("Graphics/Home/Prefab/CardMenu", Object::find("Layout"))->get<PageBase>();
        menu_->drawParts();
        for (int i = 0; i < 10; ++i) frame();
    }
    ~ThousandCards() {
        while (ZT_ApiAssetMng::isConnect()) frame();  // a file that vanished under its reader would count as damaged in the next run
        // The objects go before the folder whose files they were loaded from.
        Frame::clear();
        std::filesystem::remove_all(folder_);
    }

    /// In milliseconds: by the clock, and what the main thread has spent, which other programs don't lengthen.
    struct Took {
        double real, own;
    };
    Took frame() {
        const Took began = now();
        ZT_ApiAssetMng::update();
        Frame::step(1 / 30.0);
        glFinish();
        const Took ended = now();
        return {ended.real - began.real, ended.own - began.own};
    }
    /// Until its cells are drawn.
    Ref<ZT_CardList> open() {
        // open() needs the menu that the constructor has made, and hides it before the list
        // appears.
        menu_->hideNatural();
        const Ref<ZT_CardList> list = CardList::open();
        // Set before the next frame is stepped, so the list has its type when it first runs.
        list->eCardListType = CardListType::CardBox;
        list->IsShowStockCardNumHeader = true;
        while (list->CardSpriteComponentList.empty() || !list->CardSpriteComponentList[0]->CardData) frame();
        // The loop ends as soon as the first cell has its card; this further frame draws it.
        frame();
        return list;
    }

private:
    static Took now() {
        const auto read = [](clockid_t clock) {
            timespec time;
            clock_gettime(clock, &time);
            return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
        };
        // The first clock runs on while the thread waits, the second only while it works. A large
        // gap between them means waiting, for the graphics driver or for other programs.
        return {read(CLOCK_MONOTONIC), read(CLOCK_THREAD_CPUTIME_ID)};
    }
    void fillBox() {
        Definitions tables((content_ / "tables").string());
        const ListOf<M_CARD> kinds = tables.all<M_CARD>();
        for (auto& kind : kinds) gameData().dicM_Card->set(toText(kind->CARD_ID), kind), offer(lower(kind->ASSET_PATH + "_s"));
        for (int id = 0; id < 1000; ++id) {
            // Steps through the kinds by sevens: with 100 kinds, cards 0, 1 and 2 take kinds 0, 7
            // and 14, and card 15 takes kind 5. There has to be at least one kind, as the
            // remainder is taken by their number.
            L_CARD& card = *gameData().listL_Card->emplace_back(joined<L_CARD>(*kinds[id * 7 % kinds.size()]));
            // Formulas instead of random numbers give the same box in every run, yet in no sorted
            // order. Card 1 gets level 14 and an ATT of 1919, card 2 level 7 and 838. Every ninth
            // card is a favourite.
            card.ID = id + 1, card.LV = id * 13 % 20 + 1, card.ATT = id * 7919 % 3000, card.FAVORITE = id % 9 == 0;
        }
    }
    void offer(const Text& name) {
        // A name may be offered again: the file from the first time stays, where a plain copy
        // would throw.
        std::filesystem::copy_file(content_ / "bundles" / name.c_str(), folder_ / (name + ".pack"), std::filesystem::copy_options::skip_existing);
        ZT_PlayerPrefs::setData(name, "1");
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = row->ASSET_BUNDLE_PATH = name, row->VERSION = 1;
        gameData().dicM_AssetBundleList2->set(name, row);
    }

    Ref<PageBase> menu_;
    const std::filesystem::path content_ = std::string(App::folder() + "../content");
    const std::filesystem::path folder_ = std::filesystem::temp_directory_path() / ("ringdeck-card-bench-" + std::to_string(getpid()));
};

/// The first time, with the template still to be read.
void openCardBox(benchmark::State& state) {
    ThousandCards box;
    for (auto _ : state) box.open();
}
// A single pass, because a second would find the template already read.
BENCHMARK(openCardBox)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

void sortCardBox(benchmark::State& state) {
    ThousandCards box;
    const Ref<ZT_CardList> list = box.open();
    int key = 0;
    for (auto _ : state) {
        // Runs through the values from 1 up to Level and then starts over, leaving out 0. Changing
        // the key each time keeps a pass from sorting a list that is already in order.
        list->CardSortControllerInstance->SelectedSortType = CardSortType(key++ % int(CardSortType::Level) + 1);
        list->setupCardList();
    }
}
BENCHMARK(sortCardBox)->Unit(benchmark::kMillisecond);

/// From end to end at half a row a frame, beginning while the pictures are still on their way.
void scrollCardBox(benchmark::State& state) {
    // Has to equal the number of iterations at the registration below. The position then goes from
    // 0.9975 in the first frame to exactly 0 in the last.
    constexpr int steps = 400;
    ThousandCards box;
    const Ref<ZT_CardList> list = box.open();
    double longest = 0, longestOwn = 0;
    int step = 0, slow = 0;
    for (auto _ : state) {
        list->UiScrollView->setVerticalPosition(1 - float(++step) / steps);
        const auto [real, own] = box.frame();
        // Slow frames are counted by the clock, not by the thread's own time, since a player would
        // notice waiting too.
        longest = std::max(longest, real), longestOwn = std::max(longestOwn, own), slow += real > 33;
    }
    state.counters["longest_ms"] = longest;
    state.counters["longest_own_ms"] = longestOwn;
    state.counters["over_33ms"] = slow;
    // After the last frame, a cell that holds a card but whose image is disabled has not received
    // its picture, and the run is reported as failed. Cells without a card don't matter.
    const auto& cells = list->CardSpriteComponentList;
    if (std::any_of(cells.begin(), cells.end(), [](auto& cell) { return cell->CardData && !cell->template get<Image>()->enabled(); }))
        state.SkipWithError("pictures are missing");
}
BENCHMARK(scrollCardBox)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(400);
}  // namespace
