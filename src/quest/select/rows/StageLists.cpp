/*
 * Joins the player's rows with the game's master rows and turns them into the plain structs that
 * the stage page draws. An area begins with an `AreaProgress`, which `createStageData` walks;
 * events go through `createNormalStageData` if their quests have parts, or else
 * `createEventStageData`. Costs and possible finds come from the master row, progress from the
 * player's, through two shared helpers. Both event lists come out in descending order, and
 * `keyLocks` relies on this when it looks one row further for the quest before. Nothing here keeps
 * state between calls.
 */
#include "quest/select/rows/StageLists.h"

#include <algorithm>

#include "core/ZT_Def.h"

namespace {
// Gives an empty `Ref` if no row passes, so callers test the result before they use it.
template <class Row, class Test>
Ref<Row> firstWith(const ListOf<Row>& rows, Test test) {
    const auto found = std::ranges::find_if(rows, [&test](auto& row) { return test(*row); });
    return found == rows.end() ? Ref<Row>() : *found;
}

template <class Master>
void takeFigures(QuestRowInfo& info, const Master& master) {
    info.UseStamina = master.STM_USE;
    info.AppearNoteCount = master.NOTE_APPEAR;
    info.AppearTreasureCount = master.TREASURE_APPEAR;
    info.Attribute = master.ENEMY_ATTRIBUTE;
}

template <class Detail>
void takeProgress(QuestRowInfo& info, const Detail& detail) {
    // A row can exist before the first try, so this counts challenges. `createEventStageData`
    // overwrites the flag afterwards.
    info.IsNew = detail.CHALLENGE_COUNT == 0;
    info.IsClear = detail.CLEAR_COUNT > 0;
    info.GetNoteCount = detail.NOTE_COUNT;
    info.GetTreasureCount = detail.TREASURE_COUNT;
}

template <class Row>
StageLists::ByQuestAndPart<Row> byQuestAndPart(const ListOf<Row>& rows) {
    StageLists::ByQuestAndPart<Row> quests;
    for (auto& row : rows) {
        // The quest's dictionary must exist before a part can be set in it. Of two rows with the
        // same quest and part, the first stays.
        if (!quests.has(row->EVENT_QUEST_ID)) quests.set(row->EVENT_QUEST_ID, {});
        auto& parts = *quests.find(row->EVENT_QUEST_ID);
        if (!parts.has(row->EVENT_QUEST_SUB_ID)) parts.set(row->EVENT_QUEST_SUB_ID, row);
    }
    return quests;
}
}  // namespace

