/*
 * Places templates of bundles over the canvas, fits their size to the screen, and registers
 * sprites under the names by which the battle asks for them later. The sprites must be kept before
 * sprite or setSprite is used.
 */
#include "battle/BattleLook.h"

#include <glm/geometric.hpp>

#include "battle/ZT_QuestDef.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Image.h"
#include "ui/widgets/CanvasFit.h"

Ref<Object> BattleLook::makeOverlay(const Text& sBundle, const Text& sName, Object* goParent, float fScale, Layers layers) {
    // Made without a parent, so that the scale is set in units of the world before the canvas
    // comes into play.
    const Ref<Object> go = AssetBundleMng::instantiate(sBundle, sName, nullptr);
    if (!go) return {};
    go->setScale(go->scale() * fScale);
    go->setParent(goParent, true);
    ZT_Master::setMaterial_Shader(go, layers.nObjectLayer, [&](Object& part) {
        for (auto& drawn : part.getAll<Drawable>()) drawn->setLayerName(layers.sSortingLayer);
    });
    return go;
}

float BattleLook::graphicScale() {
    const float aspect = float(Screen::height()) / float(Screen::width());
    if (aspect <= ZT_Def::SCREEN_SIZE_ASPECT) return ZT_QuestDef::GRAPHIC_SCALE_WIDTH;
    // A screen 1.25 times as tall as the reference shape gets 1 / 1.25 = 0.8 of the scale.
    return ZT_Def::SCREEN_SIZE_ASPECT / aspect * ZT_QuestDef::GRAPHIC_SCALE_HEIGHT;
}

void BattleLook::keepGraphicScale(Object& go) {
    // Multiplies by wanted over present world scale, whatever the parents add: with 1 wanted and 2
    // present, a local 4 becomes 2. A repeated call then changes nothing.
    go.add<CanvasFit>()->setup(bind(&go, [&go](const Object&) { go.setScale(go.scale() * (graphicScale() / glm::length(vec3(go.world()[0])))); }));
}

/// Nobody loads them again during a quest, so chests and cut-ins must not make room for the pictures of cards.
void BattleLook::keepSprites(std::string_view bundleName, const Text& name) {
    if (Ref<Bundle> bundle = AssetBundleMng::getAssetBundle(lower(bundleName)))
        GX_Sprite::add(name, bundle->loadAll<Sprite>(name), GX_Sprite::SYS);
}

void BattleLook::keepCommonSprites() {
    for (const char* name : {"ZT_SP_Quest", "ZT_SP_QuestUI"}) keepSprites(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, name);
    for (const char* name : {"Cutin_SkillCombo", "Cutin_FirstAttack"}) keepSprites(ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_PREFABS, name);
}

Ref<Sprite> BattleLook::sprite(std::string_view sName) {
    return GX_Sprite::getSprite("ZT_SP_Quest", sName);
}

void BattleLook::setSprite(const Ref<Object>& goImage, std::string_view sName) {
    goImage->get<Image>()->setSprite(sprite(sName));
}
