#include "server/Clock.h"

DateTime Clock::now() const { return latest_ = std::max(latest_, DateTime::now() + shift_); }

void Clock::set(const DateTime& now) {
    shift_ = now - DateTime::now();
    latest_ = now;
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
    const DateTime latest = DateTime::parse(stored.LATEST).value_or(DateTime());
    if (stored.SET_AT_START == asked && latest > now()) pass(latest - now());
    stored.SET_AT_START = asked;
}
