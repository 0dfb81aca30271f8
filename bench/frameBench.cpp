/*
 * Measures whole frames full of widgets, and the longest frame while a large archive opens. For
 * the first, widgetFrames fills one canvas with pictures and labels and moves as many as its
 * argument says. For the second, openLargeBundle writes a zip file, opens it with
 * Bundle::openLater() and steps frames until the callback hands over the bundle. Both clear the
 * objects at their end, so that the next benchmark does not pay for them.
 */
#include <zip.h>

#include <chrono>
#include <cmath>
#include <cstring>
#include <filesystem>

#include "World.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Files.h"
#include "engine/object/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace {
/// Whole frames with 1,000 pictures of 16 x 16 and a text of four letters on each: all standing still, one moving, or all.
void widgetFrames(benchmark::State& state) {
    beginWorld();
    Ref<Object> canvas = Object::make("Canvas");
    canvas->add<Canvas>()->setCameraName("Camera");
    std::vector<Ref<Object>> pictures;
    for (int i = 0; i < 1000; ++i) {
        Ref<Object> picture = pictures.emplace_back(Object::make("Picture", canvas));
        picture->setSizeDelta({16, 16});
        picture->add<Image>()->setColor({0.3f, 0.3f, 0.7f});
        Ref<Object> text = Object::make("Text", picture);
        text->setSizeDelta({60, 20});
        Ref<Label> label = text->add<Label>();
        label->setFontSize(12);
        // The number runs from 10 to 99, so it has two digits on each label and the text keeps its
        // length.
        label->setText("レベ" + std::to_string(10 + i % 90));
        // 20 columns and 50 rows, centred roughly on the canvas: the first is at (-290, -540), the
        // last at (280, 538).
        picture->setAnchoredPosition({i % 20 * 30 - 290, i / 20 * 22 - 540});
    }
    frames(state, [&](float time) {
        // The argument is the number of moving pictures and indexes the list, so it must not
        // exceed 1,000. Each swings by 8 to either side, out of step with its neighbours.
        for (int i = 0; i < state.range(0); ++i)
            pictures[i]->setAnchoredPosition({i % 20 * 30 - 290 + std::sin(time + float(i)) * 8, i / 20 * 22 - 540});
    });
    Frame::clear();
}
BENCHMARK(widgetFrames)->ArgName("moving")->Arg(0)->Arg(1)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// The longest frame while a bundle of 20 MB opens beside them.
void openLargeBundle(benchmark::State& state) {
    Frame::clear();
    Files::setFolder((std::filesystem::temp_directory_path() / "ringdeck-bench").string());
    std::string bytes(1 << 20, 0);
    const Text path = Files::path("large");
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (int i = 0; i < 20; ++i) {
        for (char& byte : bytes) byte = char(std::rand());
        // The archive reads its sources only when it is closed, so each entry needs a copy of its
        // own while the buffer is filled again. The 1 passed below hands the copy to libzip, which
        // releases it with free(), hence malloc.
        void* copy = std::memcpy(std::malloc(bytes.size()), bytes.data(), bytes.size());
        const auto index = zip_file_add(archive, (std::to_string(i) + ".bytes").c_str(), zip_source_buffer(archive, copy, bytes.size(), 1), 0);
        // Stored without compression, so the file really has its 20 MB.
        zip_set_file_compression(archive, zip_uint64_t(index), ZIP_CM_STORE, 0);
    }
    // Only this writes the file, so it has to come before the bundle is opened.
    zip_close(archive);

    using Clock = std::chrono::steady_clock;
    Ref<Object> owner = Object::make("Owner");
    double longest = 0;
    for (auto _ : state) {
        Ref<Bundle> bundle;
        // The callback writes to a local variable by reference. That holds because the loop below
        // does not end before the callback has run.
        Bundle::openLater("large", {owner.get(), [&](Ref<Bundle> opened) { bundle = opened; }});
        while (!bundle) {
            const auto begin = Clock::now();
            Frame::step(1 / 30.0);
            // Only the step is timed, and the maximum is kept over all rounds of the run.
            longest = std::max(longest, std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
        }
        benchmark::DoNotOptimize(bundle->bytes("7.bytes"));
    }
    state.counters["longest frame, ms"] = longest;
    Frame::clear();
    Files::remove("large");
}
BENCHMARK(openLargeBundle)->Unit(benchmark::kMillisecond);
}  // namespace
