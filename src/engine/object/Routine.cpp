/*
 * Runs coroutines that wait for frames, times, conditions or each other. A new routine stands in
 * `starting` until its first wait, which files it in `waitingRoutines`; each run goes through that
 * list and resumes what is due. When a routine ends, those waiting for it move to `ready` and are
 * resumed by runReady. Ended routines stay listed until the run's closing sweep, so that loops
 * over the list can go by index.
 */
#include "engine/object/Routine.h"

#include <algorithm>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/object/Time.h"

namespace {
std::vector<Ref<RoutineState>> waitingRoutines;  // in the order in which they were started
std::vector<Ref<RoutineState>> ready;    // what they waited for has ended
std::unordered_map<const Tracked*, int> perOwner;
std::vector<RoutineState*> starting;     // have not reached their first wait
uint64_t lastRoutine = 0;
bool atEndOfFrame = false;
bool routinesHaveGaps = false;

void disown(const Tracked* owner) {
    if (owner && --perOwner[owner] == 0) perOwner.erase(owner);
}
}  // namespace

RoutinePromise::RoutinePromise(Ref<RoutineState> made, const Tracked* owner) : state(std::move(made)) {
    state->serial_ = ++lastRoutine;
    starting.push_back(state);
    Routine(state).on(const_cast<Tracked*>(owner));
}

// Not suspending here lets the frame free itself, so a routine that runs to its end must not be
// destroyed by hand as a stopped one is.
std::suspend_never RoutinePromise::final_suspend() noexcept {
    Routines::end(*state);
    return {};
}

void RoutinePromise::unhandled_exception() {
    try {
        throw;
    } catch (const std::exception& exception) {
        logException(exception.what());
    } catch (...) {
        logException("unknown exception in a routine");
    }
}

void RoutineWait::suspend(Ref<RoutineState> state) {
    state->inside_ = false;
    // A stop requested while the routine was running takes effect here, as a running frame cannot
    // be destroyed.
    if (state->stopped_) {
        Routines::end(*state);
        state->frame_.destroy();
        return;
    }
    state->wait_ = kind;
    // A wait is due only once since_ is below the current frame. An end-of-frame wait begun in
    // frame 10 before the closing pass stores 9 and is due in that pass; one begun during the pass
    // stores 10 and is due in frame 11.
    state->since_ = Time::frame() + (kind == RoutineState::Wait::endOfFrame && !atEndOfFrame ? -1 : 0);
    state->until_ = Time::now() + seconds;
    state->condition_ = std::move(condition);
    if (other) other->waiters_.push_back(state);
    if (state->listed_) return;
    state->listed_ = true;
    std::erase(starting, state.get());
    // The place goes by serial, not by arrival: if routine 1 starts routine 2 before its own first
    // wait, 2 is listed first and 1 must go in front of it.
    auto place = std::find_if(waitingRoutines.rbegin(), waitingRoutines.rend(), [&](auto& before) { return !before || before->serial_ < state->serial_; });
    waitingRoutines.insert(place.base(), std::move(state));
}

void Routine::stop() {
    if (!running() || state_->stopped_) return;
    state_->stopped_ = true;
    if (state_->inside_) return;  // runs on to its next wait
    Ref<RoutineState> state = state_;
    Routines::end(*state);
    state->frame_.destroy();
}

Routine& Routine::on(Tracked* owner) {
    if (!running()) return *this;
    disown(state_->ownerKey_);
    // The key is only compared and counted, so it may outlast the owner; owner_ is the reference
    // that tells whether the owner is still there.
    state_->ownerKey_ = owner;
    state_->owner_ = owner;
    if (owner) ++perOwner[owner];
    return *this;
}

void Routine::stopAll(const Tracked* owner) {
    if (!perOwner.contains(owner)) return;
    for (size_t i = 0; i < starting.size(); ++i)
        if (starting[i]->ownerKey_ == owner) Routine(starting[i]).stop();
    for (size_t i = 0; i < waitingRoutines.size(); ++i)
        if (waitingRoutines[i] && waitingRoutines[i]->ownerKey_ == owner) Routine(waitingRoutines[i]).stop();
}

void Routines::end(RoutineState& state) {
    state.ended = true;
    disown(std::exchange(state.ownerKey_, nullptr));
    if (state.listed_)
        routinesHaveGaps = true;
    else
        std::erase(starting, &state);
    // Waiters are queued, not resumed here, since this can be called from within another routine's
    // frame.
    for (auto& waiter : std::exchange(state.waiters_, {})) ready.push_back(std::move(waiter));
}

void Routines::resume(RoutineState& state) {
    Ref<RoutineState> keep(&state);
    state.inside_ = true;
    state.frame_.resume();
}

void Routines::runReady() {
    // The size is read anew each time: a routine that ends in here adds its own waiters, and they
    // are served in the same call.
    for (size_t i = 0; i < ready.size(); ++i) {
        Ref<RoutineState> state = ready[i];
        if (!state->ended && !state->inside_ && state->wait_ == RoutineState::Wait::routine) resume(*state);
    }
    ready.clear();
}

void Routines::run(bool endOfFrame) {
    atEndOfFrame = endOfFrame;
    runReady();
    // Taking the count beforehand leaves routines started during this pass for the next one; the
    // second test covers a list that a resumed routine has emptied through clear.
    for (size_t i = 0, count = waitingRoutines.size(); i < count && i < waitingRoutines.size(); ++i) {
        RoutineState* state = waitingRoutines[i].get();
        if (state->ended) continue;
        if (state->ownerKey_ && !state->owner_) {
            Routine(state).stop();
        } else {
            using Wait = RoutineState::Wait;
            bool due = false;
            switch (state->wait_) {
                case Wait::frame: due = !endOfFrame && state->since_ < Time::frame(); break;
                case Wait::endOfFrame: due = endOfFrame && state->since_ < Time::frame(); break;
                case Wait::seconds: due = !endOfFrame && state->since_ < Time::frame() && state->until_ <= Time::now(); break;
                case Wait::condition: due = !endOfFrame && state->since_ < Time::frame() && state->condition_(); break;
                case Wait::routine: break;
            }
            if (!due) continue;
            resume(*state);
        }
        // Done after each routine, so that those waiting for it go on at once and not in the next
        // pass.
        runReady();
    }
    if (std::exchange(routinesHaveGaps, false)) std::erase_if(waitingRoutines, [](auto& state) { return state->ended; });
    atEndOfFrame = false;
}

// Routines that have not reached their first wait are not counted.
int Routines::count() { return int(std::count_if(waitingRoutines.begin(), waitingRoutines.end(), [](auto& state) { return !state->ended; })); }

void Routines::clear() {
    for (size_t i = 0; i < waitingRoutines.size(); ++i) Routine(waitingRoutines[i]).stop();
    waitingRoutines.clear();
    ready.clear();
}
