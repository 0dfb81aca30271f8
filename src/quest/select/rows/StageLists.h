#pragma once
#include <optional>

#include "data/records/Quests.h"
#include "engine/base/Dict.h"
#include "quest/select/rows/StageInfo.h"

/// What the stage page shows, worked out of the tables of one area or event.
namespace StageLists {
constexpr int extraStage = 5;  // the quest that is only a story

/// The states of an area's quests.
class AreaProgress {
public:
    AreaProgress() = default;
    explicit AreaProgress(ListOf<L_STAGE_STATUS> rows);

    const ListOf<L_STAGE_STATUS>& rows() const { return rows_; }
    Ref<L_STAGE_STATUS> find(int nStageId, int nQuestId) const;
    /// It has notes, and all are home.
    static bool isComplete(const L_STAGE_STATUS& row) { return row.GET_NOTE_TOTAL == row.NOTE_TOTAL && row.NOTE_TOTAL != 0; }
    bool isOpen(int nStageId, int nQuestId) const;

    bool hasCompleted = false;
    int NextStage = 1, NextQuest = 1;  // after the last one that is complete

private:
    ListOf<L_STAGE_STATUS> rows_;
};

/// An area's quests without the first lesson, numbered from 0.
ListOf<U_QUEST_DETAIL> convertQuestDetailData(ListOf<U_QUEST_DETAIL> details, int nAreaId);
ListOf<M_QUEST> convertMasterQuestData(ListOf<M_QUEST> masters);

/// An event's rows by quest, then by its part, in the order in which they first appear.
template <class Row>
using ByQuestAndPart = Dict<int, Dict<int, Ref<Row>>>;
ByQuestAndPart<U_EVENT_DETAIL> convertEventQuestDetailData(const ListOf<U_EVENT_DETAIL>& details);
ByQuestAndPart<M_EVENT_QUEST> convertMasterEventQuestData(const ListOf<M_EVENT_QUEST>& masters);

/// The player's rows and the game's belong together by their order.
std::vector<QuestInfo> createStageData(const AreaProgress& progress, ListOf<U_QUEST_DETAIL> details, ListOf<M_QUEST> masters, bool isStmUse);
/// The stages that the player has a row of, the last one first.
std::vector<StageInfo> createNormalStageData(const ListOf<U_EVENT_DETAIL>& details, const ListOf<M_EVENT_QUEST>& masters);
/// The last quest first.
std::vector<EventInfo> createEventStageData(int nEventType, const ListOf<U_EVENT_DETAIL>& details, const ListOf<M_EVENT_QUEST>& masters);

/// Of the rows of an event with keys.
struct KeyLocks {
    std::vector<bool> isOpen;
    std::optional<size_t> candidate;  // the row that a key has opened last
};
KeyLocks keyLocks(const std::vector<EventInfo>& rows, const ListOf<U_EVENT_DETAIL>& details);

/// How many boards a quest has, and up to which of them all is found.
struct BoardProgress {
    int done = 0, count = 0;
};
BoardProgress boardProgress(const ListOf<U_QUEST_DETAIL>& details, const ListOf<M_QUEST>& masters);

/// Which of an area's four pictures is shown: day and night, before and after its song is whole.
int pictureVariant(int nTimeZone, bool isAreaClear);
}  // namespace StageLists
