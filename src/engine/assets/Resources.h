#pragma once
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <typeinfo>
#include <vector>

#include "engine/base/Text.h"
#include "engine/object/Callback.h"
#include "engine/object/Ref.h"

class Archive;
class AssetSource;
class Texture;

/// Makes one kind of asset out of stored bytes; kinds register themselves with `addAssetReader`. One of the two functions is given.
struct AssetReader {
    const std::type_info* kind;
    std::vector<Text> endings;  // ".png"; the first that fits is taken
    /// Touches nothing that is shared, since it may run on a worker thread.
    Ref<Asset> (*decode)(std::string&& bytes, const Text& path) = nullptr;
    /// Runs on the main thread and may load other assets.
    Ref<Asset> (*read)(const AssetSource& source, const Text& path) = nullptr;
};
bool addAssetReader(AssetReader reader);

/// A place that assets come from: the built-in resources or a bundle. Paths have no regard to case and may leave the ending out.
/// Different kinds may share one path. What is missing gives none, without a log line.
///
/// Assets in use are shared; those that nothing refers to are freed some moments later. What was decoded ahead waits
/// for its first use, as long as there is room.
class AssetSource : public Asset {
public:
    explicit AssetSource(std::shared_ptr<Archive> archive);  // without an archive it is empty
    ~AssetSource() override;

    template <class T>
    Ref<T> load(std::string_view path) const { return static_cast<T*>(load(path, typeid(T)).get()); }
    /// All of the kind at the path and below, in stored order; the sprites of an atlas too.
    template <class T>
    std::vector<Ref<T>> loadAll(std::string_view folder = "") const;
    /// Decodes on a worker thread, for a template the pictures that it names, and sends large pictures to the graphics side
    /// bit by bit; the report comes in a later frame step.
    template <class T>
    void loadLater(std::string_view path, Callback<void(Ref<T>)> done) const;

    Ref<Asset> load(std::string_view path, const std::type_info& kind) const;
    std::vector<Ref<Asset>> loadAll(std::string_view folder, const std::type_info& kind) const;
    void loadLater(std::string_view path, const std::type_info& kind, Callback<void(Ref<Asset>)> done) const;

    /// Has other threads decode the pictures that a template names, and those of the templates that it includes, until they are loaded.
    void prepare(std::string_view templatePath) const;

    /// Whether loading and showing it would hold up the frame: it is large, and not decoded or not on the graphics side yet.
    bool takesLong(std::string_view path, const std::type_info& kind) const;

    bool has(std::string_view path) const;
    bool has(std::string_view path, const std::type_info& kind) const;  // the empty path: whether there is any of the kind
    const std::vector<Text>& names() const;                             // in stored order
    std::optional<std::string> bytes(std::string_view path) const;

    static void freeUnused();  // the frame step calls it

private:
    friend class Bundle;
    struct Slot {
        int number;  // in the archive
        const AssetReader* reader;
        auto operator<=>(const Slot&) const = default;
    };
    struct Cached {
        Ref<Asset> asset;  // none while it is being read
        bool idle = false;
        int waitsSince = 0;  // above 0: decoded ahead and not asked for yet; higher is newer
    };
    static void limitWaiting();
    // On any thread.
    static Ref<Asset> decode(const Archive& archive, Slot slot);
    static std::map<Slot, Cached> decodeAll(const Archive& archive, size_t mostBytes);

    Slot find(std::string_view path, const AssetReader& reader) const;
    Slot findDecodable(std::string_view path, const std::type_info& kind) const;
    std::vector<Text> imagesOf(std::string_view templatePath) const;
    std::vector<Ref<Texture>> wholePictures(const Text& path, const std::type_info& kind) const;
    std::set<Slot> picturesOf(std::string_view templatePath) const;
    Ref<Asset> shared(Slot slot) const;

    std::shared_ptr<Archive> archive_;
    std::vector<int> atlases_;
    mutable std::map<Slot, Cached> cache_;
    mutable std::map<Slot, std::future<Ref<Asset>>> prepared_;
};

/// What the program brings along.
namespace Resources {
bool open(const Text& packFile);
AssetSource& source();
template <class T>
Ref<T> load(std::string_view path) { return source().load<T>(path); }
template <class T>
std::vector<Ref<T>> loadAll(std::string_view folder) { return source().loadAll<T>(folder); }
template <class T>
void loadLater(std::string_view path, Callback<void(Ref<T>)> done) { source().loadLater<T>(path, std::move(done)); }
}  // namespace Resources

template <class T>
std::vector<Ref<T>> AssetSource::loadAll(std::string_view folder) const {
    std::vector<Ref<T>> found;
    for (Ref<Asset>& asset : loadAll(folder, typeid(T))) found.push_back(static_cast<T*>(asset.get()));
    return found;
}

template <class T>
void AssetSource::loadLater(std::string_view path, Callback<void(Ref<T>)> done) const {
    Tracked* owner = done.owner();
    loadLater(path, typeid(T), {owner, [done = std::move(done)](Ref<Asset> asset) { done(static_cast<T*>(asset.get())); }});
}
