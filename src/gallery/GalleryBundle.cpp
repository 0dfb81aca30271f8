#include "gallery/GalleryBundle.h"

#include <fstream>
#include <iterator>

#include "core/AssetBundleMng.h"
#include "data/ZT_GameData.h"
#include "data/records/System.h"
#include "engine/app/App.h"

void openGalleryBundle(const Text& name) {
    std::ifstream file(App::folder() + "../content/bundles/" + name, std::ios::binary);
    AssetBundleMng::add(name, Bundle::open({std::istreambuf_iterator<char>(file), {}}, name));
    auto row = make<M_ASSET_BUNDLE_LIST_2>();
    row->ASSET_BUNDLE_NAME = name;
    ZT_GameData::getInstance().dicM_AssetBundleList2->set(name, row);
}
