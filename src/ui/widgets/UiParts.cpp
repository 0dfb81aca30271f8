/*
 * Swaps the sprite of an existing image for one from a bundle, and leaves the image as it was when
 * the object, its Image, the bundle or the sprite is missing.
 */
#include "ui/widgets/UiParts.h"

#include "core/AssetBundleMng.h"
#include "engine/ui/Image.h"

Ref<Sprite> UiParts::sprite(const Text& name, std::string_view bundle) {
    const Ref<Bundle> loaded = AssetBundleMng::getAssetBundle(bundle);
    return loaded ? loaded->load<Sprite>(name + ".png") : nullptr;
}

void UiParts::dress(const Ref<Object>& go, const Text& name, std::string_view bundle) {
    Ref<Image> image = go ? go->get<Image>() : nullptr;
    Ref<Sprite> picture = image ? sprite(name, bundle) : nullptr;
    if (picture) image->setSprite(picture);
}

void UiParts::showFace(const Ref<Object>& go, int character) {
    constexpr const char* faces[] = {"icon_noza", "icon_juv", "icon_vyx", "icon_nirel", "icon_borun", "icon_sadia"};
    // Numbers start at 1 and the array at 0: 6 takes the last face, 0 and 7 hide the object.
    const bool isKnown = character >= 1 && character <= int(std::size(faces));
    if (go) go->setActive(isKnown);
    if (isKnown) dress(go, faces[character - 1]);
}
