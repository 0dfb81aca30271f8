#include "ui/widgets/UiParts.h"

#include "core/AssetBundleMng.h"
#include "engine/ui/Image.h"

void UiParts::dress(const Ref<Object>& go, const Text& sprite) {
    Ref<Image> image = go ? go->get<Image>() : nullptr;
    Ref<Bundle> bundle = AssetBundleMng::getAssetBundle("uiparts");
    Ref<Sprite> picture = image && bundle ? bundle->load<Sprite>(sprite + ".png") : nullptr;
    if (picture) image->setSprite(picture);
}
