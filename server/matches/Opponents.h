#pragma once
#include "data/records/Social.h"
#include "server/Player.h"

/// Somebody whom the player may challenge.
struct P_OPPONENT : Record<P_OPPONENT> {
    INT(USER_ID, 0);
    INT(STRENGTH, 0);
    // Thousandths of his leaders' attack, and of all other values of his cards.
    INT(ATTACK_FORM, 1000);
    INT(OTHER_FORM, 1000);
    TXT(PRIZE, "");
};

/// Who stands against whom, and for what.
namespace Opponents {
/// A neighbour of each strength, then the accounts that have played most lately. Asked again on the same day, with as many matches
/// behind him and the same deck, they are the same.
ListOf<P_OPPONENT> choose(Player& player, int matches, int streak);
/// The account may be met by others from now on.
void enter(Player& player);

ListOf<L_TEMP_PVP_DECK> cardsOf(Player& other, const P_OPPONENT& offer);
Ref<L_TEMP_PVP_OPPENENT> describe(Player& player, const P_OPPONENT& offer);  // none if he is gone
}  // namespace Opponents
