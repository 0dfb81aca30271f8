/*
 * Picks random indexes by weight and counts the characters of a number.
 */
#include <numeric>

#include "core/ZT_Master.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace ZT_Master {
int getNumDigit(int nNum) {
    return int(toText(nNum).size());
}

int getWinningNumber(const std::vector<int>& rate, int nMax) {
    int drawn = Random::range(0, nMax);
    // Weights 50, 30 and 20 with 60 drawn: the first leaves 10, which is below 30, so the index is
    // 1.
    size_t index = 0;
    while (index < rate.size() && drawn >= rate[index]) drawn -= rate[index++];
    return int(index);
}

int getWinningNumber(const std::vector<int>& rate) {
    return getWinningNumber(rate, std::accumulate(rate.begin(), rate.end(), 0));
}
}  // namespace ZT_Master
