/*
 * Turns table date texts into answers measured against the server's clock. A text passes one
 * strict reader first, except in the same-day check, and one that is refused ends as false, -1 or
 * the ended wording, depending on the function asked.
 */
#include "quest/QuestDates.h"

#include <algorithm>

#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"

namespace {
/// Only the whole form counts, with all six numbers.
std::optional<DateTime> readTableDate(std::string_view text) {
    // A bare "2024-01-05" has its two dashes but no colons, so it is refused before parsing.
    return std::ranges::count(text, '-') == 2 && std::ranges::count(text, ':') == 2 ? DateTime::parse(text) : std::nullopt;
}

Text timeLeftUntil(std::string_view end, const Text& wording) {
    constexpr int farOff = 60;  // days
    const auto date = readTableDate(end);
    // A text that is no date leaves a zero span, which falls through to the ended wording just as
    // a past date's negative span does.
    const TimeSpan left = date ? *date - ZT_Clock::getServerTime() : TimeSpan();
    // Units are tried from the largest down: 1 day and 5 hours reads as 1 day, 59 days still show,
    // 60 give an empty text.
    if (left.days() >= farOff) return "";
    if (left.days() > 0) return ZT_CommonText::Get(wording + "LeftDay", left.days());
    if (left.hours() > 0) return ZT_CommonText::Get(wording + "LeftHour", left.hours());
    if (left.minutes() > 0) return ZT_CommonText::Get(wording + "LeftMinute", left.minutes());
    return ZT_CommonText::Get("EndEvent");
}
}  // namespace

namespace QuestDates {
bool calEventDate(std::string_view targetData, EventStatus status) {
    const auto date = readTableDate(targetData);
    if (!date) return false;
    const int64_t then = date->toUnix(), now = ZT_Clock::getServerTime().toUnix();
    return status == EventStart ? then < now : status == EventEnd && then > now;
}

Text CalDate(std::string_view targetData) { return timeLeftUntil(targetData, ""); }
Text CalDateWeekLimitQuest(std::string_view targetData) { return timeLeftUntil(targetData, "WeekQuestLimit"); }

bool CheckSameDay(std::string_view targetData) { return ZT_Clock::isToday(targetData); }

int GetDayOfWeek() { return ZT_Clock::getServerTime().weekday(); }

int GetDayOfWeek(std::string_view targetData) {
    const auto date = readTableDate(targetData);
    return date ? date->weekday() : -1;
}
}  // namespace QuestDates
