#include "battle/BattleLook.h"

#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "engine/draw/Drawable.h"
#include "engine/ui/Image.h"

Ref<Object> BattleLook::makeOverlay(const Text& sBundle, const Text& sName, Object* goParent, float fScale, Layers layers) {
    const Ref<Object> go = AssetBundleMng::instantiate(sBundle, sName, nullptr);
    if (!go) return {};
    go->setScale(go->scale() * fScale);
    go->setParent(goParent, true);
    ZT_Master::setMaterial_Shader(go, layers.nObjectLayer, [&](Object& part) {
        for (auto& drawn : part.getAll<Drawable>()) drawn->setLayerName(layers.sSortingLayer);
    });
    return go;
}

Ref<Sprite> BattleLook::sprite(std::string_view sName) {
    return GX_Sprite::getSprite("ZT_SP_Quest", sName);
}

void BattleLook::setSprite(const Ref<Object>& goImage, std::string_view sName) {
    goImage->get<Image>()->setSprite(sprite(sName));
}
