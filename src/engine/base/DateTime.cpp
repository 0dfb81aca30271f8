/*
 * Keeps a date as one count of milliseconds from the start of year 1 and converts it to and from
 * calendar parts, text and Unix time. std::chrono does the calendar arithmetic, and the C library
 * knows the device's zone. The constructor, the Unix conversions and the addition of spans hold
 * the count between 0 and `last`; the divisions and remainders that read its parts rely on it not
 * being negative. The current time is read in one function, where a replaced clock takes
 * precedence.
 */
#include "engine/base/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"

namespace {
using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int64_t perSecond = 1000, perMinute = 60 * perSecond, perHour = 60 * perMinute, perDay = 24 * perHour;

// Whole days since 0001-01-01, which is itself day 0; 1970-01-01 is day 719162.
constexpr int64_t daysUntil(int year, unsigned month, unsigned day) {
    auto date = [](int y, unsigned m, unsigned d) {
        return sys_days(year_month_day(std::chrono::year(y), std::chrono::month(m), std::chrono::day(d))).time_since_epoch();
    };
    return (date(year, month, day) - date(1, 1, 1)).count();
}
constexpr int64_t unixEpoch = daysUntil(1970, 1, 1) * perDay;
constexpr int64_t last = daysUntil(9999, 12, 31) * perDay + perDay - 1;

std::function<int64_t()> replacedClock;

int64_t unixMilliseconds() {
    using namespace std::chrono;
    return replacedClock ? replacedClock() : duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

year_month_day calendar(int64_t milliseconds) {
    // chrono counts days from 1970, so the epoch's days are taken off; earlier dates give negative
    // days, which it accepts.
    return sys_days(std::chrono::days(milliseconds / perDay - unixEpoch / perDay));
}

unsigned lastDayOf(int year, int month) {
    // Leap years are accounted for: February 2024 gives 29. The name is qualified because plain
    // `last` is the millisecond bound above.
    return unsigned((std::chrono::year(year) / month / std::chrono::last).day());
}

/// One or two digits at the front, which are taken away; -1 without any.
int takeNumber(std::string_view& text) {
    int number = 0;
    size_t count = 0;
    // Stops after two digits, so "123" gives 12 and leaves "3" for the caller to refuse.
    for (; count < std::min<size_t>(text.size(), 2) && text[count] >= '0' && text[count] <= '9'; ++count)
        number = number * 10 + (text[count] - '0');
    text.remove_prefix(count);
    return count ? number : -1;
}

bool take(std::string_view& text, char c) {
    if (!text.starts_with(c)) return false;
    text.remove_prefix(1);
    return true;
}
}  // namespace

std::optional<TimeSpan> TimeSpan::parse(std::string_view text) {
    constexpr std::string_view units = "smhd";
    constexpr int64_t seconds[] = {1, 60, 60 * 60, 24 * 60 * 60};
    if (text.empty()) return {};
    TimeSpan sum;
    while (!text.empty()) {
        // Each round takes a number and its unit from the front: "1d12h" adds 86400 and then 43200
        // seconds, 129600000 ms in all. Units may repeat and come in any order. A number without a
        // unit, or one that can't be read or is negative, voids the whole text.
        const size_t unit = text.find_first_of(units);
        const int count = unit == text.npos ? -1 : readInt(text.substr(0, unit)).value_or(-1);
        if (count < 0) return {};
        sum.milliseconds += count * seconds[units.find(text[unit])] * 1000;
        text.remove_prefix(unit + 1);
    }
    return sum;
}

TimeSpan TimeSpan::ofSeconds(double seconds) { return {toLong(std::round(seconds * perSecond))}; }
int TimeSpan::days() const { return toInt(double(milliseconds / perDay)); }
// A remainder has the sign of the span: -90 minutes read as -1 hour and -30 minutes.
int TimeSpan::hours() const { return int(milliseconds / perHour % 24); }
int TimeSpan::minutes() const { return int(milliseconds / perMinute % 60); }
int TimeSpan::seconds() const { return int(milliseconds / perSecond % 60); }

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
    year = std::clamp(year, 1, 9999);
    month = std::clamp(month, 1, 12);
    // The day comes after year and month because its bound depends on them: 2023-02-31 becomes
    // 2023-02-28.
    day = std::clamp(day, 1, int(lastDayOf(year, month)));
    milliseconds_ = daysUntil(year, month, day) * perDay + std::clamp(hour, 0, 23) * perHour +
                    std::clamp(minute, 0, 59) * perMinute + std::clamp(second, 0, 59) * perSecond +
                    std::clamp(millisecond, 0, 999);
}

