/*
 * Fills the deck view for the quest held in UserSelectQuestInfo. setupDeck() sends the quest and
 * the supporter to the server, and InitDeckLoad() then reads the deck tables from local data, so
 * the caller must await the first before the second.
 */
#include "quest/select/QuestDecks.h"

#include "cards/decks/DeckRequests.h"
#include "cards/decks/ZT_Deck.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "net/ZT_ApiMng.h"

namespace QuestDecks {
RoutineWait setupDeck(Tracked* owner) {
    using namespace UserSelectQuestInfo;
    return ZT_ApiMng::answer<GetUserDeckStatusAPI>(owner, SelectFriendId, SelectAreaId, SelectStageId, SelectQuestId, int(isEvent()), 0, UserRaidBossId);
}

void InitDeckLoad(ZT_Deck& deck) {
    using ZT_LocalData::loadData;
    deck.Init(0, loadData<L_DECK_STATUS>(), loadData<L_DECK_SPECIAL_CARD>(), loadData<L_DECK_EVENT_SPECIAL_CARD>(), loadData<L_DECK_LEADER_SPECIAL_CARD>());
    deck.TurnOffChangeMainDeckButton();
    deck.SetLimitDeckCards(deck.SelectDeckId, false);
    deck.SetDeckTotalParameter();
    showSupporter(deck);
}

// Ends with a reload of the totals, as the supporter's card has just been set.
void showSupporter(ZT_Deck& deck) {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    deck.SetFriendCard(UserSelectQuestInfo::SelectFriendCardData, master.nUserDeckStatusFriendSpecialCard == 1,
                       master.nUserDeckStatusFriendEventSpecialCard == 1);
    deck.ReloadDeckTotalParameter();
}
}  // namespace QuestDecks
