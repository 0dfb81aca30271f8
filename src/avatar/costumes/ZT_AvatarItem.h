#pragma once
#include <array>
#include <vector>

#include "data/records/Avatar.h"
#include "engine/object/Component.h"

/// Answers questions about the player's costumes out of the stored tables, read anew each time, and works out what a change of
/// dress does to them. An "item id" is that of an item of his, a "master id" that of the game's item. Lists are never none.
class ZT_AvatarItem : public Component {
    COMPONENT(ZT_AvatarItem)
public:
    static constexpr int AVATAR_ITEM_LOSE = 0, AVATAR_ITEM_HAVE = 1, AVATAR_ITEM_ON = 2, AVATAR_ITEM_SOLD = 3;
    static constexpr int AVATAR_ITEM_FAVORITE_ON = 1, AVATAR_ITEM_FAVORITE_OFF = 0;
    static constexpr int AVATAR_ITEM_TYPE_HEAD = 1, AVATAR_ITEM_TYPE_CLOTHE = 2, AVATAR_ITEM_TYPE_LEFT = 3, AVATAR_ITEM_TYPE_RIGHT = 4;
    using Ids = std::vector<int>;
    using Items = Ref<ListOf<L_USER_AVATAR_ITEM>>;

    /// The column of an avatar that holds the item of a part type; none for what is no part type.
    static int U_AVATAR::*placeOf(int itemType);
    static Ref<U_AVATAR_ITEM> asSent(const L_USER_AVATAR_ITEM& item, int status);

    void start() override;

    // --- items ---
    Items GetUserAvatarItems(int userId);  // the worn ones
    Ref<L_USER_AVATAR_ITEM> GetUserAvatarItem(int itemId);  // a blank row if there is none
    /// With `isExist` without those that are lost or sold.
    Items GetAvatarItemsData(int userId, const Ids& itemIds, bool isExist) const;
    /// With `isCheck` only those that are worn and no favourites.
    Items GetAvatarItemByAvatarItemIdRank(int avatarItemId, int rank, bool isCheck) const;
    Ref<ListOf<M_AVATAR_ITEM>> GetMasterAvatarItems(const Ids& avatarItemIds) const;
    int GetAvatarItemCosts(const Ids& itemIds) const;
    Ref<ListOf<L_USER_AVATAR_MATERIAL>> GetUserAvatarMaterials(const Ids& materialIds) const;
    /// Stores each of the two that has rows.
    void RegistAvatarItem(const Items& items, const Ref<ListOf<L_USER_AVATAR_BOOK>>& books = {}) const;

    // --- avatars ---
    /// Those who wear the item there; all of them for what is no part type.
    Ref<ListOf<L_USER_AVATAR>> GetUserAvatars(int userId, int itemId, int itemType) const;
    /// The last one with this state and id; 0 stands for any.
    Ref<L_USER_AVATAR> GetUserAvatar(int userId, int status, int id) const;
    Ref<L_USER_AVATAR> GetUserActiveAvatar(int userId) const { return GetUserAvatar(userId, 1, 0); }

    // --- who may wear what; each value once, in the order of first appearance ---
    Ids GetCharactarIdToTargetSetIds(const Ids& characterIds);
    Ids GetTargetSetIdToCharacterIds(const Ids& targetSetIds);

    /// The rows whose status changes when a character puts these items on and takes these part types off. What she may not wear is
    /// left out. Fills `costumeItemids`.
    Ref<ListOf<U_AVATAR_ITEM>> ChangeAvatarItems(int userId, int characterId, const Ids& itemIds, const Ids& OffTypes);

    // --- marks of what is new; in the registry and on the device ---
    void UpdateIsNewOff(int itemId) const { UpdateIsNewOff(Ids{itemId}); }
    void UpdateIsNewOff(const Ids& itemIds) const;
    void UpdateBookIsNewOff(int avatarItemId) const { UpdateBookIsNewOff(Ids{avatarItemId}); }
    void UpdateBookIsNewOff(const Ids& avatarItemIds) const;
    void AvatarUpdateIsNewOff(int avatarId) const;

    std::array<int, 5> costumeItemids{};  // by part type: the item that the last change put on there, or 0
    Ref<ListOf<M_TARGET_CHARACTER>> mTargetCharacters = make<ListOf<M_TARGET_CHARACTER>>();
    Items activeItems = make<ListOf<L_USER_AVATAR_ITEM>>(), items = make<ListOf<L_USER_AVATAR_ITEM>>();

private:
    const ListOf<M_TARGET_CHARACTER>& targetCharacters();
};
