/*
 * Chooses between two rigs for a character and builds the chosen one below a parent object. The
 * ids in a player's row are first turned into ids of the game's items, whose version decides the
 * rig. The older template is instantiated by its path, the present one is taken from the bundle
 * "common", as are the animation controllers. The same lookup of owned items also serves other
 * code.
 */
#include "avatar/model/AvatarModel.h"

#include "avatar/model/ZT_AvatarV1.h"
#include "avatar/model/ZT_AvatarV2.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Def.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace AvatarModel {
namespace {
constexpr char olderTemplate[] = "Graphics/Common/Prefab/Character", presentTemplate[] = "CharacterV2";

// An id of 0, which masterIdOf gives for an item that isn't found, yields false and so leads to
// the present rig.
bool isOlderItem(int nItemId) {
    Ref<M_AVATAR_ITEM> item = ZT_GameData::getInstance().dicM_AvatarItem->get(toText(nItemId));
    return nItemId > 0 && item && item->VERSION == int(ZT_Def::E_AVATAR_VERTION::RELEASE);
}

int masterIdOf(int nId) {
    Ref<L_USER_AVATAR_ITEM> item = ownedItem(nId);
    return item ? item->AVATAR_ITEM_ID : 0;
}

Ref<ZT_Avatar> createOlder(Object* goParent) {
    Ref<Object> model = instantiate(olderTemplate, goParent);
    if (!model) return {};
    model->child("Avatar")->setActive(true);
    Ref<ZT_AvatarV1> avatar = model->get<ZT_AvatarV1>();
    avatar->_init();  // below a hidden parent it has not woken
    return avatar;
}

Ref<ZT_Avatar> createPresent(int nCharacterId, Object* goParent) {
    Ref<Bundle> common = AssetBundleMng::getAssetBundle("common");
    Ref<Template> stored = common ? common->load<Template>(presentTemplate) : nullptr;
    // The comma logs the failure and returns null, so callers have to expect no model.
    if (!stored) return logContent("common", 0, "has no CharacterV2"), nullptr;
    Ref<ZT_AvatarV2> avatar = stored->instantiate(goParent)->getOrAdd<ZT_AvatarV2>();
    giveController(*avatar, nCharacterId);
    return avatar;
}
}  // namespace

void loadPlainSheets(const Callback<void(Ref<Texture>)>& keep) {
    const Ref<Bundle> common = AssetBundleMng::getAssetBundle("common");
    // Two pictures for each of two templates: keep is handed to four loads, or to two when the
    // bundle is not there.
    for (const char* sheet : {"/Head", "/Body"}) {
        Resources::loadLater<Texture>(Text(olderTemplate) + sheet, keep);
        if (common) common->loadLater<Texture>(Text(presentTemplate) + sheet, keep);
    }
}

void giveController(ZT_Avatar& avatar, int nCharacterId) {
    // Index 0 is not accepted as a character; it and ids past the end fall back to 1. Without the
    // bundle the model keeps the controller that it has.
    const bool isKnown = nCharacterId >= 1 && nCharacterId < int(std::size(ZT_Def::CHARA_NAME));
    if (Ref<Bundle> common = AssetBundleMng::getAssetBundle("common"))
        avatar.setAnimator(common->load<AnimatorGraph>(Text(ZT_Def::CHARA_NAME[isKnown ? nCharacterId : 1]) + "Anim_Ctrl"));
}

/// The dictionary lacks what was gained since it was last built.
Ref<L_USER_AVATAR_ITEM> ownedItem(int nId) {
    if (nId <= 0) return {};
    if (Ref<L_USER_AVATAR_ITEM> item = ZT_GameData::getInstance().dicL_UserAvatarItem->get(toText(nId))) return item;
    return ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"ID", nId}});
}

ZT_Avatar::E_VERSION versionOf(const L_USER_AVATAR& row) { return versionOf(masterIdOf(row.HAIR_ID), masterIdOf(row.CLOTHE_ID)); }

ZT_Avatar::E_VERSION versionOf(int nHairItemId, int nClotheItemId) {
    // One older item is enough: older hair with newer clothes gives FIRST. Things in her hands
    // don't count.
    return isOlderItem(nHairItemId) || isOlderItem(nClotheItemId) ? ZT_Avatar::E_VERSION::FIRST : ZT_Avatar::E_VERSION::SECOND;
}

// The character id matters just for the present rig; createOlder sets no controller.
Ref<ZT_Avatar> create(ZT_Avatar::E_VERSION eVersion, int nCharacterId, Object* goParent) {
    return eVersion == ZT_Avatar::E_VERSION::FIRST ? createOlder(goParent) : createPresent(nCharacterId, goParent);
}
}  // namespace AvatarModel
