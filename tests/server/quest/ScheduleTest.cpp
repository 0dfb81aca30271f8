/*
 * Checks the schedule of events against what prepare really allows, for each day of a week and for
 * a new player. The clock is set in options_ and the server restarted, so that both are judged at
 * a known time.
 */
#include <set>

#include "Quests.h"

TEST_F(Quests, EveryKindOfEventCanBeEnteredOnAnyDay) {
    // A Monday at noon; the seven days run across the end of February into March.
    options_.clock = DateTime(2031, 2, 24, 12);
    const Device device = create("midway");
    for (int day = 0; day < 7; ++day) {
        options_.clock = DateTime(2031, 2, 24, 12).addDays(day);
        restart();
        std::set<int> kinds, entered;
        for (auto& event : rowsOf<M_EVENT>(ask(device, "quest/GetEventScheduleAPI"))) {
            kinds.insert(event->EVENT_TYPE);
            const JsonValue laid = prepare(device, {event->EVENT_ID, 1, 1, 0, true});
            // A limit on the deck (flag 2) depends on the player's cards and not on the day, so
            // such an event still counts as open.
            if (laid["STATUS"].whole(-1) != 0 && laid["QUEST_LIMIT_FLAG"].whole() != 2) continue;
            entered.insert(event->EVENT_TYPE);
            EXPECT_LE((*DateTime::parse(event->END_DATE) - *options_.clock).days(), event->EVENT_TYPE == 1 ? 0 : 31) << event->EVENT_ID;
        }
        // Each kind needs just one event that can be entered; others of that kind may be closed.
        EXPECT_EQ(entered, kinds) << "on day " << day;
        EXPECT_EQ(kinds.size(), 9u);
    }
}

TEST_F(Quests, TheScheduleTellsTriesLeftAndWhatKeepsABeginnerOut) {
    options_.clock = DateTime(2024, 6, 2, 12);
    restart();
    const Device device = create();
    const auto scheduled = [&](int id) { return rowsOf<M_EVENT>(ask(device, "quest/GetEventScheduleAPI")).find(&M_EVENT::EVENT_ID, id); };
    prepare(device, {104, 1, 1, 0, true}), start(device, {104, 1, 1, 0, true});
    // One of the two daily tries is used by the start above. Event 101 reports -1 in place of a
    // count.
    EXPECT_EQ(scheduled(104)->REMAINING_COUNT, 1);
    EXPECT_EQ(scheduled(101)->REMAINING_COUNT, -1);
    EXPECT_EQ(scheduled(109)->EPISODE_EVENT_FLAG, 2);
    // The dialog of an event's quest needs them, also on a device that has never asked for the map.
    EXPECT_FALSE(rowsOf<L_EVENT_QUEST_START_DETAIL_DATE>(ask(device, "quest/GetEventScheduleAPI")).empty());
    EXPECT_EQ(code(prepare(device, {109, 1, 1, 0, true})), 300);
}
