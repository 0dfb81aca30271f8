/*
 * Sets up the card list on the same object for the raid, with one name for list type and sort
 * condition and the header for used cards.
 */
#include "raid/decks/ZT_WinGuildRaidUseCardList.h"

#include "cards/list/ZT_CardList.h"
#include "cards/sort/ZT_CardSort.h"

REGISTER(ZT_WinGuildRaidUseCardList)

void ZT_WinGuildRaidUseCardList::setParam(const WinParams&) {
    ZT_CardList& list = *get<ZT_CardList>();
    list.eSceneId = ZT_CardList::E_CARD_SCENE::RAID;
    list.eCardListType = CardListType::RaidCardList;
    list.ListType = get<ZT_CardSort>()->CardSortConditionName = "RaidCardList";
    list.IsShowRaidUseCardNumHeader = true;
}
