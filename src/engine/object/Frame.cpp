/*
 * Runs one frame as a fixed sequence: time moves first, then the steps hooked in for each phase
 * alternate with the passes over components and routines. `runStarts` comes again between the
 * stages up to layout, so that objects made in one have started before the next. Destroyed objects
 * go after drawing.
 */
#include "engine/object/Frame.h"

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/Log.h"
#include "engine/object/Components.h"
#include "engine/object/Routine.h"
#include "engine/object/Time.h"

namespace {
using Steps = std::array<std::vector<std::function<void()>>, size_t(Frame::Phase::scene) + 1>;

// Built at the first call, so hooking in works even while the statics of other files are being set
// up.
Steps& steps() {
    static Steps all;
    return all;
}

std::vector<std::function<bool()>>& works() {
    static std::vector<std::function<bool()>> all;
    return all;
}

void run(Frame::Phase phase) {
    for (auto& step : steps()[size_t(phase)]) step();
}
}  // namespace

namespace Frame {
void on(Phase phase, std::function<void()> step) { steps()[size_t(phase)].push_back(std::move(step)); }

void step(double seconds, bool limited) {
    Time::advance(seconds, limited);
    Log::writeLate();
    run(Phase::sound);
    run(Phase::input);
    Components::runStarts();
    Components::runUpdates();
    run(Phase::update);
    Components::runStarts();
    Routines::run(false);
    run(Phase::routines);
    Components::runStarts();
    run(Phase::motion);
    Components::runStarts();
    Components::runLateUpdates();
    run(Phase::late);
    Components::runStarts();
    run(Phase::layout);
    run(Phase::scroll);
    run(Phase::draw);
    Routines::run(true);
    run(Phase::afterDraw);
    Components::runDestructions();
    run(Phase::end);
    run(Phase::scene);
}

void onWork(std::function<bool()> underWay) { works().push_back(std::move(underWay)); }
bool workUnderWay() {
    return std::any_of(works().begin(), works().end(), [](auto& underWay) { return underWay(); });
}

void clear() {
    // `onDestroy` may make new roots, so this repeats until none is left. Time is reset last,
    // since destruction still compares due times with it.
    while (!Object::roots().empty()) {
        for (Object* root : std::vector<Object*>(Object::roots())) root->destroy();
        Components::runDestructions();
    }
    Routines::clear();
    Time::reset();
}
}  // namespace Frame
