#pragma once
#include <algorithm>

#include "data/ZT_LocalData.h"
#include "data/records/Gains.h"
#include "engine/object/Object.h"

class RewardDialog;

/// What the pages of the draws have in common.
namespace GachaScreens {
inline constexpr char GachaAssetPath[] = "gacha", ButtonAssetPath[] = "uiparts", SpecialGachaAssetPath[] = "uiparts02";
inline constexpr char prefabs[] = "Graphics/Gacha/Prefab/";

/// Gives the object a picture of a bundle in memory. False, and the template's stays, if there is none.
bool dress(const Ref<Object>& go, const Text& picture, std::string_view bundle = GachaAssetPath);
/// The page's navigation bar and arrows, and the player's coins and yell points in its "StatusArea".
void dressPage(const Object& page);

/// Whether the server's time lies between two dates, both included. What is no date sets no bound.
bool judgeGachaAvailable(std::string_view start, std::string_view end);

/// Those of the rows that are on offer now, in the order of a column.
template <class Row>
ListOf<Row> getAvailableGachaEvents(const ListOf<Row>& all, int32_t Row::*order) {
    ListOf<Row> rows;
    for (auto& row : all)
        if (judgeGachaAvailable(row->START_DATE, row->END_DATE)) rows.push_back(row);
    std::ranges::stable_sort(rows, {}, [order](const Ref<Row>& row) { return (*row).*order; });
    return rows;
}

/// What a draw has paid beside its cards, as the list of rewards wants it.
template <class Row>
Ref<ListOf<L_REWARD>> asRewards(const Ref<ListOf<Row>>& rows) {
    const auto rewards = make<ListOf<L_REWARD>>();
    for (auto& won : rows) {
        L_REWARD& reward = *rewards->emplace_back(make<L_REWARD>());
        reward.ITEM_TYPE_ID = won->ITEM_TYPE_ID, reward.ITEM_ID = won->ITEM_ID, reward.ITEM_COUNT = won->ITEM_COUNT;
        reward.ITEM_NAME = won->ITEM_NAME, reward.ITEM_UNIT = won->ITEM_UNIT, reward.CARD_ATTRIBUTE_TYPE = won->CARD_ATTRIBUTE_TYPE;
        reward.ASSET_NAME = won->ASSET_NAME, reward.ASSET_PATH = won->ASSET_PATH;
    }
    return rewards;
}
/// Opens the large list of rewards on a canvas.
Ref<RewardDialog> listRewards(const Ref<ListOf<L_REWARD>>& rewards, const Ref<Object>& canvas);
}  // namespace GachaScreens
