#include "server/Faults.h"

void Faults::add(Fault fault) {
    std::lock_guard lock(mutex_);
    faults_.push_back(std::move(fault));
}

void Faults::clear() {
    std::lock_guard lock(mutex_);
    faults_.clear();
}

Faults::Fault Faults::take(std::string_view script) {
    std::lock_guard lock(mutex_);
    for (Fault& fault : faults_) {
        if (fault.times == 0 || (!fault.script.empty() && fault.script != script)) continue;
        if (fault.times > 0) --fault.times;
        return fault;
    }
    return {};
}
