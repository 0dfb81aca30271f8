/*
 * Answers what a character's rank still costs and which of its bonuses are raised. The constructor
 * loads the price lines and the player's row for that rank, and the other methods work on these.
 * The stock of materials is handed in by the caller, who also compares the gold.
 */
#include "avatar/characters/CharacterRank.h"

#include <algorithm>

#include "data/ZT_LocalData.h"

CharacterRank::CharacterRank(int characterId, int rank)
    : done_(ZT_LocalData::loadFirst<L_USER_AVATAR_CHARACTER_RANK_UP>({{"CHARACTER_ID", characterId}, {"RANK", rank}})) {
    for (auto& line : ZT_LocalData::loadData<M_AVATAR_CHARACTER_RANK_UP>({{"CHARACTER_ID", characterId}})) {
        if (line->RANK == rank) lines_.push_back(line);
        // With rank 3, a line for rank 4 gives 4 - 1 == 3 and proves that a next rank exists.
        hasNext_ |= line->RANK - 1 == rank;
    }
}

bool CharacterRank::isFinished() const {
    return !hasNext_ && std::ranges::all_of(RankKinds::all, [this](auto& kind) { return isDone(kind); });
}

int CharacterRank::held(const Materials& materials, int itemId) {
    const Ref<L_ITEM_LIST> item = materials.get(itemId);
    return item ? item->NUM : 0;
}

// One short line is enough, such as 3 held against 5 needed. A kind without lines lacks nothing.
bool CharacterRank::lacksMaterial(int kind, const Materials& materials) const {
    return std::ranges::any_of(lines_, [&](auto& line) {
        return line->TYPE == kind && line->ITEM_ID != RankKinds::goldId && held(materials, line->ITEM_ID) < line->ITEM_NUM;
    });
}

CharacterRank::State CharacterRank::stateOf(const RankKinds::Kind& kind, const Materials& materials) const {
    return isDone(kind) ? State::done : lacksMaterial(kind.number, materials) ? State::lacking : State::ready;
}

CharacterRank::Price CharacterRank::priceOf(const std::vector<int>& kinds) const {
    Price price;
    for (int number : kinds) {
        // A number without a Kind, such as rankUp, cannot be done, so its lines are counted.
        if (const RankKinds::Kind* kind = RankKinds::find(number); kind && isDone(*kind)) continue;
        // Needs add up across kinds: 2 and 3 of the same item become one entry of 5.
        for (auto& line : lines_) {
            if (line->TYPE != number) continue;
            if (line->ITEM_ID == RankKinds::goldId)
                price.gold += line->ITEM_NUM;
            else
                price.needs[line->ITEM_ID] += line->ITEM_NUM;
        }
    }
    return price;
}
