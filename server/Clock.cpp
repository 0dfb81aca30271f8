#include "server/Clock.h"

#include "engine/base/BootClock.h"

namespace {
TimeSpan sinceBegin() {
    return {std::chrono::duration_cast<std::chrono::milliseconds>(BootClock::now().time_since_epoch()).count()};
}
}  // namespace

DateTime Clock::now() const {
    begin_ = std::max(begin_, DateTime::now() + shift_ - sinceBegin());
    return begin_ + sinceBegin();
}

void Clock::set(const DateTime& now) {
    shift_ = now - DateTime::now();
    begin_ = {};
    byHand_ = true;
}

DateTime Clock::told() const {
    const DateTime today = now();
    if (byHand_) return today;
    return {today.month() >= 9 ? 2019 : 2020, today.month(), today.day(), today.hour(), today.minute(), today.second()};
}

void Clock::resume(W_CLOCK& stored, const std::optional<DateTime>& setting) {
    if (setting) set(*setting);
    const Text asked = setting ? setting->text() : "";
    if (stored.SET_AT_START == asked) {
        DateTime latest = DateTime::parse(stored.LATEST).value_or(DateTime());
        const DateTime device = DateTime::now(), before = DateTime::parse(stored.DEVICE).value_or(device);
        // Else no time would pass between the runs until the device's has caught up, which may take years. At most it gets twice as far
        // ahead, should the device's have been wrong once more.
        if (!setting && latest > device.addDays(2)) latest = latest + std::clamp(device - before, TimeSpan(), latest - device);
        begin_ = latest - sinceBegin();
    }
    stored.SET_AT_START = asked;
}
