#pragma once
#include <source_location>

#include "engine/base/Format.h"

/// The game's own log, which writes in debug versions only, and a stopwatch for its loading phases.
namespace Debug {
bool isDebugBuild();
void Log(std::string_view message, std::source_location at = std::source_location::current());
void LogWarning(std::string_view message, std::source_location at = std::source_location::current());
void LogError(std::string_view message, std::source_location at = std::source_location::current());
void LogException(std::string_view message, std::source_location at = std::source_location::current());
template <class... Args>
void LogFormat(std::string_view text, const Args&... args) { Log(format(text, args...)); }
template <class... Args>
void LogErrorFormat(std::string_view text, const Args&... args) { LogError(format(text, args...)); }
void Break();  // stops the game's time

/// Begins a measurement without laps.
void TimeStart();
/// Notes and returns the seconds since then. A name that is empty or taken becomes the number of laps so far.
float TimeLap(std::string_view sKey);
Text EndTime_ToString();
Text EndTime_ToString_InLaptime();  // with all laps
}  // namespace Debug
