/*
 * Boots the client on a throwaway folder in which the built bundles appear as already downloaded,
 * and steps it frame by frame for a benchmark. The constructor brings up the world, settings,
 * resources and first scene, then registers the bundles; the destructor clears the objects and
 * deletes the folder. The frame functions are static, so PacedFrames can call them without holding
 * the client, but a client has to be alive while they run. PacedFrames collects their times and
 * turns them into counters at the end.
 */
#pragma once
#include <epoxy/gl.h>
#include <unistd.h>

#include <chrono>
#include <ctime>
#include <filesystem>
#include <thread>

#include "World.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/System.h"
#include "engine/app/Device.h"
#include "engine/app/Settings.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Scene.h"
#include "engine/base/Files.h"
#include "engine/object/Frame.h"

/// The client after its boot, without a server, and with every bundle on the disk as earlier downloads have left it.
class StoredClient {
public:
    StoredClient() {
        beginWorld();
        Frame::clear();
        Settings::read((programs_ / "ringdeck.conf").string(), {});
        Settings::set("first-scene", "UNIT_TEST");
        Resources::open((content_ / "resources.pack").string());
        std::filesystem::create_directories(folder_);
        Files::setFolder(folder_.string());
        Device::record();
        Scene::load("Start");
        for (int i = 0; i < 3; ++i) frame();
        for (auto& bundle : std::filesystem::directory_iterator(content_ / "bundles")) offer(bundle.path());
        // One save after all bundles are registered, instead of one in each offer().
        ZT_PlayerPrefs::save();
    }
    ~StoredClient() {
        Frame::clear();
        Device::connect();
        std::filesystem::remove_all(folder_);
    }

    /// Returns its milliseconds.
    static double frame() {
        const auto began = std::chrono::steady_clock::now();
        Frame::step(1 / 45.0);
        // Blocks until the graphics driver has finished drawing, so the time covers the drawing
        // and not just the handing over of commands.
        glFinish();
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - began).count();
    }
    /// At the pace of the game, which leaves the other threads their time. Returns its milliseconds.
    static double pacedFrame() {
        // The deadline is fixed before the frame and lies 22,222 microseconds ahead. A frame of 10
        // ms is followed by about 12 ms of sleep, one of 30 ms by none. The sleep isn't part of
        // the returned time.
        const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(1000000 / 45);
        const double took = frame();
        std::this_thread::sleep_until(next);
        return took;
    }

protected:
    const std::filesystem::path programs_ = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    // Found from the executable, so the working directory doesn't matter. It is initialised from
    // programs_ and must stay declared after it.
    const std::filesystem::path content_ = programs_ / "../content";
    const std::filesystem::path folder_ = std::filesystem::temp_directory_path() / ("ringdeck-bench-" + std::to_string(getpid()));

private:
    void offer(const std::filesystem::path& bundle) {
        const Text name = bundle.filename().string();
        // A link costs no copying, and remove_all() later deletes the link without touching the
        // bundle it points to.
        std::filesystem::create_symlink(bundle, folder_ / (name + ".pack"));
        ZT_PlayerPrefs::setData(name, "1");
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = row->ASSET_BUNDLE_PATH = name, row->VERSION = 1;
        gameData().dicM_AssetBundleList2->set(name, row);
    }
};

/// The frames of a show, of which none may take long.
class PacedFrames {
public:
    void step() {
        // The sleep in pacedFrame() uses no processor time, so the pacing adds next to nothing
        // here.
        const double began = ownMilliseconds();
        times.push_back(StoredClient::pacedFrame());
        longestOwn = std::max(longestOwn, ownMilliseconds() - began);
    }
    size_t count() const { return times.size(); }
    // Needs at least one step() before it, since the median and the longest time read an element.
    // It sorts the times in place.
    void tell(benchmark::State& state) {
        state.counters["frames"] = double(times.size());
        // The position of the longest frame has to be taken before the sort, which loses the order
        // of the frames.
        state.counters["longest_at"] = double(std::ranges::max_element(times) - times.begin());
        state.counters["over_33_ms"] = double(std::ranges::count_if(times, [](double took) { return took > 33; }));
        std::ranges::sort(times);
        // With 200 frames the median is the element at 100 and the 99th percentile the one at 198.
        state.counters["median_ms"] = times[times.size() / 2];
        state.counters["p99_ms"] = times[times.size() * 99 / 100];
        state.counters["longest_ms"] = times.back();
        state.counters["longest_cpu_ms"] = longestOwn;
    }

private:
    /// Of this thread alone, which other programs hardly lengthen.
    static double ownMilliseconds() {
        timespec now;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
        return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
    }

    std::vector<double> times;
    double longestOwn = 0;
};
