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
    if (stored.SET_AT_START == asked) begin_ = DateTime::parse(stored.LATEST).value_or(DateTime()) - sinceBegin();
    stored.SET_AT_START = asked;
}
