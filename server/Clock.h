#pragma once
#include "data/Record.h"
#include "engine/base/DateTime.h"

/// What the store knows of the clock.
struct W_CLOCK : Record<W_CLOCK> {
    TXT(LATEST, "");  // that it has shown
    TXT(DEVICE, "");  // what the device's showed then
    TXT(SET_AT_START, "");
};

/// The server's time: the device's, or one set by hand that goes on with it. When the device's is set back, it goes on by itself
/// until that has caught up; by more than two days, it stays ahead.
class Clock {
public:
    DateTime now() const;
    void set(const DateTime& now);
    void pass(TimeSpan span) { shift_.milliseconds += (now() + span - (DateTime::now() + shift_)).milliseconds; }
    /// What the time service says. Clients take any day after September 2020 for the end of the service, so unless the clock was
    /// set by hand it is today's day and time in the service's last year.
    DateTime told() const;

    /// Goes on where the last run ended, unless this run was started with another setting than that.
    void resume(W_CLOCK& stored, const std::optional<DateTime>& setting);

private:
    TimeSpan shift_;
    mutable DateTime begin_;  // of a clock that nobody sets
    bool byHand_ = false;
};
