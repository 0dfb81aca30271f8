#pragma once
#include <compare>
#include <functional>
#include <optional>

#include "engine/base/Text.h"

/// A length of time: whole days, hours 0 to 23, minutes and seconds 0 to 59 (all negative below zero).
struct TimeSpan {
    int64_t milliseconds = 0;

    static TimeSpan ofSeconds(double seconds);
    static std::optional<TimeSpan> parse(std::string_view text);  // "90s", "15m", "1d12h"
    int days() const;
    int hours() const;
    int minutes() const;
    int seconds() const;
    double totalSeconds() const { return milliseconds / 1000.0; }
    auto operator<=>(const TimeSpan&) const = default;
};

/// A reading of calendar and clock without a zone, years 1 to 9999, in milliseconds. Whatever leads out of the range is held at
/// its end.
class DateTime {
public:
    DateTime() = default;  // 0001-01-01 00:00:00
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

    /// "yyyy-MM-dd" or "yyyy/MM/dd", alone or with "HH:mm" or "HH:mm:ss", single digits too. Anything else is no date.
    static std::optional<DateTime> parse(std::string_view text);
    /// The device's date and time, in its zone. Games ask the server's clock for all that matters.
    static DateTime now();
    static int64_t unixNow();  // seconds since 1970 UTC
    /// For tests: the device's date comes from here, as milliseconds since 1970 UTC; nothing ends that.
    static void replaceNow(std::function<int64_t()> clock);

    static DateTime fromUnix(int64_t seconds);       // as UTC
    static DateTime localFromUnix(int64_t seconds);  // in the device's zone
    int64_t toUnix() const;                          // read as UTC
    int64_t localToUnix() const;                     // read in the device's zone

    int year() const;
    int month() const;
    int day() const;
    int hour() const;
    int minute() const;
    int second() const;
    int millisecond() const;
    int weekday() const;    // 0 is Sunday
    DateTime date() const;  // its midnight

    /// yyyy, MM, dd, HH, mm and ss stand for their values, all else for itself.
    Text text(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const;
    TimeSpan operator-(const DateTime& other) const;
    DateTime addDays(int days) const;
    auto operator<=>(const DateTime&) const = default;

private:
    int64_t milliseconds_ = 0;  // since 0001-01-01
};
