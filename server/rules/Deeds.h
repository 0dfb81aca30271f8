#pragma once
#include "server/Player.h"

/// How often a player has done something.
struct P_DEED : Record<P_DEED> {
    TXT(NAME, "");
    INT(TOTAL, 0);
    INT(DAY, 0);  // of the latest time
    INT(THAT_DAY, 0);
};

/// Counts what missions wait for. A deed is named from the general to the special, and counts for each of its beginnings:
/// "quest.clear.1.2" also for "quest.clear.1", "quest.clear" and "quest".
namespace Deeds {
void count(Player& player, std::string_view deed, int times = 1);
int total(Player& player, std::string_view deed);
int today(Player& player, std::string_view deed);
/// What titles and missions go by: "rank", "cleared QUEST" (how often), or a deed's total.
int measure(Player& player, std::string_view what);
}  // namespace Deeds
