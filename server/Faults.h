#pragma once
#include <mutex>
#include <random>
#include <set>
#include <vector>

#include "engine/base/Text.h"

/// What goes wrong on demand, so that tests see how the client takes it.
class Faults {
public:
    /// See docs/server.md.
    static inline const std::set<std::string> kinds{"code", "status", "guild", "raid", "delay", "stall", "cut", "close", "half", "garbage", "any"};
    struct Fault {
        Text script;    // of the requests it hits, or the name of a bundle; empty for any
        int times = 1;  // below 0: always
        Text kind;
        double value = 0;    // seconds, the result code, the status, or the share of answers that "any" hits
        Text message, word;  // of the result
    };

    explicit Faults(int seed) : chance_(seed) {}
    void add(Fault fault);
    void clear();
    /// What the next answer to this script has to suffer; its kind is empty if nothing.
    Fault take(std::string_view script);

private:
    Fault draw(double share);

    std::mt19937 chance_;
    std::mutex mutex_;
    std::vector<Fault> faults_;
};
