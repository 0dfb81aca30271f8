/*
 * Keeps a list of faults and hands out the first that fits a script, under a mutex that all public
 * methods take. Used-up faults stay in the list with 0 times and are passed over until clear.
 */
#include "server/Faults.h"

void Faults::add(Fault fault) {
    std::lock_guard lock(mutex_);
    faults_.push_back(std::move(fault));
}

void Faults::clear() {
    std::lock_guard lock(mutex_);
    faults_.clear();
}

// Called by take with the mutex held, so it must not lock again. With a share of 0.25 a quarter of
// the calls give one of the usual faults, the others an empty one.
Faults::Fault Faults::draw(double share) {
    static const Fault usual[] = {{.kind = "delay", .value = 0.4}, {.kind = "stall", .value = 0.4}, {.kind = "cut"},
                                  {.kind = "close"},               {.kind = "half"},                {.kind = "garbage"},
                                  {.kind = "code", .value = 500},  {.kind = "code", .value = 600}};
    return std::bernoulli_distribution(std::min(share, 1.0))(chance_) ? usual[chance_() % std::size(usual)] : Fault();
}

Faults::Fault Faults::take(std::string_view script) {
    std::lock_guard lock(mutex_);
    for (Fault& fault : faults_) {
        if (fault.times == 0 || (!fault.script.empty() && fault.script != script)) continue;
        // An "any" fault is used up even when draw then gives nothing.
        if (fault.times > 0) --fault.times;
        return fault.kind == "any" ? draw(fault.value) : fault;
    }
    return {};
}
