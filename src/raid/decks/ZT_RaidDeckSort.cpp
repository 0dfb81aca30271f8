#include "raid/decks/ZT_RaidDeckSort.h"

REGISTER(ZT_RaidDeckSort)

void ZT_RaidDeckSort::Init() {
    ZT_DeckSort::Init();
    if (!CardSortWindowObj) return;
    CardSortWindowObj->setParent(&object());  // the pages' canvas lies below all windows
    CardSortWindowObj->setSizeDelta(vec2(0));
    CardSortWindowObj->setAnchoredPosition(vec2(0));
    CardSortWindowObj->setScale(1);
}
