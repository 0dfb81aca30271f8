#pragma once
#include "ui/widgets/ZT_ImageLoader.h"

class UserCard;

/// The screens that show costume icons.
enum class SceneNames { MyRoom, AvatarChange, AvatarCharacterChange, AvatarRankup, AvatarBox, AvatarBook, AvatarRecycle, Gacha };

/// Shows the icon of a costume, or any sprite of a bundle, as soon as it is there, and nothing if it does not exist; and
/// puts marks on the cells of costume lists.
class ZT_AvatarIcon : public ZT_ImageLoader {
    COMPONENT(ZT_AvatarIcon)
public:
    /// By the name of the bundle and of the sprite. A bundle that is not listed leaves the picture as it is.
    void setup(const Text& sPath, const Text& sName);
    /// By the id of the game's item and the sprite's name. For `Gacha` the key is the sprite's name, and the name the bundle's.
    void setup(const Text& sKey, const Text& sName, SceneNames scene);

    void setGrayout(bool gray);
    bool isGrayout() const { return bGray; }

    // --- marks, each a child of the cell by its name ---
    static Ref<Sprite> setIcon(Object& target, const Text& name, const Ref<Sprite>& sprite, int index = 0);
    static void unsetIcon(Object& target, const Text& name);
    static void SetNewMark(Object& target, const Ref<Sprite>& sprite, bool isNew);
    static void SetFavoriteMark(Object& target, const Ref<Sprite>& sprite, bool isFavorite);
    /// With the number `index` + 1: the order in which the cells were chosen.
    static void SetCheckedMark(Object& target, const Ref<Sprite>& sprite, int index, bool isChecked);
    static void resetCheckedMark(Object& target, const Ref<Sprite>& sprite, int index);

    /// Gives the child "Character" the face of her who wears the item, and tells her number; hides it and gives 0 if nobody does.
    int SetCharacterIcon(int itemType, int itemId);

    static void UnsetNewCard(int id);
    static void UnsetNewCard(const UserCard& card);

protected:
    void show(const Ref<Sprite>& sprite) override;

private:
    void load(const Text& bundle, const Text& sprite);
    bool isReusedInBook() const;

    bool bGray = false;
};
