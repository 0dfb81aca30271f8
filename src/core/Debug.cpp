/*
 * Passes messages to the engine's log in debug builds only, and measures time with a steady clock
 * that changes to the system time don't disturb. `TimeStart` comes first, then laps, then one of
 * the `EndTime` texts, which read the clock without stopping it.
 */
#include "core/Debug.h"

#include <chrono>

#include "engine/base/Dict.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/object/Time.h"

namespace {
using Clock = std::chrono::steady_clock;

// Not the frame's time: a lap may begin and end within one frame.
Clock::time_point startTime = Clock::now();
// None until `TimeStart`; laps asked for earlier return 0 and aren't noted.
std::optional<Dict<Text, float>> lapTimes;

float sinceStart() { return std::chrono::duration<float>(Clock::now() - startTime).count(); }
}  // namespace

namespace Debug {
bool isDebugBuild() { return ::Log::debug(); }

void Log(std::string_view message, std::source_location at) {
    // Handing on `at` keeps the caller's place in the log instead of this one.
    if (isDebugBuild()) logInfo(message, at);
}
void LogWarning(std::string_view message, std::source_location at) {
    if (isDebugBuild()) logWarning(message, at);
}
void LogError(std::string_view message, std::source_location at) {
    if (isDebugBuild()) logError(message, at);
}
void LogException(std::string_view message, std::source_location at) {
    if (isDebugBuild()) logException(message, at);
}

void Break() {
    if (isDebugBuild()) Time::setScale(0);
}

void TimeStart() {
    lapTimes.emplace();
    startTime = Clock::now();
}

float TimeLap(std::string_view sKey) {
    if (!lapTimes) return 0;
    // Read before the name is worked out, so that this work doesn't count.
    float time = sinceStart();
    bool taken = sKey.empty() || lapTimes->has(sKey);
    lapTimes->set(taken ? toText(int(lapTimes->size())) : Text(sKey), time);
    return time;
}

Text EndTime_ToString() {
    return format("EndTime : {0}【LapCount:{1}】", sinceStart(), lapTimes ? lapTimes->size() : 0);
}

Text EndTime_ToString_InLaptime() {
    std::string text;
    int number = 0;
    float previous = 0;
    // The loop walks a temporary copy, or an empty one if nothing was started.
    for (auto& [name, time] : lapTimes ? *lapTimes : Dict<Text, float>()) {
        // Laps at 1.5 and 4 seconds show "-" and 2.5.
        Text difference = previous == 0 ? Text("-") : toText(time - previous);
        text += format("Lap[{0}] : {1}( {2} )【{3}】\n", ++number, time, difference, name);
        previous = time;
    }
    return text + format("EndTime : {0}", sinceStart());
}
}  // namespace Debug
