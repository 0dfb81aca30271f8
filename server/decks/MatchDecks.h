#pragma once
#include "data/records/Social.h"
#include "server/Player.h"

/// A player's decks for matches. He has none until his game has formed the first one. The cards fight with the values that the
/// totals of their groups tell: their own, and more for those of `S_MATCH_CARD`.
namespace MatchDecks {
constexpr int count = 9;

/// The cards of a deck as a match takes them, in the order of their slots. "PLAYER_ID" is left for the match to give.
ListOf<L_TEMP_PVP_DECK> cards(Player& player, int deckId);
/// Those that meet a challenger: his main deck. One who has none with a leader, such as a neighbour, sends that of his quests.
ListOf<L_TEMP_PVP_DECK> defenders(Player& player);
/// Attack, defence and hit points together.
int power(const ListOf<L_TEMP_PVP_DECK>& cards);
}  // namespace MatchDecks
