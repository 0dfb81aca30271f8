#include "server/rules/Calendar.h"

#include "engine/base/Format.h"

namespace {
DateTime monthsLater(const DateTime& date, int months) {
    const int month = date.year() * 12 + date.month() - 1 + months;
    return DateTime(month / 12, month % 12 + 1, 1) + (date - DateTime(date.year(), date.month(), 1));
}
}  // namespace

namespace Calendar {
std::optional<TimeSpan> span(std::string_view text) {
    constexpr std::string_view units = "smhd";
    constexpr int64_t seconds[] = {1, 60, 60 * 60, 24 * 60 * 60};
    if (text.empty()) return {};
    TimeSpan sum;
    while (!text.empty()) {
        const size_t unit = text.find_first_of(units);
        const int count = unit == text.npos ? -1 : readInt(text.substr(0, unit)).value_or(-1);
        if (count < 0) return {};
        sum.milliseconds += count * seconds[units.find(text[unit])] * 1000;
        text.remove_prefix(unit + 1);
    }
    return sum;
}

std::optional<Period> latest(const S_PERIOD& period, const DateTime& now) {
    const auto first = DateTime::parse(period.FIRST);
    const int months = period.EVERY == "month" ? 1 : period.EVERY == "year" ? 12 : 0;
    const int64_t every = span(period.EVERY).value_or(TimeSpan()).milliseconds;
    const auto lasts = span(period.LASTS);
    if (!first || (!months && !every) || (!lasts && !period.LASTS.empty())) return {};

    auto start = [&](int number) { return months ? monthsLater(*first, number * months) : *first + TimeSpan{number * every}; };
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
