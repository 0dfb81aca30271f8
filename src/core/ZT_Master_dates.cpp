/*
 * Turns date texts into plain numbers, so that periods can be checked against the server's time by
 * simple comparison.
 */
#include "core/ZT_Clock.h"
#include "core/ZT_Master.h"

namespace {
int64_t dayOf(const DateTime& date) {
    // 372 is twelve months of 31 days. 5 March 2024 gives 93 + 24 * 372 + 5 = 9026.
    return date.month() * 31 + date.year() % 100 * 372 + date.day();
}
}  // namespace

namespace ZT_Master {
int64_t convertDateDay(std::string_view sTime) {
    auto date = DateTime::parse(sTime);
    return date ? dayOf(*date) : 0;
}

int64_t convertDateTime(std::string_view sTime) {
    auto date = DateTime::parse(sTime);
    return date ? dayOf(*date) * 86400 + date->hour() * 3600 + date->minute() * 60 + date->second() : 0;
}

bool isInTime(std::string_view sStartDate, std::string_view sEndDate) {
    int64_t now = convertDateTime(ZT_Clock::getServerTime().text());
    int64_t start = convertDateTime(sStartDate), end = convertDateTime(sEndDate);
    return (!start || now >= start) && (!end || now < end);
}
}  // namespace ZT_Master
