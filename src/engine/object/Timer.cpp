/*
 * Keeps a list of repeating calls, told apart by owner and name, and runs the due ones in the
 * update phase of the frame. cancel only sets a flag; step drops flagged entries after its loop,
 * so a call may cancel itself or others.
 */
#include "engine/object/Timer.h"

#include <algorithm>

#include "engine/object/Frame.h"
#include "engine/object/Time.h"

namespace {
struct Repeating {
    Ref<Tracked> owner;
    Text name;
    double next;
    float period;
    Callback<void()> call;
    bool cancelled = false;
};

std::vector<std::shared_ptr<Repeating>>& timers() {
    static std::vector<std::shared_ptr<Repeating>> list;
    return list;
}

void step() {
    auto current = timers();  // a call may start and cancel others
    for (auto& timer : current) {
        if (!timer->owner) timer->cancelled = true;
        if (timer->cancelled || timer->next > Time::now()) continue;
        timer->next += timer->period;
        // With period 1, due at 5.0 and now 7.3, the next time becomes 6.0, which is past, and
        // then 8.3: one call instead of three.
        if (timer->next <= Time::now()) timer->next = Time::now() + timer->period;  // a long frame is not caught up with
        timer->call();
    }
    std::erase_if(timers(), [](auto& timer) { return timer->cancelled; });
}

[[maybe_unused]] const bool timerHooked = (Frame::on(Frame::Phase::update, step), true);
}  // namespace

namespace Timer {
void repeat(Tracked* owner, std::string_view name, float first, float period, Callback<void()> call) {
    // Has to come before the push, or it would cancel the new timer as well.
    cancel(owner, name);
    timers().push_back(std::make_shared<Repeating>(Repeating{owner, name, Time::now() + first, period, std::move(call)}));
}

void cancel(Tracked* owner, std::string_view name) {
    for (auto& timer : timers())
        if (timer->owner.get() == owner && timer->name == name) timer->cancelled = true;
}

bool running(Tracked* owner, std::string_view name) {
    return std::any_of(timers().begin(), timers().end(), [&](auto& timer) {
        return !timer->cancelled && timer->owner.get() == owner && timer->name == name;
    });
}
}  // namespace Timer
