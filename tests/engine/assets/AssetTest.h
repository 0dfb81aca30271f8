/*
 * Builds archives in memory and gives tests bundles to load from, with the frames cleared before
 * and after a test. The files go through packed() into bytes, which Bundle::open() reads back.
 * Tests that load beside the frames call waitForWorkers(), which steps frames until no work is
 * left.
 */
#pragma once
#include <zip.h>

#include <thread>

#include "../base/DataFolder.h"
#include "engine/assets/Bundle.h"
#include "engine/draw/Sprite.h"
#include "engine/object/Frame.h"

using File = std::pair<std::string, std::string>;  // name and bytes

/// The bytes of an archive with these files.
inline std::string packed(const std::vector<File>& files) {
    zip_source_t* buffer = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    zip_t* zip = zip_open_from_source(buffer, ZIP_TRUNCATE, nullptr);
    // Closing the archive gives up its source; this extra reference keeps the buffer readable
    // until zip_source_free() below.
    zip_source_keep(buffer);
    // The bytes are not copied but read when the archive is closed, so `files` must live until
    // then.
    for (auto& [name, bytes] : files) zip_file_add(zip, name.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), ZIP_FL_ENC_UTF_8);
    zip_close(zip);
    zip_source_open(buffer);
    zip_source_seek(buffer, 0, SEEK_END);
    std::string result(size_t(zip_source_tell(buffer)), 0);
    zip_source_seek(buffer, 0, SEEK_SET);
    zip_source_read(buffer, result.data(), result.size());
    zip_source_close(buffer);
    zip_source_free(buffer);
    return result;
}

inline std::string picture(int width, int height) {
    return make<Texture>(width, height, std::vector<uint8_t>(size_t(width) * height * 4, 255))->encode();
}

class AssetTest : public DataFolder {
protected:
    void SetUp() override {
        Frame::clear();
        DataFolder::SetUp();
    }
    void TearDown() override {
        // This comes first, while the data folder and the log listener are still there.
        Frame::clear();
        DataFolder::TearDown();
    }

    /// A bundle with a name of its own, since the log tells every fault of a file only once.
    static Ref<Bundle> bundle(const std::vector<File>& files) {
        static int number = 0;
        return Bundle::open(packed(files), "bundle" + std::to_string(++number));
    }
    static void waitForWorkers() {
        while (Frame::workUnderWay()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::step(0.01);
        }
    }
};
