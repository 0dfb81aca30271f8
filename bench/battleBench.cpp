#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "World.h"
#include "core/GX_Sprite.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Scene.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/object/Frame.h"
#include "engine/sound/Sound.h"

namespace {
Text builtContent() { return (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../content/").string(); }

double residentMegabytes() {
    size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(getpagesize()) / (1 << 20);
}

/// Opens bundles of the built content as the game does, and times the frames.
class Visit {
public:
    Visit() {
        beginWorld();
        Files::setFolder(builtContent() + "bundles");
    }
    /// In milliseconds.
    double frame(const std::function<void()>& act = [] {}) {
        const auto began = std::chrono::steady_clock::now();
        act();
        Frame::step(1 / 30.0);
        glFinish();
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - began).count();
    }
    Ref<Bundle> open(const Text& name) {
        std::optional<Ref<Bundle>> opened;
        Bundle::openLater(name, {Object::find("Camera").get(), [&](Ref<Bundle> bundle) { opened = bundle; }});
        while (!opened) frame(), std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return *opened;
    }
};

/// 120 tiles before three backdrops, 2 figures, 10 cards, 3 enemies, 8 particle systems and 20 floating texts.
void battleFrames(benchmark::State& state) {
    beginWorld();
    if (!Resources::open(builtContent() + "resources.pack")) return state.SkipWithError("the content isn't built");
    Scene::load("Battlefield");
    for (int i = 0; i < 30; ++i) Frame::step(1 / 30.0);
    if (Scene::active() != "Battlefield") return state.SkipWithError("the content is built without the tests' scenes");
    frames(state);
}
BENCHMARK(battleFrames)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

/// Until the songs of a bundle can be played, and the memory that they take.
void openSongs(benchmark::State& state) {
    Visit visit;
    const double before = residentMegabytes();
    for (auto _ : state) {
        auto songs = visit.open("bgm_001")->loadAll<Sound>();
        state.counters["MB"] = residentMegabytes() - before;
    }
}
BENCHMARK(openSongs)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

/// Two hundred large pictures, each out of a bundle of its own and shown a while after that has opened: at once, or by
/// `loadLater`. Of each the longest frame until it is seen counts.
void largePictures(benchmark::State& state) {
    Visit visit;
    Ref<SpriteRenderer> shown = Object::make("Picture")->add<SpriteRenderer>();
    std::vector<Ref<Bundle>> bundles;
    std::vector<double> showing;
    double most = 0;
    for (auto _ : state) {
        Ref<Bundle> bundle = bundles.emplace_back(visit.open("bg_00002"));
        for (int i = 0; i < 90; ++i) visit.frame();
        bool isShown = false;
        const auto show = [&](Ref<Sprite> picture) {
            GX_Sprite::add(toText(int(bundles.size())), {picture}, GX_Sprite::GAME);
            shown->setSprite(picture);
            isShown = true;
        };
        const Text name = *std::ranges::find_if(bundle->names(), [](const Text& one) { return one.ends_with(".png"); });
        double longest = visit.frame([&] { state.range(0) ? bundle->loadLater<Sprite>(name, bind(shown.get(), show)) : show(bundle->load<Sprite>(name)); });
        while (!isShown) longest = std::max(longest, visit.frame());
        showing.push_back(longest);
        most = std::max(most, residentMegabytes());
    }
    showing.erase(showing.begin());  // it has had the driver compile its shaders
    std::sort(showing.begin(), showing.end());
    state.counters["median_ms"] = showing[showing.size() / 2];
    state.counters["longest_ms"] = showing.back();
    state.counters["most_MB"] = most;
    GX_Sprite::init();
}
BENCHMARK(largePictures)->ArgName("later")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(200);
}  // namespace
