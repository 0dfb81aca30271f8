#pragma once
#include "data/records/Cards.h"
#include "gacha/DrawCode.h"
#include "server/rules/Goods.h"

/// A draw of cards. Those of one PAGE_ID share a page: a group, or the steps of a step-up draw. The row whose own id that is stands
/// for them in the menu.
struct S_GACHA : Record<S_GACHA, L_GACHA_LIST> {
    INT(PAGE_ID, 0);
    TXT(PERIOD, "");      // of S_PERIOD; none: it runs for ever
    TXT(FREE_EVERY, "");  // "day": its free draws come back; else the player has them once
    INT(SURE_RATE_ID, 0);   // for the last card of eleven
    INT(FEVER_RATE_ID, 0);  // in the place of GACHA_RATE_ID
    INT(ATTRIBUTE_TYPE, 0);  // only such cards
    INT(CARD_TYPE, 0);
    TXT(PICKUP, "");  // ids of cards that share half of the chance of their rarity
    TXT(BONUS, "");   // goods on top of ten cards or more, or of a step
    INT(VOLTAGE, 0);  // points for each card; 0: it has no gauge
    // What its pictures show.
    TXT(HEADLINE, "");
    TXT(CATCH, "");
    TXT(COLOR, "");
    TXT(SHOWN, "");
};

struct S_GACHA_RATE : Record<S_GACHA_RATE> {
    INT(RATE_ID, 0);
    TXT(WEIGHTS, "");  // of the eight rarities
};

/// Which draws there are for a player, what they cost him and what they bring.
namespace Draws {
inline constexpr int ticket = 701;  // pays a single draw in the place of coins
inline constexpr int elevenCards = 11;

Ref<S_GACHA> find(Definitions& tables, int gachaId);

struct Odd {
    Ref<M_CARD> card;
    double percent;
    bool isPickup;
};
/// The chance of every card, the rarest first. Draws and the page of rates both read this.
std::vector<Odd> odds(Definitions& tables, const S_GACHA& gacha, int rateId);
/// The ids of so many cards.
std::vector<int> draw(Definitions& tables, Chance& chance, const S_GACHA& gacha, int count, bool isFever);

bool isRunning(Player& player, const S_GACHA& gacha);
/// Those of a page that he can draw now: of a step-up draw only the step that he is at.
ListOf<S_GACHA> ofPage(Player& player, int pageId);
bool isInMenu(Player& player, const S_GACHA& gacha);
/// With its dates, its pictures and what he has left of it.
Ref<L_GACHA_LIST> describe(Player& player, const S_GACHA& gacha);

bool takesTickets(const S_GACHA& gacha);
bool hasPaidDrawLeft(Player& player, const S_GACHA& gacha);  // the single one for a paid coin, once a day
/// Takes what so many cards cost, and moves a step-up draw on. The reason, if he can't have them.
std::optional<DrawCode::Refusal> charge(Player& player, const S_GACHA& gacha, int count, bool isPaidDraw);

/// Gives rewards beside the cards. What the reply of a draw can't carry goes to the present box.
void reward(Player& player, const Goods::List& goods);
bool comesAsPresent(const Good& good);
}  // namespace Draws
