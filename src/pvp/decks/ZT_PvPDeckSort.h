#pragma once
#include "cards/decks/ZT_DeckSort.h"

class PvPDeckTypeComponent : public DeckTypeComponent {
    COMPONENT(PvPDeckTypeComponent)
};
class PvPDeckSortTypeComponent : public DeckSortTypeComponent {
    COMPONENT(PvPDeckSortTypeComponent)
};
struct PvPDeckSortCondition : DeckSortCondition {};

/// The automatic formation of a deck for matches: always nine slots, with the best three cards leading the groups. Its OK works
/// without the window too, and then goes by attack.
class ZT_PvPDeckSort : public ZT_DeckSort {
    COMPONENT(ZT_PvPDeckSort)
protected:
    std::vector<int> formDeck(const UserCards& sorted, int ceiling) const override;
};