std::optional<DateTime> DateTime::parse(std::string_view text) {
    size_t yearLength = text.find_first_not_of("0123456789");
    // A result of 4 also proves that text[4] exists, since text of digits alone gives npos.
    if (yearLength != 4 || (text[4] != '-' && text[4] != '/')) return {};
    char separator = text[4];
    // The year is read as two pairs, 20 and 24 for 2024, because takeNumber takes at most two
    // digits.
    int century = takeNumber(text), year = century * 100 + takeNumber(text);
    take(text, separator);
    int month = takeNumber(text);
    if (!take(text, separator)) return {};
    int day = takeNumber(text), hour = 0, minute = 0, second = 0;
    // Missing digits arrive as -1 and fail here. The month is checked before lastDayOf is called
    // with it.
    if (year < 1 || month < 1 || month > 12 || day < 1 || day > int(lastDayOf(year, month))) return {};
    if (!text.empty()) {
        if (!take(text, ' ')) return {};
        hour = takeNumber(text);
        if (!take(text, ':')) return {};
        minute = takeNumber(text);
        if (take(text, ':')) second = takeNumber(text);
        // Text that ends in a colon has left second at -1 and is refused, as is anything after the
        // last number.
        if (!text.empty() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return {};
    }
    return DateTime(year, month, day, hour, minute, second);
}

DateTime DateTime::now() {
    int64_t time = unixMilliseconds();
    // The zone conversion works in whole seconds, so the milliseconds are split off and added
    // again.
    return localFromUnix(time / perSecond) + TimeSpan{time % perSecond};
}
int64_t DateTime::unixNow() { return unixMilliseconds() / perSecond; }
void DateTime::replaceNow(std::function<int64_t()> clock) { replacedClock = std::move(clock); }

DateTime DateTime::fromUnix(int64_t seconds) {
    DateTime time;
    // Clamped while still in seconds, so that the multiplication can't overflow. The highest
    // result is 9999-12-31 23:59:59.
    time.milliseconds_ = std::clamp(seconds, -unixEpoch / perSecond, (last - unixEpoch) / perSecond) * perSecond + unixEpoch;
    return time;
}

DateTime DateTime::localFromUnix(int64_t seconds) {
    std::tm parts{};
    std::time_t time = seconds;
    // localtime_r fails when the year doesn't fit its field; fromUnix then gives the nearest end
    // of the range.
    if (!localtime_r(&time, &parts)) return fromUnix(seconds);
    return DateTime(parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec);
}

// Each term is divided before the subtraction, because dividing a negative difference would round
// towards zero: half a second before 1970 gives -1, not 0.
int64_t DateTime::toUnix() const { return milliseconds_ / perSecond - unixEpoch / perSecond; }

int64_t DateTime::localToUnix() const {
    std::tm parts{};
    parts.tm_year = year() - 1900;
    parts.tm_mon = month() - 1;
    parts.tm_mday = day();
    parts.tm_hour = hour();
    parts.tm_min = minute();
    parts.tm_sec = second();
    parts.tm_isdst = -1;  // to be found out
    return std::mktime(&parts);
}

int DateTime::year() const { return int(calendar(milliseconds_).year()); }
int DateTime::month() const { return int(unsigned(calendar(milliseconds_).month())); }
int DateTime::day() const { return int(unsigned(calendar(milliseconds_).day())); }
int DateTime::hour() const { return int(milliseconds_ / perHour % 24); }
int DateTime::minute() const { return int(milliseconds_ / perMinute % 60); }
int DateTime::second() const { return int(milliseconds_ / perSecond % 60); }
int DateTime::millisecond() const { return int(milliseconds_ % perSecond); }
// Day 0 was a Monday, hence the 1 that is added. For 1970-01-01, 719163 % 7 gives 4, a Thursday.
int DateTime::weekday() const { return int((milliseconds_ / perDay + 1) % 7); }

DateTime DateTime::date() const {
    DateTime midnight;
    midnight.milliseconds_ = milliseconds_ - milliseconds_ % perDay;
    return midnight;
}

Text DateTime::text(std::string_view pattern) const {
    const std::pair<std::string_view, int> parts[] = {{"yyyy", year()}, {"MM", month()},  {"dd", day()},
                                                      {"HH", hour()},   {"mm", minute()}, {"ss", second()}};
    Text out;
    while (!pattern.empty()) {
        // Case tells the month MM from the minute mm. A single "M" matches no part and is copied
        // as it stands.
        auto part = std::find_if(std::begin(parts), std::end(parts), [&](auto& part) { return pattern.starts_with(part.first); });
        if (part == std::end(parts)) {
            out += pattern[0];
            pattern.remove_prefix(1);
            continue;
        }
        std::string digits = std::to_string(part->second);
        // Filled with zeros to the length of the pattern part, so month 7 becomes "07". No value
        // has more digits than its part, as years end at 9999; otherwise the subtraction would
        // wrap.
        out += std::string(part->first.size() - digits.size(), '0') + digits;
        pattern.remove_prefix(part->first.size());
    }
    return out;
}

DateTime DateTime::operator+(TimeSpan span) const {
    DateTime sum;
    // The span is clamped first, so that its sum with a count from 0 to `last` stays far within 64
    // bits.
    sum.milliseconds_ = std::clamp<int64_t>(milliseconds_ + std::clamp(span.milliseconds, -last, last), 0, last);
    return sum;
}
// The lowest 64-bit number can't be negated, so the span is raised to -last before its sign
// changes.
DateTime DateTime::operator-(TimeSpan span) const { return *this + TimeSpan{-std::max(span.milliseconds, -last)}; }
TimeSpan DateTime::operator-(const DateTime& other) const { return {milliseconds_ - other.milliseconds_}; }
DateTime DateTime::addDays(int days) const { return *this + TimeSpan{days * perDay}; }
