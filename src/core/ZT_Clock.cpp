/*
 * Derives server time, device time and seconds since the start from one another. `setClock` notes
 * one moment in the three times, and the conversions add the difference between two of these
 * notes. Before that the notes are 0 and nothing is shifted. While the debug time machine is on
 * and `ZT_GameMaster` holds a date, `getServerTime` goes by `getServerTimeFever` instead of the
 * device's clock.
 */
#include "core/ZT_Clock.h"

#include "core/ZT_GameMaster.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"

namespace {
// 32400 seconds: a clock reading of 09:00 on 1 January 1970 is time stamp 0.
constexpr int64_t zone = 9 * 60 * 60;  // time stamps are read off a clock in Japan

// The moment of the last anchoring in the three times.
int64_t timeServer = 0, timeClient = 0, timeStartUp = 0;

DateTime plus(const DateTime& time, int64_t seconds) { return time + TimeSpan{seconds * 1000}; }

std::optional<DateTime> anchor() { return DateTime::parse(ZT_GameMaster::getInstance().sMasterManagementNowDate); }

bool timeMachine() { return ZT_PlayerPrefs::getData(ZT_PlayerPrefs::DEBUG_TIME_MACHINE_FLAG) == 1; }
}  // namespace

namespace ZT_Clock {
// `dTime` has to be the present moment, because the other two are read now. With server 1000,
// device 940 and start 30, a device time of 950 later gives 1010, and 45 seconds since the start
// give 1015.
void setClock(const DateTime& dTime) {
    timeServer = getTimeStampFromDateTime(dTime);
    timeClient = getTimeStampFromDateTime(getClientTime());
    timeStartUp = getStartUpTime();
}

DateTime getServerTime() {
    // `getServerTimeFever` comes back here when there is no anchor, so without the test for one
    // the two would call each other endlessly while the time machine is on.
    return timeMachine() && anchor() ? getServerTimeFever() : getServerTimeFromClientTime(getClientTime());
}

DateTime getServerTimeFever() {
    if (!anchor()) return getServerTime();
    return getChosenTime().value_or(getServerTimeTimeMachine());
}

std::optional<DateTime> getChosenTime() {
    using namespace ZT_PlayerPrefs;
    if (!timeMachine()) return {};
    const auto set = DateTime::parse(getData(DEBUG_TIME_MACHINE_TIME)), since = DateTime::parse(getData(DEBUG_TIME_MACHINE_SET_TIME));
    if (getData(DEBUG_TIME_MACHINE_CHECK) != 1) return set;  // it stands still
    if (!set || !since) return {};
    // Set to 12:00 when the true time was 10:00, it shows 12:05 at 10:05.
    return *set + (getServerTimeTimeMachine() - *since);
}

DateTime getServerTimeTimeMachine() {
    auto start = anchor();
    // Goes on from the date by the seconds since `setClock`, so both must stem from the same
    // moment. `timeStartUp` is cut to whole seconds, which can put the result up to a second
    // ahead.
    return start ? *start + TimeSpan::ofSeconds(Time::real() - timeStartUp) : getServerTimeFromClientTime(getClientTime());
}

DateTime getClientTime() { return DateTime::now(); }
int64_t getStartUpTime() { return int64_t(Time::real()); }

int64_t getTimeStampFromDateTime(const DateTime& dTime) { return dTime.toUnix() - zone; }
DateTime getDateTimeFromTimeStamp(int64_t nTimeStamp) { return DateTime::fromUnix(nTimeStamp + zone); }

DateTime getServerTimeFromClientTime(const DateTime& dTime) { return plus(dTime, timeServer - timeClient); }
DateTime getClientTimeFromServerTime(const DateTime& dTime) { return plus(dTime, timeClient - timeServer); }
DateTime getClientTimeFromServerTimeStamp(int64_t nTimeStamp) {
    return getClientTimeFromServerTime(getDateTimeFromTimeStamp(nTimeStamp));
}
int64_t getServerTimeStampFromClientTime(int64_t nTime) { return nTime + timeServer - timeClient; }
int64_t getServerTimeStampFromStartUpTime(int64_t nTime) { return nTime + timeServer - timeStartUp; }
int64_t getStartUpTimeFromServerTimeStamp(int64_t nTimeStamp) { return nTimeStamp + timeStartUp - timeServer; }
DateTime getServerTimeFromStartUpTime(int64_t nTime) {
    return getDateTimeFromTimeStamp(getServerTimeStampFromStartUpTime(nTime));
}
DateTime getClientTimeFromStartUpTime(int64_t nTime) { return getDateTimeFromTimeStamp(nTime + timeClient - timeStartUp); }
int64_t getStartUpTimeFromServerTime(const DateTime& dTime) {
    return getStartUpTimeFromServerTimeStamp(getTimeStampFromDateTime(dTime));
}
int64_t getStartUpTimeFromClientTime(const DateTime& dTime) {
    return getTimeStampFromDateTime(dTime) + timeStartUp - timeClient;
}

TimeSpan getTimeLimit(std::string_view sEdTime) { return getTimeLimit(getServerTime().text(), sEdTime); }

TimeSpan getTimeLimit(std::string_view sStTime, std::string_view sEdTime) {
    auto start = DateTime::parse(sStTime), end = DateTime::parse(sEdTime);
    // A text that is no date gives the same zero span as a limit reached just now.
    return start && end ? *end - *start : TimeSpan();
}

// Goes from days down to the first fitting unit and drops the rest: 2 hours 30 minutes give the
// hours text with 2. Spans below one second, also negative ones, give no text.
Text getTimeLimit_toString(TimeSpan diffTime, std::string_view sSeconds, std::string_view sMinutes, std::string_view sHours,
                           std::string_view sDays) {
    for (auto [number, text] : {std::pair{diffTime.days(), sDays},
                                {diffTime.hours(), sHours},
                                {diffTime.minutes(), sMinutes},
                                {diffTime.seconds(), sSeconds}})
        if (number >= 1 && !text.empty()) return format(text, number);
    return "";
}

Text getTimeLimit_toString(std::string_view sEdTime, std::string_view sSeconds, std::string_view sMinutes, std::string_view sHours,
                           std::string_view sDays) {
    return getTimeLimit_toString(getTimeLimit(sEdTime), sSeconds, sMinutes, sHours, sDays);
}

Text getTimeLimit_toString(std::string_view sStTime, std::string_view sEdTime, std::string_view sSeconds, std::string_view sMinutes,
                           std::string_view sHours, std::string_view sDays) {
    return getTimeLimit_toString(getTimeLimit(sStTime, sEdTime), sSeconds, sMinutes, sHours, sDays);
}
}  // namespace ZT_Clock

// The day changes at midnight of the server's time, and while the time machine is on its date
// counts as today. What is no date gives false.
bool ZT_Clock::isToday(std::string_view sDate) {
    const auto moment = DateTime::parse(sDate);
    return moment && moment->date() == getServerTime().date();
}
