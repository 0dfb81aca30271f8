/*
 * Counts what a player does, in all and for the current day, and passes each count on to the
 * missions. `measure` reads these sums by name, besides his level and how often he cleared a
 * quest.
 */
#include "server/rules/Deeds.h"

#include "server/Game.h"
#include "server/activities/Missions.h"
#include "server/quest/Progress.h"

namespace Deeds {
void count(Player& player, std::string_view deed, int times) {
    if (times <= 0) return;
    P_DEED& row = player.row(&P_DEED::NAME, Text(deed));
    const int day = Calendar::day(player.game.now());
    // Stores today and compares the day before it, so the first deed of a day starts from 0.
    if (std::exchange(row.DAY, day) != day) row.THAT_DAY = 0;
    // Stops at the highest int instead of overflowing.
    for (int32_t* sum : {&row.TOTAL, &row.THAT_DAY}) *sum += std::min(times, INT32_MAX - *sum);
    Missions::notice(player, deed, times);
    // "a.b.c" counts for "a.b" and "a" too.
    if (const size_t dot = deed.rfind('.'); dot != deed.npos) count(player, deed.substr(0, dot), times);
}

int total(Player& player, std::string_view deed) {
    const auto row = player.rows<P_DEED>().find(&P_DEED::NAME, Text(deed));
    return row ? row->TOTAL : 0;
}

int today(Player& player, std::string_view deed) {
    const auto row = player.rows<P_DEED>().find(&P_DEED::NAME, Text(deed));
    return row && row->DAY == Calendar::day(player.game.now()) ? row->THAT_DAY : 0;
}

int measure(Player& player, std::string_view what) {
    constexpr std::string_view cleared = "cleared ";
    if (what == "rank") return player.status.LV;
    if (!what.starts_with(cleared)) return total(player, what);
    const auto quest = player.rows<P_QUEST>().find(&P_QUEST::QUEST, Text(what.substr(cleared.size())));
    return quest ? quest->CLEAR_COUNT : 0;
}
}  // namespace Deeds
