#pragma once
#include "core/Singleton.h"
#include "engine/assets/Template.h"
#include "engine/base/Dict.h"

/// Keeps assets that the program brings along under keys of the screens' choice. The first load of a key counts until it is
/// dropped, whatever path a later one names; an asset that does not exist is not looked for again either.
class ResourceMng : public SingletonComponent<ResourceMng> {
    COMPONENT(ResourceMng)
public:
    template <class T = Template>
    Ref<T> load(std::string_view key, std::string_view path) {
        if (!dicResource.has(key)) dicResource.set(key, Resources::load<T>(path));
        return getResource<T>(key);
    }
    /// Until it has come the key holds nothing.
    template <class T = Template>
    void loadAsync(const Text& key, std::string_view path) {
        if (dicResource.has(key)) return;
        dicResource.set(key, nullptr);
        Resources::loadLater<T>(path, bind(this, [this, key](Ref<T> asset) { dicResource.set(key, asset); }));
    }
    void add(std::string_view key, const Ref<Asset>& asset) {
        if (!dicResource.has(key)) dicResource.set(key, asset);
    }
    template <class T = Template>
    Ref<T> getResource(std::string_view key) const { return dynamic_cast<T*>(dicResource.get(key).get()); }
    bool isLoad(std::string_view key) const { return bool(dicResource.get(key)); }
    void unload(std::string_view key) { dicResource.remove(key); }

    // The same for all assets at a path. Their keys are apart from those of single ones.
    using Assets = std::vector<Ref<Asset>>;
    template <class T>
    Assets loadAll(std::string_view key, std::string_view path) {
        if (dicResources.has(key)) return getResources(key);
        const auto found = Resources::loadAll<T>(path);
        return dicResources[key] = {found.begin(), found.end()};
    }
    void add(std::string_view key, const Assets& assets) {
        if (!dicResources.has(key)) dicResources.set(key, assets);
    }
    Assets getResources(std::string_view key) const { return dicResources.get(key); }
    void unloads(std::string_view key) { dicResources.remove(key); }

private:
    Dict<Text, Ref<Asset>> dicResource;
    Dict<Text, Assets> dicResources;
};
