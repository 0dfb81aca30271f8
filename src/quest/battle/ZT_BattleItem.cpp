/*
 * Throws the drops of beaten enemies out in an arc and keeps them on the ground until they are
 * cleared. addDropItem fixes the whole path at the start, update places each item along it by
 * elapsed time, and deleteDropItem_all destroys them. setup must have run first, since it loads
 * the template and finds the parent.
 */
#include "quest/battle/ZT_BattleItem.h"

#include "battle/BattleLook.h"
#include "battle/ZT_BattleMaster.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "engine/base/Format.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/object/Time.h"

namespace {
constexpr float DROP_GROUND = -60;

Ref<Sprite> spriteOfDrop(const L_TEMP_ENEMY_DROP& row) {
    // A rank of 1 or more shows a chest instead of the item itself: rank 2 takes "Chest_l_2".
    if (row.ITEM_RANK >= 1) return GX_Sprite::getSprite(format("Chest_l_{0}", row.ITEM_RANK), "");
    if (row.ICON_SPRITE_NAME.empty()) return BattleLook::sprite(row.ICON_ASSET_NAME + ".png");
    return GX_Sprite::getSprite(row.ICON_ASSET_NAME, row.ICON_SPRITE_NAME);
}
}  // namespace

void ZT_BattleItem::setup() {
    goEnemy = Object::find("Battle_UI/Enemy");
    objDropItem = AssetBundleMng::load<Template>(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "Battle_DropItem");
}

void ZT_BattleItem::addDropItem(const L_TEMP_ENEMY_DROP& cLDrop, vec3 vecStart) {
    if (!objDropItem) return;
    const Ref<Object> goItem = objDropItem->instantiate();
    goItem->getFirstBelow<SpriteRenderer>()->setSprite(spriteOfDrop(cLDrop));
    goItem->setParent(goEnemy, true);
    ZT_Master::setMaterial_Shader(goItem, goItem->layer());
    goItem->setPosition(vecStart);
    // The 10 added away from zero keeps an item from falling straight down. A draw of 30 gives
    // -20, then -30: the middle point lies 30 to the left and 4 * 30 + 100 = 220 up, and the item
    // lands 30 to the left at DROP_GROUND.
    const int nDrawn = ZT_BattleMaster::getRandom(0, 100) - 50;
    const float fAside = float(nDrawn < 0 ? nDrawn - 10 : nDrawn + 10);
    listDrop.push_back({goItem,
                        vecStart,
                        vecStart + vec3(fAside, std::abs(4 * fAside) + 100, 0),
                        {vecStart.x + fAside, DROP_GROUND, vecStart.z},
                        Time::now()});
}

void ZT_BattleItem::update() {
    for (DropItem& drop : listDrop) {
        if (drop.eState != E_STATE::DROP) continue;
        // fSpd_ItemDrop is the length of the flight in seconds, 0.5 at double speed. The cap at 1
        // makes a late frame end exactly on the landing point.
        const float t = std::min(float(Time::now() - drop.fMoveStartTime) / fSpd_ItemDrop, 1.f);
        auto along = [&](int axis) {
            return ZT_Math::getBezPoint(drop.vecPosSt[axis], drop.vecPoint[axis], drop.vecPosEd[axis], t);
        };
        drop.goItem->setPosition({along(0), along(1), drop.vecPosSt.z});
        if (t >= 1) drop.eState = E_STATE::WAIT;
    }
}

void ZT_BattleItem::deleteDropItem_all() {
    for (DropItem& drop : listDrop) drop.goItem->destroy();
    listDrop.clear();
}
