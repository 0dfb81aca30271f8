/*
 * Checks how ZT_Clock converts between the server's time, the device's time and the time since
 * start-up, and what is built on it: periods, the time machine for debugging and texts for the
 * time left. Tests first call anchor(), which ties the server's time to the present moment, and
 * then move the device's clock or the start-up time.
 */
#include "core/ZT_Clock.h"

#include "../data/Tables.h"
#include "core/ZT_Master.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/object/Time.h"

namespace {
class Clock : public Tables {
protected:
    // Sets the date in the master data along with the clock, so both agree. The text has to be a
    // readable date, as the parsed result is dereferenced at once.
    static void anchor(const char* now) {
        ZT_GameMaster::getInstance().sMasterManagementNowDate = now;
        ZT_Clock::setClock(*DateTime::parse(now));
    }
};
}  // namespace

TEST_F(Clock, ReadsTimeStampsInJapaneseTime) {
    // Stamps count from midnight UTC, which is 09:00 in Japan, so stamp 0 reads 09:00:00.
    for (auto [date, stamp] : {std::pair{"2014-10-28 00:00:00", 1414422000}, {"2020-01-01 09:00:00", 1577836800}, {"1970-01-01 09:00:00", 0}}) {
        EXPECT_EQ(ZT_Clock::getTimeStampFromDateTime(*DateTime::parse(date)), stamp);
        EXPECT_EQ(ZT_Clock::getDateTimeFromTimeStamp(stamp).text(), date);
    }
}

TEST_F(Clock, LeadsFromAnyTimeToAnyOther) {
    using namespace ZT_Clock;
    int64_t device = 1'600'000'000'000;
    // The lambda refers to a local variable, so it has to be taken out again before the test
    // returns.
    DateTime::replaceNow([&device] { return device; });
    anchor("2019-12-31 23:30:00");
    const TimeSpan later = TimeSpan::ofSeconds(90);
    // The three times lie 90 seconds after the anchor and mean the same moment, so each conversion
    // must lead from one to another exactly.
    const DateTime client = getClientTime() + later, server = *DateTime::parse("2019-12-31 23:31:30");
    const int64_t startUp = getStartUpTime() + 90, stamp = getTimeStampFromDateTime(server);
    EXPECT_EQ(getServerTimeFromClientTime(client), server);
    EXPECT_EQ(getServerTimeFromStartUpTime(startUp), server);
    EXPECT_EQ(getClientTimeFromServerTime(server), client);
    EXPECT_EQ(getClientTimeFromServerTimeStamp(stamp), client);
    EXPECT_EQ(getClientTimeFromStartUpTime(startUp), client);
    EXPECT_EQ(getServerTimeStampFromClientTime(getTimeStampFromDateTime(client)), stamp);
    EXPECT_EQ(getServerTimeStampFromStartUpTime(startUp), stamp);
    EXPECT_EQ(getStartUpTimeFromServerTimeStamp(stamp), startUp);
    EXPECT_EQ(getStartUpTimeFromServerTime(server), startUp);
    EXPECT_EQ(getStartUpTimeFromClientTime(client), startUp);

    // Who turns the device's clock on gains no fever.
    device += 3'600'000;
    Time::advance(90, false);
    EXPECT_EQ(getServerTime().text(), "2020-01-01 00:30:00");
    EXPECT_EQ(getServerTimeFever().text(), "2019-12-31 23:31:30");
    DateTime::replaceNow({});
}

TEST_F(Clock, TellsWhetherNowLiesInAPeriod) {
    anchor("2019-12-31 23:30:00");
    // An empty or unreadable bound leaves that side open. The end is exclusive: at 23:30:00 a
    // period that ends at 23:30:00 is over.
    struct {
        const char *start, *end;
        bool inside;
    } cases[] = {
        {"", "", true},
        {"2019-12-31 23:00:00", "2020-01-01 00:00:00", true},
        {"2019-12-31 23:59:59", "", false},
        {"2019/12/31", "2020/01/01", true},
        {"", "2019-12-31 23:30:00", false},
        {"2014-01-01 00:00:00", "2099-12-31 23:59:59", true},
        {"0000-00-00 00:00:00", "broken", true},
    };
    for (auto& [start, end, inside] : cases) EXPECT_EQ(ZT_Master::isInTime(start, end), inside) << start << " - " << end;
    // The count takes 31 days for a month and 372 for a year, here 62 + 7440 + 3 = 7505 days.
    // Results keep the order of dates, but their differences aren't real durations.
    EXPECT_EQ(ZT_Master::convertDateTime("2020-02-03 04:05:06"), (2 * 31 + 20 * 372 + 3) * 86400LL + 4 * 3600 + 5 * 60 + 6);
}

TEST_F(Clock, FollowsTheTimeMachine) {
    anchor("2019-12-31 23:30:00");
    EXPECT_EQ(ZT_Clock::getServerTimeFever().text(), "2019-12-31 23:30:00");
    Time::advance(90, false);
    EXPECT_EQ(ZT_Clock::getServerTimeFever().text("HH:mm"), "23:31");

    using namespace ZT_PlayerPrefs;
    setData(DEBUG_TIME_MACHINE_FLAG, 1);
    setData(DEBUG_TIME_MACHINE_TIME, "2018-01-01 10:00:00");
    EXPECT_EQ(ZT_Clock::getServerTime().text(), "2018-01-01 10:00:00");
    // With the check on, time runs on from the chosen date: 23:31:30 is 90 seconds after the set
    // time, so 10:00:00 becomes 10:01:30. Without it the chosen date stands still.
    setData(DEBUG_TIME_MACHINE_CHECK, 1);
    setData(DEBUG_TIME_MACHINE_SET_TIME, "2019-12-31 23:30:00");
    EXPECT_EQ(ZT_Clock::getServerTime().text("yyyy HH:mm"), "2018 10:01");
    // A date that can't be read switches back to the server's time.
    setData(DEBUG_TIME_MACHINE_TIME, "soon");
    EXPECT_EQ(ZT_Clock::getServerTime().text("HH:mm"), "23:31");
}

TEST_F(Clock, NamesTheLargestUnitLeft) {
    auto left = [](const char* end, std::string_view seconds = "{0}秒") {
        return ZT_Clock::getTimeLimit_toString("2020-01-01 00:00:00", end, seconds, "{0}分", "{0}時間", "{0}日");
    };
    // Smaller units are cut off, not rounded: 2 days and 5 hours give 2, and 5:59:59 gives 5. An
    // end in the past gives an empty text.
    EXPECT_EQ(left("2020-01-03 05:00:00"), "2日");
    EXPECT_EQ(left("2020-01-01 05:59:59"), "5時間");
    EXPECT_EQ(left("2020-01-01 00:00:59"), "59秒");
    EXPECT_EQ(left("2020-01-01 00:00:59", ""), "");
    EXPECT_EQ(left("2019-12-30 00:00:00"), "");
}
