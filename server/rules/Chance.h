#pragma once
#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <vector>

/// A row of draws that follows from its seeds alone. What a player leaves to chance comes from `Player::chance`; what has to come
/// out the same whenever it is asked for has seeds of its own: `Chance({game.seed(), neighbour, day})`.
class Chance {
public:
    explicit Chance(std::initializer_list<int64_t> seeds) {
        for (int64_t seed : seeds) state_ = next() ^ uint64_t(seed);
    }

    int below(int count) { return count > 0 ? int(next() % uint64_t(count)) : 0; }
    int between(int least, int most) { return least + below(most - least + 1); }
    bool percent(double share) { return double(next() >> 11) / double(1ull << 53) * 100 < share; }

    /// One of the rows, by a column of weights: `chance.pick(rows, &S_DROP::WEIGHT)`. None if no row has any.
    template <class Rows, class T>
    typename Rows::value_type pick(const Rows& rows, int32_t T::*weight) {
        int total = 0;
        for (auto& row : rows) total += std::max((*row).*weight, 0);
        int drawn = below(total);
        for (auto& row : rows)
            if ((drawn -= std::max((*row).*weight, 0)) < 0) return row;
        return {};
    }
    template <class T>
    void shuffle(std::vector<T>& all) {
        for (int i = int(all.size()); i > 1; --i) std::swap(all[i - 1], all[below(i)]);
    }

private:
    uint64_t next() {  // SplitMix64
        uint64_t z = state_ += 0x9e3779b97f4a7c15;
        z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
        z = (z ^ z >> 27) * 0x94d049bb133111eb;
        return z ^ z >> 31;
    }

    uint64_t state_ = 0;
};
