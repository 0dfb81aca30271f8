#pragma once
#include "cards/decks/DeckLimit.h"
#include "cards/decks/StoredDecks.h"

/// The player with this deck, as the stored tables know him.
DeckLimit::Entrant entrantOf(const UserCards& deck, const DeckStatus& totals);