namespace StageLists {
AreaProgress::AreaProgress(ListOf<L_STAGE_STATUS> rows) {
    for (auto& row : rows) {
        // `find` searches the rows kept so far, so a second row for the same stage and quest is
        // dropped and can't move the next quest.
        if (find(row->STAGE_ID, row->QUEST_ID)) continue;
        rows_.push_back(row);
        if (!isComplete(*row)) continue;
        hasCompleted = true;
        // The last complete row in list order decides, not the highest number. With quests 1 and 2
        // complete and 3 not, `NextQuest` is 3; with none complete both stay at 1.
        NextStage = row->STAGE_ID;
        NextQuest = row->QUEST_ID + 1;
    }
}

Ref<L_STAGE_STATUS> AreaProgress::find(int nStageId, int nQuestId) const {
    return firstWith(rows_, [=](auto& row) { return row.STAGE_ID == nStageId && row.QUEST_ID == nQuestId; });
}

// The first quest and the story need nothing before them. For others, a missing row of the quest
// before keeps them shut.
bool AreaProgress::isOpen(int nStageId, int nQuestId) const {
    if (nQuestId == 1 || nQuestId == extraStage) return true;
    const Ref<L_STAGE_STATUS> before = find(nStageId, nQuestId - 1);
    // Unlike `isComplete`, this accepts 0 of 0 notes, so a quest without notes doesn't block the
    // one after it.
    return before && before->GET_NOTE_TOTAL == before->NOTE_TOTAL;
}

ListOf<U_QUEST_DETAIL> convertQuestDetailData(ListOf<U_QUEST_DETAIL> details, int nAreaId) {
    std::erase_if(details, [nAreaId](auto& row) { return row->AREA_ID != nAreaId || row->QUEST_ID == 0; });
    return details;
}

ListOf<M_QUEST> convertMasterQuestData(ListOf<M_QUEST> masters) {
    // `erase_if` keeps the order of the rows that stay, which `createStageData` needs to pair them
    // by position.
    std::erase_if(masters, [](auto& row) { return row->STAGE_ID != 1 || row->QUEST_ID == 0; });
    return masters;
}

ByQuestAndPart<U_EVENT_DETAIL> convertEventQuestDetailData(const ListOf<U_EVENT_DETAIL>& details) { return byQuestAndPart(details); }
ByQuestAndPart<M_EVENT_QUEST> convertMasterEventQuestData(const ListOf<M_EVENT_QUEST>& masters) { return byQuestAndPart(masters); }

// Yields one entry for each status that has both a player's row and a master row. The area is
// taken from the first status, so all of them must belong to the same area.
std::vector<QuestInfo> createStageData(const AreaProgress& progress, ListOf<U_QUEST_DETAIL> details, ListOf<M_QUEST> masters, bool isStmUse) {
    if (progress.rows().empty()) return {};
    details = convertQuestDetailData(std::move(details), progress.rows().front()->AREA_ID);
    masters = convertMasterQuestData(std::move(masters));
    std::vector<QuestInfo> quests;
    for (auto& status : progress.rows()) {
        // The position among the filtered details is also the index of the master row: the third
        // detail, number 2, takes `masters[2]`. A status without a detail gets `details.size()`
        // and is skipped below, as is one beyond the end of the shorter list.
        const size_t number = std::ranges::find_if(details, [&status](auto& row) {
            return row->STAGE_ID == status->STAGE_ID && row->QUEST_ID == status->QUEST_ID && row->QUEST_SUB_ID == status->QUEST_SUB_ID;
        }) - details.begin();
        if (number >= std::min(details.size(), masters.size())) continue;
        QuestInfo& info = quests.emplace_back();
        takeFigures(info, *masters[number]);
        takeProgress(info, *details[number]);
        if (!isStmUse) info.UseStamina = 0;
        info.StageId = status->STAGE_ID;
        info.QuestId = status->QUEST_ID;
        info.QuestSubId = status->QUEST_SUB_ID;
        // Must follow `takeProgress`, which has put the detail's own note count here; the page
        // compares the status's totals.
        info.GetNoteCount = status->GET_NOTE_TOTAL;
        info.NoteCount = status->NOTE_TOTAL;
    }
    return quests;
}

std::vector<StageInfo> createNormalStageData(const ListOf<U_EVENT_DETAIL>& details, const ListOf<M_EVENT_QUEST>& masters) {
    const auto known = convertMasterEventQuestData(masters);
    std::vector<StageInfo> stages;
    for (auto& [id, parts] : convertEventQuestDetailData(details)) {
        const auto* knownParts = known.find(id);
        StageInfo stage{id, {}};
        for (auto& [subId, detail] : parts) {
            // A part needs a row on both sides, as its figures come from one and its progress from
            // the other.
            if (!knownParts || !knownParts->has(subId)) continue;
            QuestInfo& info = stage.QuestInfoDatas.emplace_back();
            info.QuestId = subId;
            takeFigures(info, *knownParts->get(subId));
            takeProgress(info, *detail);
        }
        std::ranges::sort(stage.QuestInfoDatas, {}, &QuestInfo::QuestId);
        // A stage left without parts is dropped, because `ViewSelectStage` reads the first part
        // unchecked.
        if (!stage.QuestInfoDatas.empty()) stages.push_back(std::move(stage));
    }
    std::ranges::sort(stages, std::greater(), &StageInfo::StageId);
    return stages;
}

std::vector<EventInfo> createEventStageData(int nEventType, const ListOf<U_EVENT_DETAIL>& details, const ListOf<M_EVENT_QUEST>& masters) {
    using Kind = ZT_Def::E_EVENT_QUEST_TYPE;
    std::vector<EventInfo> quests;
    for (auto& master : masters) {
        const int id = master->EVENT_QUEST_ID, subId = master->EVENT_QUEST_SUB_ID;
        if (std::ranges::any_of(quests, [=](auto& info) { return info.EventMissionId == id && info.EventMissionSubId == subId; })) continue;
        const auto leadsHere = [id](auto& row) { return row.EVENT_QUEST_ID == id - 1 && row.CLEAR_COUNT > 0; };
        // In a step event, quest 4 appears once some row of quest 3 has been cleared. Quest 1 has
        // no forerunner and is let through.
        if (Kind(nEventType) == Kind::StepQuest && id != 1 && !firstWith(details, leadsHere)) continue;

        EventInfo& info = quests.emplace_back();
        takeFigures(info, *master);
        info.EventId = master->EVENT_ID;
        info.EventMissionId = id;
        info.EventMissionSubId = subId;
        info.Title = master->NAME;
        info.sStartVoiceName = master->VOICE_NAME;
        info.KeyFlag = master->KEY_FLAG;
        // One player's row is enough to make all quests of an extra event special. They then take
        // no detail, so they count neither as new nor as cleared.
        info.IsSpecial = Kind(nEventType) == Kind::ExtraQuest && !details.empty();
        const Ref<U_EVENT_DETAIL> detail = info.IsSpecial ? nullptr : details.find(&U_EVENT_DETAIL::EVENT_QUEST_ID, id);
        info.IsRaid = detail && detail->IS_RAID == 1;
        if (detail && !info.IsRaid) takeProgress(info, *detail);
        // Here new means that the player has no row at all, so this replaces what `takeProgress`
        // derived from the challenges. A raid has a row and isn't new either, but its progress is
        // left at zero.
        info.IsNew = !detail && !info.IsSpecial;
    }
    // Being stable, the sort leaves parts of the same quest in the order of the master rows.
    std::ranges::stable_sort(quests, std::greater(), &EventInfo::EventMissionId);
    return quests;
}

// Expects rows in descending order. Take quests 3, 2, 1 with key flags 0, 1, 1, and a key got from
// quest 1 alone: 3 is shut for want of the key of 2, 2 is open by key, 1 needs none. `isOpen` is
// then false, true, true and `candidate` is 1.
KeyLocks keyLocks(const std::vector<EventInfo>& rows, const ListOf<U_EVENT_DETAIL>& details) {
    KeyLocks locks;
    for (size_t i = 0; i < rows.size(); ++i) {
        const int id = rows[i].EventMissionId;
        const bool hasKeyFlag = rows[i].KeyFlag == 1;
        // The last quest has no key of its own to be found, but needs that of the one before it.
        const bool isBehindKeys = size_t(id) == rows.size() && i + 1 < rows.size() && rows[i + 1].KeyFlag == 1;
        const bool needsKey = hasKeyFlag ? id != 1 : isBehindKeys;
        // If that one has parts, the first decides, but for the last quest any will do.
        const auto before = firstWith(details, [=](auto& row) { return row.EVENT_QUEST_ID == id - 1 && (hasKeyFlag || row.KEY_IS_GET >= 1); });
        const bool hasKey = before && before->KEY_IS_GET >= 1;
        locks.isOpen.push_back(!needsKey || hasKey);
        // The first hit is kept, which in descending order is the highest quest opened by a key.
        if (needsKey && hasKey && !locks.candidate) locks.candidate = i;
    }
    return locks;
}

BoardProgress boardProgress(const ListOf<U_QUEST_DETAIL>& details, const ListOf<M_QUEST>& masters) {
    BoardProgress boards;
    for (auto& detail : details) {
        const int subId = detail->QUEST_SUB_ID;
        const Ref<M_QUEST> master = masters.find(&M_QUEST::QUEST_SUB_ID, subId);
        // A part without a master row is treated like one without notes: clearing it once is
        // enough.
        const int notes = master ? master->NOTE_APPEAR : 0;
        // The highest part number serves as the count, so gaps in the player's rows don't lower
        // it.
        boards.count = std::max(boards.count, subId);
        if (notes == 0 ? detail->CLEAR_COUNT >= 1 : detail->NOTE_COUNT == notes && subId >= boards.done) boards.done = subId;
    }
    return boards;
}

int pictureVariant(int nTimeZone, bool isAreaClear) {
    constexpr int morning = 1, noon = 2, night = 4;
    // Any other time zone gives picture 0, even when the area is clear. Otherwise night adds 1 and
    // a clear area 2, so a clear area at night gives 3.
    if (nTimeZone != morning && nTimeZone != noon && nTimeZone != night) return 0;
    return (nTimeZone == night) + 2 * isAreaClear;
}
}  // namespace StageLists
