#pragma once
#include "engine/assets/Resources.h"

/// A zip archive of assets. What was taken from it stays usable after the last reference to the bundle is gone.
class Bundle : public AssetSource {
public:
    using AssetSource::AssetSource;

    /// Bytes that are no bundle give none and one log line.
    static Ref<Bundle> open(std::string bytes, std::string_view name);
    /// From a file in the data folder, on a worker thread; reports in a later frame step, none if it is no bundle.
    static void openLater(const Text& file, Callback<void(Ref<Bundle>)> done);
    /// The same from what `open` brings, on that thread.
    static void openLater(std::function<std::shared_ptr<Archive>()> open, Callback<void(Ref<Bundle>)> done);
};
