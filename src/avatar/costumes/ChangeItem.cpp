/*
 * Prepares the marks on a costume cell and turns a tap into a costume change. The marks get their
 * sprites on waking and stay hidden until a list shows them. A tap reads the item from the cell's
 * AvatarSprite and its number from the object's name, then calls the page through the
 * CostumeChanger interface.
 */
#include "avatar/costumes/ChangeItem.h"

#include "avatar/costumes/AvatarSprite.h"
#include "avatar/costumes/ZT_AvatarItem.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"

REGISTER(ChangeItem)

void ChangeItem::InitLoad() {
    constexpr char atlas[] = "ZT_Costume";
    constexpr std::pair<const char*, const char*> marks[] = {{"Lock", "Costume_Recycle_Icon_Lock.png"},
                                                             {"select", "Costume_ChangeOfClothes_Select.png"},
                                                             {"curtain", "Card_Card_Box_Secret.png"},
                                                             {"Wear", "_UI_StatusIcon_Equipment.png"},
                                                             {"New", "_UI_StatusIcon_New.png"}};
    if (Ref<Bundle> bundle = AssetBundleMng::getAssetBundle("uiparts")) GX_Sprite::add(atlas, bundle->loadAll<Sprite>(atlas), GX_Sprite::GAME);
    for (auto [name, sprite] : marks) {
        Ref<Object> mark = child(name);
        // A cell need not have all five marks; those it lacks are skipped.
        if (!mark) continue;
        mark->getOrAdd<Image>()->setSprite(GX_Sprite::getSprite(atlas, sprite));
        mark->setActive(false);
    }
}

void ChangeItem::ShortTap(Object* cell) {
    constexpr int left = ZT_AvatarItem::AVATAR_ITEM_TYPE_LEFT, right = ZT_AvatarItem::AVATAR_ITEM_TYPE_RIGHT;
    Ref<AvatarSprite> sprite = cell ? cell->get<AvatarSprite>() : nullptr;
    if (!sprite || !sprite->AvatarData) return;
    const int type = sprite->AvatarData->AvatarItemType;
    // The cell's number is what follows the prefix: "AvatarSprite12" gives 12. A name without a
    // readable number makes the tap do nothing.
    const auto number = readInt(replaceAll(cell->name(), "AvatarSprite", ""));
    // The page is looked up at the first tap and kept for later ones.
    if (!avatarParentScene) avatarParentScene = Object::find("AvatarChange");
    CostumeChanger* page = avatarParentScene ? avatarParentScene->peek<CostumeChanger>() : nullptr;
    // The two hands change places between item types and the page's tabs, so left is passed as
    // right and right as left. Other types serve as tab numbers unchanged.
    if (page && number) page->ChangeCostume(type == left ? right : type == right ? left : type, *number, true);
}
