/*
 * Registers a bundle from the content folder with AssetBundleMng, then adds a row of the same name
 * to the master data's bundle list.
 */
#include "gallery/GalleryBundle.h"

#include "core/AssetBundleMng.h"
#include "data/ZT_GameData.h"
#include "data/records/System.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"

void openGalleryBundle(const Text& name) {
    AssetBundleMng::add(name, Bundle::open(Files::readAt(App::folder() + "../content/bundles/" + name).value_or(""), name));
    auto row = make<M_ASSET_BUNDLE_LIST_2>();
    row->ASSET_BUNDLE_NAME = name;
    ZT_GameData::getInstance().dicM_AssetBundleList2->set(name, row);
}
