/*
 * Loads the icon of a costume into a cell and places the small marks on top of it. The setup calls
 * work out a bundle and a sprite name, load clears the old picture and starts the image loader,
 * and show receives the result. Cells may be reused while a picture is loading, so show checks
 * whether it still fits. The marks are children found by name, made when first needed and
 * destroyed when they no longer apply.
 */
#include "avatar/costumes/ZT_AvatarIcon.h"

#include "avatar/costumes/AvatarBoxItem.h"
#include "avatar/costumes/ZT_AvatarItem.h"
#include "cards/ZT_Card.h"
#include "cards/cellMarks.h"
#include "core/ZT_Def.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "ui/widgets/UiParts.h"

REGISTER(ZT_AvatarIcon)
REGISTER(AvatarBoxItem)

namespace {
// A bundle counts as listed only if its row also has a path. The two-argument setup gives up on
// other names without starting a load.
bool isListedBundle(const Text& name) {
    Ref<M_ASSET_BUNDLE_LIST_2> row = gameData().dicM_AssetBundleList2->get(name);
    return row && !row->ASSET_BUNDLE_PATH.empty();
}

void placeMark(Object& mark, vec2 position, vec2 size) {
    mark.setSizeDelta(size);
    mark.setPosition({position, 0});
}

Ref<Sprite> showMark(Object& mark, const Ref<Sprite>& sprite) {
    mark.getOrAdd<Image>()->setSprite(sprite);
    return sprite;
}
}  // namespace

// --- the picture ---

void ZT_AvatarIcon::setup(const Text& sPath, const Text& sName) { isListedBundle(sPath) ? load(sPath, sName) : giveUp(); }

void ZT_AvatarIcon::setup(const Text& sKey, const Text& sName, SceneNames scene) {
    // For Gacha the two texts change roles: the name is the bundle and the key is the sprite. In
    // the other scenes the key finds a row, whose icon path is the bundle.
    if (scene == SceneNames::Gacha) return load(sName, sKey);
    // A missing row gives an empty bundle name, which load answers by giving up.
    auto bundleOf = [](const auto& row) { return row ? lower(row->ICON_ASSET_PATH) : Text(); };
    load(scene == SceneNames::AvatarBook ? bundleOf(gameData().dicL_UserAvatarBook->get(sKey)) : bundleOf(gameData().dicM_AvatarItem->get(sKey)), sName);
}

void ZT_AvatarIcon::load(const Text& bundle, const Text& sprite) {
    const Ref<Image> image = object().getOrAdd<Image>();
    // The old picture is removed and the image switched off first, so that a reused cell does not
    // show its former costume during the load.
    image->setSprite({});
    image->setEnabled(false);
    bundle.empty() ? giveUp() : setup_assetBundle(lower(bundle), sprite);
}

void ZT_AvatarIcon::show(const Ref<Sprite>& sprite) {
    if (!sprite) return giveUp();
    ZT_ImageLoader::show(isReusedInBook() ? UiParts::sprite("Card_Card_Box_Secret") : sprite);
    object().setRotation(vec3(0));
}

/// The book's cell has gone on to another costume while this picture was on its way.
bool ZT_AvatarIcon::isReusedInBook() const {
    const Ref<AvatarBoxItem> cell = get<AvatarBoxItem>();
    // The sprite's name starts with the item's id: "1234_Icon" gives 1234. If the cell's ItemId is
    // 1235 by now, the picture is late and show puts the secret one in its place. A name without a
    // leading number counts as not matching.
    return getState() == LOAD && cell && cell->ParentSceneName == "AvatarBook" &&
           readInt(spriteName().substr(0, spriteName().find('_'))) != cell->ItemId;
}

void ZT_AvatarIcon::setGrayout(bool gray) {
    bGray = gray;
    Ref<Image> image = object().getOrAdd<Image>();
    const float light = gray ? 0.5f : 1;
    // Only the brightness changes; the image keeps the alpha it has.
    image->setColor({light, light, light, image->color().a});
}

// --- marks ---

Ref<Sprite> ZT_AvatarIcon::setIcon(Object& target, const Text& name, const Ref<Sprite>& sprite, int index) {
    // A mark that is already there is used again, so repeated calls do not pile up children.
    Ref<Object> mark = target.child(name);
    if (!mark) mark = makeMark(target, name);
    // These three share one place on the cell, so they would cover each other if shown together.
    if (name == "New" || name == "UsedInDeck" || name == "SelectUsedInDeck") placeMark(*mark, {24, 59.5f}, {60, 25});
    if (name == "Favorite") placeMark(*mark, {-30, 48}, {48, 48});
    if (name == "Checked") {
        placeMark(*mark, {0, 0}, {108, 144});
        mark->setIndex(1);  // on the picture, below all words and marks
        numberMark(*mark, index);
    }
    return showMark(*mark, sprite);
}

void ZT_AvatarIcon::unsetIcon(Object& target, const Text& name) {
    if (Ref<Object> mark = target.child(name)) mark->destroy();
}

void ZT_AvatarIcon::SetNewMark(Object& target, const Ref<Sprite>& sprite, bool isNew) {
    // The cast to void gives both branches the same type, since setIcon returns a sprite and
    // unsetIcon nothing.
    isNew ? void(setIcon(target, "New", sprite)) : unsetIcon(target, "New");
}

void ZT_AvatarIcon::SetFavoriteMark(Object& target, const Ref<Sprite>& sprite, bool isFavorite) {
    isFavorite ? void(setIcon(target, "Favorite", sprite)) : unsetIcon(target, "Favorite");
}

void ZT_AvatarIcon::SetCheckedMark(Object& target, const Ref<Sprite>& sprite, int index, bool isChecked) {
    isChecked ? void(setIcon(target, "Checked", sprite, index)) : unsetIcon(target, "Checked");
}

void ZT_AvatarIcon::resetCheckedMark(Object& target, const Ref<Sprite>& sprite, int index) {
    unsetIcon(target, "Checked");
    setIcon(target, "Checked", sprite, index);
    // setIcon gives the check a fixed 108 by 144, so the target's own size has to be applied after
    // it.
    target.child("Checked")->setSizeDelta(target.size());
}

int ZT_AvatarIcon::SetCharacterIcon(int itemType, int itemId) {
    constexpr int firstAvatarId = 10001, characters = 6;
    auto avatars = ZT_LocalData::loadOrEmpty<L_USER_AVATAR>();
    // Leaves the avatars that wear this item in the place belonging to its type. The first of them
    // supplies the face.
    if (auto place = ZT_AvatarItem::placeOf(itemType)) std::erase_if(*avatars, [&](auto& avatar) { return avatar.get()->*place != itemId; });
    const int avatarId = avatars->empty() ? 0 : avatars->front()->AVATAR_ID;
    // Ids from 10001 to 10006 become numbers 1 to 6, so 10003 gives 3. Any other id, or no wearer
    // at all, gives 0, which clears the face's sprite and is also what the caller gets.
    const int number = avatarId >= firstAvatarId && avatarId < firstAvatarId + characters ? avatarId - firstAvatarId + 1 : 0;
    if (Ref<Object> face = child("Character")) {
        if (avatars->empty()) face->setActive(false);
        showMark(*face, number ? UiParts::sprite("icon_" + lower(ZT_Def::CHARA_NAME[number])) : nullptr);
    }
    return number;
}

void ZT_AvatarIcon::UnsetNewCard(int id) { ZT_Card::UnsetNewCard(id); }
void ZT_AvatarIcon::UnsetNewCard(const UserCard& card) { ZT_Card::UnsetNewCard(card); }
