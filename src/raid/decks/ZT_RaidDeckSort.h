#pragma once
#include "cards/decks/ZT_DeckSort.h"

// All formation windows are one template, so their buttons carry the same components.
using RaidDeckTypeComponent = DeckTypeComponent;
using RaidDeckSortTypeComponent = DeckSortTypeComponent;

/// The automatic formation of a deck for raids. It lies on the deck window, and its own window stays in front of that.
class ZT_RaidDeckSort : public ZT_DeckSort {
    COMPONENT(ZT_RaidDeckSort)
public:
    using RaidDeckSortType = DeckSortType;

    void Init() override;
    void start() override { Init(); }

protected:
    /// Out of those that can still set out today.
    std::vector<int> formDeck(const UserCards& sorted, int ceiling) const override;
};
