#pragma once
#include "engine/base/DateTime.h"

/// The day to which a moment counts for login sheets, at its midnight. Such a day begins at 04:00:00.
inline DateTime loginDayOf(const DateTime& moment) { return (moment - TimeSpan::ofSeconds(4 * 3600)).date(); }
