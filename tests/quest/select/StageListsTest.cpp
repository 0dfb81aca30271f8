/*
 * Checks how progress rows become the lists of the quest selection: which quests are open, which
 * figures a board shows, which event quests are listed and which of them a key unlocks. Three
 * helpers build the rows from short codes, one pair or letter for each quest, so that a case fits
 * on one line. The functions under test work on these lists alone and need no stored tables.
 */
#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "quest/select/rows/StageLists.h"

using namespace StageLists;

namespace {
/// The quests 1, 2 … of a stage, each with the notes that are home and those it has.
AreaProgress progressOf(std::initializer_list<std::pair<int, int>> notes) {
    ListOf<L_STAGE_STATUS> rows;
    for (auto [home, total] : notes) {
        L_STAGE_STATUS& row = *rows.emplace_back(make<L_STAGE_STATUS>());
        row.STAGE_ID = row.QUEST_SUB_ID = 1;
        // The row is in the list already, so its size numbers the quests from 1. The other helpers
        // count in the same way.
        row.QUEST_ID = int(rows.size());
        row.GET_NOTE_TOTAL = home;
        row.NOTE_TOTAL = total;
    }
    return AreaProgress(rows);
}

/// A digit for each quest from the first: its key flag.
ListOf<M_EVENT_QUEST> eventQuests(std::string_view keyFlags) {
    ListOf<M_EVENT_QUEST> rows;
    for (char flag : keyFlags) {
        M_EVENT_QUEST& row = *rows.emplace_back(make<M_EVENT_QUEST>());
        row.EVENT_QUEST_ID = int(rows.size());
        row.EVENT_QUEST_SUB_ID = 1;
        row.KEY_FLAG = flag - '0';
    }
    return rows;
}

/// A letter for each quest from the first: tried, cleared, cleared with its key, a raid.
ListOf<U_EVENT_DETAIL> eventDetails(std::string_view states) {
    ListOf<U_EVENT_DETAIL> rows;
    for (char state : states) {
        U_EVENT_DETAIL& row = *rows.emplace_back(make<U_EVENT_DETAIL>());
        row.EVENT_QUEST_ID = int(rows.size());
        row.EVENT_QUEST_SUB_ID = row.CHALLENGE_COUNT = 1;
        // A quest that has its key counts as cleared too, while one that is only tried has a
        // challenge and no clear.
        row.CLEAR_COUNT = state == 'c' || state == 'k';
        row.KEY_IS_GET = state == 'k';
        row.IS_RAID = state == 'r';
    }
    return rows;
}
}  // namespace

TEST(StageLists, AQuestOpensWithAllNotesOfTheOneBefore) {
    const AreaProgress progress = progressOf({{4, 4}, {199, 200}, {0, 0}});
    EXPECT_EQ(progress.NextQuest, 2) << "neither nearly all nor none of none is complete";
    // A quest looks only at the one before it: 4 of 4 opens quest 2, 199 of 200 keeps quest 3
    // shut, and 0 of 0 leaves nothing outstanding, so quest 4 is open. The first quest and the
    // extra stage need nothing before them.
    for (auto [quest, isOpen] : {std::pair{1, true}, {2, true}, {3, false}, {4, true}, {extraStage, true}})
        EXPECT_EQ(progress.isOpen(1, quest), isOpen) << quest;
    EXPECT_FALSE(progressOf({}).isOpen(1, 2)) << "no row of the one before";
}

TEST(StageLists, ABoardTakesTheFiguresOfTheGamesRowAtItsPlace) {
    const AreaProgress progress = progressOf({{1, 4}, {0, 4}});
    ListOf<U_QUEST_DETAIL> details;
    ListOf<M_QUEST> masters;
    for (auto [quest, sub] : {std::pair{0, 0}, {1, 2}, {1, 1}, {2, 1}}) {
        U_QUEST_DETAIL& detail = *details.emplace_back(make<U_QUEST_DETAIL>());
        M_QUEST& master = *masters.emplace_back(make<M_QUEST>());
        // The area is copied from the progress rows, so that the details belong to the same area
        // as the board.
        detail.AREA_ID = progress.rows().front()->AREA_ID;
        detail.STAGE_ID = master.STAGE_ID = 1;
        detail.QUEST_ID = master.QUEST_ID = quest;
        detail.QUEST_SUB_ID = sub;
        // The game's rows get no sub id, so only their place in the list tells the two rows of
        // quest 1 apart. The figure encodes the detail at the same place: 12 for sub id 2, 11 for
        // sub id 1.
        master.STM_USE = 10 * quest + sub;
    }
    // This takes away the game's row for quest 2 while its detail stays, so that quest can't be
    // shown.
    masters.pop_back();
    const std::vector<QuestInfo> quests = createStageData(progress, details, masters, true);
    ASSERT_EQ(quests.size(), 1u) << "the second has no row of the game's";
    EXPECT_EQ(quests[0].UseStamina, 11);
    EXPECT_EQ(createStageData(progress, details, masters, false)[0].UseStamina, 0);
}

TEST(StageLists, EachKindOfEventListsItsQuestsInItsOwnWay) {
    struct Case {
        int type;
        const char *states, *listed;
    };
    // There are three quests, listed from the last to the first. Type 1 shows them all, type 7
    // only goes one beyond the last cleared quest, and in type 5 a single clear makes all three
    // special.
    for (auto [type, states, listed] : {Case{1, "ct", "3new 2 1clear "}, {7, "c", "2new 1clear "}, {7, "t", "1 "}, {5, "", "3new 2new 1new "},
                                        {5, "c", "3special 2special 1special "}, {6, "r", "3new 2new 1raid "}}) {
        Text seen = "";
        for (const EventInfo& row : createEventStageData(type, eventDetails(states), eventQuests("000")))
            seen += format("{0}{1}{2}{3}{4} ", row.EventMissionId, row.IsNew ? "new" : "", row.IsClear ? "clear" : "", row.IsSpecial ? "special" : "",
                           row.IsRaid ? "raid" : "");
        EXPECT_EQ(seen, listed) << type << " " << states;
    }
    const std::vector<StageInfo> stages = createNormalStageData(eventDetails("ct"), eventQuests("000"));
    ASSERT_EQ(stages.size(), 2u);
    // The normal list leaves out quest 3, which has no detail row, and starts with the newest.
    EXPECT_EQ(stages[0].StageId, 2);
}

TEST(StageLists, AKeyOpensTheNextQuest) {
    struct Case {
        const char *keyFlags, *states;
        std::vector<bool> isOpen;  // the last quest first
        std::optional<size_t> candidate;
    };
    // Clearing quest 1 without its key ("c") leaves quest 2 shut, and the key ("k") opens it. The
    // candidate is an index into the list with the last quest first, so 1 means quest 2 and 0
    // means quest 3. With only the first flag set, nothing is locked and there is no candidate.
    for (const Case& it : {Case{"111", "", {false, false, true}, {}}, {"111", "c", {false, false, true}, {}}, {"111", "k", {false, true, true}, 1},
                           {"111", "kk", {true, true, true}, 0}, {"110", "k", {false, true, true}, 1}, {"110", "kk", {true, true, true}, 0},
                           {"100", "", {true, true, true}, {}}}) {
        const auto details = eventDetails(it.states);
        const KeyLocks locks = keyLocks(createEventStageData(9, details, eventQuests(it.keyFlags)), details);
        EXPECT_EQ(locks.isOpen, it.isOpen) << it.keyFlags << " " << it.states;
        EXPECT_EQ(locks.candidate, it.candidate) << it.keyFlags << " " << it.states;
    }
}
