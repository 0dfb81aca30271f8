#include "gallery/GalleryBundle.h"

#include <fstream>
#include <iterator>

#include "core/AssetBundleMng.h"
#include "engine/app/App.h"

void openGalleryBundle(const Text& name) {
    std::ifstream file(App::folder() + "../content/bundles/" + name, std::ios::binary);
    AssetBundleMng::add(name, Bundle::open({std::istreambuf_iterator<char>(file), {}}, name));
}
