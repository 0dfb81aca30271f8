#pragma once
#include "data/Record.h"
#include "engine/base/DateTime.h"

/// Something that comes again and again: an event, a draw, a season.
struct S_PERIOD : Record<S_PERIOD> {
    TXT(NAME, "");
    TXT(FIRST, "");  // the start of any one round
    TXT(EVERY, "");  // a span such as "7d", or "month" or "year"
    TXT(LASTS, "");  // a span; empty: until the next round
};

/// One round of a period.
struct Period {
    DateTime start, end;  // the end is its last second
    int number = 0;       // one more for each round: what a player has done in a round is stored with it

    bool holds(const DateTime& now) const { return start <= now && now < end + TimeSpan{1000}; }
};

namespace Calendar {
/// The latest round that has begun; nothing if the row can't be read.
std::optional<Period> latest(const S_PERIOD& period, const DateTime& now);
/// One more for each day.
int day(const DateTime& now);
/// Whether the moment lies between two dates of a table; an empty one sets no bound.
bool within(const DateTime& now, std::string_view start, std::string_view end);
}  // namespace Calendar
