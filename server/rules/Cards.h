#pragma once
#include "data/records/Cards.h"
#include "server/Player.h"

/// A card that a player owns.
struct P_CARD : Record<P_CARD> {
    INT(ID, 0);
    INT(CARD_ID, 0);
    INT(LV, 1);
    INT(EXP, 0);  // within its level
    INT(SKILL_LV, 1);
    INT(LIMIT_BREAK_COUNT, 0);
    INT(FAVORITE, 0);
    INT(IS_NEW, 1);
    INT(ATT_ADD, 0);  // by power items
    INT(DEF_ADD, 0);
    INT(HP_ADD, 0);
};

/// A card that he has ever had.
struct P_BOOK : Record<P_BOOK> {
    INT(CARD_ID, 0);
};

/// A card that counts more in matches. Its NORMAL_SP_EFFECT_TEXT tells the same figures.
struct S_MATCH_CARD : Record<S_MATCH_CARD> {
    INT(CARD_ID, 0);
    INT(PVP_SP_EFFECT_TYPE, 0);  // which of its values: see `MatchSlots::raises`
    INT(PERCENT, 0);             // on top
};

/// What becomes of cards in a player's hands. L_CARD, L_CARD_POWER and L_BOOK are worked out here.
namespace Cards {
/// A new card of the first level, noted in his book; none if the game has no such card. `Goods::give` minds the size of the box.
Ref<P_CARD> add(Player& player, int cardId);
Ref<P_CARD> find(Player& player, int id);
void remove(Player& player, int id);
/// A favourite, or in any deck: no request may take it away.
bool isLocked(Player& player, const P_CARD& card);
/// The ids of his copies of a card that are not locked, the least grown first.
std::vector<int> spare(Player& player, int cardId);

/// With what the game says of it and the values of its level, the power items' additions included. None if the game no longer has it.
Ref<L_CARD> describe(Definitions& tables, const P_CARD& card);
/// The experience that leads from a level to the next.
int levelWidth(int level);
int highestLevel(const M_CARD& definition, int limitBreaks);
}  // namespace Cards
