#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

/// What a match costs. They come back one by one, so the menu works them out of what the server has last told.
struct BattlePoints {
    int count;
    int secondsToNext;  // 0: none is on its way

    /// So many seconds after the moment at which there were `stored`.
    static BattlePoints after(double seconds, int stored, int most, int64_t period) {
        const double regained = period > 0 ? std::trunc(seconds / double(period)) : 0;
        const int count = int(std::clamp<double>(stored + regained, 0, std::max(most, 0)));
        return {count, count < most && period > 0 ? int(period - int64_t(std::fmod(seconds, double(period)))) : 0};
    }
};
