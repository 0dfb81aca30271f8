/*
 * Holds the loaded bundles in one dictionary, each with a type that decides which release drops
 * it. Lookups here take the key as given, while `load`, and so `instantiate`, lowers it first;
 * keys should therefore be added in lower case.
 */
#include "core/AssetBundleMng.h"

#include "core/Debug.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "engine/base/Dict.h"

namespace AssetBundleMng {
namespace {
struct AssetInfo {
    Ref<Bundle> asset;
    E_LOAD_TYPE eLoadType;
    bool isCarriedOver = false;
};
Dict<Text, AssetInfo> dicAsset;
}  // namespace

void init() { dicAsset.clear(); }

void add(std::string_view key, const Ref<Bundle>& bundle, E_LOAD_TYPE type) {
    if (AssetInfo* info = dicAsset.find(key))
        info->asset = bundle;
    else
        dicAsset.set(key, {bundle, type});
}

Ref<Bundle> getAssetBundle(std::string_view key) {
    const AssetInfo* info = dicAsset.find(key);
    return info ? info->asset : nullptr;
}

bool isAssetBundle(std::string_view key) { return dicAsset.has(key); }

void setLoadType(std::string_view key, E_LOAD_TYPE type) {
    if (AssetInfo* info = dicAsset.find(key)) info->eLoadType = type;
}

void unload(std::string_view key, bool bForcing) {
    const AssetInfo* info = dicAsset.find(key);
    if (info && (bForcing || info->eLoadType == GAME)) dicAsset.remove(key);
}

void unload_all(E_LOAD_TYPE eUnloadLv) {
    // Keys are gathered first, so that nothing is removed from the dictionary while it is being
    // walked.
    std::vector<Text> keys;
    // The exchange comes first in the condition, so the mark is used up even on bundles that would
    // have stayed anyway. `unload_all(COMMON)` drops `COMMON` and `GAME` and keeps `SYS`.
    for (auto& [key, info] : dicAsset)
        if (!std::exchange(info.isCarriedOver, false) && info.eLoadType >= eUnloadLv) keys.push_back(key);
    for (auto& key : keys) dicAsset.remove(key);
}

void carryOver(std::string_view key) {
    if (AssetInfo* info = dicAsset.find(key)) info->isCarriedOver = true;
}

void logLoadAssetBundle() {
    for (auto& [key, info] : dicAsset) Debug::Log(key);
}

Ref<Object> instantiate(std::string_view key, std::string_view name, Object* parent) {
    if (const Ref<Template> found = load<Template>(key, name)) return found->instantiate(parent);
    logWarning(format("no template {0} in the bundle {1}", name, key));
    return {};
}
}  // namespace AssetBundleMng
