#pragma once
#include "data/records/Battle.h"
#include "data/records/Quests.h"
#include "data/records/Social.h"
#include "server/Player.h"
#include "server/quest/QuestId.h"

/// A card that counts more in an event. The figures are percent on top; the card's own texts tell of them.
struct S_EVENT_CARD : Record<S_EVENT_CARD> {
    INT(EVENT_ID, 0);
    INT(CARD_ID, 0);
    INT(ATTACK, 0);         // its own
    INT(LEADER_ATTACK, 0);  // of all cards, when it leads
    INT(POINTS, 0);         // of the event's points that are picked up
};

/// What makes a quest yield more than usual: the campaigns of the islands, and the cards that an event favours.
namespace Bonuses {
/// The factors are 1 where no campaign runs.
L_DOUBLE campaign(Player& player, const QuestId& id);

/// All figures are 0 for a card like any other, and outside of events.
S_EVENT_CARD ofCard(Definitions& tables, const QuestId& id, int cardId);
/// What is added to the attack of a card that goes into this quest behind that leader.
int attackPercent(Definitions& tables, const QuestId& id, int leaderCardId, int cardId);
/// Raises the attack of the cards that go into it, the supporter's too.
void strengthen(Definitions& tables, const QuestId& id, const ListOf<L_TEMP_DECK>& deck);
int pointPercent(Definitions& tables, const QuestId& id, const ListOf<L_TEMP_DECK>& deck);
/// A supporter as he is beside that card of the player's, the leader of the deck.
Ref<L_FRIEND> asSupporter(Player& player, const QuestId& id, const L_FRIEND& other, int deckId, int leaderId);
}  // namespace Bonuses
