#pragma once
#include "data/ZT_LocalData.h"
#include "data/records/System.h"

/// The list of bundles as an earlier start has left it on the device, by their names; empty if there is none.
inline Ref<DicOf<M_ASSET_BUNDLE_LIST_2>> storedBundles() {
    const auto stored = ZT_LocalData::loadData<M_ASSET_BUNDLE_LIST_2>("ASSET_BUNDLE_NAME");
    return stored ? stored : make<DicOf<M_ASSET_BUNDLE_LIST_2>>();
}
