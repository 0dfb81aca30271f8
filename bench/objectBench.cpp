/*
 * Times the tree of objects and its routines without any drawing: finding by name, finding a child
 * in a long list, a frame with many sleeping routines, and copying a small tree. Each benchmark
 * begins with Frame::clear(), so that objects left by an earlier one do not change its numbers.
 */
#include <benchmark/benchmark.h>

#include "engine/object/Component.h"
#include "engine/object/Frame.h"
#include "engine/object/Routine.h"

namespace {
class Waiter : public Component {
    COMPONENT(Waiter)
public:
    Routine wait(int frames) {
        // A wait of 1e9 seconds does not end within a run, so the routine stays suspended and a
        // frame only has to pass it over.
        for (int i = 0; i < frames; ++i) co_await seconds(1e9f);
    }
};
REGISTER(Waiter)

void findTenThousand(benchmark::State& state) {
    Frame::clear();
    Ref<Object> canvas = Object::make("Canvas");
    std::vector<std::string> names;
    // The names are made beforehand, so that building strings stays out of the time. One round is
    // 10,000 searches.
    for (int i = 0; i < 10000; ++i) names.push_back("Row" + std::to_string(i));
    for (auto& name : names) Object::make(name, canvas);
    for (auto _ : state)
        for (auto& name : names) benchmark::DoNotOptimize(Object::find(name));
}
BENCHMARK(findTenThousand)->Unit(benchmark::kMicrosecond);

void childOfManyRows(benchmark::State& state) {
    Frame::clear();
    Ref<Object> list = Object::make("List");
    for (int i = 0; i < 5000; ++i) Object::make("chat_" + std::to_string(i), list);
    for (auto _ : state) benchmark::DoNotOptimize(list->child("chat_4711"));
}
BENCHMARK(childOfManyRows);

void thousandRoutinesWaiting(benchmark::State& state) {
    Frame::clear();
    Ref<Waiter> owner = Object::make("Owner")->add<Waiter>();
    for (int i = 0; i < 1000; ++i) owner->wait(1);
    for (auto _ : state) Frame::step(1 / 30.0);
    Frame::clear();
}
BENCHMARK(thousandRoutinesWaiting)->Unit(benchmark::kMicrosecond);

void copyTwoHundredObjects(benchmark::State& state) {
    Frame::clear();
    // Loose objects are handled by bare pointer, and the window has to be freed by hand at the
    // end. It holds 1 + 50 * 4 = 201 objects.
    Object* window = Object::makeLoose("Window");
    for (int i = 0; i < 50; ++i) {
        Object* row = Object::makeLoose("Row", window);
        for (const char* name : {"Icon", "Title", "Text"}) Object::makeLoose(name, row);
    }
    for (auto _ : state) {
        Ref<Object> copy = window->copy();
        // Only the copying is timed. The copy is destroyed and a frame stepped in the pause, so
        // that copies do not pile up from round to round.
        state.PauseTiming();
        copy->destroy();
        Frame::step(0.01);
        state.ResumeTiming();
    }
    Object::freeLoose(window);
}
// A fixed number of rounds, because the library would otherwise go by the timed part alone, and
// the untimed part would stretch the run.
BENCHMARK(copyTwoHundredObjects)->Unit(benchmark::kMicrosecond)->Iterations(2000);
}  // namespace
