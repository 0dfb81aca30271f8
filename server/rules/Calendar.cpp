/*
 * Finds the round of a repeating period that a moment belongs to, and answers smaller questions
 * about days and date bounds.
 */
#include "server/rules/Calendar.h"

#include "engine/base/Format.h"

namespace {
// Counts in months since year 0: December 2023 plus one is 2023 * 12 + 11 + 1 = 24288, which is
// January 2024. The time since the month began is added afterwards, so a start on the 31st runs
// over into the month after a shorter one.
DateTime monthsLater(const DateTime& date, int months) {
    const int month = date.year() * 12 + date.month() - 1 + months;
    return DateTime(month / 12, month % 12 + 1, 1) + (date - DateTime(date.year(), date.month(), 1));
}
}  // namespace

namespace Calendar {
std::optional<Period> latest(const S_PERIOD& period, const DateTime& now) {
    const auto first = DateTime::parse(period.FIRST);
    const int months = period.EVERY == "month" ? 1 : period.EVERY == "year" ? 12 : 0;
    const int64_t every = TimeSpan::parse(period.EVERY).value_or(TimeSpan()).milliseconds;
    const auto lasts = TimeSpan::parse(period.LASTS);
    if (!first || (!months && !every) || (!lasts && !period.LASTS.empty())) return {};

    auto start = [&](int number) { return months ? monthsLater(*first, number * months) : *first + TimeSpan{number * every}; };
    // Only a first guess, which can be too high. With "7d" and a moment 3 days before FIRST, -3 /
    // 7 is cut to 0, and the loop steps back to round -1.
    int number = months ? ((now.year() - first->year()) * 12 + now.month() - first->month()) / months
                        : int((now - *first).milliseconds / every);
    while (start(number) > now) --number;
    return Period{start(number), (lasts ? start(number) + *lasts : start(number + 1)) - TimeSpan{1000}, number};
}

int day(const DateTime& now) { return (now - DateTime()).days(); }

bool within(const DateTime& now, std::string_view start, std::string_view end) {
    return Period{DateTime::parse(start).value_or(now), DateTime::parse(end).value_or(now)}.holds(now);
}
}  // namespace Calendar
