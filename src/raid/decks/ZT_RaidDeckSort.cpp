/*
 * Forms a raid deck from cards that have not been used yet, and hangs the formation window under
 * its own object so that it is drawn in front.
 */
#include "raid/decks/ZT_RaidDeckSort.h"

#include "data/ZT_LocalData.h"
#include "data/records/Social.h"

REGISTER(ZT_RaidDeckSort)

void ZT_RaidDeckSort::Init() {
    ZT_DeckSort::Init();
    if (!CardSortWindowObj) return;
    CardSortWindowObj->setParent(&object());  // the pages' canvas lies below all windows
    CardSortWindowObj->setSizeDelta(vec2(0));
    CardSortWindowObj->setAnchoredPosition(vec2(0));
    CardSortWindowObj->setScale(1);
}

std::vector<int> ZT_RaidDeckSort::formDeck(const UserCards& sorted, int ceiling) const {
    const auto used = ZT_LocalData::loadOrEmpty<L_GUILD_RAID_USE_CARD>();
    // Filtered in a copy; the order stays, so the sorting still decides which cards are taken
    // first.
    UserCards rested = sorted;
    std::erase_if(rested, [&](auto& card) { return bool(used->find(&L_GUILD_RAID_USE_CARD::ID_CARD_ID, card->Id)); });
    return takeWithinCost(rested, ceiling);
}
