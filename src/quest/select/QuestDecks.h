#pragma once
#include "engine/object/Routine.h"

class ZT_Deck;

/// The deck view as it stands before the quest of `UserSelectQuestInfo`: on the stage page and on the deck page.
namespace QuestDecks {
/// Asks what each deck comes to there, and what the quest's limits are.
RoutineWait setupDeck(Tracked* owner);
/// With that answer, at the main deck.
void InitDeckLoad(ZT_Deck& deck);
void showSupporter(ZT_Deck& deck);
}  // namespace QuestDecks
