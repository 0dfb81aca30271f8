#pragma once
#include "avatar/costumes/UserAvatar.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/controls/Button.h"

/// A cell of a costume list: a button that knows the item it shows. It takes pictures only out of bundles that are in memory.
class AvatarSprite : public Button {
    COMPONENT(AvatarSprite)
public:
    enum class ClickSoundType { None, OK, Cancel };
    static constexpr const char *UnknownAvatarResourcePath = "uiparts", *UnknownAvatarResourceFileName = "Avatar_Avatar_Box_Secret";
    static constexpr const char *NoSelectAvatarBackgroundResourcePath = "uiparts",
                                *NoSelectAvatarBackgroundResourceFileName = "Avatar_NoSelect_Background";

    ClickSoundType ButtonClickSoundType = ClickSoundType::OK;
    Ref<UserAvatar> AvatarData;
    bool AllowSelect = false, IsSelected = false, IsPresetReady = false;
    Text sName;

    void Init();
    void SetAvatarData(const Ref<UserAvatar>& data);

    void setAvatarSpriteFromAvatarData();
    void setAvatarSprite(const Text& assetPath, const Text& assetName);
    void SetAvatarSprite(const Text& assetPath, const Text& assetName) { setAvatarSprite(assetPath, assetName); }
    /// The icon of the item at that place of the player's items.
    void SetAvatarSprite(int avatarId);
    void SetUnknownAvatarThumbnail() { setAvatarSprite(UnknownAvatarResourcePath, UnknownAvatarResourceFileName); }
    void SetNoSelectAvatarbackground();

    /// Shows an item at once, but becomes its cell only with the switch.
    void PresetAvatarData(const Ref<UserAvatar>& data);
    void SwitchAvatarData();

private:
    void show(const Ref<Sprite>& sprite);

    Ref<UserAvatar> presetAvatarData;
    Ref<Sprite> presetAvatarSprite;
};
