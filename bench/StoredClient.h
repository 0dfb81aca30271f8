#pragma once
#include <epoxy/gl.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>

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
        glFinish();
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - began).count();
    }

protected:
    const std::filesystem::path programs_ = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::filesystem::path content_ = programs_ / "../content";
    const std::filesystem::path folder_ = std::filesystem::temp_directory_path() / ("ringdeck-bench-" + std::to_string(getpid()));

private:
    void offer(const std::filesystem::path& bundle) {
        const Text name = bundle.filename().string();
        std::filesystem::create_symlink(bundle, folder_ / (name + ".pack"));
        ZT_PlayerPrefs::setData(name, "1");
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = name, row->VERSION = 1;
        gameData().dicM_AssetBundleList2->set(name, row);
    }
};
