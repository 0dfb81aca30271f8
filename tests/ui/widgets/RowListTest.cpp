/*
 * Runs the routine that reveals list rows frame by frame, noting how many are active, then clears
 * the list during a second run.
 */
#include "../Client.h"
#include "engine/assets/Template.h"
#include "ui/widgets/RowList.h"

namespace {
using RowListTest = Client;

TEST_F(RowListTest, RowsAreRevealedInGroupsUntilTheListIsCleared) {
    const Ref<RowList> list = instantiate("Widgets/ListRows", canvas)->getFirstBelow<RowList>(true);
    const auto reveal = [&] { return list->reveal("Graphics/Home/Prefab/PresentNode", 25, [](Object&, int) {}, 10); };
    // Begins with 0, so that back() is valid and only changes are added. The last group holds the
    // remaining 5 of 25.
    std::vector<int> stages{0};
    for (const Routine building = reveal(); building.running();) {
        step();
        const int seen = int(std::ranges::count_if(list->object().children(), [](Object* row) { return row->active(); }));
        if (seen != stages.back()) stages.push_back(seen);
    }
    EXPECT_EQ(stages, (std::vector{0, 10, 20, 25}));

    const Routine building = reveal();
    wait(0.4);
    list->clear();
    step();
    EXPECT_FALSE(building.running());
    EXPECT_EQ(list->object().childCount(), 0);
}
}  // namespace
