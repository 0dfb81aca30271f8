#pragma once
#include <array>

#include "cards/CardLevels.h"
#include "cards/UserCard.h"
#include "engine/base/Dict.h"

class CardSprite;

/// How many of each material item, by item id.
using MaterialCounts = Dict<int, int>;

/// The previews of strengthening. The card list offers them under its own name: `ZT_CardList::GetLevel(…)`.
struct CardGrowth {
    using ReinforcedMaterialItem = ::ReinforcedMaterialItem;
    using ReinforcedMaterialCard = ::ReinforcedMaterialCard;
    using ReinforcedMaterialExp = ::ReinforcedMaterialExp;

    // The experience that the base card would gain; 0 without one.
    static int CalcMixExp(const Ref<UserCard>& base, const UserCards& materials);
    static int CalcMixExp(const Ref<UserCard>& base, const std::vector<Ref<CardSprite>>& cells);
    static int CalcMixExp(const Ref<UserCard>& base, const MaterialCounts& items);

    /// Where the card stands with so much experience within its present level: the level, the width of the level below, that of
    /// the level itself and the experience within it. At the card's limit: that level, its first total and twice its last.
    static std::array<int, 4> GetLevel(const UserCard& userCard, int after_exp);

    /// The owned cards in no deck that can break this card's limit: its other copies, and those made for its rarity.
    static UserCards GetUserLimitBreakTargetCardList(int iD, int cardId, CardRarity rare);

    // Between a material item and the card that stands for it; 0 for any other.
    static int GetCardIdtoMaterialId(int cardId);
    static int GetMaterialIdtoCardId(int itemId);
};
