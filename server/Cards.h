#pragma once
#include "server/Player.h"

class Game;

/// What becomes of cards in a player's hands.
namespace Cards {
/// Gives him a new card of the first level and notes it in his book. None if the game has no such card.
Ref<L_CARD> give(Game& game, Player& player, int cardId);
/// Puts his cards with these ids into a deck, the first one as its leader.
void setDeck(Player& player, int deckId, const std::vector<int>& ids);
/// The card book of somebody who has never had a card.
ListOf<L_BOOK> emptyBook(Game& game);
}  // namespace Cards
