/*
 * Times how long a canvas takes to fill a draw list, for many small moving widgets and for a long
 * list under a mask. Nothing is sent to a graphics device, so no window or context is needed. Each
 * benchmark builds its objects before the loop and reuses one list, which it clears before each
 * draw. The program's main function is here as well.
 */
#include <benchmark/benchmark.h>

#include "engine/object/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/SizeFitter.h"

namespace {
Ref<Object> makeCanvas() {
    // Removes what an earlier benchmark has left, so each starts from an empty world.
    Frame::clear();
    Ref<Object> canvas = Object::make("canvas");
    canvas->setSizeDelta({640, 1136});
    // Scales the 1,136 units of height down to 10 units of the world.
    canvas->setScale(10 / 1136.f);
    canvas->add<Canvas>();
    return canvas;
}

void addLabel(Object* parent, const Text& text, vec2 size) {
    Ref<Object> object = Object::make("text", parent);
    object->setSizeDelta(size);
    Ref<Label> label = object->add<Label>();
    label->setFontSize(12);
    label->setText(text);
}

/// 1,000 pictures with a text of four letters each, all moving.
void movingWidgets(benchmark::State& state) {
    Ref<Object> canvas = makeCanvas();
    for (int i = 0; i < 1000; ++i) {
        Ref<Object> picture = Object::make("picture", canvas);
        picture->setSizeDelta({16, 16});
        picture->add<Image>();
        addLabel(picture, "あいう" + std::to_string(i % 10), {60, 20});
    }
    DrawList list;
    float t = 0;
    for (auto _ : state) {
        t += 0.01f;
        int i = 0;
        // With an argument of 0 nothing moves, and the difference between the two runs is the
        // price of the movement.
        if (state.range(0))
            for (Object* child : canvas->children()) {
                ++i;
                // Lays the pictures out in 40 columns, 15 apart, with rows 40 apart. Picture 41
                // rests at (-285, -460) and swings up to 10 units to either side.
                child->setPosition({(i % 40) * 15 - 300 + std::sin(t + i) * 10, i / 40 * 40 - 500, 0});
            }
        list.clear();
        canvas->get<Canvas>()->draw(list);
    }
}
BENCHMARK(movingWidgets)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// A list of 5,000 rows under a mask.
void scrollingList(benchmark::State& state) {
    Ref<Object> canvas = makeCanvas();
    Ref<Object> view = Object::make("view", canvas);
    view->setSizeDelta({600, 800});
    view->add<Mask>();
    Ref<Object> content = Object::make("content", view);
    content->setRect({{0, 1}, {1, 1}, {0.5f, 1}, {0, 0}, {0, 0}});
    content->add<ColumnLayout>();
    content->add<SizeFitter>()->setFitsWidth(false);
    for (int i = 0; i < 5000; ++i) {
        Ref<Object> row = Object::make("row", content);
        row->setSizeDelta({580, 80});
        row->add<Image>();
        addLabel(row, "なまえ" + std::to_string(i), {300, 30});
        addLabel(row, "レベル" + std::to_string(i % 99), {200, 30});
    }
    DrawList list;
    // Drawn once ahead of the loop, so that the first pass over 5,000 new rows isn't measured.
    canvas->get<Canvas>()->draw(list);
    float y = 0;
    for (auto _ : state) {
        // At 7 units a pass, a row of 80 units goes by in about 11 passes.
        content->setAnchoredPosition({0, y += 7});
        list.clear();
        canvas->get<Canvas>()->draw(list);
    }
}
BENCHMARK(scrollingList)->Unit(benchmark::kMicrosecond);
}  // namespace

BENCHMARK_MAIN();
