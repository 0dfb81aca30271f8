/*
 * Cuts the sorted cards down to the cost ceiling first, then spreads them over the slots.
 */
#include "pvp/decks/ZT_PvPDeckSort.h"

#include "pvp/decks/MatchSlots.h"

REGISTER(PvPDeckTypeComponent)
REGISTER(PvPDeckSortTypeComponent)
REGISTER(ZT_PvPDeckSort)

std::vector<int> ZT_PvPDeckSort::formDeck(const UserCards& sorted, int ceiling) const {
    return MatchSlots::layOut(takeWithinCost(sorted, ceiling), 0);
}
