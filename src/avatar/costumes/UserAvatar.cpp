/*
 * Copies costume data between the table rows and the one view that the screens share. Each pairing
 * of a value with its column is written once, and the function passed in decides the direction of
 * the copy. The lists build on each other: the item's includes the owned one, which includes the
 * master's. A new column therefore belongs in the narrowest list whose tables all have it.
 */
#include "avatar/costumes/UserAvatar.h"

namespace {
// Each calls `pair` with a value and the column that it stands for.

void pairMaster(auto& view, auto& row, auto pair) {
    // View and row are both deduced, so either may be const: the row when reading, the view when
    // writing back.
    pair(view.AvatarItemId, row.AVATAR_ITEM_ID), pair(view.TargetSetId, row.TARGET_SET_ID), pair(view.Gender, row.GENDER);
    pair(view.AssetName, row.ASSET_NAME), pair(view.AssetPath, row.ASSET_PATH);
    pair(view.MaxRankAssetName, row.MAX_RANK_ASSET_NAME), pair(view.MaxRankAssetPath, row.MAX_RANK_ASSET_PATH);
    pair(view.SeriesId, row.SERIES_ID), pair(view.SeriesType, row.SERIES_TYPE), pair(view.ItemName, row.ITEM_NAME);
    pair(view.Rare, row.RARE), pair(view.MaxRank, row.MAX_RANK), pair(view.AvatarItemType, row.AVATAR_ITEM_TYPE);
    pair(view.SpType, row.SP_TYPE), pair(view.Category, row.CATEGORY), pair(view.IconAssetPath, row.ICON_ASSET_PATH);
}

void pairOwned(auto& view, auto& row, auto pair) {
    pairMaster(view, row, pair);
    pair(view.Id, row.ID), pair(view.Enable, row.ENABLE), pair(view.Isnew, row.IS_NEW);
    pair(view.InsDate, row.INS_DATE), pair(view.UpdDate, row.UPD_DATE);
}

void pairItem(auto& view, auto& row, auto pair) {
    pairOwned(view, row, pair);
    pair(view.BookId, row.BOOK_ID), pair(view.ItemCost, row.ITEM_COST);
    pair(view.Status, row.STATUS), pair(view.Rank, row.RANK), pair(view.Favorite, row.FAVORITE);
    pair(view.PrimarySkillId, row.PRIMARY_SKILL_ID), pair(view.PrimarySkillLv, row.PRIMARY_SKILL_LV);
    pair(view.PrimarySkillUsageCnt, row.PRIMARY_SKILL_USAGE_CNT);
    pair(view.PrimarySkillName, row.PRIMARY_SKILL_NAME), pair(view.PrimarySkillExplain, row.PRIMARY_SKILL_EXPLAIN);
    pair(view.SecondarySkillId, row.SECONDARY_SKILL_ID), pair(view.SecondarySkillLv, row.SECONDARY_SKILL_LV);
    pair(view.SecondarySkillUsageCnt, row.SECONDARY_SKILL_USAGE_CNT);
    pair(view.SecondarySkillName, row.SECONDARY_SKILL_NAME), pair(view.SecondarySkillExplain, row.SECONDARY_SKILL_EXPLAIN);
}

// The value comes first and the column second in both directions; only the side that is assigned
// differs.
constexpr auto fromColumn = [](auto& value, const auto& column) { value = column; };
constexpr auto intoColumn = [](const auto& value, auto& column) { column = value; };
}  // namespace

UserAvatar::UserAvatar(const M_AVATAR_ITEM& row) {
    pairMaster(*this, row, fromColumn);
    // These two columns are not in pairMaster, so they are copied by hand. The player's items get
    // them through pairItem.
    BookId = row.BOOK_ID;
    ItemCost = row.ITEM_COST;
}

UserAvatar::UserAvatar(const L_USER_AVATAR_ITEM& row) { pairItem(*this, row, fromColumn); }
// Book entries stop at the owned columns. Status, rank, cost, favorite and the skills keep their
// defaults of -1 or none.
UserAvatar::UserAvatar(const L_USER_AVATAR_BOOK& row) { pairOwned(*this, row, fromColumn); }

Ref<L_USER_AVATAR_ITEM> UserAvatar::toUserAvatarItem() const {
    auto row = make<L_USER_AVATAR_ITEM>();
    // Defaults are written out like real values: a view made from a master row gives a row with
    // RANK -1.
    pairItem(*this, *row, intoColumn);
    row->USER_ID = 0;
    return row;
}
