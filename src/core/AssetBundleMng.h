#pragma once
#include "engine/assets/Bundle.h"
#include "engine/base/Format.h"
#include "engine/object/Object.h"

/// The asset bundles in memory, by name. What was taken out of one stays usable when it goes.
namespace AssetBundleMng {
/// A release at one level drops the bundles of this type and of all later ones. New ones are of the type GAME.
enum E_LOAD_TYPE { SYS, COMMON, GAME };

void init();
/// In the place of a former bundle of that name, whose type stays.
void add(std::string_view key, const Ref<Bundle>& bundle, E_LOAD_TYPE type = GAME);
Ref<Bundle> getAssetBundle(std::string_view key);
bool isAssetBundle(std::string_view key);
void setLoadType(std::string_view key, E_LOAD_TYPE type);
void unload(std::string_view key, bool bForcing = false);  // without force only those of the type GAME
void unload_all(E_LOAD_TYPE eUnloadLv);
void carryOver(std::string_view key);  // into the next scene: the next `unload_all` spares it
void logLoadAssetBundle();  // their keys

/// Out of a bundle in memory, whose name may have capitals. None if there is no such bundle or asset.
template <class T>
Ref<T> load(std::string_view key, std::string_view name) {
    const Ref<Bundle> bundle = getAssetBundle(lower(key));
    return bundle ? bundle->load<T>(name) : nullptr;
}
/// A copy of a template; none, with a warning, if it is missing.
Ref<Object> instantiate(std::string_view key, std::string_view name, Object* parent = nullptr);
}  // namespace AssetBundleMng
