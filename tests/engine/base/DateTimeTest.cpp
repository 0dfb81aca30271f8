/*
 * Tests dates made from text, by arithmetic and from Unix time. Time is counted in milliseconds
 * from the year 1 to the end of 9999, and a result outside is held at the nearer end instead of
 * wrapping. The last test changes the time zone of the process and the clock, and puts both back
 * for the tests that follow.
 */
#include "engine/base/DateTime.h"

#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

TEST(DateTime, ReadsTheKnownFormsOnly) {
    for (auto [text, expected] : {std::pair{"2015-01-09", "2015-01-09 00:00:00"},
                                  {"2015/1/9 3:04", "2015-01-09 03:04:00"},
                                  {"2016-02-29 23:59:59", "2016-02-29 23:59:59"},
                                  {"9999-12-31 1:2:3", "9999-12-31 01:02:03"},
                                  {"0001-01-01", "0001-01-01 00:00:00"}}) {
        auto time = DateTime::parse(text);
        ASSERT_TRUE(time) << text;
        EXPECT_EQ(time->text(), expected);
    }
    for (const char* text : {"", "0000-00-00 00:00:00", "0000-01-01", "2015-02-29", "2015-13-01", "2015-1", "15-01-09",
                             "2015-01/09", "2015--1-9", "2015-01-09 24:00", "2015-01-09 3", "2015-01-09 03:60", "2015-01-09 03:04:05.6",
                             "2015-01-09T03:04", "2015-01-09 ", " 2015-01-09", "2015-001-09", "2015-01-09 03:04:", "20150109"})
        EXPECT_FALSE(DateTime::parse(text)) << text;
}

TEST(DateTime, CountsAndWrites) {
    DateTime time(2024, 2, 28, 23, 59, 58, 999);
    // TimeSpan counts milliseconds, so 1 carries the .999 over into the next second.
    EXPECT_EQ((time + TimeSpan{1}).text(), "2024-02-28 23:59:59");
    // A single M or d is plain text. 2024 has a February 29, so two days lead to March 1.
    EXPECT_EQ(time.addDays(2).text("M月d日 yyyyMMdd 期限：yyyy年MM月dd日\nHH:mm"), "M月d日 20240301 期限：2024年03月01日\n23:59");
    EXPECT_EQ(time.weekday(), 3);
    EXPECT_EQ(DateTime(1900, 3, 1) - DateTime(1900, 2, 28), TimeSpan::ofSeconds(86400));

    TimeSpan span = DateTime(2015, 1, 1) - DateTime(2015, 1, 3, 4, 5, 6);
    EXPECT_EQ(std::tuple(span.days(), span.hours(), span.minutes(), span.seconds()), std::tuple(-2, -4, -5, -6));

    EXPECT_EQ((DateTime(9999, 12, 31) + TimeSpan{INT64_MAX}).year(), 9999);
    // Taking away INT64_MIN must lead forward, though its negative doesn't fit into 64 bits.
    EXPECT_EQ((DateTime() - TimeSpan{INT64_MIN}).year(), 9999);
    EXPECT_EQ(DateTime().addDays(-1), DateTime());
    // Parts that are too large are lowered, not carried over: day 31 becomes 28 and hour 25
    // becomes 23.
    EXPECT_EQ(DateTime(2015, 2, 31, 25), DateTime(2015, 2, 28, 23));
}

TEST(DateTime, GoesThroughUnixTimeAndZones) {
    EXPECT_EQ(DateTime::fromUnix(1'000'000'000).text(), "2001-09-09 01:46:40");
    EXPECT_EQ(DateTime::fromUnix(-1).text(), "1969-12-31 23:59:59");
    EXPECT_EQ(DateTime::fromUnix(INT64_MAX).year(), 9999);
    EXPECT_EQ(DateTime::fromUnix(INT64_MIN), DateTime());
    for (int64_t seconds : {-62135596800, -1L, 0L, 253402300799}) EXPECT_EQ(DateTime::fromUnix(seconds).toUnix(), seconds);

    const char* zone = getenv("TZ");
    // Copied, since setenv() may overwrite what getenv() points to.
    std::string before = zone ? zone : "";
    // The sign in TZ counts westwards, so -9 means nine hours ahead of UTC.
    setenv("TZ", "JST-9", 1);
    tzset();
    EXPECT_EQ(DateTime::localFromUnix(0).text(), "1970-01-01 09:00:00");
    EXPECT_EQ(DateTime(1970, 1, 1, 9).localToUnix(), 0);
    EXPECT_LT(std::abs(DateTime::now().localToUnix() - time(nullptr)), 2);
    // The replacement gives milliseconds since 1970: one day and 123, to which the zone adds nine
    // hours.
    DateTime::replaceNow([] { return 86'400'123; });
    EXPECT_EQ(DateTime::now(), DateTime(1970, 1, 2, 9, 0, 0, 123));
    EXPECT_EQ(DateTime::unixNow(), 86'400);
    DateTime::replaceNow({});
    zone ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
    tzset();
}
