/*
 * Keeps a costume cell's item and its picture, which are set in separate steps. SetAvatarData only
 * stores the item; setAvatarSpriteFromAvatarData then draws it. A preset goes the other way round:
 * its picture appears at once, and the item follows with SwitchAvatarData.
 */
#include "avatar/costumes/AvatarSprite.h"

#include "avatar/costumes/ZT_AvatarIcon.h"
#include "data/ZT_GameData.h"
#include "engine/base/Format.h"
#include "engine/object/Routine.h"
#include "ui/widgets/UiParts.h"

REGISTER(AvatarSprite)

void AvatarSprite::Init() {
    AllowSelect = true;
    IsSelected = IsPresetReady = false;
}

void AvatarSprite::SetAvatarData(const Ref<UserAvatar>& data) {
    if (data) sName = data->AssetName;
    AvatarData = data;
}

void AvatarSprite::show(const Ref<Sprite>& sprite) { object().getOrAdd<Image>()->setSprite(sprite); }

void AvatarSprite::setAvatarSpriteFromAvatarData() {
    if (!AvatarData) return show({});
    // An item that names no picture gets the secret one, whereas a cell without an item is left
    // blank.
    if (AvatarData->AssetPath.isNone() || AvatarData->AssetName.isNone()) return SetUnknownAvatarThumbnail();
    sName = AvatarData->AssetName;
    setAvatarSprite(AvatarData->AssetPath, AvatarData->AssetName);
}

void AvatarSprite::setAvatarSprite(const Text& assetPath, const Text& assetName) {
    if (assetPath.empty() || assetName.empty()) return;
    // Ends routines still running on this cell before its picture changes.
    Routine::stopAll(this);
    show(UiParts::sprite(assetName, lower(assetPath)));
}

void AvatarSprite::SetAvatarSprite(int avatarId) {
    // The parameter is an index into the player's item list, not an item's id. The name is set
    // even when the index is out of range and the picture stays.
    sName = toText(avatarId);
    const auto& items = *gameData().listL_UserAvatarItem;
    if (avatarId < 0 || avatarId >= int(items.size())) return;
    object().getOrAdd<ZT_AvatarIcon>()->setup(lower(items[avatarId]->ICON_ASSET_PATH), format("{0}_Icon", items[avatarId]->AVATAR_ITEM_ID));
}

void AvatarSprite::SetNoSelectAvatarbackground() {
    setAvatarSprite(NoSelectAvatarBackgroundResourcePath, NoSelectAvatarBackgroundResourceFileName);
    get<Image>()->setEnabled(true);
    get<Image>()->setColor({1, 1, 1, 1});
    ZT_AvatarIcon::unsetIcon(object(), "Loading");
}

void AvatarSprite::PresetAvatarData(const Ref<UserAvatar>& data) {
    // Set for null data too: the switch then leaves the cell without an item.
    IsPresetReady = true;
    presetAvatarData = data;
    if (!data) return;
    presetAvatarSprite = UiParts::sprite(data->AssetName, lower(data->AssetPath));
    show(presetAvatarSprite);
}

void AvatarSprite::SwitchAvatarData() {
    // Taking the preset out empties it, so a second switch without a new preset clears the cell.
    AvatarData = std::exchange(presetAvatarData, {});
    show(std::exchange(presetAvatarSprite, {}));
    IsPresetReady = false;
}
