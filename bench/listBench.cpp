/*
 * Times one frame of a scrolling InfiniteScroll list, once with 50 cells and once with 5,000. The
 * layout is read from text; BenchList sits beside the scroll and writes the number into each cell
 * that the scroll updates. Each round moves the content, steps a frame and collects the draw list
 * of the canvas, so that updating and drawing both count.
 */
#include <benchmark/benchmark.h>

#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/object/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "ui/widgets/InfiniteScroll.h"

namespace {
class BenchList : public InfiniteScrollOwner {
    COMPONENT(BenchList)
public:
    void Init() override {
        get<InfiniteScroll>()->onUpdateItem.add(bind(this, [](int number, const Ref<Object>& cell) {
            cell->child("Text")->get<Label>()->setText(toText(number));
        }));
    }
    Text cellName() const override { return "CardSprite"; }
    void onCellsMoved() override {}
};
// The layout names the class in its component attribute, so it has to be registered.
REGISTER(BenchList)

/// A frame of a list of cards that scrolls two rows a second: it must cost the same however long the list is.
void endlessList(benchmark::State& state) {
    Frame::clear();
    Ref<Template> list = Template::read(R"(
        <canvas name="Canvas" size="640 1136">
          <mask name="View" size="620 800" component="ScrollView">
            <object name="Content" anchors="top" pivot="top" size="620 0"
                    component="BenchList InfiniteScroll" owner="Content" prototype="Cell">
              <image name="Cell" anchors="top" size="115 149"><text/></image>
            </object>
          </mask>
        </canvas>)",
                                        Resources::source(), "List");
    Ref<Object> canvas = list->instantiate(), content = canvas->child("View/Content");
    // Five cells to a row of 154: 50 cells make 1,540 and 5,000 make 154,000. The layout itself
    // leaves the height at 0.
    const float height = state.range(0) / 5 * 154.f;
    content->setSizeDelta({620, height});
    // The first frame, with its one-time work, stays out of the measurement.
    Frame::step(1 / 30.0);
    DrawList drawn;
    float y = 0, speed = 10;
    for (auto _ : state) {
        y += speed;
        // Turns at both ends; 800 is the height of the view. With 50 cells y runs to 750, just
        // past the limit of 740, and comes back.
        if (y < 0 || y > height - 800) speed = -speed;
        content->setAnchoredPosition({0, y});
        Frame::step(1 / 30.0);
        // Emptied in each round, or the list would grow with every frame.
        drawn.clear();
        canvas->get<Canvas>()->draw(drawn);
    }
    Frame::clear();
}
BENCHMARK(endlessList)->ArgName("cells")->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);
}  // namespace
