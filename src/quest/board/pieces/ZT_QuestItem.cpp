/*
 * Places the things that can be picked up, lets them be shown or hidden, and flies them off once
 * taken. The various add methods differ only in how they find a picture or model; they all end in
 * _add, which makes the entry and its id. The state then decides what may happen: setActive works
 * only on waiting items, and update moves only taken ones.
 */
#include "quest/board/pieces/ZT_QuestItem.h"

#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Math.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/object/Time.h"

namespace {
constexpr float GET_ANIM_WAIT_TIME = 0.7f;  // it hovers so long, at any speed
// Indexed by E_QUESTITEM, so the order has to follow that enum: NOTE is 3 and gives Tex_Item_Note.
constexpr const char* ITEM_FILE_NAME[] = {"", "Tex_Item_Gp", "Tex_Item_Treasure", "Tex_Item_Note", "", "Tex_Item_UnlockKey"};

Ref<Sprite> itemSprite(std::string_view sName) { return AssetBundleMng::load<Sprite>(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, sName); }

/// The plain item stands in for what is missing.
Ref<Object> createItem(std::string_view sBundle, std::string_view sName, Object* goParent) {
    Ref<Object> go = AssetBundleMng::instantiate(sBundle, sName, goParent);
    if (!go) go = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "Quest_MapItem", goParent);
    // The last resort is a bare object, so callers get something they can place without a check.
    return go ? go : Object::make("Item", goParent);
}
}  // namespace

ZT_QuestItem::E_QUESTITEM ZT_QuestItem::_getItemId_forTile(ZT_Map::E_TYPE eTile) {
    switch (eTile) {
        case ZT_Map::UNLOCK_KEY: return UNLOCK_KEY;
        case ZT_Map::EVENT_POINT: return EVENT_POINT;
        case ZT_Map::COIN: return COIN;
        case ZT_Map::TREASURE: return TREASURE;
        case ZT_Map::NOTE: return NOTE;
        default: return NONE;
    }
}

int ZT_QuestItem::addItem(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx) {
    return _addPicture(itemSprite(ITEM_FILE_NAME[_getItemId_forTile(eTile)]), vecPos, goParent, eTile, nDBIdx);
}

int ZT_QuestItem::addItem_gp(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx, int nType) {
    // Stays empty for a type that is neither gold nor silver, and the item then keeps its
    // template's picture.
    Ref<Sprite> sprite;
    if (nType == int(ZT_QuestDef::E_GP_TYPE::GOLD)) sprite = itemSprite(ITEM_FILE_NAME[COIN]);
    if (nType == int(ZT_QuestDef::E_GP_TYPE::SILVER)) sprite = itemSprite("Quest_Coin_Silver_Texture");
    return _addPicture(sprite, vecPos, goParent, eTile, nDBIdx);
}

int ZT_QuestItem::addItem_treasure(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx, int nItemRank) {
    const Ref<Sprite> chest = GX_Sprite::getSprite("Chest_m_" + toText(nItemRank), "");
    // Rank 2 asks for Chest_m_2; if there is none, the plain treasure picture is used.
    return _addPicture(chest ? chest : itemSprite(ITEM_FILE_NAME[TREASURE]), vecPos, goParent, eTile, nDBIdx);
}

int ZT_QuestItem::addItem_ep(const Text& sAssetPath, const Text& sAssetName, Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile,
                             int nDBIdx) {
    return _add(createItem(sAssetPath, sAssetName, goParent), vecPos, eTile, nDBIdx);
}

int ZT_QuestItem::addItem_unlockKey(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nStatus, int nDBIdx) {
    const int nId = _add(createItem(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, ITEM_FILE_NAME[UNLOCK_KEY], goParent), vecPos, eTile, nDBIdx);
    if (nStatus != 0) return nId;
    // Has to come before the state changes, since setActive ignores an item that is not in WAIT.
    setActive(nId, false);
    getItem(nId)->eState = HIDE;
    return nId;
}

/// Hidden until the board is shown. Without a sprite it keeps that of its template.
int ZT_QuestItem::_addPicture(const Ref<Sprite>& sprite, Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx) {
    const Ref<Object> go = createItem(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "Quest_MapItem", goParent);
    if (auto renderer = go->getFirstBelow<SpriteRenderer>(true); renderer && sprite) renderer->setSprite(sprite);
    go->setActive(false);
    return _add(go, vecPos, eTile, nDBIdx);
}

int ZT_QuestItem::_add(const Ref<Object>& goItem, Cell vecPos, ZT_Map::E_TYPE eTile, int nDBIdx) {
    ItemInfo& item = *listItem.emplace_back(make<ItemInfo>());
    item.nId = _createId();
    item.nDbIdx = nDBIdx;
    item.eItem = _getItemId_forTile(eTile);
    item.goItem = goItem;
    item.vecTilePos = vecPos;
    // Needs the id, the object and the tile, so it follows their assignment.
    setPos(item.nId);
    return item.nId;
}

void ZT_QuestItem::setPos(int nId) {
    ItemInfo& item = *getItem(nId);
    item.vecWorldPos = ZT_Map::getWorldPos_fromTilePos(item.vecTilePos);
    item.goItem->setPosition(item.vecWorldPos - vec3(0, 0, ZT_QuestDef::PRIORITY_ITEM));
}

void ZT_QuestItem::setActive(int nId, bool bActive) {
    // Keeps a key that has not appeared hidden when the board's items are shown, and leaves alone
    // a taken item whose object may be gone.
    if (isActive(nId)) getItem(nId)->goItem->setActive(bActive);
}

void ZT_QuestItem::drawUnlockKey(int nId) {
    if (getItem(nId)->eState != HIDE) return;
    // Set first, or setActive would ignore the key. A second call does nothing, as the state is no
    // longer HIDE.
    getItem(nId)->eState = WAIT;
    setActive(nId, true);
}

void ZT_QuestItem::playGetAnim(int nId) {
    ItemInfo& item = *getItem(nId);
    item.eState = GET;
    // From here on this is the start of the flight and no longer the tile's place: an item at
    // height 1 hovers at 4.
    item.vecWorldPos = {item.vecWorldPos.x, item.vecWorldPos.y + 3, -10};
    item.goItem->setPosition(item.vecWorldPos);
    item.fAnimTime = Time::now();
}

/// What was taken hovers above the player, then swoops off to the lower right.
void ZT_QuestItem::update() {
    for (auto& item : listItem) {
        if (item->eState != GET || !item->goItem) continue;
        // The start is put off by the hover time, so t is negative for 0.7 seconds and the item
        // stays put. The flight then takes 1 / 1.5, about 0.67 seconds, and the item is gone about
        // 1.37 seconds after it was taken.
        const float t = ZT_Math::elapsed(item->fAnimTime + GET_ANIM_WAIT_TIME, 1 / 1.5f);
        if (t >= 1)
            std::exchange(item->goItem, {})->destroy();
        else if (t >= 0)
            item->goItem->setPosition(item->vecWorldPos + vec3(ZT_Math::getBezPoint(0, 7, 12, t), ZT_Math::getBezPoint(0, -1, -20, t), 0));
    }
}
