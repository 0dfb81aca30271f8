#pragma once
#include <functional>
#include <optional>
#include <typeinfo>
#include <vector>

#include "engine/base/Text.h"
#include "engine/object/Callback.h"
#include "engine/object/Ref.h"

/// Reads one kind of asset out of stored bytes; kinds register themselves with `AssetKind`.
struct AssetReader {
    const std::type_info* kind;
    std::vector<Text> endings;  // ".png"
    Ref<Asset> (*read)(const class AssetSource& source, const Text& path, std::string&& bytes);
};
bool addAssetReader(AssetReader reader);

/// A place that assets come from: the built-in resources or a bundle. Paths have no regard to case and may leave the ending out.
/// Different kinds may share one path. What is missing gives none, without a log line.
class AssetSource : public Asset {
public:
    template <class T>
    Ref<T> load(std::string_view path) const { return static_cast<T*>(load(path, typeid(T)).get()); }
    template <class T>
    std::vector<Ref<T>> loadAll(std::string_view folder) const;  // all of the kind at the path and below
    virtual Ref<Asset> load(std::string_view path, const std::type_info& kind) const = 0;
    virtual bool has(std::string_view path) const = 0;
    virtual std::vector<Text> names() const = 0;  // in stored order
    virtual std::optional<std::string> bytes(std::string_view path) const = 0;
};

/// What the program brings along. Assets in use are shared; those that nothing refers to are freed.
namespace Resources {
bool open(const Text& packFile);
AssetSource& source();
template <class T>
Ref<T> load(std::string_view path) { return source().load<T>(path); }
template <class T>
std::vector<Ref<T>> loadAll(std::string_view folder) { return source().loadAll<T>(folder); }
/// Reads and decodes on a worker thread; the report comes in a later frame step.
void loadLater(std::string_view path, const std::type_info& kind, Callback<void(Ref<Asset>)> done);
}  // namespace Resources
