#pragma once
#include "engine/base/Text.h"

/// Helpers that the whole game uses. Those that turn replies into records stand in data/Filler.h.
namespace ZT_Master {
/// A date as a number that orders dates, in days or seconds; every month counts 31 days. 0 for what is no date.
int64_t convertDateDay(std::string_view sTime);
int64_t convertDateTime(std::string_view sTime);
/// Whether the server's time lies in a period, its end excluded. A bound that is no date is open.
bool isInTime(std::string_view sStartDate, std::string_view sEndDate);
}  // namespace ZT_Master
