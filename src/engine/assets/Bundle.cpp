/*
 * Opens zip archives as bundles, at once or on a worker thread. The later way splits in two: the
 * work opens the archive and decodes ahead, and the finish makes the bundle, fills its cache and
 * reports. Both share one `Opened`, which the finish reads only after the work has filled it.
 */
#include "engine/assets/Bundle.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Workers.h"
#include "engine/base/Files.h"

namespace {
constexpr size_t decodedAhead = 8 << 20;  // bytes as stored
}

Ref<Bundle> Bundle::open(std::string bytes, std::string_view name) {
    std::shared_ptr<Archive> archive = Archive::fromBytes(std::move(bytes), name);
    return archive ? make<Bundle>(std::move(archive)) : nullptr;
}

void Bundle::openLater(const Text& file, Callback<void(Ref<Bundle>)> done) {
    openLater([file, path = Files::path(file)] { return path.empty() ? nullptr : Archive::fromFile(path, file); }, std::move(done));
}

/// Pictures and sounds are decoded right away as well: most bundles are opened to show them at once.
void Bundle::openLater(std::function<std::shared_ptr<Archive>()> open, Callback<void(Ref<Bundle>)> done) {
    struct Opened {
        std::shared_ptr<Archive> archive;
        std::map<Slot, Cached> decoded;
    };
    auto opened = std::make_shared<Opened>();
    auto work = [opened, open = std::move(open)] {
        opened->archive = open();
        if (opened->archive) opened->decoded = decodeAll(*opened->archive, decodedAhead);
    };
    auto finish = [opened, done = std::move(done)] {
        Ref<Bundle> bundle = opened->archive ? make<Bundle>(opened->archive) : nullptr;
        // Counts the openings, so that a smaller number means a longer wait. It is raised before
        // use because 0 stands for an asset that doesn't wait.
        static int count = 0;
        ++count;
        for (auto& [slot, cached] : opened->decoded) cached.waitsSince = count;
        if (bundle) bundle->cache_ = std::move(opened->decoded);
        // Comes after the cache is filled, so that the new assets count towards the limit too.
        limitWaiting();
        done(bundle);
    };
    Workers::run(std::move(work), std::move(finish));
}
