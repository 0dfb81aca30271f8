/*
 * Times three parts of asset handling without drawing anything: making a window's objects from a
 * template, reading that template from its text, and stepping animated figures. The inputs are
 * written in the code, so no bundle or resource pack is opened.
 */
#include <benchmark/benchmark.h>

#include "engine/assets/Template.h"
#include "engine/motion/Animator.h"
#include "engine/object/Frame.h"

namespace {
/// A window with 200 objects as they are usual: pictures, texts, buttons with bound operations.
const char* window = R"(
    <object name="Window" size="600 900">
      <object name="Row" repeat="40" size="560 80" step="0 -90">
        <image name="Picture" size="560 80"/>
        <text name="Title" size="300 30">いちばん星</text>
        <button name="Take" size="100 60"/>
        <text name="Count" size="60 30">12</text>
      </object>
    </object>)";

void instantiateWindow(benchmark::State& state) {
    Ref<Template> stored = Template::read(window, Resources::source(), "Window.prefab");
    for (auto _ : state) {
        // One pass makes 201 objects: the window and 40 rows of five each.
        Ref<Object> made = stored->instantiate();
        state.PauseTiming();
        // Cleared while the clock stands, so that the windows of earlier passes don't pile up.
        Frame::clear();
        state.ResumeTiming();
    }
}
// The count is fixed because the library otherwise picks it by measured time, which leaves out the
// paused clearing.
BENCHMARK(instantiateWindow)->Unit(benchmark::kMicrosecond)->Iterations(1000);

void readWindow(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Template::read(window, Resources::source(), "Window.prefab"));
}
BENCHMARK(readWindow)->Unit(benchmark::kMicrosecond);

/// Six figures of 24 parts that all move.
void moveFigures(benchmark::State& state) {
    // Both curves of a part end at 2 where they began, so the loop has no jump.
    std::string xml = "<clip loop='true' length='2'>";
    for (int i = 0; i < 24; ++i) {
        std::string part = "<rotation of='Part" + std::to_string(i) + "' ease='quadInOut'>0: 0; 1: 30; 2: 0</rotation>";
        xml += part + "<pos of='Part" + std::to_string(i) + "'>0: 0 0; 1: 3 5; 2: 0 0</pos>";
    }
    Ref<Clip> clip = Clip::read(xml + "</clip>", Resources::source(), "Move.anim");
    Ref<AnimatorGraph> graph = AnimatorGraph::read("<animator><state name='Move'/></animator>", Resources::source(), "Move.animator");
    for (int figure = 0; figure < 6; ++figure) {
        Ref<Object> root = Object::make("Figure");
        // The names match the `of` attributes in the clip, by which its curves refer to the parts.
        for (int i = 0; i < 24; ++i) Object::make("Part" + std::to_string(i), root);
        Ref<Animator> animator = root->add<Animator>();
        animator->setGraph(graph);
        animator->replaceClip("Move", clip);
        animator->play();
    }
    for (auto _ : state) Moving::stepAll();
    Frame::clear();
}
BENCHMARK(moveFigures)->Unit(benchmark::kMicrosecond);
}  // namespace
