#pragma once
#include "engine/base/Text.h"

/// What the pages of areas and stages read out of a table's date, "yyyy-MM-dd HH:mm:ss", and the server's present time.
namespace QuestDates {
enum EventStatus { EventStart, EventEnd };

/// Whether a start has passed, or an end still lies ahead. False for this very second, and for what is no date.
bool calEventDate(std::string_view targetData, EventStatus status);
inline bool CheckEventStart(std::string_view targetData) { return calEventDate(targetData, EventStart); }
inline bool CheckEventEnd(std::string_view targetData) { return calEventDate(targetData, EventEnd); }

/// The time left, in its largest unit. Nothing from sixty days on; within the last minute it reads as ended.
Text CalDate(std::string_view targetData);
Text CalDateWeekLimitQuest(std::string_view targetData);  // in the words of a limited offer

bool CheckSameDay(std::string_view targetData);
int GetDayOfWeek();                             // 0 is Sunday
int GetDayOfWeek(std::string_view targetData);  // -1 for what is no date
}  // namespace QuestDates
