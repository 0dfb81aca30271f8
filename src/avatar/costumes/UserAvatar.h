#pragma once
#include "data/records/Avatar.h"

/// All that a `UserAvatar` knows. What its source does not tell stays -1 or none.
struct UserAvatarValues {
    int Id = -1;            // of the player's item, or of the entry in his book
    int AvatarItemId = -1;  // of the game's item
    int BookId = -1, TargetSetId = -1;
    int Status = -1, Rank = -1, Favorite = -1, ItemCost = -1, Enable = -1;
    Text InsDate = none, UpdDate = none;
    int Gender = -1;
    Text AssetName = none, AssetPath = none, MaxRankAssetName = none, MaxRankAssetPath = none;
    int SeriesId = -1;
    Text SeriesType = none, ItemName = none, Rare = none;
    int MaxRank = -1, AvatarItemType = -1, SpType = -1;
    Text Category = none, IconAssetPath = none;
    int PrimarySkillId = -1, PrimarySkillLv = -1, PrimarySkillUsageCnt = -1;
    Text PrimarySkillName = none, PrimarySkillExplain = none;
    int SecondarySkillId = -1, SecondarySkillLv = -1, SecondarySkillUsageCnt = -1;
    Text SecondarySkillName = none, SecondarySkillExplain = none;
    int Isnew = -1;
    bool IsSelected = false;
};

/// A costume item as the costume screens show it, whichever table it comes from. Lists and cells share it.
class UserAvatar : public Asset, public UserAvatarValues {
public:
    UserAvatar() = default;
    explicit UserAvatar(UserAvatarValues values) : UserAvatarValues(std::move(values)) {}
    explicit UserAvatar(const M_AVATAR_ITEM& row);
    explicit UserAvatar(const L_USER_AVATAR_ITEM& row);
    explicit UserAvatar(const L_USER_AVATAR_BOOK& row);

    /// The way back. The row belongs to the user 0.
    Ref<L_USER_AVATAR_ITEM> toUserAvatarItem() const;
};
