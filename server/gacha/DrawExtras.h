#pragma once
#include "server/gacha/Draws.h"

/// A cell of a stamp sheet. The last sheet of a side comes again and again.
struct S_GACHA_SHEET : Record<S_GACHA_SHEET> {
    INT(SPECIAL_GACHA_ID, 0);
    INT(SIDE, 1);  // 1 for single draws, 2 for the others
    INT(SHEET, 1);
    TXT(GOODS, "");  // one good
    INT(SKIP_TARGET, 0);
};

/// What a full gauge pays: one row after the other, and round again.
struct S_GACHA_VOLTAGE : Record<S_GACHA_VOLTAGE> {
    TXT(GOODS, "");
};

/// Each draw stamps one open cell, by chance.
namespace Sheets {
struct Side {
    int id, side;
};
int count(Definitions& tables, Side side);  // of sheets with contents of their own
ListOf<S_GACHA_SHEET> contents(Definitions& tables, Side side, int number);
int current(Player& player, Side side);  // the number of the one that he is at
/// With his stamps, if he is at it.
ListOf<L_SPECIAL_GACHA> cells(Player& player, Side side, int number);

struct Stamped {
    ListOf<L_SPECIAL_GACHA> cells;  // none if there is no such sheet
    Text message;
};
Stamped stamp(Player& player, Side side);
/// Goes on to the next one. False unless he is at this one and has one of its main prizes.
bool skip(Player& player, Side side, int number);
}  // namespace Sheets

/// Draws fill a gauge. When it is full it pays out, and a fever with better rates begins.
namespace Voltage {
inline constexpr int full = 300, feverSeconds = 900;

int points(Player& player);
int feverStart(Player& player);  // as a time stamp; 0 outside of a fever

struct Rise {
    int before, after;
    std::vector<Goods::List> fillings;
};
Rise raise(Player& player, int points);
}  // namespace Voltage

/// The rare cards that players have drawn lately.
namespace Finds {
void note(Player& player, const M_CARD& card);
ListOf<L_BREAKING_NEWS> latest(Game& game);  // the newest first
}  // namespace Finds
