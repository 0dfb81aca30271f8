#pragma once
#include "engine/base/DateTime.h"

/// The game server's time, known without asking it each time: anchored at every home data load, it goes on with the device's
/// clock or, where that matters, with the time since the start. Time stamps count seconds as the server does, in Japanese time.
namespace ZT_Clock {
void setClock(const DateTime& dTime);

/// What nearly everybody asks for. Before the first anchoring it is the device's time.
DateTime getServerTime();
/// By the time since the start, so that nobody gains by changing the device's clock; the debug time machine counts.
DateTime getServerTimeFever();
DateTime getServerTimeTimeMachine();  // the same, but always the true one
/// What the time machine shows. None while it is off, or if what is stored of it is no date.
std::optional<DateTime> getChosenTime();
DateTime getClientTime();
inline bool verifyTimeClient() { return false; }  // neither of the device's clocks is trusted by itself
inline bool verifyTimeStartUp() { return false; }
int64_t getStartUpTime();  // whole seconds since the start

/// Whether the text is a moment of the server's present day.
bool isToday(std::string_view sDate);

int64_t getTimeStampFromDateTime(const DateTime& dTime);
DateTime getDateTimeFromTimeStamp(int64_t nTimeStamp);

// Between the server's time, the device's and the seconds since the start.
DateTime getServerTimeFromClientTime(const DateTime& dTime);
DateTime getClientTimeFromServerTime(const DateTime& dTime);
DateTime getClientTimeFromServerTimeStamp(int64_t nTimeStamp);
int64_t getServerTimeStampFromClientTime(int64_t nTime);
int64_t getServerTimeStampFromStartUpTime(int64_t nTime);
int64_t getStartUpTimeFromServerTimeStamp(int64_t nTimeStamp);
DateTime getServerTimeFromStartUpTime(int64_t nTime);
DateTime getClientTimeFromStartUpTime(int64_t nTime);
int64_t getStartUpTimeFromServerTime(const DateTime& dTime);
int64_t getStartUpTimeFromClientTime(const DateTime& dTime);

/// From now, in whole seconds, or from `sStTime` to `sEdTime`; below zero once it is over. 0 for what is no date.
TimeSpan getTimeLimit(std::string_view sEdTime);
TimeSpan getTimeLimit(std::string_view sStTime, std::string_view sEdTime);
/// In the largest unit that is not 0 and has a text: "あと{0}日". Empty when nothing is left.
Text getTimeLimit_toString(TimeSpan diffTime, std::string_view sSeconds, std::string_view sMinutes, std::string_view sHours,
                           std::string_view sDays);
Text getTimeLimit_toString(std::string_view sEdTime, std::string_view sSeconds, std::string_view sMinutes, std::string_view sHours,
                           std::string_view sDays);
Text getTimeLimit_toString(std::string_view sStTime, std::string_view sEdTime, std::string_view sSeconds, std::string_view sMinutes,
                           std::string_view sHours, std::string_view sDays);
}  // namespace ZT_Clock
